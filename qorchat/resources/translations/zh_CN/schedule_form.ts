<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="zh_CN">
<context>
    <name>CreateConferenceWgt</name>
    <message><source>Network Disconnected.Check and try again.</source><translation>网络已断开，请检查后重试。</translation></message>
    <message><source>No conference room available, please contact the administrator</source><translation>没有可用的会议室，请联系管理员</translation></message>
    <message><source>The conference rooms are still being loaded. Please try again in a moment.</source><translation>会议室列表尚未加载完成，请稍后再试。</translation></message>
    <message><source>Save as template</source><translation>保存为模板</translation></message>
    <message><source>Schedule Conference</source><translation>预约会议</translation></message>
    <message><source>Edit Conference Template</source><translation>编辑会议模板</translation></message>
    <message><source>Edit Conference</source><translation>编辑会议</translation></message>
    <message><source>Please enter the conference name</source><translation>请输入会议名称</translation></message>
    <message><source>'s scheduled conference</source><translation>预约的会议</translation></message>
    <message><source>Template Name</source><translation>模板名称</translation></message>
    <message><source>Conference Title</source><translation>会议主题</translation></message>
    <message><source>Name</source><translation>名称</translation></message>
    <message><source>Conference room</source><translation>会议室</translation></message>
    <message><source> people</source><translation> 人</translation></message>
    <message><source>1 people</source><translation>1 人</translation></message>
    <message><source>(Please check from the left)</source><translation>（请从左侧勾选）</translation></message>
    <message><source>Equipment and participant</source><translation>设备和参会人</translation></message>
    <message><source>Group Member</source><translation>群成员</translation></message>
    <message><source>Tips</source><translation>提示</translation></message>
    <message><source>Are you sure you want to edit the series?</source><translation>确定要编辑整个系列的会议吗？</translation></message>
    <message><source>Invalid Conference Name</source><translation>会议名称无效</translation></message>
    <message><source>Invalid Members</source><translation>参会成员无效</translation></message>
    <message><source>Invalid Template Name</source><translation>模板名称无效</translation></message>
</context>
<context>
    <name>RoomChoice</name>
    <message><source>There are no shared rooms available at the selected time</source><translation>所选时间没有可用的共享会议室</translation></message>
    <message><source>people</source><translation>人</translation></message>
    <message><source>Personal conference room</source><translation>个人会议室</translation></message>
    <message><source>Shared conference room</source><translation>共享会议室</translation></message>
    <message><source>All available shared conference rooms</source><translation>全部可用的共享会议室</translation></message>
</context>
<context>
    <name>RecurrenceRule</name>
    <message><source>sun</source><translation>日</translation></message>
    <message><source>mon</source><translation>一</translation></message>
    <message><source>tue</source><translation>二</translation></message>
    <message><source>wed</source><translation>三</translation></message>
    <message><source>thur</source><translation>四</translation></message>
    <message><source>fri</source><translation>五</translation></message>
    <message><source>sat</source><translation>六</translation></message>
    <message><source>sunday</source><translation>星期日</translation></message>
    <message><source>monday</source><translation>星期一</translation></message>
    <message><source>tuesday</source><translation>星期二</translation></message>
    <message><source>wednesday</source><translation>星期三</translation></message>
    <message><source>thursday</source><translation>星期四</translation></message>
    <message><source>friday</source><translation>星期五</translation></message>
    <message><source>saturday</source><translation>星期六</translation></message>
    <message><source>every month</source><translation>每月</translation></message>
    <message><source>first</source><translation>第一个</translation></message>
    <message><source>second</source><translation>第二个</translation></message>
    <message><source>third</source><translation>第三个</translation></message>
    <message><source>fourth</source><translation>第四个</translation></message>
    <message><source>the last one</source><translation>最后一个</translation></message>
    <message><source>Periodic repetition</source><translation>重复周期</translation></message>
    <message><source>the</source><translation>第</translation></message>
    <message><source>day</source><translation>天</translation></message>
</context>
<context>
    <name>ConferenceTimes</name>
    <message><source>Conference now</source><translation>立即开会</translation></message>
    <message><source>Recurrence repeat</source><translation>周期性会议</translation></message>
    <message><source>End time</source><translation>结束时间</translation></message>
    <message><source>Start time</source><translation>开始时间</translation></message>
    <message><source>Duration</source><translation>时长</translation></message>
    <message><source>Time Zone</source><translation>时区</translation></message>
    <message><source>hour</source><translation> 小时</translation></message>
    <message><source>minute</source><translation> 分钟</translation></message>
    <message><source>The maximum period of periodic conference shall not exceed 6 months</source><translation>周期性会议的最长周期不能超过 6 个月</translation></message>
    <message><source>The End time cannot be earlier than start time</source><translation>结束时间不能早于开始时间</translation></message>
    <message><source>The end time cannot be equal to the start time</source><translation>结束时间不能等于开始时间</translation></message>
    <message><source>Invalid Repetition period</source><translation>重复周期无效</translation></message>
    <message><source>Some months have fewer than </source><translation>有些月份少于 </translation></message>
    <message><source>day</source><translation>天</translation></message>
    <message><source>For these months, it will be skipped.</source><translation>这些月份将被跳过。</translation></message>
    <message><source>Invalid date or time</source><translation>日期或时间无效</translation></message>
    <message><source>The start time has already passed</source><translation>开始时间已过</translation></message>
    <message><source>No day in this period matches the repetition</source><translation>这段时间内没有符合重复周期的日期</translation></message>
</context>
<context>
    <name>ConferencePlaces</name>
    <message><source>Local conference room</source><translation>本地会议室</translation></message>
    <message><source>No room is chosen</source><translation>尚未选择会议室</translation></message>
    <message><source>Venue</source><translation>会议地点</translation></message>
    <message><source>individual</source><translation> 个</translation></message>
    <message><source>Exceed the participant limit</source><translation>超出参会人数上限</translation></message>
</context>
<context>
    <name>ConferenceOptions</name>
    <message><source>Automatic number generation</source><translation>自动生成会议号</translation></message>
    <message><source>Password settings</source><translation>设置密码</translation></message>
    <message><source>Advanced options</source><translation>高级选项</translation></message>
    <message><source>Notify participants</source><translation>通知参会人</translation></message>
    <message><source>mail</source><translation>邮件</translation></message>
    <message><source>message</source><translation>消息</translation></message>
    <message><source>Waiting room</source><translation>等候室</translation></message>
    <message><source>Join before the host</source><translation>允许在主持人之前入会</translation></message>
    <message><source>Water mark</source><translation>水印</translation></message>
    <message><source>Turn on simultaneous interpreting</source><translation>开启同声传译</translation></message>
    <message><source>Turn on live streaming</source><translation>开启直播</translation></message>
    <message><source>Turn on webinar</source><translation>开启网络研讨会</translation></message>
    <message><source>Mode</source><translation>会议模式</translation></message>
    <message><source>Please input 4~6 digits</source><translation>请输入 4~6 位数字</translation></message>
    <message><source>Push stream address</source><translation>推流地址</translation></message>
    <message><source>Push stream key</source><translation>推流密钥</translation></message>
    <message><source>Viewing address</source><translation>观看地址</translation></message>
    <message><source>Live</source><translation>直播</translation></message>
    <message><source>Webinar</source><translation>网络研讨会</translation></message>
    <message><source>Conference Settings</source><translation>会议设置</translation></message>
    <message><source>Please enter the live address</source><translation>请输入推流地址</translation></message>
    <message><source>Please input live secret key</source><translation>请输入推流密钥</translation></message>
    <message><source>Please enter the viewing address</source><translation>请输入观看地址</translation></message>
    <message><source>Capacity</source><translation>容量</translation></message>
    <message><source>Invalid Invite Mode</source><translation>邀请模式无效</translation></message>
    <message><source>Show</source><translation>显示</translation></message>
</context>
</TS>
