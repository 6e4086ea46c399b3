#pragma once

#include "business/wqqorprocess.h"
#include "dataDef/wqperson.h"

#include <QObject>

class JsonReader;
struct Reply;

/// People: the user's own record, single users, friends, the address book and the enterprise's directory.
///
/// An operation with the name of a request prepares its reply; the facade sends the request itself afterwards.
class WqQorUserListProcess : public QObject, public WqQorProcess
{
    Q_OBJECT

public:
    explicit WqQorUserListProcess(QObject* parent = nullptr);

    QString sign() override { return "userlistProcess"; }

    // Single users.
    void myselfInfo_WS();
    void user_getUserInfoByID_WS(const QString& command, const QString& userId);
    void user_getUserRoleByID_WS(const QString& command, const QString& userId);
    void user_UserInfoAddFriends_WS(const QString& keyword);

    // Friends and friend requests.
    void user_addFriends(const QString& userId, const QString& requestDetail, const QString& setId);
    void user_getAddMeList();
    void user_answerAddMe(const QString& applyUserId, const QString& status);
    void user_delFriends(const QString& friendId);
    void user_delRequest(const QString& applicationId);
    void user_setFriendsNote(const QString& friendId, const QString& remarkName);

    // The address book and its classifications.
    void addressClassfication_list(const QString& command);
    void addressBookList(const QString& command);
    void addressClassfication_add(const QString& name);
    void addressClassfication_updateName(const QString& setId, const QString& name);
    void addressClassfication_del(const QString& setId);
    void addressClassfication_order(const QString& setId, int order);
    void addressClassfication_move(const QString& friendId, const QString& setId);

    // The enterprise's directory and favourites.
    void getCompanyInfo();
    void getDepartment(const QString& departmentId);
    void getDepartmentBulk(const QStringList& departmentIds);
    void addFavorite(const QString& otherId, const QString& setId);
    void delFavorite(const QString& otherId);
    void searchDepartment(const QString& text);
    void getOperationdata(const QString& type, const QString& userId, qint64 timestamp);

    // The user's own account at the chat server. The first waits for the answer.
    void rocket_updateAvatarHttp(const QString& pngPath);
    /// The call to send; empty when the file can't be read.
    QJsonObject rocket_updateAvatarWebsocket(const QString& pngPath) const;

signals:
    /// The classifications are there: the address book can be asked for.
    void sig_onGetClassfication();

private:
    using Take = void (WqQorUserListProcess::*)(const Reply& reply);

    /// The reply to the command goes to the function.
    void expect(const QString& command, Take take);
    /// A refusal is told to the user instead.
    void expectGood(const QString& command, Take take);
    void sendErrorOut(const Reply& reply);

    void takeDetails(const Reply& reply);
    void takeOwnDetails(const WqUserPointer& person, const JsonReader& services);
    void takeOthersDetails(const WqUserPointer& person);
    void takeRoles(const Reply& reply);
    void takeSearchedUser(const Reply& reply);

    void takeCompany(const Reply& reply);
    void takeDepartment(const Reply& reply);
    void takeDepartmentTime(const Reply& reply);
    void takeNewFavorite(const Reply& reply);
    void takeLostFavorite(const Reply& reply);
    void takeDirectorySearch(const Reply& reply);
    void takeOperations(const Reply& reply);

    void setDepartment(WqPerson& person, const JsonReader& department) const;
    /// Sees to it that the entry's picture is there; one that is there stays, unless it is to be fetched again.
    void showPicture(WqAddressBook& entry, bool fetch) const;
};
