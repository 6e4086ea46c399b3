<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="en">
<context>
    <name>ImageTool</name>
    <message><source>restore</source><translation>Restore</translation></message>
    <message><source>scale</source><translation>Zoom out</translation></message>
    <message><source>expand</source><translation>Zoom in</translation></message>
    <message><source>rotate</source><translation>Rotate</translation></message>
    <message><source>save</source><translation>Save</translation></message>
</context>
<context>
    <name>ImageViewer</name>
    <message><source>ImageViewer</source><translation>Image Viewer</translation></message>
    <message><source>close</source><translation>Close</translation></message>
</context>
<context>
    <name>ScreenShot</name>
    <message><source>Ok</source><translation>OK</translation></message>
    <message><source>ScreenShotLabel</source><translation>Screenshot</translation></message>
    <message><source>rectangle</source><translation>Rectangle</translation></message>
    <message><source>ellipse</source><translation>Ellipse</translation></message>
    <message><source>Line</source><translation>Arrow</translation></message>
    <message><source>brush</source><translation>Brush</translation></message>
    <message><source>pen</source><translation>Text</translation></message>
    <message><source>revocation</source><translation>Undo</translation></message>
    <message><source>save</source><translation>Save</translation></message>
    <message><source>exit</source><translation>Exit</translation></message>
    <message><source>Middle</source><translation>Medium</translation></message>
</context>
<context>
    <name>HistoryMsgQMLWgt</name>
    <message><source>ViewContext</source><translation>View in context</translation></message>
</context>
<context>
    <name>HistoryList</name>
    <message><source>Sender:</source><translation>Sender: </translation></message>
    <message><source>Chat Record:</source><translation>Chat Record: </translation></message>
    <message><source>Size:</source><translation>Size: </translation></message>
    <message><source>Date:</source><translation>Date: </translation></message>
</context>
<context>
    <name>HistoryMsgWgt</name>
    <message><source>Make sure clear all messages?</source><translation>Are you sure you want to clear all messages?</translation></message>
</context>
<context>
    <name>PageChatMsg</name>
    <message><source>Hicsory Msg</source><translation>Chat History</translation></message>
</context>
<context>
    <name>ChatSideInfoWgt</name>
    <message><source>Create Time</source><translation>Creation Time</translation></message>
    <message><source> Group Detail</source><translation> Group Details</translation></message>
</context>
</TS>
