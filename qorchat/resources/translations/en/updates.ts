<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="en">
<context>
    <name>UpgradeCtrl</name>
    <message><source>Download successful!</source><translation> has been downloaded.</translation></message>
    <message><source>Are you sure want to exit the app?</source><translation>Are you sure you want to exit the app?</translation></message>
    <message><source>Do you want to install?</source><translation>Do you want to install it?</translation></message>
    <message><source>install now</source><translation>Install now</translation></message>
</context>
<context>
    <name>UpgradeDlg</name>
    <message><source>ok</source><translation>OK</translation></message>
    <message><source>cancel</source><translation>Cancel</translation></message>
    <message><source>skip</source><translation>Skip</translation></message>
</context>
<context>
    <name>WorkMananger</name>
    <message><source>network error,can not start</source><translation>Network error, cannot start.</translation></message>
    <message><source>cancel</source><translation>Cancel</translation></message>
    <message><source>ok</source><translation>OK</translation></message>
</context>
<context>
    <name>SettingWgt</name>
    <message><source>Current Version：</source><translation>Current Version:</translation></message>
</context>
<context>
    <name>UploadLogWgt</name>
    <message><source>Upload success</source><translation>Upload successful</translation></message>
</context>
</TS>
