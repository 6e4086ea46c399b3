<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="zh_CN">
<context>
    <name>WqQorUIInterface</name>
    <message><source>login success</source><translation>登录成功</translation></message>
    <message><source>The account is forced to logout the device.</source><translation>该账号已在此设备上被强制退出登录。</translation></message>
</context>
<context>
    <name>WqQorConfProcess</name>
    <message><source>The conference is locked. Nobody can join until it is unlocked.</source><translation>会议已锁定，解锁后才能加入。</translation></message>
</context>
</TS>
