<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="en">
<context>
    <name>QObject</name>
    <message><source>%1 withdraw a message</source><translation>%1 withdrew a message</translation></message>
    <message><source>LongText</source><translation>Long text</translation></message>
    <message><source> is an empty file, Unable to send!</source><translation> is an empty file and can't be sent!</translation></message>
    <message><source>File can not be larger than %1</source><translation>A file can't be larger than %1</translation></message>
    <message><source>Image can not be larger than %1</source><translation>A picture can't be larger than %1</translation></message>
    <message><source>File name too long. The send failed!</source><translation>The file name is too long. Sending failed!</translation></message>
    <message><source>File names contain special characters. The send failed!</source><translation>The file name contains special characters. Sending failed!</translation></message>
    <message><source>File downloading ...</source><translation>The file is being downloaded…</translation></message>
    <message><source>More than the number of simultaneous uploads</source><translation>Too many simultaneous uploads</translation></message>
</context>
<context>
    <name>WqQorMessageRecive</name>
    <message><source>you</source><translation>you</translation></message>
    <message><source>you</source><comment>first word</comment><translation>You</translation></message>
    <message><source>%1 to join the thread</source><translation>%1 joined the thread</translation></message>
    <message><source>%1 leave the group</source><translation>%1 left the group</translation></message>
</context>
</TS>
