<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="en">
<context>
    <name>LunarCalendarWidget</name>
    <message><source>today</source><translation>Today</translation></message>
</context>
<context>
    <name>WqDownloadDialog</name>
    <message><source>cancel</source><translation>Cancel</translation></message>
</context>
<context>
    <name>WqPopMenu</name>
    <message><source>Setting</source><translation>Settings</translation></message>
</context>
</TS>
