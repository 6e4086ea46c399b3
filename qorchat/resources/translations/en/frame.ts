<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="en">
<context>
    <name>MainPanelWgt</name>
    <message><source>Message</source><translation>Messages</translation></message>
    <message><source>Setting</source><translation>Settings</translation></message>
    <message><source>Network Disconnected.Check and try again.</source><translation>No connection. Check your network.</translation></message>
</context>
</TS>
