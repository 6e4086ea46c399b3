<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="zh_CN">
<context>
    <name>WqQorMessageRecive</name>
    <message><source>Conference launch failed</source><translation>会议启动失败</translation></message>
</context>
<context>
    <name>WqConfCtrl</name>
    <message><source>Success</source><translation>成功</translation></message>
    <message><source>This feature is currently invalid</source><translation>该功能当前不可用</translation></message>
    <message><source>Incorrect usage of the feature</source><translation>功能使用方式不正确</translation></message>
    <message><source>Wrong parameter</source><translation>参数错误</translation></message>
    <message><source>Loading module failed</source><translation>模块加载失败</translation></message>
    <message><source>No memory is allocated</source><translation>内存分配失败</translation></message>
    <message><source>Internal service error</source><translation>服务内部错误</translation></message>
    <message><source>Not initialized before the usage</source><translation>使用前未初始化</translation></message>
    <message><source>Not authorized before the usage</source><translation>使用前未授权</translation></message>
    <message><source>No recording in process</source><translation>当前没有正在进行的录制</translation></message>
    <message><source>Transcoder module is not found</source><translation>未找到转码模块</translation></message>
    <message><source>The video service is not ready</source><translation>视频服务尚未就绪</translation></message>
    <message><source>No permission</source><translation>没有权限</translation></message>
    <message><source>Unknown error</source><translation>未知错误</translation></message>
    <message><source>The other instance of the SDK is in process</source><translation>另一个 SDK 实例正在运行</translation></message>
    <message><source>SDK internal error</source><translation>SDK 内部错误</translation></message>
    <message><source>No audio device found</source><translation>未找到音频设备</translation></message>
    <message><source>No video device found</source><translation>未找到视频设备</translation></message>
    <message><source>API calls too frequently</source><translation>调用过于频繁</translation></message>
    <message><source>User can't be assigned with new privilege</source><translation>无法为该用户分配新的权限</translation></message>
    <message><source>The current meeting doesn't support the feature</source><translation>当前会议不支持该功能</translation></message>
    <message><source>The current user is not the presenter</source><translation>当前用户不是演示者</translation></message>
    <message><source>There is no sharing</source><translation>当前没有共享</translation></message>
    <message><source>Incorrect ViewType parameters</source><translation>视图类型参数不正确</translation></message>
    <message><source>Annotation is disabled</source><translation>批注已禁用</translation></message>
    <message><source>Current OS doesn't support the setting</source><translation>当前系统不支持该设置</translation></message>
    <message><source>Unknow error, code = %1</source><translation>未知错误，代码 %1</translation></message>
</context>
<context>
    <name>ConfUIManager</name>
    <message><source>Server login failure or service unreachable</source><translation>服务器登录失败或服务不可达</translation></message>
    <message><source>The conference could not be ended for everybody.</source><translation>未能为所有人结束会议。</translation></message>
    <message><source>Leave the conference</source><translation>离开会议</translation></message>
    <message><source>Conference invite mode is set to </source><translation>会议邀请模式已设置为：</translation></message>
</context>
<context>
    <name>ConfQuitConfirmWgt</name>
    <message><source>Make sure terminate the conference?</source><translation>确定要结束会议吗？</translation></message>
    <message><source>After leave the conference, host permissions will be transferred.</source><translation>离开会议后，主持人权限将被转交。</translation></message>
    <message><source>Make sure leave the conference.</source><translation>确定要离开会议吗？</translation></message>
    <message><source>Cancel</source><translation>取消</translation></message>
    <message><source>Leave</source><translation>离开会议</translation></message>
    <message><source>End</source><translation>结束会议</translation></message>
    <message><source>Make sure leave the conference?</source><translation>离开会议？</translation></message>
</context>
<context>
    <name>BreakoutRoomTipWgt</name>
    <message><source>Joining the break-out room......</source><translation>正在加入分组讨论……</translation></message>
    <message><source>Returning to main venue......</source><translation>正在返回主会场……</translation></message>
    <message><source>Just a few seconds, please</source><translation>请稍候</translation></message>
</context>
<context>
    <name>WaitHostJoinWindow</name>
    <message><source>Wait for the moderator to start the meeting</source><translation>等待主持人开始会议</translation></message>
</context>
<context>
    <name>NameInputWgt</name>
    <message><source>Name displayed in conference</source><translation>会议中显示的名称</translation></message>
    <message><source>The display name cannot be empty!</source><translation>显示名称不能为空！</translation></message>
    <message><source>Cancel</source><translation>取消</translation></message>
    <message><source>Ok</source><translation>确定</translation></message>
</context>
<context>
    <name>ConfSelectShareWgt</name>
    <message><source>Select Share App</source><translation>选择共享内容</translation></message>
    <message><source>Desktop</source><translation>桌面</translation></message>
    <message><source>Cancel</source><translation>取消</translation></message>
    <message><source>OK</source><translation>确定</translation></message>
    <message><source>Grab</source><translation>抓取</translation></message>
</context>
<context>
    <name>OConfInfoWgt</name>
    <message><source>Invitation link</source><translation>邀请链接</translation></message>
    <message><source>Copy</source><translation>复制</translation></message>
    <message><source>Copied to clipboard</source><translation>已复制到剪贴板</translation></message>
</context>
<context>
    <name>ConferenceHistoryWgt</name>
    <message><source>Report</source><translation>会议报告</translation></message>
</context>
<context>
    <name>PageConference</name>
    <message><source>Copy link</source><translation>复制链接</translation></message>
    <message><source>Copy invite information</source><translation>复制邀请信息</translation></message>
</context>
<context>
    <name>QObject</name>
    <message><source>Number</source><translation>会议号</translation></message>
    <message><source>Conference Owner</source><translation>会议发起人</translation></message>
    <message><source>Password</source><translation>密码</translation></message>
    <message><source>Has not been set</source><translation>未设置</translation></message>
    <message><source>Conference</source><translation>会议</translation></message>
    <message><source>Finished</source><translation>已结束</translation></message>
    <message><source>The number of invitations reached the maximum</source><translation>邀请人数已达上限</translation></message>
    <message><source>History Confs (The last 20)</source><translation>历史会议（最近 20 个）</translation></message>
</context>
<context>
    <name>ConferenceMainWgt</name>
    <message><source>Invite selected contacts</source><translation>邀请参会人</translation></message>
    <message><source>The number of invitees cannot be 0</source><translation>邀请人数不能为 0</translation></message>
</context>
<context>
    <name>ConfMemberInviteCtrl</name>
    <message><source>Group Member</source><translation>群成员</translation></message>
    <message><source>The number of invitations reached the maximum</source><translation>邀请人数已达上限</translation></message>
</context>
<context>
    <name>ConfMemberInvite</name>
    <message><source>Addressbook invitation</source><translation>通讯录邀请</translation></message>
    <message><source>Call invitation</source><translation>电话邀请</translation></message>
    <message><source>Conference room invitation</source><translation>会议室邀请</translation></message>
    <message><source>Notify Participants</source><translation>通知参会人</translation></message>
    <message><source>mail</source><translation>邮件</translation></message>
    <message><source>participant</source><translation> 人</translation></message>
    <message><source>Cancel</source><translation>取消</translation></message>
    <message><source>Ok</source><translation>确定</translation></message>
    <message><source>Info</source><translation>提示</translation></message>
    <message><source>Invitation successed</source><translation>邀请已发出</translation></message>
    <message><source>Name of invitee</source><translation>受邀人姓名</translation></message>
    <message><source>Name will be displayed in the conference</source><translation>该名称将显示在会议中</translation></message>
    <message><source>Telephone number</source><translation>电话号码</translation></message>
    <message><source>Enter the number you want to call here</source><translation>请输入要呼叫的号码</translation></message>
    <message><source>Call</source><translation>呼叫</translation></message>
    <message><source>Mode</source><translation>方式</translation></message>
    <message><source>Dial out</source><translation>呼出</translation></message>
    <message><source>Dial in</source><translation>呼入</translation></message>
    <message><source>Dial H.323/SIP conference room system</source><translation>呼叫 H.323/SIP 会议室系统</translation></message>
    <message><source>IP address or E.164 number</source><translation>IP 地址或 E.164 号码</translation></message>
    <message><source>IP address or URL</source><translation>IP 地址或 URL</translation></message>
    <message><source>H.323</source><translation>H.323</translation></message>
    <message><source>SIP</source><translation>SIP</translation></message>
    <message><source>Dial in from H.323/SIP conference room system</source><translation>从 H.323/SIP 会议室系统呼入</translation></message>
    <message><source>Dial</source><translation>拨打</translation></message>
    <message><source>Enter conference number</source><translation>输入会议号</translation></message>
    <message><source>Passcode</source><translation>会议密码</translation></message>
    <message><source>Or enter the pairing code below</source><translation>或在下方输入配对码</translation></message>
    <message><source>Invite</source><translation>邀请</translation></message>
</context>
<context>
    <name>MainPanelWgt</name>
    <message><source>confenence invite</source><translation>会议邀请</translation></message>
    <message><source> is asking for a video with you. Do you accept it?</source><translation> 邀请您参加视频会议，是否接受？</translation></message>
    <message><source>Enter the Conference</source><translation>进入会议</translation></message>
    <message><source>Do you want enter the conference immediately?</source><translation>是否立即进入会议？</translation></message>
    <message><source>The running conference did not end, so the call was not joined.</source><translation>当前会议未能结束，因此没有接听来电。</translation></message>
    <message><source>Conference launch failed</source><translation>会议启动失败</translation></message>
    <message><source>Attend Conference quickly</source><translation>快速入会</translation></message>
</context>
</TS>
