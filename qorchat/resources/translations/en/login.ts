<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="en">
<context>
    <name>LoginMainWgt</name>
    <message><source>Forget Password</source><translation>Forgot Password</translation></message>
    <message><source>tips</source><translation>Tips</translation></message>
    <message><source>Network Disconnected.Check and try again.</source><translation>Network disconnected. Check and try again.</translation></message>
</context>
<context>
    <name>WqLoginLoading</name>
    <message><source>Loading.....</source><translation>Loading...</translation></message>
</context>
<context>
    <name>JoinConferenceWgt</name>
    <message><source>Names displayed in conference</source><translation>Name displayed in conference</translation></message>
    <message><source>Please wait, guest is logging!</source><translation>Please wait, guest is logging in!</translation></message>
    <message><source>Network Disconnected.Check and try again.</source><translation>Network disconnected. Check and try again.</translation></message>
</context>
</TS>
