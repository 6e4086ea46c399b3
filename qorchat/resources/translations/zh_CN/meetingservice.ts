<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="zh_CN">
<context>
    <name>MeetingWindow</name>
    <message><source>Meeting</source><translation>会议</translation></message>
    <message><source>Meeting %1</source><translation>会议 %1</translation></message>
    <message><source>%1 is host</source><translation>主持人：%1</translation></message>
    <message><source>%n people</source><translation>%n 人</translation></message>
    <message><source>1 person</source><translation>1 人</translation></message>
    <message><source>%1 (you)</source><translation>%1（我）</translation></message>
    <message><source>Host</source><translation>主持人</translation></message>
    <message><source>Co-host</source><translation>联席主持人</translation></message>
    <message><source>Mute</source><translation>静音</translation></message>
    <message><source>Unmute</source><translation>解除静音</translation></message>
    <message><source>Stop video</source><translation>关闭视频</translation></message>
    <message><source>Start video</source><translation>开启视频</translation></message>
    <message><source>Share</source><translation>共享屏幕</translation></message>
    <message><source>Stop sharing</source><translation>停止共享</translation></message>
    <message><source>Invite</source><translation>邀请</translation></message>
    <message><source>Leave</source><translation>离开</translation></message>
    <message><source>Leave meeting</source><translation>离开会议</translation></message>
    <message><source>End for everyone</source><translation>结束会议</translation></message>
    <message><source>Meeting information</source><translation>会议信息</translation></message>
    <message><source>Meeting number</source><translation>会议号</translation></message>
    <message><source>Your name</source><translation>您的名称</translation></message>
    <message><source>Copy number</source><translation>复制会议号</translation></message>
    <message><source>Copied</source><translation>已复制</translation></message>
    <message><source>Recording</source><translation>录制中</translation></message>
    <message><source>Joining…</source><translation>正在加入…</translation></message>
    <message><source>Waiting for the host to start the meeting</source><translation>正在等待主持人开始会议</translation></message>
    <message><source>The host will let you in soon</source><translation>请稍候，主持人即将允许您进入</translation></message>
    <message><source>The connection broke. Reconnecting…</source><translation>连接已断开，正在重新连接…</translation></message>
    <message><source>You are sharing your screen</source><translation>您正在共享屏幕</translation></message>
    <message><source>%1 is sharing the screen</source><translation>%1 正在共享屏幕</translation></message>
    <message><source>The picture is not transmitted.</source><translation>画面不会传输。</translation></message>
    <message><source>%1 is waiting to be let in</source><translation>%1 正在等候室中</translation></message>
    <message><source>%1 is waiting to be let in, and %2 more</source><translation>%1 正在等候室中，另有 %2 人</translation></message>
    <message><source>Let in</source><translation>准许进入</translation></message>
    <message><source>Somebody else is sharing</source><translation>其他人正在共享</translation></message>
    <message><source>No microphone was found</source><translation>未找到麦克风</translation></message>
    <message><source>No camera was found: the others see your initials</source><translation>未找到摄像头，其他人将看到您的姓名缩写</translation></message>
    <message><source>Settings</source><translation>设置</translation></message>
    <message><source>Camera</source><translation>摄像头</translation></message>
    <message><source>Microphone</source><translation>麦克风</translation></message>
    <message><source>Loudspeaker</source><translation>扬声器</translation></message>
    <message><source>None found</source><translation>未找到</translation></message>
    <message><source>Volume</source><translation>音量</translation></message>
    <message><source>When joining a meeting</source><translation>加入会议时</translation></message>
    <message><source>Join with the computer's sound</source><translation>使用电脑音频加入</translation></message>
    <message><source>Mute my microphone</source><translation>将我的麦克风静音</translation></message>
    <message><source>Turn my camera off</source><translation>关闭我的摄像头</translation></message>
    <message><source>Join audio</source><translation>加入音频</translation></message>
    <message><source>Do you want to speak and be heard?</source><translation>是否使用电脑的麦克风和扬声器？</translation></message>
    <message><source>Continue without sound</source><translation>不使用音频</translation></message>
    <message><source>Close</source><translation>关闭</translation></message>
    <message><source>%1. %2</source><translation>%1。%2</translation></message>
    <message><source>The microphone could not be opened. Another program may be using it.</source><translation>无法打开麦克风，可能正被其他程序使用。</translation></message>
    <message><source>The camera could not be opened. Another program may be using it.</source><translation>无法打开摄像头，可能正被其他程序使用。</translation></message>
</context>
</TS>
