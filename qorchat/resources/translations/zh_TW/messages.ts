<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="zh_TW">
<context>
    <name>WqMsgCtrl</name>
    <message><source>You</source><translation>您</translation></message>
    <message><source>[Person Card]</source><translation>[個人名片]</translation></message>
    <message><source>[chat record]</source><translation>[聊天記錄]</translation></message>
    <message><source>[Burn after reading]</source><translation>[閱後即焚]</translation></message>
    <message><source>Messages can't be saved yet: the disk is full or can't be written.</source><translation>訊息暫時無法儲存：磁碟已滿或無法寫入。</translation></message>
    <message><source>The message file was damaged and is kept as %1. What the service still has is fetched again.</source><translation>訊息檔案已損壞，已保留為 %1。伺服器上仍有的訊息將重新取得。</translation></message>
    <message><source>It isn't known yet whether this group is encrypted. Please try again in a moment.</source><translation>尚不清楚該群組是否加密，請稍後再試。</translation></message>
    <message><source>The message could not be withdrawn.</source><translation>訊息收回失敗。</translation></message>
    <message><source>The conversation's setting could not be changed.</source><translation>對話設定修改失敗。</translation></message>
    <message><source>This client can't write in an encrypted group.</source><translation>此用戶端無法在加密群組中傳送訊息。</translation></message>
    <message><source>This client can't open encrypted files.</source><translation>此用戶端無法開啟加密檔案。</translation></message>
    <message><source>The message could not be written to the disk.</source><translation>訊息無法寫入磁碟。</translation></message>
    <message><source>%1 can't be read.</source><translation>無法讀取 %1。</translation></message>
    <message><source>A burn-after-reading message can't be forwarded.</source><translation>閱後即焚訊息不能轉傳。</translation></message>
    <message><source>Opening this file could run a program. It is in the folder that opens now.</source><translation>開啟此檔案可能會執行程式。已為您開啟它所在的資料夾。</translation></message>
    <message><source>No program on this computer opens this file.</source><translation>這台電腦上沒有可以開啟此檔案的程式。</translation></message>
    <message><source>The file could not be downloaded.</source><translation>檔案下載失敗。</translation></message>
</context>
<context>
    <name>QObject</name>
    <message><source>%1 withdraw a message</source><translation>%1收回了一則訊息</translation></message>
    <message><source>[File]</source><translation>[檔案]</translation></message>
    <message><source>[Picture]</source><translation>[圖片]</translation></message>
    <message><source>[Share Card]</source><translation>[名片]</translation></message>
    <message><source>[chat record]</source><translation>[聊天記錄]</translation></message>
    <message><source>LongText</source><translation>長文字</translation></message>
    <message><source>%1's chat record</source><translation>%1的聊天記錄</translation></message>
    <message><source>group</source><translation>群組</translation></message>
    <message><source>single</source><translation>單聊</translation></message>
    <message><source>File name too long. The send failed!</source><translation>檔案名稱過長，傳送失敗！</translation></message>
    <message><source> is an empty file, Unable to send!</source><translation> 是空檔案，無法傳送！</translation></message>
    <message><source>File names contain special characters. The send failed!</source><translation>檔案名稱包含特殊字元，傳送失敗！</translation></message>
    <message><source>Invalid file type</source><translation>無效的檔案類型</translation></message>
    <message><source>File can not be larger than %1</source><translation>檔案不能大於 %1</translation></message>
    <message><source>Image can not be larger than %1</source><translation>圖片不能大於 %1</translation></message>
    <message><source>User is not in this room</source><translation>您不在此對話中</translation></message>
    <message><source>More than the number of simultaneous uploads</source><translation>同時上傳的檔案過多</translation></message>
    <message><source>Upload failed</source><translation>上傳失敗</translation></message>
    <message><source>File downloading ...</source><translation>檔案下載中…</translation></message>
    <message><source>Yesterday </source><translation>昨天 </translation></message>
</context>
<context>
    <name>WqQorMessageRecive</name>
    <message><source>you</source><translation>您</translation></message>
    <message><source>you</source><comment>first word</comment><translation>您</translation></message>
    <message><source>%1 invited %2 to join the group</source><translation>%1邀請%2加入了群組</translation></message>
    <message><source>%1 invited %2 to join the thread</source><translation>%1邀請%2加入了話題</translation></message>
    <message><source>%1 to join the thread</source><translation>%1加入了話題</translation></message>
    <message><source>You were removed from the group chat by %1</source><translation>您被%1移出了群組</translation></message>
    <message><source>You removed %1 from the group chat</source><translation>您將%1移出了群組</translation></message>
    <message><source>%1 changed group name to "%2"</source><translation>%1將群組名稱修改為「%2」</translation></message>
    <message><source>%1 leave the group</source><translation>%1退出了群組</translation></message>
    <message><source>%1 becomes the new group manager</source><translation>%1成為了新群主</translation></message>
    <message><source>@Mention All 
%1</source><translation>@所有人 
%1</translation></message>
    <message><source>[Encrypted Message]</source><translation>[加密訊息]</translation></message>
    <message><source>User is not in this room</source><translation>您不在此對話中</translation></message>
</context>
</TS>
