<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="zh_CN">
<context>
    <name>QObject</name>
    <message><source>Previous month</source><translation>上个月</translation></message>
    <message><source>Next month</source><translation>下个月</translation></message>
    <message><source>year</source><translation>年</translation></message>
</context>
<context>
    <name>frmLunarCalendarWidget</name>
    <message><source>Short</source><translation>短</translation></message>
    <message><source>Normal</source><translation>普通</translation></message>
    <message><source>Long</source><translation>长</translation></message>
    <message><source>English</source><translation>英文</translation></message>
    <message><source>Show the lunar calendar</source><translation>显示农历</translation></message>
    <message><source>Style</source><translation>样式</translation></message>
    <message><source>Red</source><translation>红色</translation></message>
    <message><source>Selection</source><translation>选择</translation></message>
    <message><source>Rectangle</source><translation>矩形</translation></message>
    <message><source>Circle</source><translation>圆形</translation></message>
    <message><source>Corner</source><translation>角标</translation></message>
    <message><source>Picture</source><translation>图片</translation></message>
    <message><source>Weekdays</source><translation>星期</translation></message>
</context>
<context>
    <name>LunarCalendarWidget</name>
    <message><source>today</source><translation>今天</translation></message>
</context>
<context>
    <name>WqDownloadDialog</name>
    <message><source>cancel</source><translation>取消</translation></message>
    <message><source>The download failed.</source><translation>下载失败。</translation></message>
</context>
<context>
    <name>WqDateTimeWgt</name>
    <message><source>Time</source><translation>时间</translation></message>
    <message><source>Cancel</source><translation>取消</translation></message>
    <message><source>OK</source><translation>确定</translation></message>
</context>
<context>
    <name>WqPopMenu</name>
    <message><source>Personal Center </source><translation>个人中心</translation></message>
    <message><source>Management Platform</source><translation>管理平台</translation></message>
    <message><source>Setting</source><translation>设置</translation></message>
    <message><source>Help Center</source><translation>帮助中心</translation></message>
    <message><source>About</source><translation>关于</translation></message>
    <message><source>Log Out</source><translation>退出登录</translation></message>
</context>
<context>
    <name>NotificationListView</name>
    <message><source>Delete</source><translation>删除</translation></message>
    <message><source>Move contacts to</source><translation>转移联系人至</translation></message>
</context>
<context>
    <name>WqDbusSendThread</name>
    <message><source>&apos;s conference</source><translation>的会议</translation></message>
</context>
</TS>
