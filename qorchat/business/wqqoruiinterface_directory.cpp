// Requests about people: the user's own record, single users, and the enterprise's directory.

#include "business/wqqoruiinterface.h"
#include "business/wqqoruserlistprocess.h"
#include "common/wqappcontext.h"
#include "imsdk.h"

#include <QJsonArray>
#include <QUrl>

namespace USER = QORCLOUD::IM::USER;

void WqQorUIInterface::slot_getCompanyInfo()
{
    m_users->getCompanyInfo();
    sendText("IM", USER::COMMPNYINFO, {});
}

void WqQorUIInterface::slot_getDepartment(const QString& departmentId)
{
    m_users->getDepartment(departmentId);
    send("IM", USER::DEPARTMENT, {{"departmentid", departmentId}});
}

void WqQorUIInterface::slot_getDepartmentBulk(const QStringList& departmentIds)
{
    m_users->getDepartmentBulk(departmentIds);
    send("IM", USER::DEPARTMENTBULK, {{"departmentIds", QJsonArray::fromStringList(departmentIds)}});
}

void WqQorUIInterface::slot_addFavorite(const QString& userId, const QString& setId)
{
    m_users->addFavorite(userId, setId);
    send("IM", USER::ADDEnterpriseContact,
         {{"myid", m_context->currentUserID()}, {"otherid", userId}, {"setid", setId}});
}

void WqQorUIInterface::slot_delFavorite(const QString& userId)
{
    m_users->delFavorite(userId);
    send("IM", USER::DELETEEnterpriseContact, {{"myid", m_context->currentUserID()}, {"otherid", userId}});
}

void WqQorUIInterface::slot_searchDepartment(const QString& str)
{
    m_users->searchDepartment(str);
    // It becomes one segment of an address.
    send("IM", USER::COMMPNYUSERINFO, {{"global", QString(QUrl::toPercentEncoding(str))}});
}

void WqQorUIInterface::slot_getOperationdata(const QString& type, const QString& userid, qlonglong t)
{
    m_users->getOperationdata(type, userid, t);
    send("IM", USER::GETOPERATIONDATA, {{"type", type}, {"userid", userid}, {"timestamp", t}});
}

void WqQorUIInterface::slot_mySelfDetailInfo()
{
    m_users->myselfInfo_WS();
    send("IM", USER::DETAILINFO, {{"userid", m_context->currentUserID()}, {"myself", true}});
}

void WqQorUIInterface::slot_userSearchByPhone(const QString& userphone)
{
    m_users->user_UserInfoAddFriends_WS(userphone);
    send("IM", USER::BRIEFINFO, {{"keyword", userphone}});
}

void WqQorUIInterface::slot_userDetailIinfoByUid(const QString& userid)
{
    m_users->user_getUserInfoByID_WS(USER::DETAILINFO, userid);
    send("IM", USER::DETAILINFO, {{"userid", userid}});
}

void WqQorUIInterface::slot_lookUpUser(const QString& userid)
{
    m_users->user_getUserInfoByID_WS(USER::DETAILINFO, userid);
    send("IM", USER::DETAILINFO, {{"userid", userid}, {"quiet", true}});
}

void WqQorUIInterface::slot_userRoleByUid(const QString& userid)
{
    m_users->user_getUserRoleByID_WS(USER::ROLEINFO, userid);
    send("IM", USER::ROLEINFO, {{"userid", userid}});
}

/// The messaging library keeps the answer, the code for its encryption, to itself.
void WqQorUIInterface::slot_createEncrypteSDK()
{
    send("IM", USER::GETENCRYPTOAUTHCODE, {{"client_id", ""}, {"userid", m_context->currentUserID()}});
}
