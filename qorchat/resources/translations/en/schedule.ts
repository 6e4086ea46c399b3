<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="en">
<context>
    <name>QObject</name>
    <message><source>today</source><translation>Today</translation></message>
    <message><source>ConfRooms</source><translation>Conference rooms</translation></message>
    <message><source>History Confs</source><translation>Past conferences</translation></message>
</context>
<context>
    <name>ConfSideTreeItemDelegate</name>
    <message><source>conf number:</source><translation>Number: </translation></message>
    <message><source>%1 peoples</source><translation>%1 people</translation></message>
</context>
<context>
    <name>ConfSideTrvw</name>
    <message><source>ConfRoomNumber has been copied to the clipboard</source><translation>The conference number has been copied to the clipboard</translation></message>
</context>
<context>
    <name>PageConference</name>
    <message><source>Water mark</source><translation>Watermark</translation></message>
    <message><source>Equipment and participant</source><translation>Equipment and participants</translation></message>
    <message><source>Describe</source><translation>Description</translation></message>
    <message><source>%1 peoples</source><translation>%1 people</translation></message>
    <message><source>The change of conference room password will be synchronized to all conference.
Reserved with conference room number and relevant participants will be notified. Continue?</source><translation>The new password will apply to all conferences reserved with the room's number, and their participants will be notified. Continue?</translation></message>
    <message><source>Cloud  recording</source><translation>Cloud recording</translation></message>
    <message><source>Join conf</source><translation>Join Conference</translation></message>
    <message><source>Determine to delete "%1"?</source><translation>Delete "%1"?</translation></message>
    <message><source>Confroom Members</source><translation>Conference Room Members</translation></message>
    <message><source>Terminate conf</source><translation>Terminate Conference</translation></message>
    <message><source>Whether to terminate the Conference?</source><translation>Do you want to terminate the conference?</translation></message>
</context>
<context>
    <name>ConferenceHistoryWgt</name>
    <message><source>No history Conference</source><translation>No past conferences</translation></message>
    <message><source>More historical conferences</source><translation>More past conferences</translation></message>
</context>
</TS>
