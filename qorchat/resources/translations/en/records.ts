<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="en">
<context>
    <name>QObject</name>
    <message><source>My ConfRoom</source><translation>My conference room</translation></message>
    <message><source>&apos;s ConfRoom</source><translation>&apos;s conference room</translation></message>
    <message><source>allow guest dial-in</source><translation>Guests can dial in</translation></message>
    <message><source>owner invite</source><translation>Owner invites</translation></message>
    <message><source>participant invite</source><translation>Participants invite</translation></message>
</context>
</TS>
