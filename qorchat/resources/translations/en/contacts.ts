<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="en">
<context>
    <name>AddressBookPersonTreeView</name>
    <message><source>Make sure delete classification?</source><translation>Delete this classification?</translation></message>
    <message><source>selected classification will be deleted, members will move to default, you make sure?</source><translation>The classification will be deleted, and its members will move to the default one. Are you sure?</translation></message>
    <message><source>Make sure delete friend?</source><translation>Delete this friend?</translation></message>
    <message><source>Selected friend %1(%2) will be deleted,and the user's related resources and relationships will also be released at the same time,you make sure?</source><translation>Your friend %1 (%2) will be deleted, and your messages with each other will be cleared. Are you sure?</translation></message>
</context>
<context>
    <name>TreeViewItemDelegate</name>
    <message><source>Additional Msg:</source><translation>Additional Msg: </translation></message>
</context>
<context>
    <name>PageAddressBook</name>
    <message><source>" to create group</source><translation>" to create a group</translation></message>
    <message><source>" to add friend or create group</source><translation>" to add a friend or create a group</translation></message>
</context>
<context>
    <name>PageGroupInfo</name>
    <message><source>Group Member (%1 peoples)</source><translation>Group Members (%1)</translation></message>
    <message><source>Look Group Notice</source><translation>View Group Notice</translation></message>
    <message><source>Give the group to group member</source><translation>Give the group to a group member</translation></message>
    <message><source>Make sure dissmiss this group?</source><translation>Dismiss this group?</translation></message>
    <message><source>After dissmiss the group will destory and clears the message record.</source><translation>The group will be dismissed, and its messages will be cleared.</translation></message>
    <message><source>After dissmiss the group will destory.</source><translation>The group will be dismissed.</translation></message>
    <message><source>Make sure quit this group?</source><translation>Quit this group?</translation></message>
    <message><source>After quit will not notify other group member,and delete in your group list.</source><translation>The other members will not be notified. The group will leave your list, and its messages will be cleared.</translation></message>
    <message><source>delete group success! </source><translation>The group was dismissed</translation></message>
    <message><source>leave group success! </source><translation>You left the group</translation></message>
    <message><source>invite user success! </source><translation>Added to the group</translation></message>
    <message><source>kick group user success! </source><translation>Removed from the group</translation></message>
    <message><source>modify group notice success!</source><translation>The group notice was changed</translation></message>
    <message><source>kick </source><translation>Removing </translation></message>
    <message><source> failed! </source><translation> failed</translation></message>
    <message><source>Following user invite to group fail:&#10;</source><translation>These people could not be added to the group:&#10;</translation></message>
    <message><source>Create Time</source><translation>Creation Time</translation></message>
    <message><source>Encrypted Mode</source><translation>Encryption Mode</translation></message>
    <message><source>Group Member</source><translation>Group Members</translation></message>
</context>
<context>
    <name>MainPanelWgt</name>
    <message><source> is asking for to be your friend</source><translation> is asking to be your friend</translation></message>
</context>
<context>
    <name>SearchFriendWgt</name>
    <message><source>Findding Contacts...</source><translation>Finding Contacts...</translation></message>
    <message><source>No qualified users were found</source><translation>No matching users were found</translation></message>
</context>
<context>
    <name>AddFriendReqWgt</name>
    <message><source>Select Classfication</source><translation>Select Classification</translation></message>
    <message><source>input verification infomation</source><translation>Enter verification information</translation></message>
    <message><source>Add friend request has been send</source><translation>Your friend request has been sent</translation></message>
    <message><source>Retrun person data is null</source><translation>Returned person data is null</translation></message>
</context>
<context>
    <name>GroupAnnouncementWgt</name>
    <message><source>Ok</source><translation>OK</translation></message>
</context>
</TS>
