<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="en">
<context>
    <name>WorkMananger</name>
    <message><source>tips</source><translation>Tips</translation></message>
    <message><source>The conference is in progress, are you sure want to exit the app?</source><translation>The conference is in progress, are you sure you want to exit the app?</translation></message>
    <message><source>Your conference will end in 5 minutes,whether to extend the time?</source><translation>Your conference will end in 5 minutes. Do you want to extend the time?</translation></message>
    <message><source>Setting</source><translation>Settings</translation></message>
    <message><source>Login success</source><translation>Login successful</translation></message>
</context>
</TS>
