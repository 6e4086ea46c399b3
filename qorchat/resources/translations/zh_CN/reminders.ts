<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="zh_CN">
<context>
    <name>WorkMananger</name>
    <message><source>The conference passcode error, Please input the correct passcode!</source><translation>会议密码错误，请输入正确的密码！</translation></message>
    <message><source>Conference about to End</source><translation>会议即将结束</translation></message>
    <message><source>Your conference will end in 5 minutes,whether to extend the time?</source><translation>您的会议将在 5 分钟后结束，是否延长会议时间？</translation></message>
    <message><source>Extended Conference</source><translation>延长会议</translation></message>
    <message><source>Extend Conference success.</source><translation>会议已延长。</translation></message>
    <message><source>Conference Check In</source><translation>会议签到</translation></message>
    <message><source>Check in success.</source><translation>签到成功。</translation></message>
</context>
<context>
    <name>QObject</name>
    <message><source>Conference Password</source><translation>会议密码</translation></message>
    <message><source>Please input 4~6 digits</source><translation>请输入 4~6 位数字</translation></message>
    <message><source>%1's conference</source><translation>%1 的会议</translation></message>
    <message><source>%1's conference with %2</source><translation>%1 与 %2 的会议</translation></message>
</context>
<context>
    <name>ConferenceExtendWgt</name>
    <message><source>Extend onference time</source><translation>延长会议时间</translation></message>
    <message><source>minute</source><translation>分钟</translation></message>
    <message><source>Cancel</source><translation>取消</translation></message>
    <message><source>OK</source><translation>确定</translation></message>
</context>
<context>
    <name>ConferenceConflictWgt</name>
    <message><source>Delete the conflicting conference in the list and extend the conference immediately and successfully</source><translation>删除列表中冲突的会议后，即可立即延长会议</translation></message>
    <message><source>Cancel</source><translation>取消</translation></message>
    <message><source>OK</source><translation>确定</translation></message>
</context>
<context>
    <name>ConferenceSignInWgt</name>
    <message><source>Check in successfully after clicked OK</source><translation>点击“确定”即可签到</translation></message>
    <message><source>OK</source><translation>确定</translation></message>
</context>
<context>
    <name>PasswordInputWgt</name>
    <message><source>Cancel</source><translation>取消</translation></message>
    <message><source>Ok</source><translation>确定</translation></message>
</context>
<context>
    <name>PageConference</name>
    <message><source>Copied to clipboard</source><translation>已复制到剪贴板</translation></message>
</context>
</TS>
