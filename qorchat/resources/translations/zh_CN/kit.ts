<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="zh_CN">
<context>
    <name>QObject</name>
    <message><source>OK</source><translation>确定</translation></message>
    <message><source>Cancel</source><translation>取消</translation></message>
    <message><source>ok</source><translation>确定</translation></message>
    <message><source>cancel</source><translation>取消</translation></message>
</context>
<context>
    <name>WqMsgBox</name>
    <message><source>Tip</source><translation>提示</translation></message>
    <message><source>OK</source><translation>确定</translation></message>
    <message><source>Confirm</source><translation>确定</translation></message>
    <message><source>Cancel</source><translation>取消</translation></message>
    <message><source>Please enter meeting ID</source><translation>请输入会议号</translation></message>
</context>
<context>
    <name>WqTitleBar</name>
    <message><source>Minimize</source><translation>最小化</translation></message>
    <message><source>Maximize</source><translation>最大化</translation></message>
    <message><source>Restore</source><translation>还原</translation></message>
    <message><source>Close</source><translation>关闭</translation></message>
</context>
<context>
    <name>WqToolBtn</name>
    <message><source>New</source><translation>新会议</translation></message>
    <message><source>New conference</source><translation>发起即时会议</translation></message>
    <message><source>Join</source><translation>加入</translation></message>
    <message><source>Join Conference</source><translation>加入会议</translation></message>
    <message><source>Schedule</source><translation>预约</translation></message>
    <message><source>Schedule Conference</source><translation>预约会议</translation></message>
    <message><source>Conference Setting</source><translation>会议设置</translation></message>
    <message><source>Return conf</source><translation>返回会议</translation></message>
    <message><source>Back List</source><translation>返回列表</translation></message>
    <message><source>Host conference</source><translation>主持会议</translation></message>
</context>
</TS>
