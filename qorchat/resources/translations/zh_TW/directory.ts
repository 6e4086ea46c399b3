<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="zh_TW">
<context>
    <name>WqEnterpriseCacheDB</name>
    <message>
        <source>Default Friends Classification</source>
        <translation>預設分組</translation>
    </message>
    <message>
        <source>Default Groups Classification</source>
        <translation>預設群組分組</translation>
    </message>
</context>
<context>
    <name>WqQorUIInterface</name>
    <message>
        <source>Please Add Me</source>
        <translation>請加我為好友</translation>
    </message>
</context>
</TS>
