<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="zh_CN">
<context>
    <name>WorkMananger</name>
    <message><source>Login success</source><translation>登录成功</translation></message>
    <message><source>The sign-in failed. Please try again.</source><translation>登录失败，请重试。</translation></message>
    <message><source>Tips</source><translation>提示</translation></message>
    <message><source>tips</source><translation>提示</translation></message>
    <message><source>Another video conference app is running,
please close that first and then restart this.</source><translation>另一个视频会议应用正在运行，
请先将其关闭，然后重新启动本应用。</translation></message>
    <message><source>Exit the app</source><translation>退出应用</translation></message>
    <message><source>The conference is in progress, are you sure want to exit the app?</source><translation>会议正在进行中，确定要退出应用吗？</translation></message>
    <message><source>Setting</source><translation>设置</translation></message>
    <message><source>Sign in</source><translation>登录</translation></message>
    <message><source>A web page wants to sign you in. Go on only if you have just signed in there yourself.</source><translation>某个网页请求为您登录。仅当您本人刚刚在该网页登录时，才请继续。</translation></message>
    <message><source>This link leads to no conference.</source><translation>此链接未指向任何会议。</translation></message>
    <message><source>Join</source><translation>加入会议</translation></message>
    <message><source>This conference is held on another server:
%1
Go there?</source><translation>此会议在另一台服务器上举行：
%1
要前往吗？</translation></message>
</context>
<context>
    <name>QObject</name>
    <message><source>Conference with others in progress, please hang up first</source><translation>您正在与他人会议中，请先挂断</translation></message>
    <message><source>QorCloud</source><translation>QorCloud</translation></message>
    <message><source>QorCloud is still ending, or doesn't respond. Please try again later.</source><translation>QorCloud 仍在退出或没有响应，请稍后重试。</translation></message>
</context>
<context>
    <name>Visit</name>
    <message><source>The conference's server can't be reached, or doesn't let this client in.</source><translation>无法连接会议所在的服务器，或该服务器不允许此客户端加入。</translation></message>
    <message><source>The conference's server has signed you out.</source><translation>会议所在的服务器已将您登出。</translation></message>
</context>
<context>
    <name>UpgradeCtrl</name>
    <message><source>This version is the latest</source><translation>当前已是最新版本。</translation></message>
</context>
<context>
    <name>SettingsFile</name>
    <message><source>The settings can't be read or saved. Please check the disk and the file %1.</source><translation>无法读取或保存设置。请检查磁盘和文件 %1。</translation></message>
</context>
</TS>
