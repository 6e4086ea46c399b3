<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="zh_TW">
<context>
    <name>MainPanelWgt</name>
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
    <name>ConferenceListWidget</name>
    <message><source>Conferences</source><translation>會議</translation></message>
    <message><source>Your scheduled conferences will appear here.</source><translation>您預約的會議將顯示在這裡。</translation></message>
</context>
<context>
    <name>ChatSessionWidget</name>
    <message><source>Messages</source><translation>訊息</translation></message>
    <message><source>Your chats will appear here.</source><translation>您的聊天將顯示在這裡。</translation></message>
</context>
<context>
    <name>AddressBookWidget</name>
    <message><source>Contacts</source><translation>通訊錄</translation></message>
    <message><source>Your colleagues and friends will appear here.</source><translation>您的同事和好友將顯示在這裡。</translation></message>
</context>
</TS>
