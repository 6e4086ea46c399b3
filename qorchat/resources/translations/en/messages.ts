<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="en">
<context>
    <name>QObject</name>
    <message><source>%1 withdraw a message</source><translation>%1 withdrew a message</translation></message>
</context>
<context>
    <name>WqQorMessageRecive</name>
    <message><source>%1 to join the thread</source><translation>%1 joined the thread</translation></message>
    <message><source>%1 leave the group</source><translation>%1 left the group</translation></message>
</context>
</TS>
