<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="zh_CN">
<context>
    <name>LoginMainWgt</name>
    <message><source>Login</source><translation>登录</translation></message>
    <message><source>Enterprise Email</source><translation>企业邮箱</translation></message>
    <message><source>OK</source><translation>下一步</translation></message>
    <message><source>Email/Mobile</source><translation>邮箱/手机号</translation></message>
    <message><source>Password</source><translation>密码</translation></message>
    <message><source>Remember Password</source><translation>记住密码</translation></message>
    <message><source>Auto Login</source><translation>自动登录</translation></message>
    <message><source>Forget Password</source><translation>忘记密码</translation></message>
    <message><source>Register</source><translation>注册账号</translation></message>
    <message><source>Join Conference</source><translation>加入会议</translation></message>
    <message><source>Other login methods</source><translation>其他登录方式</translation></message>
    <message><source>SSO</source><translation>单点登录</translation></message>
    <message><source>Back</source><translation>返回</translation></message>
    <message><source>Select Login Enterprise</source><translation>选择登录企业</translation></message>
    <message><source>tips</source><translation>提示</translation></message>
    <message><source>Diagnose</source><translation>诊断</translation></message>
    <message><source>Quit</source><translation>退出</translation></message>
    <message><source>Go on</source><translation>继续</translation></message>
    <message><source>Cancel</source><translation>取消</translation></message>
    <message><source>Restart</source><translation>重新启动</translation></message>
    <message><source>Setting</source><translation>设置</translation></message>
    <message><source>There is a problem with the service authentication, please check the network and service settings</source><translation>服务认证出现问题，请检查网络和服务设置</translation></message>
    <message><source>There is a problem with the service connection, please check the network and service settings</source><translation>服务连接出现问题，请检查网络和服务设置</translation></message>
    <message><source>Please confirm network and service settings and restart</source><translation>请确认网络和服务设置后重新启动</translation></message>
    <message><source>Network Disconnected.Check and try again.</source><translation>网络已断开，请检查后重试。</translation></message>
    <message><source>The service doesn't answer. Please try again.</source><translation>服务没有响应，请重试。</translation></message>
    <message><source>User account error, please re-enter!</source><translation>用户账号错误，请重新输入！</translation></message>
    <message><source>Please go on in your browser.</source><translation>请在浏览器中继续登录。</translation></message>
    <message><source>The password cannot be empty!</source><translation>密码不能为空！</translation></message>
    <message><source>The account cannot be empty!</source><translation>账号不能为空！</translation></message>
    <message><source>The enterprise email cannot be empty!</source><translation>企业邮箱不能为空！</translation></message>
    <message><source>The Conference number cannot be empty!</source><translation>会议号不能为空！</translation></message>
</context>
<context>
    <name>WqLoginLoading</name>
    <message><source>Loading.....</source><translation>请稍候…</translation></message>
</context>
<context>
    <name>JoinConferenceWgt</name>
    <message><source>Enter Conference Number</source><translation>输入会议号</translation></message>
    <message><source>Names displayed in conference</source><translation>会议中显示的名称</translation></message>
    <message><source>Do not connect to audio</source><translation>不连接音频</translation></message>
    <message><source>Turn off my video</source><translation>关闭我的视频</translation></message>
    <message><source>Join</source><translation>加入</translation></message>
    <message><source>Joining…</source><translation>正在加入…</translation></message>
    <message><source>The display name cannot be empty!</source><translation>显示名称不能为空！</translation></message>
    <message><source>Please wait, guest is logging!</source><translation>请稍候，正在加入会议！</translation></message>
    <message><source>Network Disconnected.Check and try again.</source><translation>网络已断开，请检查后重试。</translation></message>
    <message><source>There is a problem with the service authentication, please check the network and service settings.</source><translation>服务认证出现问题，请检查网络和服务设置。</translation></message>
    <message><source>Json format parsing failed.</source><translation>服务返回的数据无法解析。</translation></message>
    <message><source>Internal error.</source><translation>内部错误，请重试。</translation></message>
</context>
</TS>
