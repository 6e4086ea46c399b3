<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="zh_CN">
<context>
    <name>UpgradeCtrl</name>
    <message><source>New version found</source><translation>发现新版本</translation></message>
    <message><source>Upgrade now</source><translation>立即升级</translation></message>
    <message><source>install now</source><translation>立即安装</translation></message>
    <message><source>The new version</source><translation>新版本</translation></message>
    <message><source>Download successful!</source><translation> 下载成功！</translation></message>
    <message><source>Do you want to install?</source><translation>是否安装？</translation></message>
    <message><source>This version is not compatible, please contact administrator.</source><translation>当前版本不兼容，请联系管理员。</translation></message>
    <message><source>Exit the app</source><translation>退出应用</translation></message>
    <message><source>Are you sure want to exit the app?</source><translation>确定要退出应用吗？</translation></message>
    <message><source>The check for a new version failed. Please try again later.</source><translation>检查更新失败，请稍后重试。</translation></message>
    <message><source>The package is damaged. Please download it again.</source><translation>安装包已损坏，请重新下载。</translation></message>
    <message><source>The package can't be saved. Is the disk full?</source><translation>无法保存安装包，请检查磁盘空间。</translation></message>
    <message><source>The download failed. Please try again.</source><translation>下载失败，请重试。</translation></message>
    <message><source>The package can't be opened. You find it here:
%1</source><translation>无法打开安装包，它位于：
%1</translation></message>
</context>
<context>
    <name>QObject</name>
    <message><source>Exit</source><translation>退出</translation></message>
</context>
<context>
    <name>UpgradeDlg</name>
    <message><source>ok</source><translation>确定</translation></message>
    <message><source>cancel</source><translation>取消</translation></message>
    <message><source>skip</source><translation>跳过此版本</translation></message>
</context>
<context>
    <name>MainPanelWgt</name>
    <message><source>Upload Log</source><translation>上传日志</translation></message>
</context>
<context>
    <name>UploadLogWgt</name>
    <message><source>If there is a malfunction or crash during use, please upload the log to help us better locate and solve the problem.</source><translation>如果使用中出现故障或崩溃，请上传日志，以帮助我们更好地定位和解决问题。</translation></message>
    <message><source>Select Date:</source><translation>选择日期：</translation></message>
    <message><source>Today</source><translation>今天</translation></message>
    <message><source>All</source><translation>全部</translation></message>
    <message><source>Upload Log</source><translation>上传日志</translation></message>
    <message><source>Help Center</source><translation>帮助中心</translation></message>
    <message><source>Upload success</source><translation>上传成功</translation></message>
    <message><source>Upload failed</source><translation>上传失败</translation></message>
</context>
<context>
    <name>SettingWgt</name>
    <message><source>Help And Feedback</source><translation>帮助与反馈</translation></message>
    <message><source>About</source><translation>关于</translation></message>
    <message><source>Upgrade version</source><translation>检查更新</translation></message>
    <message><source>Current Version：</source><translation>当前版本：</translation></message>
    <message><source>Update Now</source><translation>立即更新</translation></message>
    <message><source>Diagnose</source><translation>诊断</translation></message>
    <message><source>Deployment Server</source><translation>部署服务器</translation></message>
    <message><source>Pass</source><translation>通过</translation></message>
    <message><source>Fail</source><translation>失败</translation></message>
    <message><source>Client mode switch</source><translation>客户端模式切换</translation></message>
    <message><source>No proxy</source><translation>不使用代理</translation></message>
    <message><source>Manual proxy configuration</source><translation>手动配置代理</translation></message>
    <message><source>Please enter IP address</source><translation>请输入 IP 地址</translation></message>
    <message><source>Port:</source><translation>端口：</translation></message>
    <message><source>Please enter port</source><translation>请输入端口</translation></message>
    <message><source>User Name:</source><translation>用户名：</translation></message>
    <message><source>Password:</source><translation>密码：</translation></message>
    <message><source>Optional</source><translation>选填</translation></message>
    <message><source>Proxy server test successful!</source><translation>代理服务器测试成功！</translation></message>
    <message><source>Proxy server test failed!</source><translation>代理服务器测试失败！</translation></message>
</context>
<context>
    <name>WorkMananger</name>
    <message><source>network error,can not start</source><translation>网络错误，无法启动。</translation></message>
    <message><source>cancel</source><translation>取消</translation></message>
    <message><source>ok</source><translation>确定</translation></message>
    <message><source>Your account has been logged out and login failed!</source><translation>您的账号已退出，登录失败！</translation></message>
</context>
</TS>
