<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="en">
<context>
    <name>CreateConferenceWgt</name>
    <message><source>Network Disconnected.Check and try again.</source><translation>Network disconnected. Check and try again.</translation></message>
    <message><source>1 people</source><translation>1 person</translation></message>
    <message><source>Equipment and participant</source><translation>Equipment and participants</translation></message>
    <message><source>Group Member</source><translation>Group Members</translation></message>
</context>
<context>
    <name>RoomChoice</name>
    <message><source>people</source><translation> people</translation></message>
</context>
<context>
    <name>RecurrenceRule</name>
    <message><source>sun</source><translation>Sun</translation></message>
    <message><source>mon</source><translation>Mon</translation></message>
    <message><source>tue</source><translation>Tue</translation></message>
    <message><source>wed</source><translation>Wed</translation></message>
    <message><source>thur</source><translation>Thu</translation></message>
    <message><source>fri</source><translation>Fri</translation></message>
    <message><source>sat</source><translation>Sat</translation></message>
    <message><source>sunday</source><translation>Sunday</translation></message>
    <message><source>monday</source><translation>Monday</translation></message>
    <message><source>tuesday</source><translation>Tuesday</translation></message>
    <message><source>wednesday</source><translation>Wednesday</translation></message>
    <message><source>thursday</source><translation>Thursday</translation></message>
    <message><source>friday</source><translation>Friday</translation></message>
    <message><source>saturday</source><translation>Saturday</translation></message>
    <message><source>the</source><translation>on day</translation></message>
    <message><source>day</source><translation> </translation></message>
</context>
<context>
    <name>ConferenceTimes</name>
    <message><source>hour</source><translation> h</translation></message>
    <message><source>minute</source><translation> min</translation></message>
    <message><source>The End time cannot be earlier than start time</source><translation>The end time cannot be earlier than the start time</translation></message>
    <message><source>day</source><translation>days.</translation></message>
    <message><source>Conference now</source><translation>Start now</translation></message>
    <message><source>Recurrence repeat</source><translation>Recurring conference</translation></message>
</context>
<context>
    <name>ConferenceOptions</name>
    <message><source>Water mark</source><translation>Watermark</translation></message>
    <message><source>mail</source><translation>Mail</translation></message>
    <message><source>message</source><translation>Message</translation></message>
</context>
<context>
    <name>ConferencePlaces</name>
    <message><source>Exceed the participant limit</source><translation>The participant limit is exceeded</translation></message>
</context>
</TS>
