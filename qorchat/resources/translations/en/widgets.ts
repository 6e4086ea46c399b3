<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="en">
<context>
    <name>QObject</name>
    <message><source>Setting</source><translation>Settings</translation></message>
    <message><source>Auto Run</source><translation>Start at login</translation></message>
    <message><source>Not available fot the selected time</source><translation>Not available at the selected time</translation></message>
</context>
<context>
    <name>WqSystemTrayIcon</name>
    <message><source>Multi Language</source><translation>Language</translation></message>
</context>
<context>
    <name>WqMenu</name>
    <message><source>Setting</source><translation>Settings</translation></message>
    <message><source>Help And Feedback</source><translation>Help and feedback</translation></message>
    <message><source>Upload Log</source><translation>Upload log</translation></message>
    <message><source>get help url error!</source><translation>The help page can't be reached. Check the network, then try again.</translation></message>
</context>
</TS>
