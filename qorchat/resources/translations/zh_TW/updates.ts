<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="zh_TW">
<context>
    <name>UpgradeCtrl</name>
    <message><source>New version found</source><translation>發現新版本</translation></message>
    <message><source>Upgrade now</source><translation>立即升級</translation></message>
    <message><source>install now</source><translation>立即安裝</translation></message>
    <message><source>The new version</source><translation>新版本</translation></message>
    <message><source>Download successful!</source><translation> 下載成功！</translation></message>
    <message><source>Do you want to install?</source><translation>是否安裝？</translation></message>
    <message><source>This version is not compatible, please contact administrator.</source><translation>目前版本不相容，請聯絡管理員。</translation></message>
    <message><source>Exit the app</source><translation>結束應用程式</translation></message>
    <message><source>Are you sure want to exit the app?</source><translation>確定要結束應用程式嗎？</translation></message>
    <message><source>The check for a new version failed. Please try again later.</source><translation>檢查更新失敗，請稍後再試。</translation></message>
    <message><source>The package is damaged. Please download it again.</source><translation>安裝套件已損毀，請重新下載。</translation></message>
    <message><source>The package can't be saved. Is the disk full?</source><translation>無法儲存安裝套件，請檢查磁碟空間。</translation></message>
    <message><source>The download failed. Please try again.</source><translation>下載失敗，請再試一次。</translation></message>
    <message><source>The package can't be opened. You find it here:
%1</source><translation>無法開啟安裝套件，它位於：
%1</translation></message>
</context>
<context>
    <name>QObject</name>
    <message><source>Exit</source><translation>結束</translation></message>
</context>
<context>
    <name>UpgradeDlg</name>
    <message><source>ok</source><translation>確定</translation></message>
    <message><source>cancel</source><translation>取消</translation></message>
    <message><source>skip</source><translation>略過此版本</translation></message>
</context>
<context>
    <name>MainPanelWgt</name>
    <message><source>Upload Log</source><translation>上傳記錄檔</translation></message>
</context>
<context>
    <name>UploadLogWgt</name>
    <message><source>If there is a malfunction or crash during use, please upload the log to help us better locate and solve the problem.</source><translation>如果使用時發生故障或當機，請上傳記錄檔，以協助我們找出並解決問題。</translation></message>
    <message><source>Select Date:</source><translation>選擇日期：</translation></message>
    <message><source>Today</source><translation>今天</translation></message>
    <message><source>All</source><translation>全部</translation></message>
    <message><source>Upload Log</source><translation>上傳記錄檔</translation></message>
    <message><source>Help Center</source><translation>說明中心</translation></message>
    <message><source>Upload success</source><translation>上傳成功</translation></message>
    <message><source>Upload failed</source><translation>上傳失敗</translation></message>
</context>
<context>
    <name>SettingWgt</name>
    <message><source>Help And Feedback</source><translation>說明與意見反應</translation></message>
    <message><source>About</source><translation>關於</translation></message>
    <message><source>Upgrade version</source><translation>檢查更新</translation></message>
    <message><source>Current Version：</source><translation>目前版本：</translation></message>
    <message><source>Update Now</source><translation>立即更新</translation></message>
    <message><source>Diagnose</source><translation>診斷</translation></message>
    <message><source>Deployment Server</source><translation>部署伺服器</translation></message>
    <message><source>Pass</source><translation>通過</translation></message>
    <message><source>Fail</source><translation>失敗</translation></message>
    <message><source>Client mode switch</source><translation>用戶端模式切換</translation></message>
    <message><source>No proxy</source><translation>不使用代理</translation></message>
    <message><source>Manual proxy configuration</source><translation>手動設定代理</translation></message>
    <message><source>Please enter IP address</source><translation>請輸入 IP 位址</translation></message>
    <message><source>Port:</source><translation>連接埠：</translation></message>
    <message><source>Please enter port</source><translation>請輸入連接埠</translation></message>
    <message><source>User Name:</source><translation>使用者名稱：</translation></message>
    <message><source>Password:</source><translation>密碼：</translation></message>
    <message><source>Optional</source><translation>選填</translation></message>
    <message><source>Proxy server test successful!</source><translation>代理伺服器測試成功！</translation></message>
    <message><source>Proxy server test failed!</source><translation>代理伺服器測試失敗！</translation></message>
</context>
<context>
    <name>WorkMananger</name>
    <message><source>network error,can not start</source><translation>網路錯誤，無法啟動。</translation></message>
    <message><source>cancel</source><translation>取消</translation></message>
    <message><source>ok</source><translation>確定</translation></message>
    <message><source>Your account has been logged out and login failed!</source><translation>您的帳號已登出，登入失敗！</translation></message>
</context>
</TS>
