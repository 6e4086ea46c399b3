<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="zh_TW">
<context>
    <name>MainPanelWgt</name>
    <message><source>Add Friend</source><translation>新增好友</translation></message>
    <message><source>Create New Group</source><translation>建立群組</translation></message>
    <message><source>Create Meeting</source><translation>建立會議</translation></message>
    <message><source>Conference</source><translation>會議</translation></message>
    <message><source>Message</source><translation>訊息</translation></message>
    <message><source>Contacts</source><translation>通訊錄</translation></message>
    <message><source>Management Assistant</source><translation>會議管理助手</translation></message>
    <message><source>Setting</source><translation>設定</translation></message>
    <message><source>Search</source><translation>搜尋</translation></message>
    <message><source>Add</source><translation>新增</translation></message>
    <message><source>Network Disconnected.Check and try again.</source><translation>網路已中斷，請檢查後重試。</translation></message>
</context>
<context>
    <name>ChatSessionWidget</name>
    <message><source>Messages</source><translation>訊息</translation></message>
    <message><source>Your chats will appear here.</source><translation>您的聊天將顯示在這裡。</translation></message>
</context>
<context>
    <name>WelcomePage</name>
    <message><source>Welcome to %1</source><translation>歡迎使用 %1</translation></message>
</context>
<context>
    <name>SettingWgt</name>
    <message><source>general</source><translation>一般</translation></message>
    <message><source>equipment</source><translation>音訊與視訊</translation></message>
    <message><source>shortcuts</source><translation>快速鍵</translation></message>
    <message><source>Service Setting</source><translation>服務設定</translation></message>
    <message><source>Multi Language</source><translation>語言</translation></message>
    <message><source>App</source><translation>應用程式</translation></message>
    <message><source>Auto Run</source><translation>開機時自動啟動</translation></message>
    <message><source>Msg Notify</source><translation>訊息通知</translation></message>
    <message><source>New Call Mute</source><translation>新來電靜音</translation></message>
    <message><source>New Msg Mute</source><translation>新訊息靜音</translation></message>
    <message><source>Microphone</source><translation>麥克風</translation></message>
    <message><source>Speaker</source><translation>喇叭</translation></message>
    <message><source>Camera</source><translation>攝影機</translation></message>
    <message><source>Conference</source><translation>會議</translation></message>
    <message><source>Test</source><translation>測試</translation></message>
    <message><source>Play</source><translation>播放</translation></message>
    <message><source>Autoadjust microphone</source><translation>自動調整麥克風音量</translation></message>
    <message><source>Enable HD Video</source><translation>啟用高畫質視訊</translation></message>
    <message><source>Mute microphone when joining meeting</source><translation>加入會議時將麥克風靜音</translation></message>
    <message><source>Turn off video when joining meeting</source><translation>加入會議時關閉視訊</translation></message>
    <message><source>No microphone found</source><translation>找不到麥克風</translation></message>
    <message><source>No speaker found</source><translation>找不到喇叭</translation></message>
    <message><source>No camera found</source><translation>找不到攝影機</translation></message>
    <message><source>The microphone can't be used right now.</source><translation>麥克風暫時無法使用。</translation></message>
    <message><source>The speaker can't be used right now.</source><translation>喇叭暫時無法使用。</translation></message>
    <message><source>The camera can't be used right now.</source><translation>攝影機暫時無法使用。</translation></message>
    <message><source>Press Test and say something first.</source><translation>請先按「測試」並說幾句話。</translation></message>
    <message><source>Shortcut</source><translation>快速鍵</translation></message>
    <message><source>Send Message</source><translation>傳送訊息</translation></message>
    <message><source>ScreenShot</source><translation>螢幕擷取</translation></message>
    <message><source>Show/HideMainpanel</source><translation>顯示/隱藏主視窗</translation></message>
    <message><source>Click a field, then press the new keys. Backspace turns a shortcut off.</source><translation>點選欄位後按下新的組合鍵。按退格鍵可停用快速鍵。</translation></message>
    <message><source>Use Ctrl, Alt or the Super key together with another key.</source><translation>請將 Ctrl、Alt 或 Super 鍵與其他鍵組合使用。</translation></message>
    <message><source>These keys are taken.</source><translation>此組合鍵已被使用。</translation></message>
    <message><source>Public Cloud</source><translation>公有雲</translation></message>
    <message><source>Specialized Cloud</source><translation>專屬雲</translation></message>
    <message><source>Private Deployment</source><translation>私有部署</translation></message>
    <message><source>Server Address:</source><translation>伺服器位址：</translation></message>
    <message><source>Private Deployment Server Address</source><translation>私有部署伺服器位址</translation></message>
    <message><source>Cancel</source><translation>取消</translation></message>
    <message><source>OK</source><translation>確定</translation></message>
    <message><source>Checking...</source><translation>正在檢查…</translation></message>
    <message><source>Server address error!</source><translation>伺服器位址錯誤！</translation></message>
    <message><source>The server is not accessible!</source><translation>無法連線到伺服器！</translation></message>
    <message><source>Make sure change the language?</source><translation>確定變更語言嗎？</translation></message>
    <message><source>After change the language, ths app will be restart.</source><translation>變更語言後，應用程式將重新啟動。</translation></message>
    <message><source>Restart the app</source><translation>重新啟動應用程式</translation></message>
    <message><source>The conference is in progress, and you will leave it.</source><translation>會議正在進行中，您將離開會議。</translation></message>
    <message><source>Do you want to restart the app now?</source><translation>要立即重新啟動應用程式嗎？</translation></message>
    <message><source>Setting</source><translation>設定</translation></message>
    <message><source>Microphone volume</source><translation>麥克風音量</translation></message>
    <message><source>Speaker volume</source><translation>喇叭音量</translation></message>
</context>
</TS>
