<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="zh_CN">
<context>
    <name>MainPanelWgt</name>
    <message><source>Conference</source><translation>会议</translation></message>
    <message><source>Message</source><translation>消息</translation></message>
    <message><source>Contacts</source><translation>通讯录</translation></message>
    <message><source>Management Assistant</source><translation>会议管理助手</translation></message>
    <message><source>Setting</source><translation>设置</translation></message>
    <message><source>Search</source><translation>搜索</translation></message>
    <message><source>Add</source><translation>添加</translation></message>
    <message><source>Network Disconnected.Check and try again.</source><translation>网络已断开，请检查后重试。</translation></message>
</context>
<context>
    <name>ConferenceListWidget</name>
    <message><source>Conferences</source><translation>会议</translation></message>
    <message><source>Your scheduled conferences will appear here.</source><translation>您预约的会议将显示在这里。</translation></message>
</context>
<context>
    <name>ChatSessionWidget</name>
    <message><source>Messages</source><translation>消息</translation></message>
    <message><source>Your chats will appear here.</source><translation>您的聊天将显示在这里。</translation></message>
</context>
<context>
    <name>AddressBookWidget</name>
    <message><source>Contacts</source><translation>通讯录</translation></message>
    <message><source>Your colleagues and friends will appear here.</source><translation>您的同事和好友将显示在这里。</translation></message>
</context>
</TS>
