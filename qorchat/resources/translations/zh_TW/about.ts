<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="zh_TW">
<context>
    <name>AboutWgt</name>
    <message><source>About</source><translation>關於</translation></message>
    <message><source>Current Version:</source><translation>目前版本</translation></message>
    <message><source>Upgrade version</source><translation>檢查更新</translation></message>
</context>
<context>
    <name>AboutLinks</name>
    <message><source>Service agreement</source><translation>服務條款</translation></message>
    <message><source>Privacy policy</source><translation>隱私權政策</translation></message>
    <message><source>License notice</source><translation>授權聲明</translation></message>
    <message><source>About Qt</source><translation>關於 Qt</translation></message>
    <message><source>get privacyurl error!</source><translation>無法開啟此頁面，請檢查網路後再試一次。</translation></message>
</context>
<context>
    <name>WorkMananger</name>
    <message><source>About</source><translation>關於</translation></message>
</context>
</TS>
