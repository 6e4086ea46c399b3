<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="zh_TW">
<context>
    <name>WqQorMessageRecive</name>
    <message><source>Conference launch failed</source><translation>會議啟動失敗</translation></message>
</context>
<context>
    <name>WqConfCtrl</name>
    <message><source>Success</source><translation>成功</translation></message>
    <message><source>This feature is currently invalid</source><translation>此功能目前無法使用</translation></message>
    <message><source>Incorrect usage of the feature</source><translation>功能使用方式不正確</translation></message>
    <message><source>Wrong parameter</source><translation>參數錯誤</translation></message>
    <message><source>Loading module failed</source><translation>模組載入失敗</translation></message>
    <message><source>No memory is allocated</source><translation>記憶體配置失敗</translation></message>
    <message><source>Internal service error</source><translation>服務內部錯誤</translation></message>
    <message><source>Not initialized before the usage</source><translation>使用前未初始化</translation></message>
    <message><source>Not authorized before the usage</source><translation>使用前未授權</translation></message>
    <message><source>No recording in process</source><translation>目前沒有進行中的錄製</translation></message>
    <message><source>Transcoder module is not found</source><translation>找不到轉碼模組</translation></message>
    <message><source>The video service is not ready</source><translation>視訊服務尚未就緒</translation></message>
    <message><source>No permission</source><translation>沒有權限</translation></message>
    <message><source>Unknown error</source><translation>未知錯誤</translation></message>
    <message><source>The other instance of the SDK is in process</source><translation>另一個 SDK 執行個體正在執行</translation></message>
    <message><source>SDK internal error</source><translation>SDK 內部錯誤</translation></message>
    <message><source>No audio device found</source><translation>找不到音訊裝置</translation></message>
    <message><source>No video device found</source><translation>找不到視訊裝置</translation></message>
    <message><source>API calls too frequently</source><translation>呼叫過於頻繁</translation></message>
    <message><source>User can't be assigned with new privilege</source><translation>無法為此使用者指派新的權限</translation></message>
    <message><source>The current meeting doesn't support the feature</source><translation>目前會議不支援此功能</translation></message>
    <message><source>The current user is not the presenter</source><translation>目前使用者不是簡報者</translation></message>
    <message><source>There is no sharing</source><translation>目前沒有分享</translation></message>
    <message><source>Incorrect ViewType parameters</source><translation>檢視類型參數不正確</translation></message>
    <message><source>Annotation is disabled</source><translation>註記已停用</translation></message>
    <message><source>Current OS doesn't support the setting</source><translation>目前系統不支援此設定</translation></message>
    <message><source>Unknow error, code = %1</source><translation>未知錯誤，代碼 %1</translation></message>
</context>
<context>
    <name>ConfUIManager</name>
    <message><source>Server login failure or service unreachable</source><translation>伺服器登入失敗或無法連線到服務</translation></message>
    <message><source>The conference could not be ended for everybody.</source><translation>未能為所有人結束會議。</translation></message>
    <message><source>Leave the conference</source><translation>離開會議</translation></message>
    <message><source>Conference invite mode is set to </source><translation>會議邀請模式已設定為：</translation></message>
</context>
<context>
    <name>ConfQuitConfirmWgt</name>
    <message><source>Make sure terminate the conference?</source><translation>確定要結束會議嗎？</translation></message>
    <message><source>After leave the conference, host permissions will be transferred.</source><translation>離開會議後，主持人權限將被轉交。</translation></message>
    <message><source>Make sure leave the conference.</source><translation>確定要離開會議嗎？</translation></message>
    <message><source>Cancel</source><translation>取消</translation></message>
    <message><source>Leave</source><translation>離開會議</translation></message>
    <message><source>End</source><translation>結束會議</translation></message>
    <message><source>Make sure leave the conference?</source><translation>離開會議？</translation></message>
</context>
<context>
    <name>BreakoutRoomTipWgt</name>
    <message><source>Joining the break-out room......</source><translation>正在加入分組討論……</translation></message>
    <message><source>Returning to main venue......</source><translation>正在返回主會場……</translation></message>
    <message><source>Just a few seconds, please</source><translation>請稍候</translation></message>
</context>
<context>
    <name>WaitHostJoinWindow</name>
    <message><source>Wait for the moderator to start the meeting</source><translation>等待主持人開始會議</translation></message>
</context>
<context>
    <name>NameInputWgt</name>
    <message><source>Name displayed in conference</source><translation>會議中顯示的名稱</translation></message>
    <message><source>The display name cannot be empty!</source><translation>顯示名稱不能為空！</translation></message>
    <message><source>Cancel</source><translation>取消</translation></message>
    <message><source>Ok</source><translation>確定</translation></message>
</context>
<context>
    <name>ConfSelectShareWgt</name>
    <message><source>Select Share App</source><translation>選擇分享內容</translation></message>
    <message><source>Desktop</source><translation>桌面</translation></message>
    <message><source>Cancel</source><translation>取消</translation></message>
    <message><source>OK</source><translation>確定</translation></message>
    <message><source>Grab</source><translation>擷取</translation></message>
</context>
<context>
    <name>OConfInfoWgt</name>
    <message><source>Invitation link</source><translation>邀請連結</translation></message>
    <message><source>Copy</source><translation>複製</translation></message>
    <message><source>Copied to clipboard</source><translation>已複製到剪貼簿</translation></message>
</context>
<context>
    <name>ConferenceHistoryWgt</name>
    <message><source>Report</source><translation>會議報告</translation></message>
</context>
<context>
    <name>PageConference</name>
    <message><source>Copy link</source><translation>複製連結</translation></message>
    <message><source>Copy invite information</source><translation>複製邀請資訊</translation></message>
</context>
<context>
    <name>QObject</name>
    <message><source>Number</source><translation>會議號碼</translation></message>
    <message><source>Conference Owner</source><translation>會議發起人</translation></message>
    <message><source>Password</source><translation>密碼</translation></message>
    <message><source>Has not been set</source><translation>未設定</translation></message>
    <message><source>Conference</source><translation>會議</translation></message>
    <message><source>Finished</source><translation>已結束</translation></message>
    <message><source>The number of invitations reached the maximum</source><translation>邀請人數已達上限</translation></message>
    <message><source>History Confs (The last 20)</source><translation>歷史會議（最近 20 個）</translation></message>
</context>
<context>
    <name>ConferenceMainWgt</name>
    <message><source>Invite selected contacts</source><translation>邀請與會者</translation></message>
    <message><source>The number of invitees cannot be 0</source><translation>邀請人數不能為 0</translation></message>
</context>
<context>
    <name>ConfMemberInviteCtrl</name>
    <message><source>Group Member</source><translation>群組成員</translation></message>
    <message><source>The number of invitations reached the maximum</source><translation>邀請人數已達上限</translation></message>
</context>
<context>
    <name>ConfMemberInvite</name>
    <message><source>Addressbook invitation</source><translation>通訊錄邀請</translation></message>
    <message><source>Call invitation</source><translation>電話邀請</translation></message>
    <message><source>Conference room invitation</source><translation>會議室邀請</translation></message>
    <message><source>Notify Participants</source><translation>通知與會者</translation></message>
    <message><source>mail</source><translation>郵件</translation></message>
    <message><source>participant</source><translation> 人</translation></message>
    <message><source>Cancel</source><translation>取消</translation></message>
    <message><source>Ok</source><translation>確定</translation></message>
    <message><source>Info</source><translation>提示</translation></message>
    <message><source>Invitation successed</source><translation>邀請已送出</translation></message>
    <message><source>Name of invitee</source><translation>受邀人姓名</translation></message>
    <message><source>Name will be displayed in the conference</source><translation>此名稱將顯示在會議中</translation></message>
    <message><source>Telephone number</source><translation>電話號碼</translation></message>
    <message><source>Enter the number you want to call here</source><translation>請輸入要撥打的號碼</translation></message>
    <message><source>Call</source><translation>呼叫</translation></message>
    <message><source>Mode</source><translation>方式</translation></message>
    <message><source>Dial out</source><translation>撥出</translation></message>
    <message><source>Dial in</source><translation>撥入</translation></message>
    <message><source>Dial H.323/SIP conference room system</source><translation>呼叫 H.323/SIP 會議室系統</translation></message>
    <message><source>IP address or E.164 number</source><translation>IP 位址或 E.164 號碼</translation></message>
    <message><source>IP address or URL</source><translation>IP 位址或 URL</translation></message>
    <message><source>H.323</source><translation>H.323</translation></message>
    <message><source>SIP</source><translation>SIP</translation></message>
    <message><source>Dial in from H.323/SIP conference room system</source><translation>從 H.323/SIP 會議室系統撥入</translation></message>
    <message><source>Dial</source><translation>撥打</translation></message>
    <message><source>Enter conference number</source><translation>輸入會議號碼</translation></message>
    <message><source>Passcode</source><translation>會議密碼</translation></message>
    <message><source>Or enter the pairing code below</source><translation>或在下方輸入配對碼</translation></message>
    <message><source>Invite</source><translation>邀請</translation></message>
</context>
<context>
    <name>MainPanelWgt</name>
    <message><source>confenence invite</source><translation>會議邀請</translation></message>
    <message><source> is asking for a video with you. Do you accept it?</source><translation> 邀請您參加視訊會議，是否接受？</translation></message>
    <message><source>Enter the Conference</source><translation>進入會議</translation></message>
    <message><source>Do you want enter the conference immediately?</source><translation>是否立即進入會議？</translation></message>
    <message><source>The running conference did not end, so the call was not joined.</source><translation>目前會議未能結束，因此沒有接聽來電。</translation></message>
    <message><source>Conference launch failed</source><translation>會議啟動失敗</translation></message>
    <message><source>Attend Conference quickly</source><translation>快速加入會議</translation></message>
</context>
</TS>
