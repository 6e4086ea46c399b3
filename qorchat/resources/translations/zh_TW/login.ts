<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="zh_TW">
<context>
    <name>LoginMainWgt</name>
    <message><source>Login</source><translation>登入</translation></message>
    <message><source>Enterprise Email</source><translation>企業電子郵件</translation></message>
    <message><source>OK</source><translation>下一步</translation></message>
    <message><source>Email/Mobile</source><translation>電子郵件/手機號碼</translation></message>
    <message><source>Password</source><translation>密碼</translation></message>
    <message><source>Remember Password</source><translation>記住密碼</translation></message>
    <message><source>Auto Login</source><translation>自動登入</translation></message>
    <message><source>Forget Password</source><translation>忘記密碼</translation></message>
    <message><source>Register</source><translation>註冊帳號</translation></message>
    <message><source>Join Conference</source><translation>加入會議</translation></message>
    <message><source>Other login methods</source><translation>其他登入方式</translation></message>
    <message><source>SSO</source><translation>單一登入</translation></message>
    <message><source>Back</source><translation>返回</translation></message>
    <message><source>Select Login Enterprise</source><translation>選擇登入企業</translation></message>
    <message><source>tips</source><translation>提示</translation></message>
    <message><source>Diagnose</source><translation>診斷</translation></message>
    <message><source>Quit</source><translation>結束</translation></message>
    <message><source>Go on</source><translation>繼續</translation></message>
    <message><source>Cancel</source><translation>取消</translation></message>
    <message><source>Restart</source><translation>重新啟動</translation></message>
    <message><source>Setting</source><translation>設定</translation></message>
    <message><source>There is a problem with the service authentication, please check the network and service settings</source><translation>服務認證出現問題，請檢查網路和服務設定</translation></message>
    <message><source>There is a problem with the service connection, please check the network and service settings</source><translation>服務連線出現問題，請檢查網路和服務設定</translation></message>
    <message><source>Please confirm network and service settings and restart</source><translation>請確認網路和服務設定後重新啟動</translation></message>
    <message><source>Network Disconnected.Check and try again.</source><translation>網路已中斷，請檢查後重試。</translation></message>
    <message><source>The service doesn't answer. Please try again.</source><translation>服務沒有回應，請重試。</translation></message>
    <message><source>User account error, please re-enter!</source><translation>使用者帳號錯誤，請重新輸入！</translation></message>
    <message><source>Please go on in your browser.</source><translation>請在瀏覽器中繼續登入。</translation></message>
    <message><source>The password cannot be empty!</source><translation>密碼不能為空！</translation></message>
    <message><source>The account cannot be empty!</source><translation>帳號不能為空！</translation></message>
    <message><source>The enterprise email cannot be empty!</source><translation>企業電子郵件不能為空！</translation></message>
    <message><source>The Conference number cannot be empty!</source><translation>會議號碼不能為空！</translation></message>
</context>
<context>
    <name>WqLoginLoading</name>
    <message><source>Loading.....</source><translation>請稍候…</translation></message>
</context>
<context>
    <name>JoinConferenceWgt</name>
    <message><source>Enter Conference Number</source><translation>輸入會議號碼</translation></message>
    <message><source>Names displayed in conference</source><translation>會議中顯示的名稱</translation></message>
    <message><source>Do not connect to audio</source><translation>不連接音訊</translation></message>
    <message><source>Turn off my video</source><translation>關閉我的視訊</translation></message>
    <message><source>Join</source><translation>加入</translation></message>
    <message><source>Joining…</source><translation>正在加入…</translation></message>
    <message><source>The display name cannot be empty!</source><translation>顯示名稱不能為空！</translation></message>
    <message><source>Please wait, guest is logging!</source><translation>請稍候，正在加入會議！</translation></message>
    <message><source>Network Disconnected.Check and try again.</source><translation>網路已中斷，請檢查後重試。</translation></message>
    <message><source>There is a problem with the service authentication, please check the network and service settings.</source><translation>服務認證出現問題，請檢查網路和服務設定。</translation></message>
    <message><source>Json format parsing failed.</source><translation>服務傳回的資料無法解析。</translation></message>
    <message><source>Internal error.</source><translation>內部錯誤，請重試。</translation></message>
</context>
</TS>
