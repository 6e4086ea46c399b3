<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="zh_TW">
<context>
    <name>WorkMananger</name>
    <message><source>The conference passcode error, Please input the correct passcode!</source><translation>會議密碼錯誤，請輸入正確的密碼！</translation></message>
    <message><source>Conference about to End</source><translation>會議即將結束</translation></message>
    <message><source>Your conference will end in 5 minutes,whether to extend the time?</source><translation>您的會議將在 5 分鐘後結束，是否延長會議時間？</translation></message>
    <message><source>Extended Conference</source><translation>延長會議</translation></message>
    <message><source>Extend Conference success.</source><translation>會議已延長。</translation></message>
    <message><source>Conference Check In</source><translation>會議簽到</translation></message>
    <message><source>Check in success.</source><translation>簽到成功。</translation></message>
</context>
<context>
    <name>QObject</name>
    <message><source>Conference Password</source><translation>會議密碼</translation></message>
    <message><source>Please input 4~6 digits</source><translation>請輸入 4~6 位數字</translation></message>
    <message><source>%1's conference</source><translation>%1 的會議</translation></message>
    <message><source>%1's conference with %2</source><translation>%1 與 %2 的會議</translation></message>
</context>
<context>
    <name>ConferenceExtendWgt</name>
    <message><source>Extend onference time</source><translation>延長會議時間</translation></message>
    <message><source>minute</source><translation>分鐘</translation></message>
    <message><source>Cancel</source><translation>取消</translation></message>
    <message><source>OK</source><translation>確定</translation></message>
</context>
<context>
    <name>ConferenceConflictWgt</name>
    <message><source>Delete the conflicting conference in the list and extend the conference immediately and successfully</source><translation>刪除清單中衝突的會議後，即可立即延長會議</translation></message>
    <message><source>Cancel</source><translation>取消</translation></message>
    <message><source>OK</source><translation>確定</translation></message>
</context>
<context>
    <name>ConferenceSignInWgt</name>
    <message><source>Check in successfully after clicked OK</source><translation>點選「確定」即可簽到</translation></message>
    <message><source>OK</source><translation>確定</translation></message>
</context>
<context>
    <name>PasswordInputWgt</name>
    <message><source>Cancel</source><translation>取消</translation></message>
    <message><source>Ok</source><translation>確定</translation></message>
</context>
<context>
    <name>PageConference</name>
    <message><source>Copied to clipboard</source><translation>已複製到剪貼簿</translation></message>
</context>
</TS>
