<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="zh_CN">
<context>
    <name>ChatSessionWidget</name>
    <message><source>No chat has this name.</source><translation>没有找到这个会话。</translation></message>
</context>
<context>
    <name>PageChatSummary</name>
    <message><source>You can click the button "</source><translation>您可以点击“</translation></message>
    <message><source>" to send msg to friend or group</source><translation>”给好友或群组发消息</translation></message>
</context>
<context>
    <name>LastMsgListDelegate</name>
    <message><source>[Draft]</source><translation>[草稿]</translation></message>
    <message><source>[Not sent]</source><translation>[未发送]</translation></message>
    <message><source>[You were mentioned]</source><translation>[有人@我]</translation></message>
</context>
<context>
    <name>LastMsgListView</name>
    <message><source>[picture]</source><translation>[图片]</translation></message>
    <message><source>[File]</source><translation>[文件]</translation></message>
    <message><source>Top</source><translation>置顶</translation></message>
    <message><source>UnTop</source><translation>取消置顶</translation></message>
    <message><source>mute</source><translation>消息免打扰</translation></message>
    <message><source>UnMute</source><translation>开启消息提醒</translation></message>
    <message><source>Delete</source><translation>删除</translation></message>
    <message><source>Make sure delete this session?</source><translation>确定删除该会话吗？</translation></message>
    <message><source>After delete the session will clears the message record.</source><translation>删除会话后将清空聊天记录。</translation></message>
</context>
<context>
    <name>ChatMsgListModel</name>
    <message><source>%1 withdraw a message</source><translation>%1撤回了一条消息</translation></message>
    <message><source>You</source><translation>您</translation></message>
    <message><source>Click to View</source><translation>点击查看</translation></message>
    <message><source>Whiteboard</source><translation>白板</translation></message>
    <message><source>Click to open</source><translation>点击打开</translation></message>
    <message><source>invite</source><translation>邀请</translation></message>
    <message><source>you join group chat</source><translation>加入了群聊</translation></message>
    <message><source>remove</source><translation>将</translation></message>
    <message><source>from group chat</source><translation>移出了群聊</translation></message>
    <message><source>quit group talking</source><translation>退出了群聊</translation></message>
    <message><source>modified the group name</source><translation>修改了群名称</translation></message>
    <message><source>issued a group announcement</source><translation>发布了群公告</translation></message>
    <message><source>set</source><translation>将</translation></message>
    <message><source>as Group owner</source><translation>设为群主</translation></message>
    <message><source>as Administrators</source><translation>设为管理员</translation></message>
    <message><source>as normal member</source><translation>设为普通成员</translation></message>
    <message><source>join group</source><translation>加入了群聊</translation></message>
</context>
<context>
    <name>MessageSummary</name>
    <message><source>[Picture]</source><translation>[图片]</translation></message>
    <message><source>[File]</source><translation>[文件]</translation></message>
    <message><source>[Share Card]</source><translation>[名片]</translation></message>
    <message><source>[whiteboard]</source><translation>[白板]</translation></message>
    <message><source>[chat record]</source><translation>[聊天记录]</translation></message>
    <message><source>[Encrypted Message]</source><translation>[加密消息]</translation></message>
</context>
<context>
    <name>MessageList</name>
    <message><source>View more messages</source><translation>查看更多消息</translation></message>
    <message numerus="yes"><source>%n new message(s)</source><translation><numerusform>%n 条新消息</numerusform></translation></message>
    <message><source>%1 mentioned you</source><translation>%1提到了您</translation></message>
    <message><source>%1 persons mentioned you</source><translation>%1 人提到了您</translation></message>
    <message><source>Edit</source><translation>重新编辑</translation></message>
    <message><source>This message is encrypted. This client can't read it.</source><translation>这是加密消息，本客户端无法查看。</translation></message>
    <message><source>Voice message</source><translation>语音消息</translation></message>
    <message><source>Video</source><translation>视频</translation></message>
    <message><source>Location</source><translation>位置</translation></message>
    <message><source>Link</source><translation>链接</translation></message>
</context>
<context>
    <name>MessageActions</name>
    <message><source>Save as</source><translation>另存为</translation></message>
    <message><source>The file could not be saved.</source><translation>文件保存失败。</translation></message>
    <message><source>Check the contacts to be shared</source><translation>选择转发对象</translation></message>
</context>
<context>
    <name>MessageView</name>
    <message><source>Copy</source><translation>复制</translation></message>
    <message><source>Save as</source><translation>另存为</translation></message>
    <message><source>Forward</source><translation>转发</translation></message>
</context>
<context>
    <name>ChatMsgQMLWgt</name>
    <message><source>Withdraw</source><translation>撤回</translation></message>
    <message><source>Delete</source><translation>删除</translation></message>
    <message><source>Multi-select</source><translation>多选</translation></message>
    <message><source>Quote</source><translation>引用</translation></message>
    <message><source>Can not find source message data!</source><translation>找不到原消息！</translation></message>
    <message><source>Messages that were not send successfully cannot be forwarded!</source><translation>未发送成功的消息不能转发！</translation></message>
    <message><source>Undownloaded picture/file messages cannot be forwarded!</source><translation>未下载的图片或文件不能转发！</translation></message>
    <message><source>One of these messages cannot be forwarded.</source><translation>所选消息中有不能转发的消息。</translation></message>
    <message><source>Combine and Forward no more than 30 messages!</source><translation>一次最多转发 30 条消息！</translation></message>
</context>
<context>
    <name>MultiSelectOperWgt</name>
    <message><source>Forward&#10;OneByOne</source><translation>逐条转发</translation></message>
    <message><source>Forward&#10;Together</source><translation>合并转发</translation></message>
    <message><source>Collect&#10;</source><translation>收藏</translation></message>
    <message><source>Delete&#10;</source><translation>删除</translation></message>
    <message><source>Cancel&#10;</source><translation>取消</translation></message>
</context>
<context>
    <name>ChatTextEdit</name>
    <message><source>Only files can be sent, not folders.</source><translation>只能发送文件，不能发送文件夹。</translation></message>
    <message><source>The picture could not be pasted.</source><translation>图片粘贴失败。</translation></message>
</context>
<context>
    <name>PageChatMsg</name>
    <message><source>Encrypted group</source><translation>加密群组</translation></message>
    <message><source>Stickers</source><translation>表情</translation></message>
    <message><source>Files</source><translation>文件</translation></message>
    <message><source>Share Contact Card</source><translation>分享名片</translation></message>
    <message><source>Video Call</source><translation>视频通话</translation></message>
    <message><source>Message</source><translation>消息</translation></message>
    <message><source>SendMsg</source><translation>发送</translation></message>
    <message><source>This group is encrypted, and this client can't write in it.</source><translation>该群已加密，本客户端无法在其中发送消息。</translation></message>
    <message><source>press Ctrl+Enter to send message, press Enter to new line.</source><translation>按 Ctrl+Enter 发送，按 Enter 换行。</translation></message>
    <message><source>press Enter to send message, press Ctrl+Enter to new line.</source><translation>按 Enter 发送，按 Ctrl+Enter 换行。</translation></message>
    <message><source>Null Info</source><translation>暂无信息</translation></message>
    <message><source>Press Enter to send</source><translation>按 Enter 发送</translation></message>
    <message><source>Press Ctrl+Enter to send</source><translation>按 Ctrl+Enter 发送</translation></message>
    <message><source>Can not send blank message</source><translation>不能发送空白消息</translation></message>
    <message><source>All people</source><translation>所有人</translation></message>
    <message><source>Select File</source><translation>选择文件</translation></message>
    <message><source>The maximum number of files uploaded is 10!</source><translation>一次最多上传 10 个文件！</translation></message>
    <message><source>Select Contacts</source><translation>选择联系人</translation></message>
    <message><source>Voice</source><translation>语音</translation></message>
    <message><source>Link Sharing</source><translation>分享链接</translation></message>
    <message><source>"Burn After Reading"</source><translation>“阅后即焚”</translation></message>
    <message><source>Voice Call</source><translation>语音通话</translation></message>
    <message><source>Video Meeting</source><translation>视频会议</translation></message>
    <message><source>(no longer a member)</source><translation>(已退群组)</translation></message>
    <message><source>(no longer a friend)</source><translation>(已删好友)</translation></message>
</context>
<context>
    <name>EmojiSelectWgt</name>
    <message><source>First page</source><translation>第一页</translation></message>
    <message><source>Previous page</source><translation>上一页</translation></message>
    <message><source>Next page</source><translation>下一页</translation></message>
    <message><source>Last page</source><translation>最后一页</translation></message>
</context>
</TS>
