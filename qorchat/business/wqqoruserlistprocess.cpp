/*
 * Turns the service's replies about persons into person objects, stores them in the shared context
 * and reports them by signals. The constructor ties commands to handlers, and each handler gets a
 * Reply, which joins the result with the request behind it; request fields such as "myself",
 * "quiet" and "keyword" decide what is done. The user's own details become the context's myself,
 * while another's update the person already known there. The last methods use the web interface or
 * prepare a message for it, and take server, user id or token from the context, so these must be
 * set first.
 */
#include "business/wqqoruserlistprocess.h"

#include "business/reply.h"
#include "business/wqqoruiinterface.h"
#include "common/wqappcontext.h"
#include "common/wqconnectmanager.h"
#include "common/wqhttpclient.h"
#include "filemanager/wqhttpdownloader.h"
#include "imsdk.h"

#include <QDebug>
#include <QFile>
#include <QUrl>

namespace USER = QORCLOUD::IM::USER;

// The three handlers named here are registered with expect and check for success themselves,
// because a failure needs its own treatment. Those registered through expectGood see successful
// replies only.
WqQorUserListProcess::WqQorUserListProcess(QObject* parent)
    : QObject(parent)
    , DirectoryProcess(WIRING)
{
    expect(USER::DETAILINFO, &WqQorUserListProcess::takeDetails);
    expect(USER::ROLEINFO, &WqQorUserListProcess::takeRoles);
    expect(USER::BRIEFINFO, &WqQorUserListProcess::takeSearchedUser);
    expectFriends();
    expectContacts();
    expectDirectory();
    // It never gets a file.
    connect(new WqHttpDownloader(this), &WqHttpDownloader::sig_downloadFinished, this,
            &WqQorUserListProcess::slot_onDownLoadFinished);
}

// Wraps a handler so that it runs for successful replies alone. A failure is reported and its
// request ended here, so such a handler needs to do neither.
void WqQorUserListProcess::expectGood(const QString& command, Take take)
{
    addDeal(command, [this, take](const QJsonObject& envelope) {
        const Reply reply(envelope);
        if (reply.succeeded()) {
            (this->*take)(reply);
            // Follows the handler, so that whoever waits for this tag finds the data already
            // taken.
            endRequest(reply.tag(), true, reply.result);
            return;
        }
        sendErrorOut(reply.result);
        endRequest(reply.tag(), false, reply.result);
        // Another of the user's computers was faster: what is shown here is outdated.
        if (QStringList{"REQUEST_NOT_FOUND", "CONTACT_NOT_FOUND"}.contains(reply.result.text("type"))) {
            pWqQorUIInterface()->slot_getAddMeList();
            pWqQorUIInterface()->slot_addressClassfication();
        }
    });
}

void WqQorUserListProcess::slot_onDownLoadFinished(bool ok, const QString&)
{
    if (ok) {
        emit pWqQorUIInterface()->sig_onAvatarOk();
    } else {
        qDebug() << "a picture couldn't be fetched";
    }
}

/// The user's own details and another one's come under the same name: the request tells them apart.
void WqQorUserListProcess::takeDetails(const Reply& reply)
{
    // Without its request, the reply can't be matched to the user or to another person, and
    // storing it could overwrite the wrong one.
    if (reply.request.isEmpty()) {
        qDebug() << "details that nobody asked for";
        return;
    }
    const JsonReader data = reply.data();
    // A success without data is treated like a refusal, so no empty person gets into the context.
    if (!reply.succeeded() || data.isEmpty()) {
        refuseDetails(reply);
        return;
    }
    const bool own = reply.request.flag("myself");
    const auto person = WqUserPointer::create();
    person->setName(data.text("name"));
    person->setUserName(data.text("username"));
    person->setHeadUrl(data.text("avatarUrl"));
    person->setId(data.text("_id"));
    person->setDispUserName(data.text("dispUserName"));
    person->setPhoneNum(data.text("phone_number"));
    // The address has a different key in the user's own record.
    person->setEmail(data.text(own ? "emails" : "email"));
    setDepartment(*person, data.object("department"));
    // Comes before the hand-over, because takeOthersDetails copies the person's local picture path
    // into the known one.
    showPicture(*person, true);
    if (own) {
        takeOwnDetails(person, data.object("services"));
    } else {
        takeOthersDetails(person);
    }
}

// A quiet request fails without any signal. Otherwise the error is reported, and for another
// person the id is taken from the request, so that whoever asked for that person can stop waiting.
void WqQorUserListProcess::refuseDetails(const Reply& reply)
{
    if (reply.request.flag("quiet")) {
        return;
    }
    sendRocketErrorOut("quivvelGetUserById", reply.result);
    if (!reply.request.flag("myself")) {
        emit WqConnectManager::Instance()->sig_onUserInfoRefused(reply.request.text("userid"));
    }
}

void WqQorUserListProcess::setDepartment(WqPerson& person, const JsonReader& department) const
{
    // "/" is the company itself. Until its name is known, the sign stands for it.
    const QString name = department.text("department");
    const QString company = wqcontext()->getCompanyName();
    person.setDepartmentPath(department.object("departmentDetail").text("path"));
    person.setDepartmentId(department.text("departmentId"));
    // With the company's name known, "/" becomes that name, while a department such as "Sales"
    // keeps its own. Path and id stay as they came.
    person.setDepartmentName(name == "/" && !company.isEmpty() ? company : name);
}

void WqQorUserListProcess::takeOwnDetails(const WqUserPointer& person, const JsonReader& services)
{
    // Without services the person simply has no account and no dial number; the steps below still
    // run.
    if (!services.isEmpty()) {
        const JsonReader first = services.object("avinfo");
        // "avinfo" goes first, and "bvinfo" is used when that is empty. Name, id, credential and
        // dial number all come from the one chosen.
        const JsonReader account = first.isEmpty() ? services.object("bvinfo") : first;
        person->setAvinfo({account.text("externalUserName"), QString::number(account.integer64("externalUserId")),
                           account.text("externalCredential")});
        person->setMyOwnDialNumber(QString::number(account.integer64("pmi")));
    }
    auto* facade = pWqQorUIInterface();
    facade->slot_createEncrypteSDK();
    // Must come before the roles are asked for, because takeRoles adds them to the person that the
    // context holds as the user.
    wqcontext()->setMyself(person);
    facade->slot_userRoleByUid(person->getId());
    emit facade->sig_onMyinfoOK();
}

// Two objects are in play: the new person, which the signals carry, and the one the context may
// already hold. The latter is changed in place, so that everyone who shares it sees the new
// values. If there is none, the signals still go out.
void WqQorUserListProcess::takeOthersDetails(const WqUserPointer& person)
{
    if (const WqUserPointer known = wqcontext()->getPersonByID(person->getId())) {
        // Goes the other way from the lines below: the remark isn't among the details of the
        // reply, so the new person takes it from the known one.
        person->setRemarkName(known->getRemarkName());
        known->setUserName(person->getUserName());
        known->setEmail(person->getEmail());
        known->setPhoneNum(person->getPhoneNum());
        known->setName(person->getName());
        known->setHeadUrl(person->getHeadUrl());
        known->setDispUserName(person->getDispUserName());
        known->setLocalPath(person->getLocalPath());
        known->setDepartmentPath(person->getDepartmentPath());
        known->setDepartmentId(person->getDepartmentId());
        known->setDepartmentName(person->getDepartmentName());
    }
    emit wqcontext()->sig_onAddressBookChange(WqAddressBook(person));
    emit WqConnectManager::Instance()->sig_onUpdateFavorite(person);
    emit pWqQorUIInterface()->sig_onSearchUserInfoByID(*person);
}

// An empty list of roles counts as an error even if the reply succeeded. Roles of anyone but the
// current user are dropped without a message.
void WqQorUserListProcess::takeRoles(const Reply& reply)
{
    const QStringList roles = reply.result.list("data", [](const JsonReader& role) { return role.text("name"); });
    if (!reply.succeeded() || roles.isEmpty()) {
        sendRocketErrorOut("getUserRoleByID", reply.result);
    } else if (reply.request.text("userid") == wqcontext()->currentUserID()) {
        wqcontext()->getMySelfInfo()->setRoles(roles);
    }
}

/// An empty person means that nobody was found.
void WqQorUserListProcess::takeSearchedUser(const Reply& reply)
{
    // Taken from the request, so that the end of the search can be matched to its text even after
    // a failure.
    const QString keyword = reply.request.text("keyword");
    if (!reply.succeeded()) {
        failSearch(reply, keyword);
        endRequest(reply.tag(), false, reply.result);
        emit pWqQorUIInterface()->sig_onUserSearchEnded(keyword, false, {});
        return;
    }
    const JsonReader data = reply.data();
    WqPerson person;
    // A successful reply may still carry an error in its data. The person then stays empty, as
    // when nobody was found.
    if (!data.isEmpty() && data.text("error").isEmpty()) {
        person.setId(data.text("_id"));
        person.setName(data.text("nickname"));
        person.setUserName(data.text("username"));
        person.setHeadUrl(data.text("avatarUrl"));
        person.setDispUserName(data.text("dispUserName"));
        showPicture(person, true);
    }
    emit pWqQorUIInterface()->sig_onSearchUserInfo(person, reply.tag());
    endRequest(reply.tag(), true, reply.result);
    // The flag and the id together tell three outcomes apart: false is a failed search, true with
    // an id is a hit, and true with an empty id means nobody was found. It goes out last, when the
    // result is known and the request has ended.
    emit pWqQorUIInterface()->sig_onUserSearchEnded(keyword, true, person.getId());
}

// Reports the failure but doesn't end the request: takeSearchedUser does that afterwards.
void WqQorUserListProcess::failSearch(const Reply& reply, const QString& text)
{
    sendErrorOut(reply.result);
    emit pWqQorUIInterface()->sig_onSearchFailed(text);
}

void WqQorUserListProcess::getUserList() const
{
    const QString api = wqcontext()->server() + "/api/v1/";
    const QString answer =
        WqHttpClient::getByUID(api + "users.list", wqcontext()->currentUserID(), wqcontext()->token());
    qDebug() << "raw userlist:" << answer.size() << "characters";
    WqUserList users;
    WqJsonConvert::toWqUserList(answer, users);
    for (const WqPerson& user : qAsConst(users)) {
        // The name is encoded because it may hold signs with a meaning in an address: "a&b"
        // becomes "a%26b" and stays one value.
        qDebug() << api + "users.getAvatar?username=" + QString(QUrl::toPercentEncoding(user.getUserName()));
    }
}

void WqQorUserListProcess::rocket_updateAvatarHttp(const QString& pngPath)
{
    const QString answer = WqHttpClient::postFileByQt(wqcontext()->server() + "/api/v1/users.setAvatar", pngPath,
                                                      wqcontext()->currentUserID(), wqcontext()->token());
    // The picture counts as changed only if the answer says so; otherwise the user gets the
    // failure message.
    if (JsonReader::fromText(answer).flag("success")) {
        emit pWqQorUIInterface()->sig_onUpdateAvatar(pngPath);
    } else {
        emit pWqQorUIInterface()->sig_onCommonResult("local_10106_avatarUpdateFailed",
                                                     "the picture couldn't be changed");
    }
}

// Builds the message but doesn't send it. If the file can't be opened, the object is empty, which
// the caller has to check before sending.
QJsonObject WqQorUserListProcess::rocket_updateAvatarWebsocket(const QString& pngPath) const
{
    QFile file(pngPath);
    if (!file.open(QIODevice::ReadOnly)) {
        qDebug() << "openfailed:" << file.errorString();
        return {};
    }
    const QString method = "setAvatarFromService";
    // The whole file goes into the text, which grows by a third: 3000 bytes become 4000
    // characters, after a prefix of 22.
    const QString uri = "data:image/png;base64," + QString(file.readAll().toBase64());
    // The first argument joins method and user id, so two changes by the same user carry the same
    // one.
    return commonToRocketJson(method + '_' + wqcontext()->currentUserID(), method, {uri, "image/png", "upload"});
}
