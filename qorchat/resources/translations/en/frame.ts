<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="en">
<context>
    <name>MainPanelWgt</name>
    <message><source>Message</source><translation>Messages</translation></message>
    <message><source>Setting</source><translation>Settings</translation></message>
    <message><source>Network Disconnected.Check and try again.</source><translation>No connection. Check your network.</translation></message>
</context>
<context>
    <name>SettingWgt</name>
    <message><source>general</source><translation>General</translation></message>
    <message><source>equipment</source><translation>Audio and video</translation></message>
    <message><source>shortcuts</source><translation>Shortcuts</translation></message>
    <message><source>Service Setting</source><translation>Service</translation></message>
    <message><source>Multi Language</source><translation>Language</translation></message>
    <message><source>App</source><translation>Application</translation></message>
    <message><source>Auto Run</source><translation>Start when I sign in to the computer</translation></message>
    <message><source>Msg Notify</source><translation>Notifications</translation></message>
    <message><source>New Call Mute</source><translation>Mute the sound of calls</translation></message>
    <message><source>New Msg Mute</source><translation>Mute the sound of messages</translation></message>
    <message><source>Conference</source><translation>Conferences</translation></message>
    <message><source>Autoadjust microphone</source><translation>Adjust the microphone level automatically</translation></message>
    <message><source>Enable HD Video</source><translation>HD video</translation></message>
    <message><source>Mute microphone when joining meeting</source><translation>Join with the microphone muted</translation></message>
    <message><source>Turn off video when joining meeting</source><translation>Join with the camera off</translation></message>
    <message><source>Shortcut</source><translation>Shortcuts</translation></message>
    <message><source>Send Message</source><translation>Send a message</translation></message>
    <message><source>ScreenShot</source><translation>Take a screenshot</translation></message>
    <message><source>Show/HideMainpanel</source><translation>Show or hide the main window</translation></message>
    <message><source>These keys are taken.</source><translation>These keys are already in use.</translation></message>
    <message><source>Public Cloud</source><translation>Public cloud</translation></message>
    <message><source>Specialized Cloud</source><translation>Specialized cloud</translation></message>
    <message><source>Private Deployment</source><translation>Private deployment</translation></message>
    <message><source>Server Address:</source><translation>Server address</translation></message>
    <message><source>Private Deployment Server Address</source><translation>For example meet.example.com</translation></message>
    <message><source>Checking...</source><translation>Checking…</translation></message>
    <message><source>Server address error!</source><translation>No conferencing service answers at this address.</translation></message>
    <message><source>The server is not accessible!</source><translation>The server can't be reached. Check the address and the network.</translation></message>
    <message><source>Make sure change the language?</source><translation>Change the language?</translation></message>
    <message><source>After change the language, ths app will be restart.</source><translation>The app restarts to change its language.</translation></message>
    <message><source>Restart the app</source><translation>Restart the app</translation></message>
    <message><source>Do you want to restart the app now?</source><translation>The change takes effect after a restart.&#10;Restart now?</translation></message>
</context>
</TS>
