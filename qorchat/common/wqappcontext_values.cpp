/*
 * Defines the plain getters and setters of WqAppContext, a pair for each line of the lists below.
 * A pair names its field in Private, and both functions hold the context's mutex just for the one
 * copy. The setters send no signal and touch no other field, so whoever must react to a change has
 * to be told elsewhere. Reading a value, changing it and setting it again takes the lock twice,
 * and a change that another thread makes in between is overwritten.
 */
#include "common/wqappcontext_p.h"

using DevicePlaces = QMap<QString, WqLocalConfRoom>;

// The plain values: each is copied out and replaced under the context's lock.

#define VALUE(Type, Argument, getter, setter, field)                                                                   \
    Type WqAppContext::getter() const                                                                                  \
    {                                                                                                                  \
        const Private::Lock lock(d->mutex);                                                                            \
        return d->field;                                                                                               \
    }                                                                                                                  \
    void WqAppContext::setter(Argument value)                                                                          \
    {                                                                                                                  \
        const Private::Lock lock(d->mutex);                                                                            \
        d->field = value;                                                                                              \
    }
// Each use expands to two complete member functions, which is why the lists have no semicolons.
// The mutex isn't recursive, so neither function may be called by code that already holds it: that
// thread would wait for itself.
#define FLAG(getter, setter, field) VALUE(bool, bool, getter, setter, field)
// The setters check no range. Until one is called, a getter gives the initial value from Private,
// such as -1 for sdkInitRet and 0 for checkedLimit. Two numbers that belong together, such as
// checkedLimit and checkedCount, are read under two separate locks and may come from different
// moments.
#define NUMBER(getter, setter, field) VALUE(int, int, getter, setter, field)
// The text is returned by value because a reference would be read after the lock is gone. QString
// shares its data until one side changes it, so the copy under the lock stays cheap. A field
// without an initial value, such as token, begins as a null string, while companyName begins as an
// empty one; isNull() tells them apart, isEmpty() doesn't.
#define TEXT(getter, setter, field) VALUE(QString, const QString&, getter, setter, field)
// Type has to be a single macro argument. The comma in QMap<QString, WqLocalConfRoom> would split
// it in two, hence the alias DevicePlaces, while QList<WqConference> can stand as it is. Adding to
// a returned list changes only the caller's copy until the setter stores it. The setters replace
// just their own field: setWqconfList() leaves pagedConferences and plannedConferences as they
// were.
#define RECORD(Type, getter, setter, field) VALUE(Type, const Type&, getter, setter, field)

// The session.
TEXT(currentUserID, setCurrentUserID, userId)
TEXT(currentTenantID, setCurrentTenantID, tenantId)
TEXT(token, setToken, token)
TEXT(getCompanyName, setCompanyName, companyName)
TEXT(getPrivacyUrl, setPrivacyUrl, privacyUrl)
NUMBER(getSdkInitRet, setSdkInitRet, sdkInitRet)

// Joining as a guest or by a link.
FLAG(getGuestMic, setGuestMicOn, guestMic)
FLAG(getGuestCamera, setGuestCameraOn, guestCamera)
TEXT(getGuestDial, setGuestDial, guestDial)
TEXT(getGuestPassword, setGuestPassword, guestPassword)
TEXT(getWebUrl, setWebUrl, webUrl)
TEXT(getZak, setZak, zak)
TEXT(getStreamUrl, setStreamUrl, streamUrl)
TEXT(getStreamKey, setStreamKey, streamKey)
TEXT(getPageUrl, setPageUrl, pageUrl)
TEXT(getExtension, setExtension, extension)
FLAG(linkParamSet, setLinkParamSet, linkParamSet)
TEXT(getMentionId, setMentionId, mentionId)

// What the tenant offers.
FLAG(getIMEncrypt, setIMEncrypt, imEncrypt)
FLAG(getIsEnterprise, setIsEnterprise, enterprise)
FLAG(getEnableIM, setEnableIM, enableIM)
FLAG(getEnableAV, setEnableAV, enableAV)
FLAG(getIsConfroomMode, setIsConfroomMode, confroomMode)
RECORD(WqProvision, getProvision, setProvision, provision)
RECORD(AdvancedOptionsWorker, getOptWorker, setOptWorker, options)

// The user interface.
FLAG(getShowRedDot, setShowRedDot, redDot)
FLAG(getIsFirstRun, setIsFirstRun, firstRun)
TEXT(updatePackageFilePath, setUpdatePackageFilePath, updatePackage)
TEXT(updatePackageDigest, setUpdatePackageDigest, updateDigest)
TEXT(getBeforeConfVolume, setBeforeConfVolume, volumeBeforeConf)

// The directory.
RECORD(QList<WqReqFriend>, getAddMelist, setAddMelist, friendRequests)
RECORD(WqAddressBookOutMap, getCacheClassification, setCacheClassification, personSets)
TEXT(getAddressDefaultClassfication, setAddressDefaultClassfication, defaultPersonSet)
TEXT(getClassification, setClassification, selectedSet)
TEXT(getGroupDefaulClassfication, setGroupDefaulClassfication, defaultGroupSet)

// Conferences.
RECORD(WqConference, getCurConf, setCurConf, conference)
RECORD(QList<WqConference>, getWqconfList, setWqconfList, conferences)
RECORD(QList<WqConference>, getConfTempList, setConfTempList, templates)
RECORD(QList<WqConferenceRoom>, getMyavalibleConfRoom, setMyavalibleConfRoom, confRooms)
RECORD(QList<WqLocalConfRoom>, getLocalConfRoomList, setLocalConfRoomList, localRooms)
RECORD(WqAddressBookOutMap, getWqLocalConfRoomListMap, setWqLocalConfRoomListMap, localRoomEntries)
RECORD(DevicePlaces, getDev_ConfPlaceMap, setDev_ConfPlaceMap, placesOfDevices)
RECORD(PeriodWithTimestamp, getConfSearchRange, setConfSearchRange, searchRange)
TEXT(getToTerminateConfId, setToTerminateConfId, toTerminate)
TEXT(getCurShowDetailId, setCurShowDetailId, detailId)
TEXT(getJoinConfNum, setJoinConfNum, joinNumber)
RECORD(QorConfSDKWrapper::StartConfSetting, getStartSetting, setStartSetting, startSetting)
RECORD(QuickJoinData, getQuickJoinData, setQuickJoinData, quickJoin)

// What one dialog leaves for the next.
RECORD(WqPerson, createP2pConf_person, setCreateP2pConf_person, p2pPerson)
FLAG(getJoinConfByGuest, setJoinConfByGuest, joinByGuest)
FLAG(getInviteAfterConfInfo, setInviteAfterConfInfo, inviteAfterInfo)
FLAG(getCreateConferenceWgtShowed, setCreateConferenceWgtShowed, createWgtShown)
FLAG(getCreateConf_now, setCreateConf_now, createNow)

// What the client itself doesn't use.
TEXT(getCurrentPassWord, setCurrentPassWord, password)
TEXT(getLoginType, setLoginType, loginType)
TEXT(getCredentialToken, setCredentialToken, credentialToken)
TEXT(getCredentialSecret, setCredentialSecret, credentialSecret)
TEXT(getCryptoCode, setCryptoCode, cryptoCode)
TEXT(getAppID, setAppID, appId)
FLAG(getLoginByToken, setLoginByToken, loginByToken)
FLAG(getCanReconnect, setCanReconnect, canReconnect)
FLAG(getUserLiskOk, setUserLiskOk, userListOk)
FLAG(getCanEncrypt, setCanEncrypt, canEncrypt)
TEXT(getTestdata, setTestdata, testdata)
FLAG(getTestdataOk, setTestdataOk, testdataOk)
NUMBER(getConnectedCartd, setConnectedCartd, connectedCard)
VALUE(WqQuivvelProfile*, WqQuivvelProfile*, getPWqQuivvelProfile, setPWqQuivvelProfile, profile)
VALUE(float, float, getDpi, setDpi, dpi)
NUMBER(getcheckedLimit, setCheckedLimit, checkedLimit)
NUMBER(getCheckedCount, setCheckedCount, checkedCount)
FLAG(getShowCreateConfDlg, setShowCreateConfDlg, showCreateDlg)
