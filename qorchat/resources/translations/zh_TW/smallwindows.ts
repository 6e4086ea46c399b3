<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="zh_TW">
<context>
    <name>QObject</name>
    <message><source>Previous month</source><translation>上個月</translation></message>
    <message><source>Next month</source><translation>下個月</translation></message>
    <message><source>year</source><translation>年</translation></message>
</context>
<context>
    <name>frmLunarCalendarWidget</name>
    <message><source>Short</source><translation>短</translation></message>
    <message><source>Normal</source><translation>一般</translation></message>
    <message><source>Long</source><translation>長</translation></message>
    <message><source>English</source><translation>英文</translation></message>
    <message><source>Show the lunar calendar</source><translation>顯示農曆</translation></message>
    <message><source>Style</source><translation>樣式</translation></message>
    <message><source>Red</source><translation>紅色</translation></message>
    <message><source>Selection</source><translation>選取</translation></message>
    <message><source>Rectangle</source><translation>矩形</translation></message>
    <message><source>Circle</source><translation>圓形</translation></message>
    <message><source>Corner</source><translation>角標</translation></message>
    <message><source>Picture</source><translation>圖片</translation></message>
    <message><source>Weekdays</source><translation>星期</translation></message>
</context>
<context>
    <name>LunarCalendarWidget</name>
    <message><source>today</source><translation>今天</translation></message>
</context>
<context>
    <name>WqDownloadDialog</name>
    <message><source>cancel</source><translation>取消</translation></message>
    <message><source>The download failed.</source><translation>下載失敗。</translation></message>
</context>
<context>
    <name>WqDateTimeWgt</name>
    <message><source>Time</source><translation>時間</translation></message>
    <message><source>Cancel</source><translation>取消</translation></message>
    <message><source>OK</source><translation>確定</translation></message>
</context>
<context>
    <name>WqPopMenu</name>
    <message><source>Personal Center </source><translation>個人中心</translation></message>
    <message><source>Management Platform</source><translation>管理平台</translation></message>
    <message><source>Setting</source><translation>設定</translation></message>
    <message><source>Help Center</source><translation>說明中心</translation></message>
    <message><source>About</source><translation>關於</translation></message>
    <message><source>Log Out</source><translation>登出</translation></message>
</context>
<context>
    <name>NotificationListView</name>
    <message><source>Delete</source><translation>刪除</translation></message>
    <message><source>Move contacts to</source><translation>轉移聯絡人至</translation></message>
</context>
<context>
    <name>WqDbusSendThread</name>
    <message><source>&apos;s conference</source><translation>的會議</translation></message>
</context>
</TS>
