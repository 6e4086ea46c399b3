<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="en">
<context>
    <name>QObject</name>
    <message><source>ok</source><translation>OK</translation></message>
    <message><source>cancel</source><translation>Cancel</translation></message>
</context>
<context>
    <name>WqToolBtn</name>
    <message><source>Back List</source><translation>Back to List</translation></message>
    <message><source>Conference Setting</source><translation>Conference Settings</translation></message>
    <message><source>Return conf</source><translation>Return</translation></message>
</context>
<context>
    <name>WqMsgBox</name>
    <message><source>Please enter meeting ID</source><translation>Please enter the meeting ID</translation></message>
</context>
</TS>
