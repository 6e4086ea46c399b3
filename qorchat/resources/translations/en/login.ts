<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="en">
<context>
    <name>LoginMainWgt</name>
    <message><source>Forget Password</source><translation>Forgot Password</translation></message>
    <message><source>tips</source><translation>Tips</translation></message>
    <message><source>Network Disconnected.Check and try again.</source><translation>Network disconnected. Check and try again.</translation></message>
    <message><source>Setting</source><translation>Settings</translation></message>
    <message><source>The Conference number cannot be empty!</source><translation>The conference number cannot be empty!</translation></message>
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
    <message><source>Json format parsing failed.</source><translation>The service's answer can't be read.</translation></message>
</context>
</TS>
