<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="zh_TW">
<context>
    <name>CreateConferenceWgt</name>
    <message><source>Network Disconnected.Check and try again.</source><translation>網路已中斷，請檢查後重試。</translation></message>
    <message><source>No conference room available, please contact the administrator</source><translation>沒有可用的會議室，請聯絡管理員</translation></message>
    <message><source>The conference rooms are still being loaded. Please try again in a moment.</source><translation>會議室清單尚未載入完成，請稍後再試。</translation></message>
    <message><source>Save as template</source><translation>儲存為範本</translation></message>
    <message><source>Schedule Conference</source><translation>預約會議</translation></message>
    <message><source>Edit Conference Template</source><translation>編輯會議範本</translation></message>
    <message><source>Edit Conference</source><translation>編輯會議</translation></message>
    <message><source>Please enter the conference name</source><translation>請輸入會議名稱</translation></message>
    <message><source>'s scheduled conference</source><translation>預約的會議</translation></message>
    <message><source>Template Name</source><translation>範本名稱</translation></message>
    <message><source>Conference Title</source><translation>會議主題</translation></message>
    <message><source>Name</source><translation>名稱</translation></message>
    <message><source>Conference room</source><translation>會議室</translation></message>
    <message><source> people</source><translation> 人</translation></message>
    <message><source>1 people</source><translation>1 人</translation></message>
    <message><source>(Please check from the left)</source><translation>（請從左側勾選）</translation></message>
    <message><source>Equipment and participant</source><translation>設備和與會者</translation></message>
    <message><source>Group Member</source><translation>群組成員</translation></message>
    <message><source>Tips</source><translation>提示</translation></message>
    <message><source>Are you sure you want to edit the series?</source><translation>確定要編輯整個系列的會議嗎？</translation></message>
    <message><source>Invalid Conference Name</source><translation>會議名稱無效</translation></message>
    <message><source>Invalid Members</source><translation>與會成員無效</translation></message>
    <message><source>Invalid Template Name</source><translation>範本名稱無效</translation></message>
</context>
<context>
    <name>RoomChoice</name>
    <message><source>There are no shared rooms available at the selected time</source><translation>所選時間沒有可用的共用會議室</translation></message>
    <message><source>people</source><translation>人</translation></message>
    <message><source>Personal conference room</source><translation>個人會議室</translation></message>
    <message><source>Shared conference room</source><translation>共用會議室</translation></message>
    <message><source>All available shared conference rooms</source><translation>全部可用的共用會議室</translation></message>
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
    <message><source>first</source><translation>第一個</translation></message>
    <message><source>second</source><translation>第二個</translation></message>
    <message><source>third</source><translation>第三個</translation></message>
    <message><source>fourth</source><translation>第四個</translation></message>
    <message><source>the last one</source><translation>最後一個</translation></message>
    <message><source>Periodic repetition</source><translation>重複週期</translation></message>
    <message><source>the</source><translation>第</translation></message>
    <message><source>day</source><translation>天</translation></message>
</context>
<context>
    <name>ConferenceTimes</name>
    <message><source>Conference now</source><translation>立即開會</translation></message>
    <message><source>Recurrence repeat</source><translation>週期性會議</translation></message>
    <message><source>End time</source><translation>結束時間</translation></message>
    <message><source>Start time</source><translation>開始時間</translation></message>
    <message><source>Duration</source><translation>時長</translation></message>
    <message><source>Time Zone</source><translation>時區</translation></message>
    <message><source>hour</source><translation> 小時</translation></message>
    <message><source>minute</source><translation> 分鐘</translation></message>
    <message><source>The maximum period of periodic conference shall not exceed 6 months</source><translation>週期性會議的最長週期不能超過 6 個月</translation></message>
    <message><source>The End time cannot be earlier than start time</source><translation>結束時間不能早於開始時間</translation></message>
    <message><source>The end time cannot be equal to the start time</source><translation>結束時間不能等於開始時間</translation></message>
    <message><source>Invalid Repetition period</source><translation>重複週期無效</translation></message>
    <message><source>Some months have fewer than </source><translation>有些月份少於 </translation></message>
    <message><source>day</source><translation>天</translation></message>
    <message><source>For these months, it will be skipped.</source><translation>這些月份將被略過。</translation></message>
    <message><source>Invalid date or time</source><translation>日期或時間無效</translation></message>
    <message><source>The start time has already passed</source><translation>開始時間已過</translation></message>
    <message><source>No day in this period matches the repetition</source><translation>這段時間內沒有符合重複週期的日期</translation></message>
</context>
<context>
    <name>ConferencePlaces</name>
    <message><source>Local conference room</source><translation>本地會議室</translation></message>
    <message><source>No room is chosen</source><translation>尚未選擇會議室</translation></message>
    <message><source>Venue</source><translation>會議地點</translation></message>
    <message><source>individual</source><translation> 個</translation></message>
    <message><source>Exceed the participant limit</source><translation>超出與會人數上限</translation></message>
</context>
<context>
    <name>ConferenceOptions</name>
    <message><source>Automatic number generation</source><translation>自動產生會議號碼</translation></message>
    <message><source>Password settings</source><translation>設定密碼</translation></message>
    <message><source>Advanced options</source><translation>進階選項</translation></message>
    <message><source>Notify participants</source><translation>通知與會者</translation></message>
    <message><source>mail</source><translation>郵件</translation></message>
    <message><source>message</source><translation>訊息</translation></message>
    <message><source>Waiting room</source><translation>等候室</translation></message>
    <message><source>Join before the host</source><translation>允許在主持人之前加入</translation></message>
    <message><source>Water mark</source><translation>浮水印</translation></message>
    <message><source>Turn on simultaneous interpreting</source><translation>開啟同步口譯</translation></message>
    <message><source>Turn on live streaming</source><translation>開啟直播</translation></message>
    <message><source>Turn on webinar</source><translation>開啟網路研討會</translation></message>
    <message><source>Mode</source><translation>會議模式</translation></message>
    <message><source>Please input 4~6 digits</source><translation>請輸入 4~6 位數字</translation></message>
    <message><source>Push stream address</source><translation>串流位址</translation></message>
    <message><source>Push stream key</source><translation>串流金鑰</translation></message>
    <message><source>Viewing address</source><translation>觀看位址</translation></message>
    <message><source>Live</source><translation>直播</translation></message>
    <message><source>Webinar</source><translation>網路研討會</translation></message>
    <message><source>Conference Settings</source><translation>會議設定</translation></message>
    <message><source>Please enter the live address</source><translation>請輸入串流位址</translation></message>
    <message><source>Please input live secret key</source><translation>請輸入串流金鑰</translation></message>
    <message><source>Please enter the viewing address</source><translation>請輸入觀看位址</translation></message>
    <message><source>Capacity</source><translation>容量</translation></message>
    <message><source>Invalid Invite Mode</source><translation>邀請模式無效</translation></message>
    <message><source>Show</source><translation>顯示</translation></message>
</context>
</TS>
