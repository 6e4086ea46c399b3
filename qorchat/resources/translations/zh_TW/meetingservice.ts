<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="zh_TW">
<context>
    <name>MeetingWindow</name>
    <message><source>Meeting</source><translation>會議</translation></message>
    <message><source>Meeting %1</source><translation>會議 %1</translation></message>
    <message><source>%1 is host</source><translation>主持人：%1</translation></message>
    <message><source>%n people</source><translation>%n 人</translation></message>
    <message><source>1 person</source><translation>1 人</translation></message>
    <message><source>%1 (you)</source><translation>%1（我）</translation></message>
    <message><source>Host</source><translation>主持人</translation></message>
    <message><source>Co-host</source><translation>聯席主持人</translation></message>
    <message><source>Mute</source><translation>靜音</translation></message>
    <message><source>Unmute</source><translation>解除靜音</translation></message>
    <message><source>Stop video</source><translation>關閉視訊</translation></message>
    <message><source>Start video</source><translation>開啟視訊</translation></message>
    <message><source>Share</source><translation>分享螢幕</translation></message>
    <message><source>Stop sharing</source><translation>停止分享</translation></message>
    <message><source>Invite</source><translation>邀請</translation></message>
    <message><source>Leave</source><translation>離開</translation></message>
    <message><source>Leave meeting</source><translation>離開會議</translation></message>
    <message><source>End for everyone</source><translation>結束會議</translation></message>
    <message><source>Meeting information</source><translation>會議資訊</translation></message>
    <message><source>Meeting number</source><translation>會議號碼</translation></message>
    <message><source>Your name</source><translation>您的名稱</translation></message>
    <message><source>Copy number</source><translation>複製會議號碼</translation></message>
    <message><source>Copied</source><translation>已複製</translation></message>
    <message><source>Recording</source><translation>錄製中</translation></message>
    <message><source>Joining…</source><translation>正在加入…</translation></message>
    <message><source>Waiting for the host to start the meeting</source><translation>正在等待主持人開始會議</translation></message>
    <message><source>The host will let you in soon</source><translation>請稍候，主持人即將允許您進入</translation></message>
    <message><source>The connection broke. Reconnecting…</source><translation>連線已中斷，正在重新連線…</translation></message>
    <message><source>You are sharing your screen</source><translation>您正在分享螢幕</translation></message>
    <message><source>%1 is sharing the screen</source><translation>%1 正在分享螢幕</translation></message>
    <message><source>The picture is not transmitted.</source><translation>畫面不會傳輸。</translation></message>
    <message><source>%1 is waiting to be let in</source><translation>%1 正在等候室中</translation></message>
    <message><source>%1 is waiting to be let in, and %2 more</source><translation>%1 正在等候室中，另有 %2 人</translation></message>
    <message><source>Let in</source><translation>准許進入</translation></message>
    <message><source>Somebody else is sharing</source><translation>其他人正在分享</translation></message>
    <message><source>No microphone was found</source><translation>找不到麥克風</translation></message>
    <message><source>No camera was found: the others see your initials</source><translation>找不到攝影機，其他人將看到您的姓名縮寫</translation></message>
    <message><source>Settings</source><translation>設定</translation></message>
    <message><source>Camera</source><translation>攝影機</translation></message>
    <message><source>Microphone</source><translation>麥克風</translation></message>
    <message><source>Loudspeaker</source><translation>喇叭</translation></message>
    <message><source>None found</source><translation>找不到</translation></message>
    <message><source>Volume</source><translation>音量</translation></message>
    <message><source>When joining a meeting</source><translation>加入會議時</translation></message>
    <message><source>Join with the computer's sound</source><translation>使用電腦音訊加入</translation></message>
    <message><source>Mute my microphone</source><translation>將我的麥克風靜音</translation></message>
    <message><source>Turn my camera off</source><translation>關閉我的攝影機</translation></message>
    <message><source>Join audio</source><translation>加入音訊</translation></message>
    <message><source>Do you want to speak and be heard?</source><translation>是否使用電腦的麥克風和喇叭？</translation></message>
    <message><source>Continue without sound</source><translation>不使用音訊</translation></message>
    <message><source>Close</source><translation>關閉</translation></message>
    <message><source>%1. %2</source><translation>%1。%2</translation></message>
    <message><source>The microphone could not be opened. Another program may be using it.</source><translation>無法開啟麥克風，可能正被其他程式使用。</translation></message>
    <message><source>The camera could not be opened. Another program may be using it.</source><translation>無法開啟攝影機，可能正被其他程式使用。</translation></message>
</context>
</TS>
