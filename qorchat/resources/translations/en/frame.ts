<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="en">
<context>
    <name>MainPanelWgt</name>
    <message><source>Network Disconnected.Check and try again.</source><translation>Network disconnected. Check and try again.</translation></message>
    <message><source>Setting</source><translation>Settings</translation></message>
</context>
<context>
    <name>SettingWgt</name>
    <message><source>general</source><translation>General</translation></message>
    <message><source>equipment</source><translation>Equipment</translation></message>
    <message><source>shortcuts</source><translation>Shortcuts</translation></message>
    <message><source>Msg Notify</source><translation>Message Notification</translation></message>
    <message><source>New Call Mute</source><translation>Mute New Calls</translation></message>
    <message><source>New Msg Mute</source><translation>Mute New Messages</translation></message>
    <message><source>Autoadjust microphone</source><translation>Auto-adjust microphone</translation></message>
    <message><source>ScreenShot</source><translation>Screenshot</translation></message>
    <message><source>Show/HideMainpanel</source><translation>Show/Hide Main Panel</translation></message>
    <message><source>Make sure change the language?</source><translation>Are you sure you want to change the language?</translation></message>
    <message><source>After change the language, ths app will be restart.</source><translation>After changing the language, the app will restart.</translation></message>
    <message><source>Setting</source><translation>Settings</translation></message>
    <message><source>Service Setting</source><translation>Service Settings</translation></message>
    <message><source>Multi Language</source><translation>Language</translation></message>
</context>
</TS>
