<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="zh_CN">
<context>
    <name>MainPanelWgt</name>
    <message><source>Add Friend</source><translation>添加好友</translation></message>
    <message><source>Create New Group</source><translation>创建群组</translation></message>
    <message><source>Create Meeting</source><translation>创建会议</translation></message>
    <message><source>Conference</source><translation>会议</translation></message>
    <message><source>Message</source><translation>消息</translation></message>
    <message><source>Contacts</source><translation>通讯录</translation></message>
    <message><source>Management Assistant</source><translation>会议管理助手</translation></message>
    <message><source>Setting</source><translation>设置</translation></message>
    <message><source>Search</source><translation>搜索</translation></message>
    <message><source>Add</source><translation>添加</translation></message>
    <message><source>Network Disconnected.Check and try again.</source><translation>网络已断开，请检查后重试。</translation></message>
</context>
<context>
    <name>ChatSessionWidget</name>
    <message><source>Messages</source><translation>消息</translation></message>
    <message><source>Your chats will appear here.</source><translation>您的聊天将显示在这里。</translation></message>
</context>
<context>
    <name>WelcomePage</name>
    <message><source>Welcome to %1</source><translation>欢迎使用 %1</translation></message>
</context>
<context>
    <name>SettingWgt</name>
    <message><source>general</source><translation>常规</translation></message>
    <message><source>equipment</source><translation>音视频</translation></message>
    <message><source>shortcuts</source><translation>快捷键</translation></message>
    <message><source>Service Setting</source><translation>服务设置</translation></message>
    <message><source>Multi Language</source><translation>语言</translation></message>
    <message><source>App</source><translation>应用</translation></message>
    <message><source>Auto Run</source><translation>开机自动启动</translation></message>
    <message><source>Msg Notify</source><translation>消息通知</translation></message>
    <message><source>New Call Mute</source><translation>新来电静音</translation></message>
    <message><source>New Msg Mute</source><translation>新消息静音</translation></message>
    <message><source>Microphone</source><translation>麦克风</translation></message>
    <message><source>Speaker</source><translation>扬声器</translation></message>
    <message><source>Camera</source><translation>摄像头</translation></message>
    <message><source>Conference</source><translation>会议</translation></message>
    <message><source>Test</source><translation>测试</translation></message>
    <message><source>Play</source><translation>播放</translation></message>
    <message><source>Autoadjust microphone</source><translation>自动调整麦克风音量</translation></message>
    <message><source>Enable HD Video</source><translation>启用高清视频</translation></message>
    <message><source>Mute microphone when joining meeting</source><translation>加入会议时将麦克风静音</translation></message>
    <message><source>Turn off video when joining meeting</source><translation>加入会议时关闭视频</translation></message>
    <message><source>No microphone found</source><translation>未找到麦克风</translation></message>
    <message><source>No speaker found</source><translation>未找到扬声器</translation></message>
    <message><source>No camera found</source><translation>未找到摄像头</translation></message>
    <message><source>The microphone can't be used right now.</source><translation>麦克风暂时无法使用。</translation></message>
    <message><source>The speaker can't be used right now.</source><translation>扬声器暂时无法使用。</translation></message>
    <message><source>The camera can't be used right now.</source><translation>摄像头暂时无法使用。</translation></message>
    <message><source>Press Test and say something first.</source><translation>请先点击“测试”并说几句话。</translation></message>
    <message><source>Shortcut</source><translation>快捷键</translation></message>
    <message><source>Send Message</source><translation>发送消息</translation></message>
    <message><source>ScreenShot</source><translation>截屏</translation></message>
    <message><source>Show/HideMainpanel</source><translation>显示/隐藏主窗口</translation></message>
    <message><source>Click a field, then press the new keys. Backspace turns a shortcut off.</source><translation>点击输入框后按下新的组合键。按退格键可停用快捷键。</translation></message>
    <message><source>Use Ctrl, Alt or the Super key together with another key.</source><translation>请将 Ctrl、Alt 或 Super 键与其他键组合使用。</translation></message>
    <message><source>These keys are taken.</source><translation>该组合键已被使用。</translation></message>
    <message><source>Public Cloud</source><translation>公有云</translation></message>
    <message><source>Specialized Cloud</source><translation>专属云</translation></message>
    <message><source>Private Deployment</source><translation>私有部署</translation></message>
    <message><source>Server Address:</source><translation>服务器地址：</translation></message>
    <message><source>Private Deployment Server Address</source><translation>私有部署服务器地址</translation></message>
    <message><source>Cancel</source><translation>取消</translation></message>
    <message><source>OK</source><translation>确定</translation></message>
    <message><source>Checking...</source><translation>正在检查…</translation></message>
    <message><source>Server address error!</source><translation>服务器地址错误！</translation></message>
    <message><source>The server is not accessible!</source><translation>无法访问服务器！</translation></message>
    <message><source>Make sure change the language?</source><translation>确定更改语言吗？</translation></message>
    <message><source>After change the language, ths app will be restart.</source><translation>更改语言后，应用将重新启动。</translation></message>
    <message><source>Restart the app</source><translation>重启应用</translation></message>
    <message><source>The conference is in progress, and you will leave it.</source><translation>会议正在进行中，您将离开会议。</translation></message>
    <message><source>Do you want to restart the app now?</source><translation>是否立即重启应用？</translation></message>
    <message><source>Setting</source><translation>设置</translation></message>
    <message><source>Microphone volume</source><translation>麦克风音量</translation></message>
    <message><source>Speaker volume</source><translation>扬声器音量</translation></message>
</context>
</TS>
