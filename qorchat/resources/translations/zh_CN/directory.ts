<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="zh_CN">
<context>
    <name>WqEnterpriseCacheDB</name>
    <message>
        <source>Default Friends Classification</source>
        <translation>默认分组</translation>
    </message>
    <message>
        <source>Default Groups Classification</source>
        <translation>默认群组分组</translation>
    </message>
</context>
<context>
    <name>WqQorUIInterface</name>
    <message>
        <source>Please Add Me</source>
        <translation>请加我为好友</translation>
    </message>
</context>
</TS>
