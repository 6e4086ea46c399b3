<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="zh_TW">
<context>
    <name>WorkMananger</name>
    <message><source>Login success</source><translation>登入成功</translation></message>
    <message><source>The sign-in failed. Please try again.</source><translation>登入失敗，請重試。</translation></message>
    <message><source>Tips</source><translation>提示</translation></message>
    <message><source>tips</source><translation>提示</translation></message>
    <message><source>Another video conference app is running,
please close that first and then restart this.</source><translation>另一個視訊會議應用程式正在執行，
請先將其關閉，然後重新啟動本應用程式。</translation></message>
    <message><source>Exit the app</source><translation>結束應用程式</translation></message>
    <message><source>The conference is in progress, are you sure want to exit the app?</source><translation>會議正在進行中，確定要結束應用程式嗎？</translation></message>
    <message><source>Setting</source><translation>設定</translation></message>
    <message><source>Sign in</source><translation>登入</translation></message>
    <message><source>A web page wants to sign you in. Go on only if you have just signed in there yourself.</source><translation>某個網頁要求為您登入。僅當您本人剛剛在該網頁登入時，才請繼續。</translation></message>
    <message><source>This link leads to no conference.</source><translation>此連結未指向任何會議。</translation></message>
    <message><source>Join</source><translation>加入會議</translation></message>
    <message><source>This conference is held on another server:
%1
Go there?</source><translation>此會議在另一台伺服器上舉行：
%1
要前往嗎？</translation></message>
</context>
<context>
    <name>QObject</name>
    <message><source>Conference with others in progress, please hang up first</source><translation>您正在與他人會議中，請先掛斷</translation></message>
    <message><source>QorCloud</source><translation>QorCloud</translation></message>
    <message><source>QorCloud is still ending, or doesn't respond. Please try again later.</source><translation>QorCloud 仍在結束或沒有回應，請稍後重試。</translation></message>
</context>
<context>
    <name>Visit</name>
    <message><source>The conference's server can't be reached, or doesn't let this client in.</source><translation>無法連線至會議所在的伺服器，或該伺服器不允許此用戶端加入。</translation></message>
    <message><source>The conference's server has signed you out.</source><translation>會議所在的伺服器已將您登出。</translation></message>
</context>
<context>
    <name>UpgradeCtrl</name>
    <message><source>This version is the latest</source><translation>目前已是最新版本。</translation></message>
</context>
<context>
    <name>SettingsFile</name>
    <message><source>The settings can't be read or saved. Please check the disk and the file %1.</source><translation>無法讀取或儲存設定。請檢查磁碟和檔案 %1。</translation></message>
</context>
</TS>
