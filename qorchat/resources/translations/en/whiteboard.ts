<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="en">
<context>
    <name>WBMainWindow</name>
    <message><source>select</source><translation>Select</translation></message>
    <message><source>draw</source><translation>Draw</translation></message>
    <message><source>text</source><translation>Text</translation></message>
    <message><source>format</source><translation>Format</translation></message>
    <message><source>eraser</source><translation>Eraser</translation></message>
    <message><source>clear</source><translation>Clear</translation></message>
    <message><source>file</source><translation>File</translation></message>
    <message><source>save</source><translation>Save</translation></message>
</context>
<context>
    <name>CanvasListView</name>
    <message><source>new whiteboard</source><translation>New canvas</translation></message>
    <message><source>delete whiteboard</source><translation>Delete canvas</translation></message>
</context>
<context>
    <name>FormatToolPanel</name>
    <message><source>black</source><translation>Black</translation></message>
    <message><source>brown</source><translation>Brown</translation></message>
    <message><source>gray</source><translation>Gray</translation></message>
    <message><source>orange</source><translation>Orange</translation></message>
    <message><source>pink</source><translation>Pink</translation></message>
    <message><source>purple</source><translation>Purple</translation></message>
    <message><source>red</source><translation>Red</translation></message>
    <message><source>white</source><translation>White</translation></message>
    <message><source>yellow</source><translation>Yellow</translation></message>
    <message><source>font weight</source><translation>Line width</translation></message>
    <message><source>font </source><translation>Font size</translation></message>
</context>
</TS>
