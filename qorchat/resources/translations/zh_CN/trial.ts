<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="zh_CN">
<context>
    <name>WqStyleDemo</name>
    <message><source>Default style</source><translation>默认风格</translation></message>
    <message><source>Windows style</source><translation>Windows风格</translation></message>
    <message><source>Mac style</source><translation>Mac风格</translation></message>
    <message><source>Linux style</source><translation>Linux风格</translation></message>
    <message><source>Deepin light</source><translation>Deepin浅色系</translation></message>
    <message><source>Deepin dark</source><translation>Deepin深色系</translation></message>
    <message><source>Dial</source><translation>拨号</translation></message>
    <message><source>Messages</source><translation>消息</translation></message>
    <message><source>Contacts</source><translation>通讯录</translation></message>
    <message><source>Menu</source><translation>菜单</translation></message>
    <message><source>Settings</source><translation>设置</translation></message>
    <message><source>Emoji</source><translation>表情</translation></message>
    <message><source>Voice</source><translation>语音</translation></message>
    <message><source>Screenshot</source><translation>截屏</translation></message>
    <message><source>File</source><translation>文件</translation></message>
    <message><source>Whiteboard</source><translation>白板</translation></message>
    <message><source>Link</source><translation>链接</translation></message>
    <message><source>Card</source><translation>名片</translation></message>
    <message><source>Meeting</source><translation>会议</translation></message>
    <message><source>History</source><translation>历史</translation></message>
    <message><source>Burn</source><translation>即焚</translation></message>
    <message><source>Burn
off</source><translation>即焚
关闭</translation></message>
    <message><source>Burn
on</source><translation>即焚
开启</translation></message>
    <message><source>Video</source><translation>视频</translation></message>
    <message><source>Phone</source><translation>电话</translation></message>
    <message><source>Microphone on</source><translation>麦克风开</translation></message>
    <message><source>Microphone
on</source><translation>麦克
风开</translation></message>
    <message><source>Microphone off</source><translation>麦克风关</translation></message>
    <message><source>Microphone
off</source><translation>麦克
风关</translation></message>
    <message><source>Camera on</source><translation>摄像头开</translation></message>
    <message><source>Camera
on</source><translation>摄像
头开</translation></message>
    <message><source>Camera off</source><translation>摄像头关</translation></message>
    <message><source>Camera
off</source><translation>摄像
头关</translation></message>
    <message><source>Share</source><translation>分享</translation></message>
    <message><source>Invite</source><translation>邀请</translation></message>
    <message><source>Off</source><translation>禁用</translation></message>
    <message><source>Style / state</source><translation>风格 / 状态</translation></message>
    <message><source>Solid</source><translation>实心风格</translation></message>
    <message><source>Hollow</source><translation>空心风格</translation></message>
    <message><source>Flat</source><translation>扁平风格</translation></message>
    <message><source>Underlined</source><translation>下划线风格</translation></message>
    <message><source>Switch</source><translation>开关风格</translation></message>
    <message><source>Floating</source><translation>浮动风格</translation></message>
    <message><source>On</source><translation>普通</translation></message>
    <message><source>Checkable</source><translation>可勾选</translation></message>
    <message><source>Page</source><translation>页</translation></message>
    <message><source>Two questions</source><translation>测试一下这两个问题</translation></message>
    <message><source> Hint text</source><translation> 测试提示文字</translation></message>
    <message><source>New item %1</source><translation>新建项目%1</translation></message>
    <message><source>New column %1</source><translation>新建列%1</translation></message>
    <message><source>New item</source><translation>新建项目</translation></message>
    <message><source>New column</source><translation>新建列</translation></message>
    <message><source>New row</source><translation>新建行</translation></message>
</context>
</TS>
