<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="zh_CN">
<context>
    <name>SelectPersonDelegate</name>
    <message><source>Exceed the number limit!</source><translation>超出人数限制！</translation></message>
</context>
<context>
    <name>SelectPersonTreeView</name>
    <message><source>There is nobody to choose</source><translation>没有可选的联系人</translation></message>
    <message><source>Favorite Contacts</source><translation>常用联系人</translation></message>
    <message><source>My Group</source><translation>我的群组</translation></message>
    <message><source>Conference Equipment</source><translation>会议设备</translation></message>
</context>
<context>
    <name>SearchPersonListView</name>
    <message><source>No results</source><translation>无搜索结果</translation></message>
    <message><source>Contacts</source><translation>联系人</translation></message>
    <message><source>Devices</source><translation>设备</translation></message>
    <message><source>Groups</source><translation>群组</translation></message>
</context>
<context>
    <name>SelectedPersonListView</name>
    <message><source>No results</source><translation>无搜索结果</translation></message>
</context>
<context>
    <name>PersonPicker</name>
    <message><source>Search</source><translation>搜索</translation></message>
</context>
<context>
    <name>PickerDialog</name>
    <message><source>This has been created. Later changes are not included.</source><translation>已创建成功，但不包含之后所做的修改。</translation></message>
    <message><source>Cancel</source><translation>取消</translation></message>
    <message><source>OK</source><translation>确定</translation></message>
</context>
<context>
    <name>SelectPersonWgt</name>
    <message><source>Select Person</source><translation>选择联系人</translation></message>
    <message><source>Please check from the left</source><translation>请从左侧勾选</translation></message>
    <message><source>Select up to %1 contacts and groups</source><translation>最多选择 %1 个联系人和群组</translation></message>
</context>
<context>
    <name>CreateGroupWgt</name>
    <message><source>owner invite</source><translation>仅群主邀请</translation></message>
    <message><source>all member invite</source><translation>所有成员可邀请</translation></message>
    <message><source>Non-encrypted</source><translation>不加密</translation></message>
    <message><source>Encryption</source><translation>加密</translation></message>
    <message><source>Group Encryption mode</source><translation>加密方式</translation></message>
    <message><source>Group Name</source><translation>群名称</translation></message>
    <message><source>Group Invitation Mode</source><translation>邀请方式</translation></message>
    <message><source>Group Member (%1 peoples)</source><translation>群成员（%1 人）</translation></message>
    <message><source>Group name can't be empty</source><translation>群名称不能为空</translation></message>
    <message><source>Select Classfication</source><translation>选择分组</translation></message>
</context>
</TS>
