<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="zh_TW">
<context>
    <name>QObject</name>
    <message><source>My ConfRoom</source><translation>我的會議室</translation></message>
    <message><source>&apos;s ConfRoom</source><translation>的會議室</translation></message>
    <message><source>allow guest dial-in</source><translation>允許訪客撥入</translation></message>
    <message><source>participant invite</source><translation>與會者邀請</translation></message>
</context>
</TS>
