<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="zh_TW">
<context>
    <name>QObject</name>
    <message><source>Setting</source><translation>設定</translation></message>
    <message><source>Auto Run</source><translation>開機時自動啟動</translation></message>
    <message><source>About</source><translation>關於</translation></message>
    <message><source>Quit</source><translation>結束</translation></message>
    <message><source>Clear history</source><translation>清除歷史記錄</translation></message>
    <message><source>Not available fot the selected time</source><translation>所選時間無法使用</translation></message>
</context>
<context>
    <name>WqSystemTrayIcon</name>
    <message><source>Multi Language</source><translation>語言</translation></message>
</context>
<context>
    <name>WqNotifyWgt</name>
    <message><source>Reject</source><translation>拒絕</translation></message>
    <message><source>Accept</source><translation>接受</translation></message>
</context>
<context>
    <name>WqMenu</name>
    <message><source>Personal Center</source><translation>個人中心</translation></message>
    <message><source>Management Platform</source><translation>管理平台</translation></message>
    <message><source>Setting</source><translation>設定</translation></message>
    <message><source>Help And Feedback</source><translation>說明與意見反應</translation></message>
    <message><source>Help Center</source><translation>說明中心</translation></message>
    <message><source>Upload Log</source><translation>上傳記錄檔</translation></message>
    <message><source>About</source><translation>關於</translation></message>
    <message><source>Log Out</source><translation>登出</translation></message>
    <message><source>get help url error!</source><translation>無法開啟說明頁面，請檢查網路後再試一次。</translation></message>
    <message><source>The page can&apos;t be opened.</source><translation>無法開啟該頁面。</translation></message>
</context>
<context>
    <name>NeedHint</name>
    <message><source>Loading...</source><translation>正在載入…</translation></message>
    <message><source>Couldn't load everything. Trying again...</source><translation>部分內容未能載入，正在重試。</translation></message>
</context>
</TS>
