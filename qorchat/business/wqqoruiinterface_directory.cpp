// Requests about people: the user's own record, single users, and the enterprise's directory.

#include "business/wqqoruiinterface.h"
#include "common/requesttags.h"
#include "common/wqappcontext.h"
#include "imsdk.h"

#include <QJsonArray>
#include <QUrl>

namespace USER = QORCLOUD::IM::USER;

// Asks the "IM" service about people, departments and the enterprise, and keeps the user's
// favorites there. Each slot fills one request and hands it to send, or to sendText where there
// are no parameters. Three slots share DETAILINFO and differ in their markers: myself for the
// user's own record, quiet for slot_lookUpUser, and none for the plain query by id.
void WqQorUIInterface::slot_getCompanyInfo()
{
    sendText("IM", USER::COMMPNYINFO, {});
}

void WqQorUIInterface::slot_getDepartment(const QString& departmentId)
{
    send("IM", USER::DEPARTMENT, {{"departmentid", departmentId}});
}

void WqQorUIInterface::slot_getDepartmentBulk(const QStringList& departmentIds)
{
    send("IM", USER::DEPARTMENTBULK, {{"departmentIds", QJsonArray::fromStringList(departmentIds)}});
}

void WqQorUIInterface::slot_addFavorite(const QString& userId, const QString& setId)
{
    // Adding names the set that takes the contact; slot_delFavorite sends no set and goes by the
    // user alone.
    send("IM", USER::ADDEnterpriseContact,
         {{"myid", m_context->currentUserID()}, {"otherid", userId}, {"setid", setId}});
}

void WqQorUIInterface::slot_delFavorite(const QString& userId)
{
    send("IM", USER::DELETEEnterpriseContact, {{"myid", m_context->currentUserID()}, {"otherid", userId}});
}

// The encoding keeps a blank or a slash in the search text from changing the address: "a b/c"
// becomes "a%20b%2Fc".
void WqQorUIInterface::slot_searchDepartment(const QString& str)
{
    // It becomes one segment of an address.
    send("IM", USER::COMMPNYUSERINFO, {{"global", QString(QUrl::toPercentEncoding(str))}});
}

void WqQorUIInterface::slot_getOperationdata(const QString& type, const QString& userid, qlonglong t)
{
    send("IM", USER::GETOPERATIONDATA, {{"type", type}, {"userid", userid}, {"timestamp", t}});
}

void WqQorUIInterface::slot_mySelfDetailInfo()
{
    send("IM", USER::DETAILINFO, {{"userid", m_context->currentUserID()}, {"myself", true}});
}

void WqQorUIInterface::slot_userSearchByPhone(const QString& userphone, unsigned int tag)
{
    // The phone number goes out under the key keyword, and the tag travels with it as an int.
    send("IM", USER::BRIEFINFO, {{"keyword", userphone}, {RequestTag::KEY, int(tag)}});
}

void WqQorUIInterface::slot_userDetailIinfoByUid(const QString& userid)
{
    send("IM", USER::DETAILINFO, {{"userid", userid}});
}

void WqQorUIInterface::slot_lookUpUser(const QString& userid)
{
    // The same query as slot_userDetailIinfoByUid but for the quiet marker; without it the two
    // requests couldn't be told apart.
    send("IM", USER::DETAILINFO, {{"userid", userid}, {"quiet", true}});
}

void WqQorUIInterface::slot_userRoleByUid(const QString& userid)
{
    send("IM", USER::ROLEINFO, {{"userid", userid}});
}

/// The messaging library keeps the answer, the code for its encryption, to itself.
void WqQorUIInterface::slot_createEncrypteSDK()
{
    send("IM", USER::GETENCRYPTOAUTHCODE, {{"client_id", ""}, {"userid", m_context->currentUserID()}});
}
