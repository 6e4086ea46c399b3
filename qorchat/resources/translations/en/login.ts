<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="en">
<context>
    <name>LoginMainWgt</name>
    <message><source>Login</source><translation>Sign in</translation></message>
    <message><source>Enterprise Email</source><translation>Company email</translation></message>
    <message><source>OK</source><translation>Continue</translation></message>
    <message><source>Email/Mobile</source><translation>Email or phone number</translation></message>
    <message><source>Remember Password</source><translation>Remember password</translation></message>
    <message><source>Auto Login</source><translation>Stay signed in</translation></message>
    <message><source>Forget Password</source><translation>Forgot password?</translation></message>
    <message><source>Register</source><translation>Create account</translation></message>
    <message><source>Join Conference</source><translation>Join a conference</translation></message>
    <message><source>Other login methods</source><translation>Other ways to sign in</translation></message>
    <message><source>SSO</source><translation>Single sign-on</translation></message>
    <message><source>Select Login Enterprise</source><translation>Choose your company</translation></message>
    <message><source>Diagnose</source><translation>Open the service settings</translation></message>
    <message><source>tips</source><translation>Note</translation></message>
    <message><source>Setting</source><translation>Settings</translation></message>
    <message><source>There is a problem with the service authentication, please check the network and service settings</source><translation>The service didn't accept this program. Please check the network and the service settings.</translation></message>
    <message><source>There is a problem with the service connection, please check the network and service settings</source><translation>The service can't be reached. Please check the network and the service settings.</translation></message>
    <message><source>Please confirm network and service settings and restart</source><translation>Please check the network and the service settings, then restart.</translation></message>
    <message><source>Network Disconnected.Check and try again.</source><translation>No connection. Check the network and try again.</translation></message>
    <message><source>User account error, please re-enter!</source><translation>This account isn't known. Please check it.</translation></message>
    <message><source>The password cannot be empty!</source><translation>Please enter your password.</translation></message>
    <message><source>The account cannot be empty!</source><translation>Please enter your account.</translation></message>
    <message><source>The enterprise email cannot be empty!</source><translation>Please enter your company email.</translation></message>
    <message><source>The Conference number cannot be empty!</source><translation>Please enter the conference number.</translation></message>
</context>
<context>
    <name>WqLoginLoading</name>
    <message><source>Loading.....</source><translation>One moment…</translation></message>
</context>
<context>
    <name>JoinConferenceWgt</name>
    <message><source>Enter Conference Number</source><translation>Conference number</translation></message>
    <message><source>Names displayed in conference</source><translation>Your name in the conference</translation></message>
    <message><source>Do not connect to audio</source><translation>Join without audio</translation></message>
    <message><source>Turn off my video</source><translation>Join without video</translation></message>
    <message><source>The display name cannot be empty!</source><translation>Please enter your name.</translation></message>
    <message><source>Please wait, guest is logging!</source><translation>Please wait, you are already joining.</translation></message>
    <message><source>Network Disconnected.Check and try again.</source><translation>No connection. Check the network and try again.</translation></message>
    <message><source>There is a problem with the service authentication, please check the network and service settings.</source><translation>The service gave no proper answer. Please check the network and the service settings.</translation></message>
    <message><source>Json format parsing failed.</source><translation>The service's answer can't be read. Please try again.</translation></message>
    <message><source>Internal error.</source><translation>Something went wrong. Please try again.</translation></message>
</context>
</TS>
