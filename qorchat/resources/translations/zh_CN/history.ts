<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="zh_CN">
<context>
    <name>ImageTool</name>
    <message><source>Previous</source><translation>上一张</translation></message>
    <message><source>Next</source><translation>下一张</translation></message>
    <message><source>restore</source><translation>还原</translation></message>
    <message><source>scale</source><translation>缩小</translation></message>
    <message><source>expand</source><translation>放大</translation></message>
    <message><source>Full screen</source><translation>全屏</translation></message>
    <message><source>rotate</source><translation>旋转</translation></message>
    <message><source>save</source><translation>保存</translation></message>
</context>
<context>
    <name>ImageViewer</name>
    <message><source>ImageViewer</source><translation>图片查看</translation></message>
    <message><source>close</source><translation>关闭</translation></message>
    <message><source>Image download failed</source><translation>图片下载失败</translation></message>
    <message><source>Image has expired</source><translation>图片已过期</translation></message>
    <message><source>This picture can't be shown.</source><translation>无法显示这张图片。</translation></message>
    <message><source>It's the last one</source><translation>已经是最后一张</translation></message>
    <message><source>It's the first one</source><translation>已经是第一张</translation></message>
    <message><source>Save Image</source><translation>保存图片</translation></message>
    <message><source>The picture could not be saved.</source><translation>图片保存失败。</translation></message>
    <message><source>Copy</source><translation>复制</translation></message>
    <message><source>Save as</source><translation>另存为</translation></message>
    <message><source>Forward</source><translation>转发</translation></message>
</context>
<context>
    <name>ScreenShot</name>
    <message><source>ScreenShotLabel</source><translation>截屏</translation></message>
    <message><source>Hold down the left mouse button and drag to complete the screenshot quickly</source><translation>按住鼠标左键并拖动，即可快速截图</translation></message>
    <message><source>Region Size:</source><translation>区域大小：</translation></message>
    <message><source>The picture could not be saved.</source><translation>图片保存失败。</translation></message>
    <message><source>Save Image</source><translation>保存图片</translation></message>
    <message><source>rectangle</source><translation>矩形</translation></message>
    <message><source>ellipse</source><translation>椭圆</translation></message>
    <message><source>Line</source><translation>箭头</translation></message>
    <message><source>brush</source><translation>画笔</translation></message>
    <message><source>pen</source><translation>文字</translation></message>
    <message><source>revocation</source><translation>撤销</translation></message>
    <message><source>save</source><translation>保存</translation></message>
    <message><source>exit</source><translation>退出</translation></message>
    <message><source>Ok</source><translation>完成</translation></message>
    <message><source>Big</source><translation>大</translation></message>
    <message><source>Middle</source><translation>中</translation></message>
    <message><source>Small</source><translation>小</translation></message>
    <message><source>Black</source><translation>黑色</translation></message>
    <message><source>Gray</source><translation>灰色</translation></message>
    <message><source>Dark red</source><translation>深红色</translation></message>
    <message><source>Amber</source><translation>琥珀色</translation></message>
    <message><source>Green</source><translation>绿色</translation></message>
    <message><source>Dark blue</source><translation>深蓝色</translation></message>
    <message><source>Magenta</source><translation>洋红色</translation></message>
    <message><source>Azure</source><translation>湛蓝色</translation></message>
    <message><source>White</source><translation>白色</translation></message>
    <message><source>Silver</source><translation>银灰色</translation></message>
    <message><source>Red</source><translation>红色</translation></message>
    <message><source>Light yellow</source><translation>浅黄色</translation></message>
    <message><source>Light green</source><translation>亮绿色</translation></message>
    <message><source>Blue</source><translation>蓝色</translation></message>
    <message><source>Pink</source><translation>粉红色</translation></message>
    <message><source>Sky blue</source><translation>天蓝色</translation></message>
</context>
<context>
    <name>HistoryMsgQMLWgt</name>
    <message><source>ViewContext</source><translation>查看上下文</translation></message>
</context>
<context>
    <name>HistoryList</name>
    <message><source>No messages</source><translation>没有消息</translation></message>
    <message><source>No files</source><translation>没有文件</translation></message>
    <message><source>No pictures or videos</source><translation>没有图片或视频</translation></message>
    <message><source>Sender:</source><translation>发送人：</translation></message>
    <message><source>Chat Record:</source><translation>聊天记录：</translation></message>
    <message><source>Size:</source><translation>大小：</translation></message>
    <message><source>Date:</source><translation>日期：</translation></message>
</context>
<context>
    <name>HistoryMsgWgt</name>
    <message><source>Search</source><translation>请输入搜索内容</translation></message>
    <message><source>All</source><translation>全部</translation></message>
    <message><source>File</source><translation>文件</translation></message>
    <message><source>Picture</source><translation>图片</translation></message>
    <message><source>Sender</source><translation>发送人</translation></message>
    <message><source>Date</source><translation>日期</translation></message>
    <message><source>Back</source><translation>返回</translation></message>
    <message><source>No members</source><translation>没有成员</translation></message>
    <message><source>Clear the history</source><translation>清空聊天记录</translation></message>
    <message><source>Make sure clear all messages?</source><translation>确定清空所有消息？</translation></message>
    <message><source>After confirmation, all chat records will be cleared.</source><translation>确认后，所有聊天记录将被清空。</translation></message>
</context>
<context>
    <name>MergeMsgWgt</name>
    <message><source>Of this chat record, the first %1 messages are shown.</source><translation>这份聊天记录仅显示前 %1 条消息。</translation></message>
    <message><source>This chat record can't be read.</source><translation>无法读取这份聊天记录。</translation></message>
    <message><source>Some files of this record could not be downloaded. Click one to try again.</source><translation>部分文件下载失败，点击文件可重试。</translation></message>
</context>
<context>
    <name>ChatSideInfoWgt</name>
    <message><source>Create Group</source><translation>创建群组</translation></message>
    <message><source>Create New Group</source><translation>创建新群组</translation></message>
    <message><source> Group Detail</source><translation> 群详情</translation></message>
    <message><source>No members</source><translation>没有成员</translation></message>
    <message><source>Group Name</source><translation>群名称</translation></message>
    <message><source>Group Notice</source><translation>群公告</translation></message>
    <message><source>Create Time</source><translation>创建时间</translation></message>
    <message><source>Invitation Mode</source><translation>邀请方式</translation></message>
    <message><source>Encryption Mode</source><translation>加密方式</translation></message>
    <message><source>Owner Invite</source><translation>仅群主邀请</translation></message>
    <message><source>All Members Invite</source><translation>所有成员可邀请</translation></message>
    <message><source>Encrypted</source><translation>加密</translation></message>
    <message><source>Unencrypted</source><translation>不加密</translation></message>
    <message><source>Search</source><translation>搜索</translation></message>
    <message><source>Add Member</source><translation>添加成员</translation></message>
    <message><source>Delete Member</source><translation>移除成员</translation></message>
    <message><source>Quit Group</source><translation>退出群组</translation></message>
    <message><source>Transfer Group</source><translation>转让群组</translation></message>
    <message><source>Dismiss Group</source><translation>解散群组</translation></message>
</context>
<context>
    <name>PageChatMsg</name>
    <message><source>Screenshot</source><translation>截屏</translation></message>
    <message><source>Screenshot options</source><translation>截屏选项</translation></message>
    <message><source>Hide the window</source><translation>截屏时隐藏窗口</translation></message>
    <message><source>Chat History</source><translation>聊天记录</translation></message>
    <message><source>Hicsory Msg</source><translation>聊天记录</translation></message>
    <message><source>Chat details</source><translation>会话详情</translation></message>
    <message><source>Detail</source><translation>详情</translation></message>
    <message><source>Screenshots</source><translation>截屏</translation></message>
</context>
</TS>
