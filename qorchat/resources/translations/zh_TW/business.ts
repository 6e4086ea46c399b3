<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="zh_TW">
<context>
    <name>WqQorUIInterface</name>
    <message><source>login success</source><translation>登入成功</translation></message>
    <message><source>The account is forced to logout the device.</source><translation>此帳號已在本裝置上被強制登出。</translation></message>
</context>
<context>
    <name>WqQorConfProcess</name>
    <message><source>The conference is locked. Nobody can join until it is unlocked.</source><translation>會議已鎖定，解鎖後才能加入。</translation></message>
</context>
</TS>
