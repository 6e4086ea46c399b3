<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="zh_CN">
<context>
    <name>QObject</name>
    <message><source>today</source><translation>今天</translation></message>
    <message><source>ConfRooms</source><translation>会议室</translation></message>
    <message><source>Template</source><translation>会议模板</translation></message>
    <message><source>Venue</source><translation>会议地点</translation></message>
    <message><source>Future</source><translation>未开始</translation></message>
    <message><source>In Progress</source><translation>进行中</translation></message>
    <message><source>Check in</source><translation>签到中</translation></message>
    <message><source>Conference room</source><translation>会议室</translation></message>
    <message><source>Department</source><translation>部门</translation></message>
    <message><source>Single Conference</source><translation>单次会议</translation></message>
    <message><source>Series of Conferences</source><translation>整个系列</translation></message>
    <message><source>History Confs</source><translation>历史会议</translation></message>
    <message><source>Conference Conflict</source><translation>会议冲突</translation></message>
    <message><source>Advanced options</source><translation>高级选项</translation></message>
</context>
<context>
    <name>ConfSideTreeItemDelegate</name>
    <message><source>No more</source><translation>没有更多了</translation></message>
    <message><source>Details</source><translation>详情</translation></message>
    <message><source>Join</source><translation>加入</translation></message>
    <message><source>conf number:</source><translation>会议号：</translation></message>
    <message><source>%1 peoples</source><translation>%1 人</translation></message>
</context>
<context>
    <name>ConfSideTrvw</name>
    <message><source>Copy conference number to clipboard</source><translation>复制会议号</translation></message>
    <message><source>ConfRoomNumber has been copied to the clipboard</source><translation>会议号已复制到剪贴板</translation></message>
</context>
<context>
    <name>PageConference</name>
    <message><source>Edit</source><translation>编辑</translation></message>
    <message><source>Delete</source><translation>删除</translation></message>
    <message><source>Has been set</source><translation>已设置</translation></message>
    <message><source>Has not been set</source><translation>未设置</translation></message>
    <message><source>Search</source><translation>搜索</translation></message>
    <message><source>Copy</source><translation>复制</translation></message>
    <message><source>Turned on</source><translation>已开启</translation></message>
    <message><source>Turned off</source><translation>已关闭</translation></message>
    <message><source>Notify participants</source><translation>通知参会人</translation></message>
    <message><source>Waiting room</source><translation>等候室</translation></message>
    <message><source>Join before the host</source><translation>允许在主持人之前入会</translation></message>
    <message><source>Water mark</source><translation>水印</translation></message>
    <message><source>Simultaneous interpretation</source><translation>同声传译</translation></message>
    <message><source>Conference Settings</source><translation>会议设置</translation></message>
    <message><source>Mail</source><translation>邮件</translation></message>
    <message><source>Message</source><translation>消息</translation></message>
    <message><source>Live</source><translation>直播</translation></message>
    <message><source>Turn on live streaming</source><translation>开启直播</translation></message>
    <message><source>Push stream address</source><translation>推流地址</translation></message>
    <message><source>Push stream key</source><translation>推流密钥</translation></message>
    <message><source>Viewing address</source><translation>观看地址</translation></message>
    <message><source>Webinar</source><translation>网络研讨会</translation></message>
    <message><source>Enable webinar</source><translation>开启网络研讨会</translation></message>
    <message><source>Time</source><translation>时间</translation></message>
    <message><source>Time Zone</source><translation>时区</translation></message>
    <message><source>Equipment and participant</source><translation>设备和参会人</translation></message>
    <message><source>Password</source><translation>密码</translation></message>
    <message><source>Mode</source><translation>模式</translation></message>
    <message><source>Conference Name</source><translation>会议名称</translation></message>
    <message><source>Automatic number generation</source><translation>自动生成会议号</translation></message>
    <message><source>Password settings</source><translation>密码设置</translation></message>
    <message><source>No</source><translation>否</translation></message>
    <message><source>Yes</source><translation>是</translation></message>
    <message><source>Describe</source><translation>描述</translation></message>
    <message><source>Equipment</source><translation>设备</translation></message>
    <message><source>Show</source><translation>显示</translation></message>
    <message><source>Add Grant</source><translation>添加授权</translation></message>
    <message><source>Delete Grant</source><translation>取消授权</translation></message>
    <message><source>Capacity</source><translation>容量</translation></message>
    <message><source>Please input 4~6 digits</source><translation>请输入 4~6 位数字</translation></message>
    <message><source>Grant</source><translation>授权</translation></message>
    <message><source>%1 peoples</source><translation>%1 人</translation></message>
    <message><source>Webinar limit</source><translation>研讨会人数上限</translation></message>
    <message><source>Give authority to selected contacts</source><translation>授权给所选联系人</translation></message>
    <message><source>Confroom Members</source><translation>会议室成员</translation></message>
    <message><source>Cancel authority to selected contacts</source><translation>取消所选联系人的授权</translation></message>
    <message><source>Cancel the authorization</source><translation>取消授权</translation></message>
    <message><source>The related conferences reserved by the member will be cleared</source><translation>该成员预约的相关会议将被清除</translation></message>
    <message><source>The change of conference room password will be synchronized to all conference.
Reserved with conference room number and relevant participants will be notified. Continue?</source><translation>会议室密码的修改将同步到所有以会议室号预约的会议，并通知相关参会人。是否继续？</translation></message>
    <message><source>Caption</source><translation>字幕</translation></message>
    <message><source>Breakout room</source><translation>分组讨论</translation></message>
    <message><source>Allow simultaneous interpreting</source><translation>允许同声传译</translation></message>
    <message><source>Chat</source><translation>聊天</translation></message>
    <message><source>Chat in the conference</source><translation>会中聊天</translation></message>
    <message><source>File transfer</source><translation>文件传输</translation></message>
    <message><source>Recording</source><translation>录制</translation></message>
    <message><source>Local recording</source><translation>本地录制</translation></message>
    <message><source>Cloud  recording</source><translation>云录制</translation></message>
    <message><source>Allow live streaming</source><translation>允许直播</translation></message>
    <message><source>Allow webinar</source><translation>允许网络研讨会</translation></message>
    <message><source>Loading...</source><translation>正在加载…</translation></message>
    <message><source>The details can't be loaded.</source><translation>无法加载详情。</translation></message>
    <message><source>Share</source><translation>分享</translation></message>
    <message><source>Schedule Conference</source><translation>预约会议</translation></message>
    <message><source>Join conf</source><translation>加入会议</translation></message>
    <message><source>You can click the button "</source><translation>点击“</translation></message>
    <message><source>" to arrange a meeting.</source><translation>”按钮即可预约会议。</translation></message>
    <message><source>Send E-mail</source><translation>发送邮件</translation></message>
    <message><source>Delete Template</source><translation>删除模板</translation></message>
    <message><source>Delete Conference</source><translation>删除会议</translation></message>
    <message><source>Determine to delete "%1"?</source><translation>确定删除“%1”吗？</translation></message>
    <message><source>Terminate conf</source><translation>结束会议</translation></message>
    <message><source>Terminate the Conference</source><translation>结束会议</translation></message>
    <message><source>Whether to terminate the Conference?</source><translation>是否结束会议？</translation></message>
    <message><source>Layout</source><translation>布局</translation></message>
    <message><source>Video layout settings</source><translation>视频布局设置</translation></message>
</context>
<context>
    <name>ConfSearchTrvw</name>
    <message><source>No results</source><translation>没有找到结果</translation></message>
</context>
<context>
    <name>CreateConferenceWgt</name>
    <message><source>'s conference</source><translation>的会议</translation></message>
</context>
<context>
    <name>ConferenceHistoryWgt</name>
    <message><source>No history Conference</source><translation>没有历史会议</translation></message>
    <message><source>Return</source><translation>返回</translation></message>
    <message><source>More historical conferences</source><translation>更多历史会议</translation></message>
</context>
<context>
    <name>ConferenceListWidget</name>
    <message><source>No scheduled conference</source><translation>没有已预约的会议</translation></message>
</context>
<context>
    <name>MainPanelWgt</name>
    <message><source>Not Found</source><translation>未找到</translation></message>
    <message><source>was not found </source><translation>未找到</translation></message>
</context>
</TS>
