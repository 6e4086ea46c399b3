<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="zh_TW">
<context>
    <name>WqStyleDemo</name>
    <message><source>Default style</source><translation>預設風格</translation></message>
    <message><source>Windows style</source><translation>Windows風格</translation></message>
    <message><source>Mac style</source><translation>Mac風格</translation></message>
    <message><source>Linux style</source><translation>Linux風格</translation></message>
    <message><source>Deepin light</source><translation>Deepin淺色系</translation></message>
    <message><source>Deepin dark</source><translation>Deepin深色系</translation></message>
    <message><source>Dial</source><translation>撥號</translation></message>
    <message><source>Messages</source><translation>訊息</translation></message>
    <message><source>Contacts</source><translation>通訊錄</translation></message>
    <message><source>Menu</source><translation>選單</translation></message>
    <message><source>Settings</source><translation>設定</translation></message>
    <message><source>Emoji</source><translation>表情</translation></message>
    <message><source>Voice</source><translation>語音</translation></message>
    <message><source>Screenshot</source><translation>截圖</translation></message>
    <message><source>File</source><translation>檔案</translation></message>
    <message><source>Whiteboard</source><translation>白板</translation></message>
    <message><source>Link</source><translation>連結</translation></message>
    <message><source>Card</source><translation>名片</translation></message>
    <message><source>Meeting</source><translation>會議</translation></message>
    <message><source>History</source><translation>歷史</translation></message>
    <message><source>Burn</source><translation>即焚</translation></message>
    <message><source>Burn
off</source><translation>即焚
關閉</translation></message>
    <message><source>Burn
on</source><translation>即焚
開啟</translation></message>
    <message><source>Video</source><translation>視訊</translation></message>
    <message><source>Phone</source><translation>電話</translation></message>
    <message><source>Microphone on</source><translation>麥克風開</translation></message>
    <message><source>Microphone
on</source><translation>麥克
風開</translation></message>
    <message><source>Microphone off</source><translation>麥克風關</translation></message>
    <message><source>Microphone
off</source><translation>麥克
風關</translation></message>
    <message><source>Camera on</source><translation>攝影機開</translation></message>
    <message><source>Camera
on</source><translation>攝影
機開</translation></message>
    <message><source>Camera off</source><translation>攝影機關</translation></message>
    <message><source>Camera
off</source><translation>攝影
機關</translation></message>
    <message><source>Share</source><translation>分享</translation></message>
    <message><source>Invite</source><translation>邀請</translation></message>
    <message><source>Off</source><translation>停用</translation></message>
    <message><source>Style / state</source><translation>風格 / 狀態</translation></message>
    <message><source>Solid</source><translation>實心風格</translation></message>
    <message><source>Hollow</source><translation>空心風格</translation></message>
    <message><source>Flat</source><translation>扁平風格</translation></message>
    <message><source>Underlined</source><translation>底線風格</translation></message>
    <message><source>Switch</source><translation>開關風格</translation></message>
    <message><source>Floating</source><translation>浮動風格</translation></message>
    <message><source>On</source><translation>普通</translation></message>
    <message><source>Checkable</source><translation>可勾選</translation></message>
    <message><source>Page</source><translation>頁</translation></message>
    <message><source>Two questions</source><translation>測試一下這兩個問題</translation></message>
    <message><source> Hint text</source><translation> 測試提示文字</translation></message>
    <message><source>New item %1</source><translation>新增項目%1</translation></message>
    <message><source>New column %1</source><translation>新增欄%1</translation></message>
    <message><source>New item</source><translation>新增項目</translation></message>
    <message><source>New column</source><translation>新增欄</translation></message>
    <message><source>New row</source><translation>新增列</translation></message>
</context>
</TS>
