<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="zh_CN">
<context>
    <name>AboutWgt</name>
    <message><source>About</source><translation>关于</translation></message>
    <message><source>Current Version:</source><translation>当前版本</translation></message>
    <message><source>Upgrade version</source><translation>检查更新</translation></message>
</context>
<context>
    <name>AboutLinks</name>
    <message><source>Service agreement</source><translation>服务协议</translation></message>
    <message><source>Privacy policy</source><translation>隐私政策</translation></message>
    <message><source>License notice</source><translation>许可声明</translation></message>
    <message><source>About Qt</source><translation>关于 Qt</translation></message>
    <message><source>get privacyurl error!</source><translation>无法打开该页面，请检查网络后重试。</translation></message>
</context>
<context>
    <name>WorkMananger</name>
    <message><source>About</source><translation>关于</translation></message>
</context>
</TS>
