<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="zh_TW">
<context>
    <name>ChatSessionWidget</name>
    <message><source>No chat has this name.</source><translation>找不到這個對話。</translation></message>
</context>
<context>
    <name>PageChatSummary</name>
    <message><source>You can click the button "</source><translation>您可以點選「</translation></message>
    <message><source>" to send msg to friend or group</source><translation>」傳訊息給好友或群組</translation></message>
</context>
<context>
    <name>LastMsgListDelegate</name>
    <message><source>[Draft]</source><translation>[草稿]</translation></message>
    <message><source>[Not sent]</source><translation>[未傳送]</translation></message>
    <message><source>[You were mentioned]</source><translation>[有人@我]</translation></message>
</context>
<context>
    <name>LastMsgListView</name>
    <message><source>[picture]</source><translation>[圖片]</translation></message>
    <message><source>[File]</source><translation>[檔案]</translation></message>
    <message><source>Top</source><translation>置頂</translation></message>
    <message><source>UnTop</source><translation>取消置頂</translation></message>
    <message><source>mute</source><translation>訊息免打擾</translation></message>
    <message><source>UnMute</source><translation>開啟訊息提醒</translation></message>
    <message><source>Delete</source><translation>刪除</translation></message>
    <message><source>Make sure delete this session?</source><translation>確定刪除此對話嗎？</translation></message>
    <message><source>After delete the session will clears the message record.</source><translation>刪除對話後將清空聊天記錄。</translation></message>
</context>
<context>
    <name>ChatMsgListModel</name>
    <message><source>%1 withdraw a message</source><translation>%1收回了一則訊息</translation></message>
    <message><source>You</source><translation>您</translation></message>
    <message><source>Click to View</source><translation>點選查看</translation></message>
    <message><source>Whiteboard</source><translation>白板</translation></message>
    <message><source>Click to open</source><translation>點選開啟</translation></message>
    <message><source>invite</source><translation>邀請</translation></message>
    <message><source>you join group chat</source><translation>加入了群組</translation></message>
    <message><source>remove</source><translation>將</translation></message>
    <message><source>from group chat</source><translation>移出了群組</translation></message>
    <message><source>quit group talking</source><translation>退出了群組</translation></message>
    <message><source>modified the group name</source><translation>修改了群組名稱</translation></message>
    <message><source>issued a group announcement</source><translation>發佈了群組公告</translation></message>
    <message><source>set</source><translation>將</translation></message>
    <message><source>as Group owner</source><translation>設為群主</translation></message>
    <message><source>as Administrators</source><translation>設為管理員</translation></message>
    <message><source>as normal member</source><translation>設為一般成員</translation></message>
    <message><source>join group</source><translation>加入了群組</translation></message>
</context>
<context>
    <name>MessageSummary</name>
    <message><source>[Picture]</source><translation>[圖片]</translation></message>
    <message><source>[File]</source><translation>[檔案]</translation></message>
    <message><source>[Share Card]</source><translation>[名片]</translation></message>
    <message><source>[whiteboard]</source><translation>[白板]</translation></message>
    <message><source>[chat record]</source><translation>[聊天記錄]</translation></message>
    <message><source>[Encrypted Message]</source><translation>[加密訊息]</translation></message>
</context>
<context>
    <name>MessageList</name>
    <message><source>View more messages</source><translation>查看更多訊息</translation></message>
    <message numerus="yes"><source>%n new message(s)</source><translation><numerusform>%n 則新訊息</numerusform></translation></message>
    <message><source>%1 mentioned you</source><translation>%1提到了您</translation></message>
    <message><source>%1 persons mentioned you</source><translation>%1 人提到了您</translation></message>
    <message><source>Edit</source><translation>重新編輯</translation></message>
    <message><source>This message is encrypted. This client can't read it.</source><translation>這是加密訊息，本用戶端無法查看。</translation></message>
    <message><source>Voice message</source><translation>語音訊息</translation></message>
    <message><source>Video</source><translation>影片</translation></message>
    <message><source>Location</source><translation>位置</translation></message>
    <message><source>Link</source><translation>連結</translation></message>
</context>
<context>
    <name>MessageActions</name>
    <message><source>Save as</source><translation>另存新檔</translation></message>
    <message><source>The file could not be saved.</source><translation>檔案儲存失敗。</translation></message>
    <message><source>Check the contacts to be shared</source><translation>選擇轉傳對象</translation></message>
</context>
<context>
    <name>MessageView</name>
    <message><source>Copy</source><translation>複製</translation></message>
    <message><source>Save as</source><translation>另存新檔</translation></message>
    <message><source>Forward</source><translation>轉傳</translation></message>
</context>
<context>
    <name>ChatMsgQMLWgt</name>
    <message><source>Withdraw</source><translation>收回</translation></message>
    <message><source>Delete</source><translation>刪除</translation></message>
    <message><source>Multi-select</source><translation>多選</translation></message>
    <message><source>Quote</source><translation>引用</translation></message>
    <message><source>Can not find source message data!</source><translation>找不到原訊息！</translation></message>
    <message><source>Messages that were not send successfully cannot be forwarded!</source><translation>未傳送成功的訊息不能轉傳！</translation></message>
    <message><source>Undownloaded picture/file messages cannot be forwarded!</source><translation>未下載的圖片或檔案不能轉傳！</translation></message>
    <message><source>One of these messages cannot be forwarded.</source><translation>所選訊息中有不能轉傳的訊息。</translation></message>
    <message><source>Combine and Forward no more than 30 messages!</source><translation>一次最多轉傳 30 則訊息！</translation></message>
</context>
<context>
    <name>MultiSelectOperWgt</name>
    <message><source>Forward&#10;OneByOne</source><translation>逐則轉傳</translation></message>
    <message><source>Forward&#10;Together</source><translation>合併轉傳</translation></message>
    <message><source>Collect&#10;</source><translation>收藏</translation></message>
    <message><source>Delete&#10;</source><translation>刪除</translation></message>
    <message><source>Cancel&#10;</source><translation>取消</translation></message>
</context>
<context>
    <name>ChatTextEdit</name>
    <message><source>Only files can be sent, not folders.</source><translation>只能傳送檔案，不能傳送資料夾。</translation></message>
    <message><source>The picture could not be pasted.</source><translation>圖片貼上失敗。</translation></message>
</context>
<context>
    <name>PageChatMsg</name>
    <message><source>Encrypted group</source><translation>加密群組</translation></message>
    <message><source>Stickers</source><translation>表情</translation></message>
    <message><source>Files</source><translation>檔案</translation></message>
    <message><source>Share Contact Card</source><translation>分享名片</translation></message>
    <message><source>Video Call</source><translation>視訊通話</translation></message>
    <message><source>Message</source><translation>訊息</translation></message>
    <message><source>SendMsg</source><translation>傳送</translation></message>
    <message><source>This group is encrypted, and this client can't write in it.</source><translation>此群組已加密，本用戶端無法在其中傳送訊息。</translation></message>
    <message><source>press Ctrl+Enter to send message, press Enter to new line.</source><translation>按 Ctrl+Enter 傳送，按 Enter 換行。</translation></message>
    <message><source>press Enter to send message, press Ctrl+Enter to new line.</source><translation>按 Enter 傳送，按 Ctrl+Enter 換行。</translation></message>
    <message><source>Null Info</source><translation>暫無資訊</translation></message>
    <message><source>Press Enter to send</source><translation>按 Enter 傳送</translation></message>
    <message><source>Press Ctrl+Enter to send</source><translation>按 Ctrl+Enter 傳送</translation></message>
    <message><source>Can not send blank message</source><translation>不能傳送空白訊息</translation></message>
    <message><source>All people</source><translation>所有人</translation></message>
    <message><source>Select File</source><translation>選擇檔案</translation></message>
    <message><source>The maximum number of files uploaded is 10!</source><translation>一次最多上傳 10 個檔案！</translation></message>
    <message><source>Select Contacts</source><translation>選擇聯絡人</translation></message>
    <message><source>Voice</source><translation>語音</translation></message>
    <message><source>Link Sharing</source><translation>分享連結</translation></message>
    <message><source>"Burn After Reading"</source><translation>「閱後即焚」</translation></message>
    <message><source>Voice Call</source><translation>語音通話</translation></message>
    <message><source>Video Meeting</source><translation>視訊會議</translation></message>
    <message><source>(no longer a member)</source><translation>(已退群組)</translation></message>
    <message><source>(no longer a friend)</source><translation>(已刪好友)</translation></message>
</context>
<context>
    <name>EmojiSelectWgt</name>
    <message><source>First page</source><translation>第一頁</translation></message>
    <message><source>Previous page</source><translation>上一頁</translation></message>
    <message><source>Next page</source><translation>下一頁</translation></message>
    <message><source>Last page</source><translation>最後一頁</translation></message>
</context>
</TS>
