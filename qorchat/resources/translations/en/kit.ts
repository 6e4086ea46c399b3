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
</context>
</TS>
