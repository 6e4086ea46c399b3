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
    <message><source>Join Conference</source><translation>Join a conference</translation></message>
    <message><source>Schedule Conference</source><translation>Schedule a conference</translation></message>
    <message><source>Conference Setting</source><translation>Settings</translation></message>
    <message><source>Return conf</source><translation>Return</translation></message>
    <message><source>Back List</source><translation>Back</translation></message>
    <message><source>Host conference</source><translation>Host</translation></message>
</context>
</TS>
