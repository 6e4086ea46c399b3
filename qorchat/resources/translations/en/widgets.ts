<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="en">
<context>
    <name>QObject</name>
    <message><source>Not available fot the selected time</source><translation>Not available for the selected time</translation></message>
    <message><source>Setting</source><translation>Settings</translation></message>
</context>
<context>
    <name>WqMenu</name>
    <message><source>get help url error!</source><translation>Error getting the help URL!</translation></message>
    <message><source>Setting</source><translation>Settings</translation></message>
</context>
<context>
    <name>WqSystemTrayIcon</name>
    <message><source>Multi Language</source><translation>Language</translation></message>
</context>
</TS>
