<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="zh_TW">
<context>
    <name>QObject</name>
    <message><source>today</source><translation>今天</translation></message>
    <message><source>ConfRooms</source><translation>會議室</translation></message>
    <message><source>Template</source><translation>會議範本</translation></message>
    <message><source>Venue</source><translation>會議地點</translation></message>
    <message><source>Future</source><translation>未開始</translation></message>
    <message><source>In Progress</source><translation>進行中</translation></message>
    <message><source>Check in</source><translation>簽到中</translation></message>
    <message><source>Conference room</source><translation>會議室</translation></message>
    <message><source>Department</source><translation>部門</translation></message>
    <message><source>Single Conference</source><translation>單次會議</translation></message>
    <message><source>Series of Conferences</source><translation>整個系列</translation></message>
    <message><source>owner invite</source><translation>僅主持人邀請</translation></message>
    <message><source>History Confs</source><translation>歷史會議</translation></message>
    <message><source>Conference Conflict</source><translation>會議衝突</translation></message>
    <message><source>Advanced options</source><translation>進階選項</translation></message>
</context>
<context>
    <name>ConfSideTreeItemDelegate</name>
    <message><source>No more</source><translation>沒有更多了</translation></message>
    <message><source>Details</source><translation>詳情</translation></message>
    <message><source>Join</source><translation>加入</translation></message>
    <message><source>conf number:</source><translation>會議號碼：</translation></message>
    <message><source>%1 peoples</source><translation>%1 人</translation></message>
</context>
<context>
    <name>ConfSideTrvw</name>
    <message><source>Copy conference number to clipboard</source><translation>複製會議號碼</translation></message>
    <message><source>ConfRoomNumber has been copied to the clipboard</source><translation>會議號碼已複製到剪貼簿</translation></message>
</context>
<context>
    <name>PageConference</name>
    <message><source>Edit</source><translation>編輯</translation></message>
    <message><source>Delete</source><translation>刪除</translation></message>
    <message><source>Has been set</source><translation>已設定</translation></message>
    <message><source>Has not been set</source><translation>未設定</translation></message>
    <message><source>Search</source><translation>搜尋</translation></message>
    <message><source>Copy</source><translation>複製</translation></message>
    <message><source>Turned on</source><translation>已開啟</translation></message>
    <message><source>Turned off</source><translation>已關閉</translation></message>
    <message><source>Notify participants</source><translation>通知與會者</translation></message>
    <message><source>Waiting room</source><translation>等候室</translation></message>
    <message><source>Join before the host</source><translation>允許在主持人之前加入</translation></message>
    <message><source>Water mark</source><translation>浮水印</translation></message>
    <message><source>Simultaneous interpretation</source><translation>同步口譯</translation></message>
    <message><source>Conference Settings</source><translation>會議設定</translation></message>
    <message><source>Mail</source><translation>郵件</translation></message>
    <message><source>Message</source><translation>訊息</translation></message>
    <message><source>Live</source><translation>直播</translation></message>
    <message><source>Turn on live streaming</source><translation>開啟直播</translation></message>
    <message><source>Push stream address</source><translation>串流位址</translation></message>
    <message><source>Push stream key</source><translation>串流金鑰</translation></message>
    <message><source>Viewing address</source><translation>觀看位址</translation></message>
    <message><source>Webinar</source><translation>網路研討會</translation></message>
    <message><source>Enable webinar</source><translation>開啟網路研討會</translation></message>
    <message><source>Time</source><translation>時間</translation></message>
    <message><source>Time Zone</source><translation>時區</translation></message>
    <message><source>Equipment and participant</source><translation>設備和與會者</translation></message>
    <message><source>Password</source><translation>密碼</translation></message>
    <message><source>Mode</source><translation>模式</translation></message>
    <message><source>Conference Name</source><translation>會議名稱</translation></message>
    <message><source>Automatic number generation</source><translation>自動產生會議號碼</translation></message>
    <message><source>Password settings</source><translation>密碼設定</translation></message>
    <message><source>No</source><translation>否</translation></message>
    <message><source>Yes</source><translation>是</translation></message>
    <message><source>Describe</source><translation>描述</translation></message>
    <message><source>Equipment</source><translation>設備</translation></message>
    <message><source>Show</source><translation>顯示</translation></message>
    <message><source>Add Grant</source><translation>新增授權</translation></message>
    <message><source>Delete Grant</source><translation>取消授權</translation></message>
    <message><source>Capacity</source><translation>容量</translation></message>
    <message><source>Please input 4~6 digits</source><translation>請輸入 4~6 位數字</translation></message>
    <message><source>Grant</source><translation>授權</translation></message>
    <message><source>%1 peoples</source><translation>%1 人</translation></message>
    <message><source>Webinar limit</source><translation>研討會人數上限</translation></message>
    <message><source>Give authority to selected contacts</source><translation>授權給所選聯絡人</translation></message>
    <message><source>Confroom Members</source><translation>會議室成員</translation></message>
    <message><source>Cancel authority to selected contacts</source><translation>取消所選聯絡人的授權</translation></message>
    <message><source>Cancel the authorization</source><translation>取消授權</translation></message>
    <message><source>The related conferences reserved by the member will be cleared</source><translation>該成員預約的相關會議將被清除</translation></message>
    <message><source>The change of conference room password will be synchronized to all conference.
Reserved with conference room number and relevant participants will be notified. Continue?</source><translation>會議室密碼的修改將同步到所有以會議室號預約的會議，並通知相關與會者。是否繼續？</translation></message>
    <message><source>Caption</source><translation>字幕</translation></message>
    <message><source>Breakout room</source><translation>分組討論</translation></message>
    <message><source>Allow simultaneous interpreting</source><translation>允許同步口譯</translation></message>
    <message><source>Chat</source><translation>聊天</translation></message>
    <message><source>Chat in the conference</source><translation>會中聊天</translation></message>
    <message><source>File transfer</source><translation>檔案傳輸</translation></message>
    <message><source>Recording</source><translation>錄製</translation></message>
    <message><source>Local recording</source><translation>本機錄製</translation></message>
    <message><source>Cloud  recording</source><translation>雲端錄製</translation></message>
    <message><source>Allow live streaming</source><translation>允許直播</translation></message>
    <message><source>Allow webinar</source><translation>允許網路研討會</translation></message>
    <message><source>Loading...</source><translation>正在載入…</translation></message>
    <message><source>The details can't be loaded.</source><translation>無法載入詳情。</translation></message>
    <message><source>Share</source><translation>分享</translation></message>
    <message><source>Schedule Conference</source><translation>預約會議</translation></message>
    <message><source>Join conf</source><translation>加入會議</translation></message>
    <message><source>You can click the button "</source><translation>點選「</translation></message>
    <message><source>" to arrange a meeting.</source><translation>」按鈕即可預約會議。</translation></message>
    <message><source>Send E-mail</source><translation>傳送郵件</translation></message>
    <message><source>Delete Template</source><translation>刪除範本</translation></message>
    <message><source>Delete Conference</source><translation>刪除會議</translation></message>
    <message><source>Determine to delete "%1"?</source><translation>確定刪除「%1」嗎？</translation></message>
    <message><source>Terminate conf</source><translation>結束會議</translation></message>
    <message><source>Terminate the Conference</source><translation>結束會議</translation></message>
    <message><source>Whether to terminate the Conference?</source><translation>是否結束會議？</translation></message>
    <message><source>Layout</source><translation>版面配置</translation></message>
    <message><source>Video layout settings</source><translation>視訊版面設定</translation></message>
</context>
<context>
    <name>ConfSearchTrvw</name>
    <message><source>No results</source><translation>沒有找到結果</translation></message>
</context>
<context>
    <name>CreateConferenceWgt</name>
    <message><source>'s conference</source><translation>的會議</translation></message>
</context>
<context>
    <name>ConferenceHistoryWgt</name>
    <message><source>No history Conference</source><translation>沒有歷史會議</translation></message>
    <message><source>Return</source><translation>返回</translation></message>
    <message><source>More historical conferences</source><translation>更多歷史會議</translation></message>
</context>
<context>
    <name>ConferenceListWidget</name>
    <message><source>No scheduled conference</source><translation>沒有已預約的會議</translation></message>
</context>
<context>
    <name>MainPanelWgt</name>
    <message><source>Not Found</source><translation>找不到</translation></message>
    <message><source>was not found </source><translation>找不到</translation></message>
</context>
</TS>
