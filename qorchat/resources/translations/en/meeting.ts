<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="en">
<context>
    <name>WqConfCtrl</name>
    <message><source>Unknow error, code = %1</source><translation>Unknown error, code = %1</translation></message>
</context>
<context>
    <name>ConfQuitConfirmWgt</name>
    <message><source>Make sure terminate the conference?</source><translation>Are you sure you want to terminate the conference?</translation></message>
    <message><source>After leave the conference, host permissions will be transferred.</source><translation>After leaving the conference, host permissions will be transferred.</translation></message>
    <message><source>Make sure leave the conference.</source><translation>Are you sure you want to leave the conference?</translation></message>
    <message><source>Make sure leave the conference?</source><translation>Leave the conference?</translation></message>
</context>
<context>
    <name>ConfMemberInvite</name>
    <message><source>Ok</source><translation>OK</translation></message>
    <message><source>participant</source><translation> participants</translation></message>
    <message><source>Invitation successed</source><translation>Invitation succeeded</translation></message>
    <message><source>Addressbook invitation</source><translation>Address book invitation</translation></message>
    <message><source>mail</source><translation>Mail</translation></message>
</context>
<context>
    <name>MainPanelWgt</name>
    <message><source>confenence invite</source><translation>Conference invitation</translation></message>
    <message><source>Do you want enter the conference immediately?</source><translation>Do you want to enter the conference immediately?</translation></message>
    <message><source>Attend Conference quickly</source><translation>Join Conference Quickly</translation></message>
</context>
<context>
    <name>BreakoutRoomTipWgt</name>
    <message><source>Joining the break-out room......</source><translation>Joining the break-out room…</translation></message>
    <message><source>Returning to main venue......</source><translation>Returning to the main venue…</translation></message>
</context>
<context>
    <name>ConfSelectShareWgt</name>
    <message><source>Select Share App</source><translation>Select What to Share</translation></message>
</context>
<context>
    <name>ConfUIManager</name>
    <message><source>Conference invite mode is set to </source><translation>The conference's invitation mode is now: </translation></message>
</context>
<context>
    <name>QObject</name>
    <message><source>History Confs (The last 20)</source><translation>Past conferences (the last 20)</translation></message>
</context>
<context>
    <name>NameInputWgt</name>
    <message><source>Ok</source><translation>OK</translation></message>
</context>
</TS>
