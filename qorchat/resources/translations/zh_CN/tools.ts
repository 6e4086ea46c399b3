<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="zh_CN">
<context>
    <name>WqQCron</name>
    <message><source> everyday</source><translation>，每天</translation></message>
    <message><source> every week</source><translation>，每周</translation></message>
    <message><source>,</source><translation>、</translation></message>
    <message><source> every month </source><translation>，每月</translation></message>
    <message><source>from</source><translation>从</translation></message>
    <message><source>to</source><translation>到</translation></message>
</context>
<context>
    <name>QObject</name>
    <message><source>by day</source><translation>按天</translation></message>
    <message><source>by week</source><translation>按周</translation></message>
    <message><source>by month</source><translation>按月</translation></message>
    <message><source>day_r</source><translation>日</translation></message>
    <message><source>weekweek</source><translation>周</translation></message>
    <message><source>the last one</source><translation>最后一个</translation></message>
    <message><source>first</source><translation>第一个</translation></message>
    <message><source>second</source><translation>第二个</translation></message>
    <message><source>third</source><translation>第三个</translation></message>
    <message><source>fourth</source><translation>第四个</translation></message>
    <message><source>fifth</source><translation>第五个</translation></message>
    <message><source>SUN</source><translation>日</translation></message>
    <message><source>MON</source><translation>一</translation></message>
    <message><source>TUE</source><translation>二</translation></message>
    <message><source>WED</source><translation>三</translation></message>
    <message><source>THU</source><translation>四</translation></message>
    <message><source>FRI</source><translation>五</translation></message>
    <message><source>SAT</source><translation>六</translation></message>
</context>
</TS>
