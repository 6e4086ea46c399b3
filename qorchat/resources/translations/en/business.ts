<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="en">
<context>
    <name>WqQorUIInterface</name>
    <message><source>The account is forced to logout the device.</source><translation>The account was signed out on this device.</translation></message>
    <message><source>login success</source><translation>Login successful</translation></message>
</context>
</TS>
