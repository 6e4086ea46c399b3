<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="zh_TW">
<context>
    <name>AddressBookPersonTreeView</name>
    <message><source>Groups</source><translation>群組</translation></message>
    <message><source>Favorite Contacts</source><translation>常用聯絡人</translation></message>
    <message><source>New Friends</source><translation>新的好友</translation></message>
    <message><source>Friends</source><translation>好友</translation></message>
    <message><source>Conference Equipment</source><translation>會議設備</translation></message>
    <message><source>Create New Group</source><translation>建立群組</translation></message>
    <message><source>Add Favorite Classification</source><translation>新增常用聯絡人分組</translation></message>
    <message><source>Add Friends Classification</source><translation>新增好友分組</translation></message>
    <message><source>Unnamed</source><translation>未命名</translation></message>
    <message><source>Add Friend</source><translation>新增好友</translation></message>
    <message><source>Rename Classification</source><translation>重新命名分組</translation></message>
    <message><source>Delete Classification</source><translation>刪除分組</translation></message>
    <message><source>Make sure delete classification?</source><translation>確定刪除該分組？</translation></message>
    <message><source>selected classification will be deleted, members will move to default, you make sure?</source><translation>該分組將被刪除，其成員將移至預設分組，確定刪除嗎？</translation></message>
    <message><source>Make sure delete friend?</source><translation>確定刪除該好友？</translation></message>
    <message><source>Selected friend %1(%2) will be deleted,and the user's related resources and relationships will also be released at the same time,you make sure?</source><translation>好友 %1（%2）將被刪除，相互的聊天記錄也將清空，確定刪除嗎？</translation></message>
    <message><source>Delete Friend</source><translation>刪除好友</translation></message>
    <message><source>Move Friend To</source><translation>移動好友至</translation></message>
    <message><source>Add Favorite</source><translation>加入常用聯絡人</translation></message>
    <message><source>Delete Favorite</source><translation>刪除常用聯絡人</translation></message>
    <message><source>Move Favorite To</source><translation>移動常用聯絡人至</translation></message>
</context>
<context>
    <name>AddressBookSearchListView</name>
    <message><source>Contacts</source><translation>聯絡人</translation></message>
    <message><source>Devices</source><translation>設備</translation></message>
    <message><source>Groups</source><translation>群組</translation></message>
    <message><source>Searching...</source><translation>正在搜尋…</translation></message>
    <message><source>Nothing found</source><translation>沒有找到結果</translation></message>
    <message><source>The search failed</source><translation>搜尋失敗</translation></message>
</context>
<context>
    <name>TreeViewItemDelegate</name>
    <message><source>Additional Msg:</source><translation>附加訊息：</translation></message>
    <message><source>Agree</source><translation>同意</translation></message>
    <message><source>Refuse</source><translation>拒絕</translation></message>
    <message><source>Agreed</source><translation>已同意</translation></message>
    <message><source>Refused</source><translation>已拒絕</translation></message>
    <message><source>Loading...</source><translation>正在載入…</translation></message>
    <message><source>Empty</source><translation>暫無內容</translation></message>
</context>
<context>
    <name>NewFriendReqListView</name>
    <message><source>No friend requests</source><translation>暫無好友申請</translation></message>
    <message><source>Delete</source><translation>刪除</translation></message>
</context>
<context>
    <name>PageNewFriend</name>
    <message><source>New Friends</source><translation>新的好友</translation></message>
    <message><source>Clear</source><translation>清空</translation></message>
</context>
<context>
    <name>PageAddressBook</name>
    <message><source>You can click the button "</source><translation>您可以點選「</translation></message>
    <message><source>" to create group</source><translation>」按鈕建立群組</translation></message>
    <message><source>" to add friend or create group</source><translation>」按鈕新增好友或建立群組</translation></message>
</context>
<context>
    <name>PersonDetails</name>
    <message><source>Account:</source><translation>帳號：</translation></message>
    <message><source>Description:</source><translation>描述：</translation></message>
    <message><source>Remark Name:</source><translation>備註名：</translation></message>
    <message><source>Remark Name</source><translation>備註名</translation></message>
    <message><source>Mobile phone:</source><translation>手機：</translation></message>
    <message><source>Email:</source><translation>電子郵件：</translation></message>
    <message><source>Call Number:</source><translation>呼叫號碼：</translation></message>
    <message><source>Department:</source><translation>部門：</translation></message>
    <message><source>Edit</source><translation>編輯</translation></message>
</context>
<context>
    <name>PagePersonInfo</name>
    <message><source>Recommend</source><translation>推薦</translation></message>
    <message><source>Chat</source><translation>傳訊息</translation></message>
    <message><source>Recommend him/her to</source><translation>推薦給</translation></message>
    <message><source>Conference Conflict</source><translation>會議衝突</translation></message>
</context>
<context>
    <name>PageGroupInfo</name>
    <message><source>Group Info</source><translation>群組資訊</translation></message>
    <message><source>Quit Group</source><translation>退出群組</translation></message>
    <message><source>Dismiss Group</source><translation>解散群組</translation></message>
    <message><source>Transfer Group</source><translation>轉讓群組</translation></message>
    <message><source>Group Name</source><translation>群組名稱</translation></message>
    <message><source>Group Notice</source><translation>群組公告</translation></message>
    <message><source>Group Options</source><translation>群組選項</translation></message>
    <message><source>Create Time</source><translation>建立時間</translation></message>
    <message><source>Invitation Mode</source><translation>邀請方式</translation></message>
    <message><source>Owner Invite</source><translation>僅群主邀請</translation></message>
    <message><source>All Members Invite</source><translation>所有成員可邀請</translation></message>
    <message><source>Encrypted Mode</source><translation>加密方式</translation></message>
    <message><source>Non-encrypted</source><translation>不加密</translation></message>
    <message><source>Encryption</source><translation>加密</translation></message>
    <message><source>Edit</source><translation>編輯</translation></message>
    <message><source>Search</source><translation>搜尋</translation></message>
    <message><source>Add Member</source><translation>新增成員</translation></message>
    <message><source>Delete Member</source><translation>移除成員</translation></message>
    <message><source>Chat</source><translation>傳訊息</translation></message>
    <message><source>Schedule Conference</source><translation>預約會議</translation></message>
    <message><source>Group Member</source><translation>群組成員</translation></message>
    <message><source>Group Member (%1 peoples)</source><translation>群組成員（%1 人）</translation></message>
    <message><source>Edit Group Notice</source><translation>編輯群組公告</translation></message>
    <message><source>Look Group Notice</source><translation>檢視群組公告</translation></message>
    <message><source>Check the contacts to be added</source><translation>請勾選要新增的聯絡人</translation></message>
    <message><source>Check the group members to be deleted</source><translation>請勾選要移除的群組成員</translation></message>
    <message><source>Give the group to group member</source><translation>將群組轉讓給群組成員</translation></message>
    <message><source>Make sure dissmiss this group?</source><translation>確定解散該群組？</translation></message>
    <message><source>After dissmiss the group will destory and clears the message record.</source><translation>解散後該群組將被刪除，聊天記錄也將清空。</translation></message>
    <message><source>After dissmiss the group will destory.</source><translation>解散後該群組將被刪除。</translation></message>
    <message><source>Make sure quit this group?</source><translation>確定退出該群組？</translation></message>
    <message><source>After quit will not notify other group member,and delete in your group list.</source><translation>退出後不會通知其他群組成員，該群組將從您的清單中刪除，聊天記錄也將清空。</translation></message>
    <message><source>delete group success! </source><translation>群組已解散</translation></message>
    <message><source>leave group success! </source><translation>已退出群組</translation></message>
    <message><source>invite user success! </source><translation>邀請成功</translation></message>
    <message><source>kick group user success! </source><translation>已移除群組成員</translation></message>
    <message><source>modify group notice success!</source><translation>群組公告已修改</translation></message>
    <message><source>kick </source><translation>移除 </translation></message>
    <message><source> failed! </source><translation> 失敗</translation></message>
    <message><source>Following user invite to group fail:&#10;</source><translation>以下使用者未能加入群組：&#10;</translation></message>
</context>
<context>
    <name>MainPanelWgt</name>
    <message><source>Person Info</source><translation>個人資訊</translation></message>
    <message><source>Device Info</source><translation>設備資訊</translation></message>
    <message><source>Edit Info</source><translation>編輯資料</translation></message>
    <message><source>Add Friend Request</source><translation>好友申請</translation></message>
    <message><source>Add friend request</source><translation>好友申請</translation></message>
    <message><source> is asking for to be your friend</source><translation> 請求加您為好友</translation></message>
</context>
<context>
    <name>PersonInfoView</name>
    <message><source>Edit Info</source><translation>編輯資料</translation></message>
    <message><source>Log out</source><translation>登出</translation></message>
    <message><source>Add Friend</source><translation>新增好友</translation></message>
    <message><source>Recommend</source><translation>推薦</translation></message>
    <message><source>Chat</source><translation>傳訊息</translation></message>
</context>
<context>
    <name>PersonInfoEdit</name>
    <message><source>Enter the name you want to display in group chat</source><translation>請輸入您在群組聊天中顯示的名稱</translation></message>
    <message><source>Upload Picture</source><translation>上傳頭像</translation></message>
    <message><source>Delete Picture</source><translation>刪除頭像</translation></message>
    <message><source>Cancel</source><translation>取消</translation></message>
    <message><source>Confirm</source><translation>確定</translation></message>
</context>
<context>
    <name>GroupAnnouncementWgt</name>
    <message><source>Cancel</source><translation>取消</translation></message>
    <message><source>Ok</source><translation>確定</translation></message>
    <message><source>This group has no notice.</source><translation>該群組暫無公告。</translation></message>
</context>
<context>
    <name>SearchFriendWgt</name>
    <message><source>UOS Name/E-Mail/Phone Number</source><translation>UOS 使用者名稱/電子郵件/手機號碼</translation></message>
    <message><source>Search</source><translation>搜尋</translation></message>
    <message><source>Add Friend</source><translation>新增好友</translation></message>
    <message><source>Find Contacts</source><translation>尋找聯絡人</translation></message>
    <message><source>Findding Contacts...</source><translation>正在尋找聯絡人…</translation></message>
    <message><source>No qualified users were found</source><translation>沒有找到符合條件的使用者</translation></message>
    <message><source>Cancel</source><translation>取消</translation></message>
    <message><source>Send</source><translation>傳送</translation></message>
    <message><source>The search failed</source><translation>搜尋失敗</translation></message>
</context>
<context>
    <name>AddFriendReqWgt</name>
    <message><source>Send</source><translation>傳送</translation></message>
    <message><source>Cancel</source><translation>取消</translation></message>
    <message><source>Select Classfication</source><translation>選擇分組</translation></message>
    <message><source> Your verification information is required</source><translation>請填寫驗證資訊</translation></message>
    <message><source>input verification infomation</source><translation>請輸入驗證資訊</translation></message>
    <message><source>You can't make friends with yourself</source><translation>不能加自己為好友</translation></message>
    <message><source>You are already friends</source><translation>對方已經是您的好友</translation></message>
    <message><source>Request can't exceed 200 characters</source><translation>驗證資訊不能超過 200 個字元</translation></message>
    <message><source>Add friend request has been send</source><translation>好友申請已傳送</translation></message>
    <message><source>Retrun person data is null</source><translation>傳回的使用者資料為空</translation></message>
</context>
</TS>
