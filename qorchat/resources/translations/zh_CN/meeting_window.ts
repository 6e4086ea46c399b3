<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="zh_CN">
<context>
    <name>ConfControlBar</name>
    <message><source>Camera Disable</source><translation>摄像头不可用</translation></message>
    <message><source>End</source><translation>结束</translation></message>
    <message><source>Invite</source><translation>邀请</translation></message>
    <message><source>Leave</source><translation>离开</translation></message>
    <message><source>Micphone Disable</source><translation>麦克风不可用</translation></message>
    <message><source>Mute</source><translation>静音</translation></message>
    <message><source>Participants</source><translation>参会人</translation></message>
    <message><source>Record</source><translation>录制</translation></message>
    <message><source>Select Layout</source><translation>选择布局</translation></message>
    <message><source>Settings</source><translation>设置</translation></message>
    <message><source>Share Screen</source><translation>共享屏幕</translation></message>
    <message><source>Start Video</source><translation>开启视频</translation></message>
    <message><source>Stop Record</source><translation>停止录制</translation></message>
    <message><source>Stop Video</source><translation>关闭视频</translation></message>
    <message><source>Unmute</source><translation>解除静音</translation></message>
    <message><source>View</source><translation>视图</translation></message>
    <message><source>stop sharing</source><translation>停止共享</translation></message>
    <message><source>Speaker</source><translation>扬声器</translation></message>
</context>
<context>
    <name>ConfControlDelegate</name>
    <message><source>(CoHost)</source><translation>（联席主持人）</translation></message>
    <message><source>(Host)</source><translation>（主持人）</translation></message>
    <message><source>Camera Disable</source><translation>摄像头不可用</translation></message>
    <message><source>Drag Drop Sort</source><translation>拖动排序</translation></message>
    <message><source>Hand Down</source><translation>放下手</translation></message>
    <message><source>Kick out member</source><translation>移出会议</translation></message>
    <message><source>Menu</source><translation>菜单</translation></message>
    <message><source>Micphone Disable</source><translation>麦克风不可用</translation></message>
    <message><source>Mute</source><translation>静音</translation></message>
    <message><source>Set CoHost</source><translation>设为联席主持人</translation></message>
    <message><source>Set Host</source><translation>设为主持人</translation></message>
    <message><source>Set Top</source><translation>置顶</translation></message>
    <message><source>Start Video</source><translation>开启视频</translation></message>
    <message><source>Stop Video</source><translation>关闭视频</translation></message>
    <message><source>UnSet CoHost</source><translation>取消联席主持人</translation></message>
    <message><source>Unmute</source><translation>解除静音</translation></message>
</context>
<context>
    <name>ConfControlListModel</name>
    <message><source>co-host</source><translation>联席主持人</translation></message>
    <message><source>hand raised</source><translation>已举手</translation></message>
    <message><source>host</source><translation>主持人</translation></message>
    <message><source>muted</source><translation>已静音</translation></message>
</context>
<context>
    <name>ConfControlListView</name>
    <message><source>No search results</source><translation>没有搜索结果</translation></message>
</context>
<context>
    <name>ConfControlSideWgt</name>
    <message><source>Cancel</source><translation>取消</translation></message>
    <message><source>Conf member count : %1</source><translation>参会人数：%1</translation></message>
    <message><source>Conference Member Sort</source><translation>参会人排序</translation></message>
    <message><source>Hand Down</source><translation>放下手</translation></message>
    <message><source>Hand Up</source><translation>举手</translation></message>
    <message><source>Make sure open your camera?</source><translation>要打开摄像头吗？</translation></message>
    <message><source>Make sure open your micphone?</source><translation>要打开麦克风吗？</translation></message>
    <message><source>Manager cancel mute audio</source><translation>主持人请您解除静音</translation></message>
    <message><source>Manager cancel mute video</source><translation>主持人请您开启视频</translation></message>
    <message><source>Mute All Advanced Operations</source><translation>全体静音</translation></message>
    <message><source>Mute all</source><translation>全体静音</translation></message>
    <message><source>OK</source><translation>确定</translation></message>
    <message><source>Search</source><translation>搜索</translation></message>
    <message><source>The server has already set the layout, can not sort now</source><translation>服务器已设置布局，现在不能排序</translation></message>
    <message><source>Unmute all</source><translation>解除全体静音</translation></message>
    <message><source>auto sort by active</source><translation>按发言自动排序</translation></message>
    <message><source>lock conference</source><translation>锁定会议</translation></message>
    <message><source>menu</source><translation>菜单</translation></message>
    <message><source>modify invitation mode</source><translation>修改邀请方式</translation></message>
    <message><source>not auto sort by active</source><translation>不按发言自动排序</translation></message>
    <message><source>set host by myself</source><translation>收回主持人</translation></message>
    <message><source>sort</source><translation>排序</translation></message>
    <message><source>unlock conference</source><translation>解锁会议</translation></message>
    <message><source>all audio</source><translation>全体音频</translation></message>
    <message><source>Mute All</source><translation>全体静音</translation></message>
    <message><source>Unmute All</source><translation>解除全体静音</translation></message>
</context>
<context>
    <name>ConfDesktopShareWgt</name>
    <message><source>%1 is sharing</source><translation>%1 正在共享</translation></message>
    <message><source>stop sharing</source><translation>停止共享</translation></message>
    <message><source>Share Screen</source><translation>共享桌面</translation></message>
</context>
<context>
    <name>ConfMuteAllWgt</name>
    <message><source>All participants will be mute </source><translation>所有参会人将被静音。</translation></message>
    <message><source>Cancel</source><translation>取消</translation></message>
    <message><source>Confirm</source><translation>确定</translation></message>
    <message><source>Mute All Advanced Operations</source><translation>全体静音</translation></message>
    <message><source>allow unmute by conference member themselves</source><translation>允许成员自行解除静音</translation></message>
</context>
<context>
    <name>ConfPreviewMaskWgt</name>
    <message><source>Conf_Preview_Mask_Wgt</source><translation>预览</translation></message>
</context>
<context>
    <name>ConfPreviewWgt</name>
    <message><source>Close</source><translation>关闭</translation></message>
</context>
<context>
    <name>ConfSelectLayoutWgt</name>
    <message><source>Gallery Mode</source><translation>画廊模式</translation></message>
    <message><source>Select Layout</source><translation>选择布局</translation></message>
    <message><source>Speaker Mode</source><translation>主讲模式</translation></message>
    <message><source>Cancel</source><translation>取消</translation></message>
    <message><source>OK</source><translation>确定</translation></message>
    <message><source>Go to web for Advance Mode &gt;&gt;</source><translation>前往网页使用高级模式 &gt;&gt;</translation></message>
</context>
<context>
    <name>ConferenceMainWgt</name>
    <message><source>Conference Control</source><translation>会议控制</translation></message>
    <message><source>Custom Mode</source><translation>自定义布局</translation></message>
    <message><source>Gallery Auto</source><translation>自动画廊</translation></message>
    <message><source>Join conference failed</source><translation>加入会议失败</translation></message>
    <message><source>Just a moment, please. The moderator will invite you to join the meeting</source><translation>请稍候，主持人即将邀请您进入会议</translation></message>
    <message><source>Operate content share failed, some one is sharing</source><translation>共享失败，其他人正在共享</translation></message>
    <message><source>Select Layout</source><translation>选择布局</translation></message>
    <message><source>Speaker Auto</source><translation>自动主讲</translation></message>
    <message><source>The conference manager close your camera, you can't open by yourself.</source><translation>主持人已关闭您的摄像头，您不能自行打开。</translation></message>
    <message><source>The conference manager close your micphone, you can't open by yourself.</source><translation>主持人已关闭您的麦克风，您不能自行打开。</translation></message>
    <message><source>The server has already set the layout, can not change it by local</source><translation>服务器已设置布局，不能在本地更改</translation></message>
    <message><source>Time to start </source><translation>距离开始 </translation></message>
    <message><source>Your invitation has been refused</source><translation>您的邀请已被拒绝</translation></message>
    <message><source>camera can not use now</source><translation>摄像头现在不可用</translation></message>
    <message><source>connecting...</source><translation>正在连接…</translation></message>
    <message><source>micphone can not use now</source><translation>麦克风现在不可用</translation></message>
    <message><source>desktopShare</source><translation>共享桌面</translation></message>
    <message><source>whiteBoard</source><translation>白板</translation></message>
</context>
<context>
    <name>ConferenceMainWgt_dtk</name>
    <message><source>Conference</source><translation>会议</translation></message>
    <message><source>Conference Number: </source><translation>会议号：</translation></message>
    <message><source>Leave the conference</source><translation>离开会议</translation></message>
</context>
<context>
    <name>QObject</name>
    <message><source>Recording...</source><translation>录制中…</translation></message>
</context>
<context>
    <name>WaterMarkWgt</name>
    <message><source>Conference information</source><translation>会议信息</translation></message>
    <message><source>Exit full screen</source><translation>退出全屏</translation></message>
    <message><source>Full screen</source><translation>全屏</translation></message>
</context>
</TS>
