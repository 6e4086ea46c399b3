<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="zh_TW">
<context>
    <name>ConfControlBar</name>
    <message><source>Camera Disable</source><translation>攝影機無法使用</translation></message>
    <message><source>End</source><translation>結束</translation></message>
    <message><source>Invite</source><translation>邀請</translation></message>
    <message><source>Leave</source><translation>離開</translation></message>
    <message><source>Micphone Disable</source><translation>麥克風無法使用</translation></message>
    <message><source>Mute</source><translation>靜音</translation></message>
    <message><source>Participants</source><translation>與會者</translation></message>
    <message><source>Record</source><translation>錄製</translation></message>
    <message><source>Select Layout</source><translation>選擇版面</translation></message>
    <message><source>Settings</source><translation>設定</translation></message>
    <message><source>Share Screen</source><translation>分享螢幕</translation></message>
    <message><source>Start Video</source><translation>開啟視訊</translation></message>
    <message><source>Stop Record</source><translation>停止錄製</translation></message>
    <message><source>Stop Video</source><translation>關閉視訊</translation></message>
    <message><source>Unmute</source><translation>解除靜音</translation></message>
    <message><source>View</source><translation>檢視</translation></message>
    <message><source>stop sharing</source><translation>停止分享</translation></message>
    <message><source>Speaker</source><translation>喇叭</translation></message>
</context>
<context>
    <name>ConfControlDelegate</name>
    <message><source>(CoHost)</source><translation>（聯席主持人）</translation></message>
    <message><source>(Host)</source><translation>（主持人）</translation></message>
    <message><source>Camera Disable</source><translation>攝影機無法使用</translation></message>
    <message><source>Drag Drop Sort</source><translation>拖曳排序</translation></message>
    <message><source>Hand Down</source><translation>放下手</translation></message>
    <message><source>Kick out member</source><translation>移出會議</translation></message>
    <message><source>Menu</source><translation>選單</translation></message>
    <message><source>Micphone Disable</source><translation>麥克風無法使用</translation></message>
    <message><source>Mute</source><translation>靜音</translation></message>
    <message><source>Set CoHost</source><translation>設為聯席主持人</translation></message>
    <message><source>Set Host</source><translation>設為主持人</translation></message>
    <message><source>Set Top</source><translation>置頂</translation></message>
    <message><source>Start Video</source><translation>開啟視訊</translation></message>
    <message><source>Stop Video</source><translation>關閉視訊</translation></message>
    <message><source>UnSet CoHost</source><translation>取消聯席主持人</translation></message>
    <message><source>Unmute</source><translation>解除靜音</translation></message>
</context>
<context>
    <name>ConfControlListModel</name>
    <message><source>co-host</source><translation>聯席主持人</translation></message>
    <message><source>hand raised</source><translation>已舉手</translation></message>
    <message><source>host</source><translation>主持人</translation></message>
    <message><source>muted</source><translation>已靜音</translation></message>
</context>
<context>
    <name>ConfControlListView</name>
    <message><source>No search results</source><translation>沒有搜尋結果</translation></message>
</context>
<context>
    <name>ConfControlSideWgt</name>
    <message><source>Cancel</source><translation>取消</translation></message>
    <message><source>Conf member count : %1</source><translation>與會人數：%1</translation></message>
    <message><source>Conference Member Sort</source><translation>與會者排序</translation></message>
    <message><source>Hand Down</source><translation>放下手</translation></message>
    <message><source>Hand Up</source><translation>舉手</translation></message>
    <message><source>Make sure open your camera?</source><translation>要開啟攝影機嗎？</translation></message>
    <message><source>Make sure open your micphone?</source><translation>要開啟麥克風嗎？</translation></message>
    <message><source>Manager cancel mute audio</source><translation>主持人請您解除靜音</translation></message>
    <message><source>Manager cancel mute video</source><translation>主持人請您開啟視訊</translation></message>
    <message><source>Mute All Advanced Operations</source><translation>全體靜音</translation></message>
    <message><source>Mute all</source><translation>全體靜音</translation></message>
    <message><source>OK</source><translation>確定</translation></message>
    <message><source>Search</source><translation>搜尋</translation></message>
    <message><source>The server has already set the layout, can not sort now</source><translation>伺服器已設定版面，現在無法排序</translation></message>
    <message><source>Unmute all</source><translation>解除全體靜音</translation></message>
    <message><source>auto sort by active</source><translation>依發言自動排序</translation></message>
    <message><source>lock conference</source><translation>鎖定會議</translation></message>
    <message><source>menu</source><translation>選單</translation></message>
    <message><source>modify invitation mode</source><translation>修改邀請方式</translation></message>
    <message><source>not auto sort by active</source><translation>不依發言自動排序</translation></message>
    <message><source>set host by myself</source><translation>收回主持人</translation></message>
    <message><source>sort</source><translation>排序</translation></message>
    <message><source>unlock conference</source><translation>解鎖會議</translation></message>
    <message><source>all audio</source><translation>全體音訊</translation></message>
    <message><source>Mute All</source><translation>全體靜音</translation></message>
    <message><source>Unmute All</source><translation>解除全體靜音</translation></message>
</context>
<context>
    <name>ConfDesktopShareWgt</name>
    <message><source>%1 is sharing</source><translation>%1 正在分享</translation></message>
    <message><source>stop sharing</source><translation>停止分享</translation></message>
    <message><source>Share Screen</source><translation>分享桌面</translation></message>
</context>
<context>
    <name>ConfMuteAllWgt</name>
    <message><source>All participants will be mute </source><translation>所有與會者將被靜音。</translation></message>
    <message><source>Cancel</source><translation>取消</translation></message>
    <message><source>Confirm</source><translation>確定</translation></message>
    <message><source>Mute All Advanced Operations</source><translation>全體靜音</translation></message>
    <message><source>allow unmute by conference member themselves</source><translation>允許成員自行解除靜音</translation></message>
</context>
<context>
    <name>ConfPreviewMaskWgt</name>
    <message><source>Conf_Preview_Mask_Wgt</source><translation>預覽</translation></message>
</context>
<context>
    <name>ConfPreviewWgt</name>
    <message><source>Close</source><translation>關閉</translation></message>
</context>
<context>
    <name>ConfSelectLayoutWgt</name>
    <message><source>Gallery Mode</source><translation>圖庫模式</translation></message>
    <message><source>Select Layout</source><translation>選擇版面</translation></message>
    <message><source>Speaker Mode</source><translation>主講模式</translation></message>
    <message><source>Cancel</source><translation>取消</translation></message>
    <message><source>OK</source><translation>確定</translation></message>
    <message><source>Go to web for Advance Mode &gt;&gt;</source><translation>前往網頁使用進階模式 &gt;&gt;</translation></message>
</context>
<context>
    <name>ConferenceMainWgt</name>
    <message><source>Conference Control</source><translation>會議控制</translation></message>
    <message><source>Custom Mode</source><translation>自訂版面</translation></message>
    <message><source>Gallery Auto</source><translation>自動圖庫</translation></message>
    <message><source>Join conference failed</source><translation>加入會議失敗</translation></message>
    <message><source>Just a moment, please. The moderator will invite you to join the meeting</source><translation>請稍候，主持人即將邀請您進入會議</translation></message>
    <message><source>Operate content share failed, some one is sharing</source><translation>分享失敗，其他人正在分享</translation></message>
    <message><source>Select Layout</source><translation>選擇版面</translation></message>
    <message><source>Speaker Auto</source><translation>自動主講</translation></message>
    <message><source>The conference manager close your camera, you can't open by yourself.</source><translation>主持人已關閉您的攝影機，您無法自行開啟。</translation></message>
    <message><source>The conference manager close your micphone, you can't open by yourself.</source><translation>主持人已關閉您的麥克風，您無法自行開啟。</translation></message>
    <message><source>The server has already set the layout, can not change it by local</source><translation>伺服器已設定版面，無法在本機變更</translation></message>
    <message><source>Time to start </source><translation>距離開始 </translation></message>
    <message><source>Your invitation has been refused</source><translation>您的邀請已被拒絕</translation></message>
    <message><source>camera can not use now</source><translation>攝影機現在無法使用</translation></message>
    <message><source>connecting...</source><translation>正在連線…</translation></message>
    <message><source>micphone can not use now</source><translation>麥克風現在無法使用</translation></message>
    <message><source>desktopShare</source><translation>分享桌面</translation></message>
    <message><source>whiteBoard</source><translation>白板</translation></message>
</context>
<context>
    <name>ConferenceMainWgt_dtk</name>
    <message><source>Conference</source><translation>會議</translation></message>
    <message><source>Conference Number: </source><translation>會議號碼：</translation></message>
    <message><source>Leave the conference</source><translation>離開會議</translation></message>
</context>
<context>
    <name>QObject</name>
    <message><source>Recording...</source><translation>錄製中…</translation></message>
</context>
<context>
    <name>WaterMarkWgt</name>
    <message><source>Conference information</source><translation>會議資訊</translation></message>
    <message><source>Exit full screen</source><translation>結束全螢幕</translation></message>
    <message><source>Full screen</source><translation>全螢幕</translation></message>
</context>
</TS>
