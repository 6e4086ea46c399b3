<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="en">
<context>
    <name>LastMsgListView</name>
    <message><source>UnTop</source><translation>Untop</translation></message>
    <message><source>mute</source><translation>Mute</translation></message>
    <message><source>UnMute</source><translation>Unmute</translation></message>
    <message><source>Make sure delete this session?</source><translation>Are you sure you want to delete this session?</translation></message>
    <message><source>After delete the session will clears the message record.</source><translation>Deleting the session clears its message record.</translation></message>
</context>
<context>
    <name>ChatMsgListModel</name>
    <message><source>%1 withdraw a message</source><translation>%1 withdrew a message</translation></message>
    <message><source>invite</source><translation>invited</translation></message>
    <message><source>you join group chat</source><translation>to the group chat</translation></message>
    <message><source>remove</source><translation>removed</translation></message>
    <message><source>from group chat</source><translation>from the group chat</translation></message>
    <message><source>quit group talking</source><translation>left the group chat</translation></message>
    <message><source>as Administrators</source><translation>as administrator</translation></message>
    <message><source>join group</source><translation>joined the group</translation></message>
</context>
<context>
    <name>MessageList</name>
    <message numerus="yes"><source>%n new message(s)</source><translation><numerusform>%n new message</numerusform><numerusform>%n new messages</numerusform></translation></message>
    <message><source>%1 persons mentioned you</source><translation>%1 people mentioned you</translation></message>
</context>
<context>
    <name>ChatMsgQMLWgt</name>
    <message><source>Can not find source message data!</source><translation>Cannot find the source message data!</translation></message>
    <message><source>Messages that were not send successfully cannot be forwarded!</source><translation>Messages that were not sent successfully cannot be forwarded!</translation></message>
    <message><source>Combine and Forward no more than 30 messages!</source><translation>No more than 30 messages can be combined and forwarded!</translation></message>
</context>
<context>
    <name>MultiSelectOperWgt</name>
    <message><source>Forward&#10;OneByOne</source><translation>Forward&#10;One By One</translation></message>
</context>
<context>
    <name>PageChatMsg</name>
    <message><source>SendMsg</source><translation>Send</translation></message>
    <message><source>press Ctrl+Enter to send message, press Enter to new line.</source><translation>Press Ctrl+Enter to send message, press Enter for a new line.</translation></message>
    <message><source>press Enter to send message, press Ctrl+Enter to new line.</source><translation>Press Enter to send message, press Ctrl+Enter for a new line.</translation></message>
    <message><source>Can not send blank message</source><translation>Cannot send a blank message</translation></message>
    <message><source>Null Info</source><translation>No information</translation></message>
</context>
<context>
    <name>PageChatSummary</name>
    <message><source>" to send msg to friend or group</source><translation>" to send a message to a friend or a group</translation></message>
</context>
</TS>
