<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="en">
<context>
    <name>ConferenceExtendWgt</name>
    <message><source>Extend onference time</source><translation>Extend conference time</translation></message>
    <message><source>minute</source><translation>minutes</translation></message>
</context>
<context>
    <name>WorkMananger</name>
    <message><source>The conference passcode error, Please input the correct passcode!</source><translation>The conference passcode is wrong. Please enter the correct one!</translation></message>
    <message><source>Conference about to End</source><translation>Conference About to End</translation></message>
    <message><source>Extended Conference</source><translation>Extend Conference</translation></message>
    <message><source>Extend Conference success.</source><translation>The conference has been extended.</translation></message>
    <message><source>Check in success.</source><translation>You have checked in.</translation></message>
</context>
<context>
    <name>ConferenceConflictWgt</name>
    <message><source>Delete the conflicting conference in the list and extend the conference immediately and successfully</source><translation>Delete the conflicting conferences in the list, and this conference will be extended immediately</translation></message>
</context>
<context>
    <name>ConferenceSignInWgt</name>
    <message><source>Check in successfully after clicked OK</source><translation>Click OK to check in</translation></message>
</context>
<context>
    <name>PasswordInputWgt</name>
    <message><source>Ok</source><translation>OK</translation></message>
</context>
</TS>
