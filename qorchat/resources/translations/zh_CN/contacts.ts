<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="zh_CN">
<context>
    <name>AddressBookPersonTreeView</name>
    <message><source>Groups</source><translation>群组</translation></message>
    <message><source>Favorite Contacts</source><translation>常用联系人</translation></message>
    <message><source>New Friends</source><translation>新的好友</translation></message>
    <message><source>Friends</source><translation>好友</translation></message>
    <message><source>Conference Equipment</source><translation>会议设备</translation></message>
    <message><source>Create New Group</source><translation>创建群组</translation></message>
    <message><source>Add Favorite Classification</source><translation>新建常用联系人分组</translation></message>
    <message><source>Add Friends Classification</source><translation>新建好友分组</translation></message>
    <message><source>Unnamed</source><translation>未命名</translation></message>
    <message><source>Add Friend</source><translation>添加好友</translation></message>
    <message><source>Rename Classification</source><translation>重命名分组</translation></message>
    <message><source>Delete Classification</source><translation>删除分组</translation></message>
    <message><source>Make sure delete classification?</source><translation>确定删除该分组？</translation></message>
    <message><source>selected classification will be deleted, members will move to default, you make sure?</source><translation>该分组将被删除，其成员将移至默认分组，确定删除吗？</translation></message>
    <message><source>Make sure delete friend?</source><translation>确定删除该好友？</translation></message>
    <message><source>Selected friend %1(%2) will be deleted,and the user's related resources and relationships will also be released at the same time,you make sure?</source><translation>好友 %1（%2）将被删除，相互的聊天记录也将清空，确定删除吗？</translation></message>
    <message><source>Delete Friend</source><translation>删除好友</translation></message>
    <message><source>Move Friend To</source><translation>移动好友至</translation></message>
    <message><source>Add Favorite</source><translation>添加为常用联系人</translation></message>
    <message><source>Delete Favorite</source><translation>删除常用联系人</translation></message>
    <message><source>Move Favorite To</source><translation>移动常用联系人至</translation></message>
</context>
<context>
    <name>AddressBookSearchListView</name>
    <message><source>Contacts</source><translation>联系人</translation></message>
    <message><source>Devices</source><translation>设备</translation></message>
    <message><source>Groups</source><translation>群组</translation></message>
    <message><source>Searching...</source><translation>正在搜索…</translation></message>
    <message><source>Nothing found</source><translation>没有找到结果</translation></message>
    <message><source>The search failed</source><translation>搜索失败</translation></message>
</context>
<context>
    <name>TreeViewItemDelegate</name>
    <message><source>Additional Msg:</source><translation>附加消息：</translation></message>
    <message><source>Agree</source><translation>同意</translation></message>
    <message><source>Refuse</source><translation>拒绝</translation></message>
    <message><source>Agreed</source><translation>已同意</translation></message>
    <message><source>Refused</source><translation>已拒绝</translation></message>
    <message><source>Loading...</source><translation>正在加载…</translation></message>
    <message><source>Empty</source><translation>暂无内容</translation></message>
</context>
<context>
    <name>NewFriendReqListView</name>
    <message><source>No friend requests</source><translation>暂无好友申请</translation></message>
    <message><source>Delete</source><translation>删除</translation></message>
</context>
<context>
    <name>PageNewFriend</name>
    <message><source>New Friends</source><translation>新的好友</translation></message>
    <message><source>Clear</source><translation>清空</translation></message>
</context>
<context>
    <name>PageAddressBook</name>
    <message><source>You can click the button "</source><translation>您可以点击“</translation></message>
    <message><source>" to create group</source><translation>”按钮创建群组</translation></message>
    <message><source>" to add friend or create group</source><translation>”按钮添加好友或创建群组</translation></message>
</context>
<context>
    <name>PersonDetails</name>
    <message><source>Account:</source><translation>账号：</translation></message>
    <message><source>Description:</source><translation>描述：</translation></message>
    <message><source>Remark Name:</source><translation>备注名：</translation></message>
    <message><source>Remark Name</source><translation>备注名</translation></message>
    <message><source>Mobile phone:</source><translation>手机：</translation></message>
    <message><source>Email:</source><translation>邮箱：</translation></message>
    <message><source>Call Number:</source><translation>呼叫号码：</translation></message>
    <message><source>Department:</source><translation>部门：</translation></message>
    <message><source>Edit</source><translation>编辑</translation></message>
</context>
<context>
    <name>PagePersonInfo</name>
    <message><source>Recommend</source><translation>推荐</translation></message>
    <message><source>Chat</source><translation>发消息</translation></message>
    <message><source>Recommend him/her to</source><translation>推荐给</translation></message>
    <message><source>Conference Conflict</source><translation>会议冲突</translation></message>
</context>
<context>
    <name>PageGroupInfo</name>
    <message><source>Group Info</source><translation>群信息</translation></message>
    <message><source>Quit Group</source><translation>退出群组</translation></message>
    <message><source>Dismiss Group</source><translation>解散群组</translation></message>
    <message><source>Transfer Group</source><translation>转让群组</translation></message>
    <message><source>Group Name</source><translation>群名称</translation></message>
    <message><source>Group Notice</source><translation>群公告</translation></message>
    <message><source>Group Options</source><translation>群选项</translation></message>
    <message><source>Create Time</source><translation>创建时间</translation></message>
    <message><source>Invitation Mode</source><translation>邀请方式</translation></message>
    <message><source>Owner Invite</source><translation>仅群主邀请</translation></message>
    <message><source>All Members Invite</source><translation>所有成员可邀请</translation></message>
    <message><source>Encrypted Mode</source><translation>加密方式</translation></message>
    <message><source>Non-encrypted</source><translation>不加密</translation></message>
    <message><source>Encryption</source><translation>加密</translation></message>
    <message><source>Edit</source><translation>编辑</translation></message>
    <message><source>Search</source><translation>搜索</translation></message>
    <message><source>Add Member</source><translation>添加成员</translation></message>
    <message><source>Delete Member</source><translation>移除成员</translation></message>
    <message><source>Chat</source><translation>发消息</translation></message>
    <message><source>Schedule Conference</source><translation>预约会议</translation></message>
    <message><source>Group Member</source><translation>群成员</translation></message>
    <message><source>Group Member (%1 peoples)</source><translation>群成员（%1 人）</translation></message>
    <message><source>Edit Group Notice</source><translation>编辑群公告</translation></message>
    <message><source>Look Group Notice</source><translation>查看群公告</translation></message>
    <message><source>Check the contacts to be added</source><translation>请勾选要添加的联系人</translation></message>
    <message><source>Check the group members to be deleted</source><translation>请勾选要移除的群成员</translation></message>
    <message><source>Give the group to group member</source><translation>将群组转让给群成员</translation></message>
    <message><source>Make sure dissmiss this group?</source><translation>确定解散该群组？</translation></message>
    <message><source>After dissmiss the group will destory and clears the message record.</source><translation>解散后该群组将被删除，聊天记录也将清空。</translation></message>
    <message><source>After dissmiss the group will destory.</source><translation>解散后该群组将被删除。</translation></message>
    <message><source>Make sure quit this group?</source><translation>确定退出该群组？</translation></message>
    <message><source>After quit will not notify other group member,and delete in your group list.</source><translation>退出后不会通知其他群成员，该群组将从您的列表中删除，聊天记录也将清空。</translation></message>
    <message><source>delete group success! </source><translation>群组已解散</translation></message>
    <message><source>leave group success! </source><translation>已退出群组</translation></message>
    <message><source>invite user success! </source><translation>邀请成功</translation></message>
    <message><source>kick group user success! </source><translation>已移除群成员</translation></message>
    <message><source>modify group notice success!</source><translation>群公告已修改</translation></message>
    <message><source>kick </source><translation>移除 </translation></message>
    <message><source> failed! </source><translation> 失败</translation></message>
    <message><source>Following user invite to group fail:&#10;</source><translation>以下用户未能加入群组：&#10;</translation></message>
</context>
<context>
    <name>MainPanelWgt</name>
    <message><source>Person Info</source><translation>个人信息</translation></message>
    <message><source>Device Info</source><translation>设备信息</translation></message>
    <message><source>Edit Info</source><translation>编辑资料</translation></message>
    <message><source>Add Friend Request</source><translation>好友申请</translation></message>
    <message><source>Add friend request</source><translation>好友申请</translation></message>
    <message><source> is asking for to be your friend</source><translation> 请求添加您为好友</translation></message>
</context>
<context>
    <name>PersonInfoView</name>
    <message><source>Edit Info</source><translation>编辑资料</translation></message>
    <message><source>Log out</source><translation>退出登录</translation></message>
    <message><source>Add Friend</source><translation>添加好友</translation></message>
    <message><source>Recommend</source><translation>推荐</translation></message>
    <message><source>Chat</source><translation>发消息</translation></message>
</context>
<context>
    <name>PersonInfoEdit</name>
    <message><source>Enter the name you want to display in group chat</source><translation>请输入您在群聊中显示的名称</translation></message>
    <message><source>Upload Picture</source><translation>上传头像</translation></message>
    <message><source>Delete Picture</source><translation>删除头像</translation></message>
    <message><source>Cancel</source><translation>取消</translation></message>
    <message><source>Confirm</source><translation>确定</translation></message>
</context>
<context>
    <name>GroupAnnouncementWgt</name>
    <message><source>Cancel</source><translation>取消</translation></message>
    <message><source>Ok</source><translation>确定</translation></message>
    <message><source>This group has no notice.</source><translation>该群组暂无公告。</translation></message>
</context>
<context>
    <name>SearchFriendWgt</name>
    <message><source>UOS Name/E-Mail/Phone Number</source><translation>UOS 用户名/邮箱/手机号</translation></message>
    <message><source>Search</source><translation>搜索</translation></message>
    <message><source>Add Friend</source><translation>添加好友</translation></message>
    <message><source>Find Contacts</source><translation>查找联系人</translation></message>
    <message><source>Findding Contacts...</source><translation>正在查找联系人…</translation></message>
    <message><source>No qualified users were found</source><translation>没有找到符合条件的用户</translation></message>
    <message><source>Cancel</source><translation>取消</translation></message>
    <message><source>Send</source><translation>发送</translation></message>
    <message><source>The search failed</source><translation>搜索失败</translation></message>
</context>
<context>
    <name>AddFriendReqWgt</name>
    <message><source>Send</source><translation>发送</translation></message>
    <message><source>Cancel</source><translation>取消</translation></message>
    <message><source>Select Classfication</source><translation>选择分组</translation></message>
    <message><source> Your verification information is required</source><translation>请填写验证信息</translation></message>
    <message><source>input verification infomation</source><translation>请输入验证信息</translation></message>
    <message><source>You can't make friends with yourself</source><translation>不能添加自己为好友</translation></message>
    <message><source>You are already friends</source><translation>对方已经是您的好友</translation></message>
    <message><source>Request can't exceed 200 characters</source><translation>验证信息不能超过 200 个字符</translation></message>
    <message><source>Add friend request has been send</source><translation>好友申请已发送</translation></message>
    <message><source>Retrun person data is null</source><translation>返回的用户数据为空</translation></message>
</context>
</TS>
