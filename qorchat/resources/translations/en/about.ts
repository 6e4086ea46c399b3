<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="en">
<context>
    <name>AboutLinks</name>
    <message><source>get privacyurl error!</source><translation>Error getting the privacy URL!</translation></message>
</context>
</TS>
