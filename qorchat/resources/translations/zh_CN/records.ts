<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="zh_CN">
<context>
    <name>QObject</name>
    <message><source>My ConfRoom</source><translation>我的会议室</translation></message>
    <message><source>&apos;s ConfRoom</source><translation>的会议室</translation></message>
    <message><source>allow guest dial-in</source><translation>允许访客拨入</translation></message>
    <message><source>owner invite</source><translation>仅主持人邀请</translation></message>
    <message><source>participant invite</source><translation>参会人邀请</translation></message>
</context>
</TS>
