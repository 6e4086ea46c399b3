<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="zh_TW">
<context>
    <name>ImageTool</name>
    <message><source>Previous</source><translation>上一張</translation></message>
    <message><source>Next</source><translation>下一張</translation></message>
    <message><source>restore</source><translation>還原</translation></message>
    <message><source>scale</source><translation>縮小</translation></message>
    <message><source>expand</source><translation>放大</translation></message>
    <message><source>Full screen</source><translation>全螢幕</translation></message>
    <message><source>rotate</source><translation>旋轉</translation></message>
    <message><source>save</source><translation>儲存</translation></message>
</context>
<context>
    <name>ImageViewer</name>
    <message><source>ImageViewer</source><translation>圖片檢視</translation></message>
    <message><source>close</source><translation>關閉</translation></message>
    <message><source>Image download failed</source><translation>圖片下載失敗</translation></message>
    <message><source>Image has expired</source><translation>圖片已過期</translation></message>
    <message><source>This picture can't be shown.</source><translation>無法顯示這張圖片。</translation></message>
    <message><source>It's the last one</source><translation>已經是最後一張</translation></message>
    <message><source>It's the first one</source><translation>已經是第一張</translation></message>
    <message><source>Save Image</source><translation>儲存圖片</translation></message>
    <message><source>The picture could not be saved.</source><translation>圖片儲存失敗。</translation></message>
    <message><source>Copy</source><translation>複製</translation></message>
    <message><source>Save as</source><translation>另存新檔</translation></message>
    <message><source>Forward</source><translation>轉傳</translation></message>
</context>
<context>
    <name>ScreenShot</name>
    <message><source>ScreenShotLabel</source><translation>螢幕擷取</translation></message>
    <message><source>Hold down the left mouse button and drag to complete the screenshot quickly</source><translation>按住滑鼠左鍵並拖曳，即可快速擷取</translation></message>
    <message><source>Region Size:</source><translation>區域大小：</translation></message>
    <message><source>The picture could not be saved.</source><translation>圖片儲存失敗。</translation></message>
    <message><source>Save Image</source><translation>儲存圖片</translation></message>
    <message><source>rectangle</source><translation>矩形</translation></message>
    <message><source>ellipse</source><translation>橢圓</translation></message>
    <message><source>Line</source><translation>箭頭</translation></message>
    <message><source>brush</source><translation>畫筆</translation></message>
    <message><source>pen</source><translation>文字</translation></message>
    <message><source>revocation</source><translation>復原</translation></message>
    <message><source>save</source><translation>儲存</translation></message>
    <message><source>exit</source><translation>結束</translation></message>
    <message><source>Ok</source><translation>完成</translation></message>
    <message><source>Big</source><translation>大</translation></message>
    <message><source>Middle</source><translation>中</translation></message>
    <message><source>Small</source><translation>小</translation></message>
    <message><source>Black</source><translation>黑色</translation></message>
    <message><source>Gray</source><translation>灰色</translation></message>
    <message><source>Dark red</source><translation>深紅色</translation></message>
    <message><source>Amber</source><translation>琥珀色</translation></message>
    <message><source>Green</source><translation>綠色</translation></message>
    <message><source>Dark blue</source><translation>深藍色</translation></message>
    <message><source>Magenta</source><translation>洋紅色</translation></message>
    <message><source>Azure</source><translation>湛藍色</translation></message>
    <message><source>White</source><translation>白色</translation></message>
    <message><source>Silver</source><translation>銀灰色</translation></message>
    <message><source>Red</source><translation>紅色</translation></message>
    <message><source>Light yellow</source><translation>淺黃色</translation></message>
    <message><source>Light green</source><translation>亮綠色</translation></message>
    <message><source>Blue</source><translation>藍色</translation></message>
    <message><source>Pink</source><translation>粉紅色</translation></message>
    <message><source>Sky blue</source><translation>天藍色</translation></message>
</context>
<context>
    <name>HistoryMsgQMLWgt</name>
    <message><source>ViewContext</source><translation>檢視上下文</translation></message>
</context>
<context>
    <name>HistoryList</name>
    <message><source>No messages</source><translation>沒有訊息</translation></message>
    <message><source>No files</source><translation>沒有檔案</translation></message>
    <message><source>No pictures or videos</source><translation>沒有圖片或影片</translation></message>
    <message><source>Sender:</source><translation>傳送者：</translation></message>
    <message><source>Chat Record:</source><translation>聊天記錄：</translation></message>
    <message><source>Size:</source><translation>大小：</translation></message>
    <message><source>Date:</source><translation>日期：</translation></message>
</context>
<context>
    <name>HistoryMsgWgt</name>
    <message><source>Search</source><translation>請輸入搜尋內容</translation></message>
    <message><source>All</source><translation>全部</translation></message>
    <message><source>File</source><translation>檔案</translation></message>
    <message><source>Picture</source><translation>圖片</translation></message>
    <message><source>Sender</source><translation>傳送者</translation></message>
    <message><source>Date</source><translation>日期</translation></message>
    <message><source>Back</source><translation>返回</translation></message>
    <message><source>No members</source><translation>沒有成員</translation></message>
    <message><source>Clear the history</source><translation>清除聊天記錄</translation></message>
    <message><source>Make sure clear all messages?</source><translation>確定清除所有訊息？</translation></message>
    <message><source>After confirmation, all chat records will be cleared.</source><translation>確認後，所有聊天記錄將被清除。</translation></message>
</context>
<context>
    <name>MergeMsgWgt</name>
    <message><source>Of this chat record, the first %1 messages are shown.</source><translation>這份聊天記錄僅顯示前 %1 則訊息。</translation></message>
    <message><source>This chat record can't be read.</source><translation>無法讀取這份聊天記錄。</translation></message>
    <message><source>Some files of this record could not be downloaded. Click one to try again.</source><translation>部分檔案下載失敗，點選檔案可重試。</translation></message>
</context>
<context>
    <name>ChatSideInfoWgt</name>
    <message><source>Create Group</source><translation>建立群組</translation></message>
    <message><source>Create New Group</source><translation>建立新群組</translation></message>
    <message><source> Group Detail</source><translation> 群組詳情</translation></message>
    <message><source>No members</source><translation>沒有成員</translation></message>
    <message><source>Group Name</source><translation>群組名稱</translation></message>
    <message><source>Group Notice</source><translation>群組公告</translation></message>
    <message><source>Create Time</source><translation>建立時間</translation></message>
    <message><source>Invitation Mode</source><translation>邀請方式</translation></message>
    <message><source>Encryption Mode</source><translation>加密方式</translation></message>
    <message><source>Owner Invite</source><translation>僅群主邀請</translation></message>
    <message><source>All Members Invite</source><translation>所有成員可邀請</translation></message>
    <message><source>Encrypted</source><translation>加密</translation></message>
    <message><source>Unencrypted</source><translation>不加密</translation></message>
    <message><source>Search</source><translation>搜尋</translation></message>
    <message><source>Add Member</source><translation>新增成員</translation></message>
    <message><source>Delete Member</source><translation>移除成員</translation></message>
    <message><source>Quit Group</source><translation>退出群組</translation></message>
    <message><source>Transfer Group</source><translation>轉讓群組</translation></message>
    <message><source>Dismiss Group</source><translation>解散群組</translation></message>
</context>
<context>
    <name>PageChatMsg</name>
    <message><source>Screenshot</source><translation>螢幕擷取</translation></message>
    <message><source>Screenshot options</source><translation>螢幕擷取選項</translation></message>
    <message><source>Hide the window</source><translation>擷取時隱藏視窗</translation></message>
    <message><source>Chat History</source><translation>聊天記錄</translation></message>
    <message><source>Hicsory Msg</source><translation>聊天記錄</translation></message>
    <message><source>Chat details</source><translation>對話詳情</translation></message>
    <message><source>Detail</source><translation>詳情</translation></message>
    <message><source>Screenshots</source><translation>螢幕擷取</translation></message>
</context>
</TS>
