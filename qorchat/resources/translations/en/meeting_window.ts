<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="en">
<context>
    <name>ConfControlBar</name>
    <message><source>Camera Disable</source><translation>No Camera</translation></message>
    <message><source>Micphone Disable</source><translation>No Microphone</translation></message>
    <message><source>Stop Record</source><translation>Stop Recording</translation></message>
    <message><source>stop sharing</source><translation>Stop Sharing</translation></message>
</context>
<context>
    <name>ConfControlDelegate</name>
    <message><source>(CoHost)</source><translation> (Co-host)</translation></message>
    <message><source>(Host)</source><translation> (Host)</translation></message>
    <message><source>Camera Disable</source><translation>No Camera</translation></message>
    <message><source>Drag Drop Sort</source><translation>Drag to sort</translation></message>
    <message><source>Micphone Disable</source><translation>No Microphone</translation></message>
    <message><source>Set CoHost</source><translation>Set Co-host</translation></message>
    <message><source>Set Top</source><translation>Move to top</translation></message>
    <message><source>UnSet CoHost</source><translation>Unset Co-host</translation></message>
    <message><source>Hand Down</source><translation>Lower Hand</translation></message>
</context>
<context>
    <name>ConfControlSideWgt</name>
    <message><source>Conf member count : %1</source><translation>Participants: %1</translation></message>
    <message><source>Make sure open your camera?</source><translation>Turn on your camera?</translation></message>
    <message><source>Make sure open your micphone?</source><translation>Turn on your microphone?</translation></message>
    <message><source>Manager cancel mute audio</source><translation>The host asks you to unmute</translation></message>
    <message><source>Manager cancel mute video</source><translation>The host asks you to start your video</translation></message>
    <message><source>The server has already set the layout, can not sort now</source><translation>The server has already set the layout, so you cannot sort now</translation></message>
    <message><source>auto sort by active</source><translation>Move speakers to the front</translation></message>
    <message><source>lock conference</source><translation>Lock conference</translation></message>
    <message><source>menu</source><translation>Menu</translation></message>
    <message><source>modify invitation mode</source><translation>Modify invitation mode</translation></message>
    <message><source>not auto sort by active</source><translation>Don't move speakers to the front</translation></message>
    <message><source>set host by myself</source><translation>Take back the host role</translation></message>
    <message><source>sort</source><translation>Sort</translation></message>
    <message><source>unlock conference</source><translation>Unlock conference</translation></message>
    <message><source>Conference Member Sort</source><translation>Sort Participants</translation></message>
    <message><source>Hand Down</source><translation>Lower Hand</translation></message>
    <message><source>Hand Up</source><translation>Raise Hand</translation></message>
    <message><source>Mute All Advanced Operations</source><translation>Mute All</translation></message>
    <message><source>all audio</source><translation>All audio</translation></message>
</context>
<context>
    <name>ConfDesktopShareWgt</name>
    <message><source>stop sharing</source><translation>Stop Sharing</translation></message>
</context>
<context>
    <name>ConfMuteAllWgt</name>
    <message><source>All participants will be mute </source><translation>All participants will be muted.</translation></message>
    <message><source>allow unmute by conference member themselves</source><translation>Allow participants to unmute themselves</translation></message>
    <message><source>Mute All Advanced Operations</source><translation>Mute All</translation></message>
</context>
<context>
    <name>ConfPreviewMaskWgt</name>
    <message><source>Conf_Preview_Mask_Wgt</source><translation>Preview</translation></message>
</context>
<context>
    <name>ConferenceMainWgt</name>
    <message><source>Operate content share failed, some one is sharing</source><translation>Sharing failed: someone else is sharing</translation></message>
    <message><source>The conference manager close your camera, you can't open by yourself.</source><translation>The conference manager has turned off your camera, and you can't turn it on yourself.</translation></message>
    <message><source>The conference manager close your micphone, you can't open by yourself.</source><translation>The conference manager has turned off your microphone, and you can't turn it on yourself.</translation></message>
    <message><source>The server has already set the layout, can not change it by local</source><translation>The server has already set the layout, so you cannot change it here</translation></message>
    <message><source>camera can not use now</source><translation>The camera cannot be used now</translation></message>
    <message><source>connecting...</source><translation>Connecting…</translation></message>
    <message><source>micphone can not use now</source><translation>The microphone cannot be used now</translation></message>
    <message><source>desktopShare</source><translation>Share desktop</translation></message>
    <message><source>whiteBoard</source><translation>Whiteboard</translation></message>
</context>
<context>
    <name>QObject</name>
    <message><source>Recording...</source><translation>Recording…</translation></message>
</context>
<context>
    <name>ConfSelectLayoutWgt</name>
    <message><source>Go to web for Advance Mode &gt;&gt;</source><translation>Advanced mode on the web &gt;&gt;</translation></message>
</context>
</TS>
