<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="zh_TW">
<context>
    <name>QObject</name>
    <message><source>OK</source><translation>確定</translation></message>
    <message><source>Cancel</source><translation>取消</translation></message>
    <message><source>ok</source><translation>確定</translation></message>
    <message><source>cancel</source><translation>取消</translation></message>
</context>
<context>
    <name>WqMsgBox</name>
    <message><source>Tip</source><translation>提示</translation></message>
    <message><source>OK</source><translation>確定</translation></message>
    <message><source>Confirm</source><translation>確定</translation></message>
    <message><source>Cancel</source><translation>取消</translation></message>
    <message><source>Please enter meeting ID</source><translation>請輸入會議號碼</translation></message>
</context>
<context>
    <name>WqTitleBar</name>
    <message><source>Minimize</source><translation>最小化</translation></message>
    <message><source>Maximize</source><translation>最大化</translation></message>
    <message><source>Restore</source><translation>還原</translation></message>
    <message><source>Close</source><translation>關閉</translation></message>
</context>
<context>
    <name>WqToolBtn</name>
    <message><source>New</source><translation>新會議</translation></message>
    <message><source>New conference</source><translation>發起即時會議</translation></message>
    <message><source>Join</source><translation>加入</translation></message>
    <message><source>Join Conference</source><translation>加入會議</translation></message>
    <message><source>Schedule</source><translation>預約</translation></message>
    <message><source>Schedule Conference</source><translation>預約會議</translation></message>
    <message><source>Conference Setting</source><translation>會議設定</translation></message>
    <message><source>Return conf</source><translation>返回會議</translation></message>
    <message><source>Back List</source><translation>返回列表</translation></message>
    <message><source>Host conference</source><translation>主持會議</translation></message>
</context>
</TS>
