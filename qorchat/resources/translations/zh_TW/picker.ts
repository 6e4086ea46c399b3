<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="zh_TW">
<context>
    <name>SelectPersonDelegate</name>
    <message><source>Exceed the number limit!</source><translation>超出人數限制！</translation></message>
</context>
<context>
    <name>SelectPersonTreeView</name>
    <message><source>There is nobody to choose</source><translation>沒有可選的聯絡人</translation></message>
    <message><source>Favorite Contacts</source><translation>常用聯絡人</translation></message>
    <message><source>My Group</source><translation>我的群組</translation></message>
    <message><source>Conference Equipment</source><translation>會議設備</translation></message>
</context>
<context>
    <name>SearchPersonListView</name>
    <message><source>No results</source><translation>無搜尋結果</translation></message>
    <message><source>Contacts</source><translation>聯絡人</translation></message>
    <message><source>Devices</source><translation>設備</translation></message>
    <message><source>Groups</source><translation>群組</translation></message>
</context>
<context>
    <name>SelectedPersonListView</name>
    <message><source>No results</source><translation>無搜尋結果</translation></message>
</context>
<context>
    <name>PersonPicker</name>
    <message><source>Search</source><translation>搜尋</translation></message>
</context>
<context>
    <name>PickerDialog</name>
    <message><source>This has been created. Later changes are not included.</source><translation>已建立成功，但不包含之後所做的修改。</translation></message>
    <message><source>Cancel</source><translation>取消</translation></message>
    <message><source>OK</source><translation>確定</translation></message>
</context>
<context>
    <name>SelectPersonWgt</name>
    <message><source>Select Person</source><translation>選擇聯絡人</translation></message>
    <message><source>Please check from the left</source><translation>請從左側勾選</translation></message>
    <message><source>Select up to %1 contacts and groups</source><translation>最多選擇 %1 個聯絡人和群組</translation></message>
</context>
<context>
    <name>CreateGroupWgt</name>
    <message><source>owner invite</source><translation>僅群主邀請</translation></message>
    <message><source>all member invite</source><translation>所有成員可邀請</translation></message>
    <message><source>Non-encrypted</source><translation>不加密</translation></message>
    <message><source>Encryption</source><translation>加密</translation></message>
    <message><source>Group Encryption mode</source><translation>加密方式</translation></message>
    <message><source>Group Name</source><translation>群組名稱</translation></message>
    <message><source>Group Invitation Mode</source><translation>邀請方式</translation></message>
    <message><source>Group Member (%1 peoples)</source><translation>群組成員（%1 人）</translation></message>
    <message><source>Group name can't be empty</source><translation>群組名稱不能為空</translation></message>
    <message><source>Select Classfication</source><translation>選擇分組</translation></message>
</context>
</TS>
