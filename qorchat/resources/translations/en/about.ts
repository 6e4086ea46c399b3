<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="en">
<context>
    <name>AboutWgt</name>
    <message><source>Upgrade version</source><translation>Check for updates</translation></message>
    <message><source>Current Version:</source><translation>Version</translation></message>
    <message><source>Service agreement</source><translation>Terms</translation></message>
    <message><source>get privacyurl error!</source><translation>The page can't be reached. Check the network, then try again.</translation></message>
    <message><source>License notice</source><translation>Licenses</translation></message>
</context>
</TS>
