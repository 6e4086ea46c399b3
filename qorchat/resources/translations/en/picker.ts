<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="en">
<context>
    <name>CreateGroupWgt</name>
    <message><source>owner invite</source><translation>Owner Invite</translation></message>
    <message><source>all member invite</source><translation>All Members Invite</translation></message>
    <message><source>Group Member (%1 peoples)</source><translation>Group Members (%1)</translation></message>
    <message><source>Group Encryption mode</source><translation>Group Encryption Mode</translation></message>
    <message><source>Select Classfication</source><translation>Select Classification</translation></message>
</context>
<context>
    <name>SelectPersonDelegate</name>
    <message><source>Exceed the number limit!</source><translation>The limit is exceeded!</translation></message>
</context>
<context>
    <name>SelectPersonTreeView</name>
    <message><source>My Group</source><translation>My Groups</translation></message>
</context>
</TS>
