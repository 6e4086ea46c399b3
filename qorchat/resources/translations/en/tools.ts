<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="en">
<context>
    <name>WqQCron</name>
    <message><source> everyday</source><translation>, every day</translation></message>
    <message><source> every week</source><translation>, every week on </translation></message>
    <message><source>,</source><translation>, </translation></message>
    <message><source> every month </source><translation>, every month: </translation></message>
    <message><source>from</source><translation>From </translation></message>
    <message><source>to</source><translation> to </translation></message>
</context>
<context>
    <name>QObject</name>
    <message><source>by day</source><translation>Daily</translation></message>
    <message><source>by week</source><translation>Weekly</translation></message>
    <message><source>by month</source><translation>Monthly</translation></message>
    <message><source>day_r</source><translation>(day of the month)</translation></message>
    <message><source>weekweek</source><translation> </translation></message>
    <message><source>the last one</source><translation>last</translation></message>
    <message><source>first</source><translation>first</translation></message>
    <message><source>second</source><translation>second</translation></message>
    <message><source>third</source><translation>third</translation></message>
    <message><source>fourth</source><translation>fourth</translation></message>
    <message><source>fifth</source><translation>fifth</translation></message>
    <message><source>SUN</source><translation>Sun</translation></message>
    <message><source>MON</source><translation>Mon</translation></message>
    <message><source>TUE</source><translation>Tue</translation></message>
    <message><source>WED</source><translation>Wed</translation></message>
    <message><source>THU</source><translation>Thu</translation></message>
    <message><source>FRI</source><translation>Fri</translation></message>
    <message><source>SAT</source><translation>Sat</translation></message>
</context>
</TS>
