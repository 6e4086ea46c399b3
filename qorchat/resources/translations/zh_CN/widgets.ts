<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="zh_CN">
<context>
    <name>QObject</name>
    <message><source>Setting</source><translation>设置</translation></message>
    <message><source>Auto Run</source><translation>开机自动启动</translation></message>
    <message><source>About</source><translation>关于</translation></message>
    <message><source>Quit</source><translation>退出</translation></message>
    <message><source>Clear history</source><translation>清空历史记录</translation></message>
    <message><source>Not available fot the selected time</source><translation>所选时间不可用</translation></message>
</context>
<context>
    <name>WqSystemTrayIcon</name>
    <message><source>Multi Language</source><translation>语言</translation></message>
</context>
<context>
    <name>WqNotifyWgt</name>
    <message><source>Reject</source><translation>拒绝</translation></message>
    <message><source>Accept</source><translation>接受</translation></message>
</context>
<context>
    <name>WqMenu</name>
    <message><source>Personal Center</source><translation>个人中心</translation></message>
    <message><source>Management Platform</source><translation>管理平台</translation></message>
    <message><source>Setting</source><translation>设置</translation></message>
    <message><source>Help And Feedback</source><translation>帮助与反馈</translation></message>
    <message><source>Help Center</source><translation>帮助中心</translation></message>
    <message><source>Upload Log</source><translation>上传日志</translation></message>
    <message><source>About</source><translation>关于</translation></message>
    <message><source>Log Out</source><translation>退出登录</translation></message>
    <message><source>get help url error!</source><translation>无法打开帮助页面，请检查网络后重试。</translation></message>
    <message><source>The page can&apos;t be opened.</source><translation>无法打开该页面。</translation></message>
</context>
<context>
    <name>NeedHint</name>
    <message><source>Loading...</source><translation>正在加载…</translation></message>
    <message><source>Couldn't load everything. Trying again...</source><translation>部分内容未能加载，正在重试。</translation></message>
</context>
</TS>
