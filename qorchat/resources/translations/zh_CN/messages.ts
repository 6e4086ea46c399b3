<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="zh_CN">
<context>
    <name>WqMsgCtrl</name>
    <message><source>You</source><translation>您</translation></message>
    <message><source>[Person Card]</source><translation>[个人名片]</translation></message>
    <message><source>[chat record]</source><translation>[聊天记录]</translation></message>
    <message><source>[Burn after reading]</source><translation>[阅后即焚]</translation></message>
    <message><source>Messages can't be saved yet: the disk is full or can't be written.</source><translation>消息暂时无法保存：磁盘已满或无法写入。</translation></message>
    <message><source>The message file was damaged and is kept as %1. What the service still has is fetched again.</source><translation>消息文件已损坏，已保留为 %1。服务器上仍有的消息将重新获取。</translation></message>
    <message><source>It isn't known yet whether this group is encrypted. Please try again in a moment.</source><translation>尚不清楚该群是否加密，请稍后再试。</translation></message>
    <message><source>The message could not be withdrawn.</source><translation>消息撤回失败。</translation></message>
    <message><source>The conversation's setting could not be changed.</source><translation>会话设置修改失败。</translation></message>
    <message><source>This client can't write in an encrypted group.</source><translation>此客户端无法在加密群中发送消息。</translation></message>
    <message><source>This client can't open encrypted files.</source><translation>此客户端无法打开加密文件。</translation></message>
    <message><source>The message could not be written to the disk.</source><translation>消息无法写入磁盘。</translation></message>
    <message><source>%1 can't be read.</source><translation>无法读取 %1。</translation></message>
    <message><source>A burn-after-reading message can't be forwarded.</source><translation>阅后即焚消息不能转发。</translation></message>
    <message><source>Opening this file could run a program. It is in the folder that opens now.</source><translation>打开此文件可能会运行程序。已为您打开它所在的文件夹。</translation></message>
    <message><source>No program on this computer opens this file.</source><translation>这台电脑上没有可以打开此文件的程序。</translation></message>
    <message><source>The file could not be downloaded.</source><translation>文件下载失败。</translation></message>
</context>
<context>
    <name>QObject</name>
    <message><source>%1 withdraw a message</source><translation>%1撤回了一条消息</translation></message>
    <message><source>[File]</source><translation>[文件]</translation></message>
    <message><source>[Picture]</source><translation>[图片]</translation></message>
    <message><source>[Share Card]</source><translation>[名片]</translation></message>
    <message><source>[chat record]</source><translation>[聊天记录]</translation></message>
    <message><source>LongText</source><translation>长文本</translation></message>
    <message><source>%1's chat record</source><translation>%1的聊天记录</translation></message>
    <message><source>group</source><translation>群聊</translation></message>
    <message><source>single</source><translation>单聊</translation></message>
    <message><source>File name too long. The send failed!</source><translation>文件名过长，发送失败！</translation></message>
    <message><source> is an empty file, Unable to send!</source><translation> 是空文件，无法发送！</translation></message>
    <message><source>File names contain special characters. The send failed!</source><translation>文件名包含特殊字符，发送失败！</translation></message>
    <message><source>Invalid file type</source><translation>无效的文件类型</translation></message>
    <message><source>File can not be larger than %1</source><translation>文件不能大于 %1</translation></message>
    <message><source>Image can not be larger than %1</source><translation>图片不能大于 %1</translation></message>
    <message><source>User is not in this room</source><translation>您不在此会话中</translation></message>
    <message><source>More than the number of simultaneous uploads</source><translation>同时上传的文件过多</translation></message>
    <message><source>Upload failed</source><translation>上传失败</translation></message>
    <message><source>File downloading ...</source><translation>文件下载中…</translation></message>
    <message><source>Yesterday </source><translation>昨天 </translation></message>
</context>
<context>
    <name>WqQorMessageRecive</name>
    <message><source>you</source><translation>您</translation></message>
    <message><source>you</source><comment>first word</comment><translation>您</translation></message>
    <message><source>%1 invited %2 to join the group</source><translation>%1邀请%2加入了群聊</translation></message>
    <message><source>%1 invited %2 to join the thread</source><translation>%1邀请%2加入了话题</translation></message>
    <message><source>%1 to join the thread</source><translation>%1加入了话题</translation></message>
    <message><source>You were removed from the group chat by %1</source><translation>您被%1移出了群聊</translation></message>
    <message><source>You removed %1 from the group chat</source><translation>您将%1移出了群聊</translation></message>
    <message><source>%1 changed group name to "%2"</source><translation>%1将群名修改为“%2”</translation></message>
    <message><source>%1 leave the group</source><translation>%1退出了群聊</translation></message>
    <message><source>%1 becomes the new group manager</source><translation>%1成为了新群主</translation></message>
    <message><source>@Mention All 
%1</source><translation>@所有人 
%1</translation></message>
    <message><source>[Encrypted Message]</source><translation>[加密消息]</translation></message>
    <message><source>User is not in this room</source><translation>您不在此会话中</translation></message>
</context>
</TS>
