#pragma once

#include "business/directoryprocess.h"
#include "dataDef/wqperson.h"

#include <QObject>

/// People: the user's own record, single users, friends, the user's contacts and the enterprise's directory.
/// The facade sends the requests.
class WqQorUserListProcess : public QObject, public DirectoryProcess
{
    Q_OBJECT

public:
    using Callback = std::function<void(QString, bool, QString)>;

    explicit WqQorUserListProcess(QObject* parent = nullptr);

    QString sign() override { return "userlistProcess"; }

    // Not used by the client itself.
    /// It is kept, but never called: results leave as signals of the facade.
    void setCallback(const Callback& callback) { m_callback = callback; }
    /// Logs where the users' pictures are. Waits for the answer.
    void getUserList() const;
    /// Always fails, and sends nothing: the request would carry the current password in the clear.
    bool user_changeMyPassword(const QString&, const QString& /*newPassword*/) const { return false; }
    /// Waits for the answer.
    void rocket_updateAvatarHttp(const QString& pngPath);
    /// The call to send; empty when the file can't be read.
    QJsonObject rocket_updateAvatarWebsocket(const QString& pngPath) const;

public slots:
    /// A picture's download has ended.
    void slot_onDownLoadFinished(bool ok, const QString& path);

signals:
    void sig_onCommonResult(const QString& status, const QString& msg);
    void sig_onReqFriends(const WqAddressBookOutMap& list);
    /// The classifications are there: the address book can be asked for.
    void sig_onGetClassfication();

    // Not emitted by the client itself.
    void sig_onAvatarOk();
    void sig_onAddressAllUser(WqAddressBookOutMap map);
    void sig_getcryptoInfoOk(const QString& info);

private:
    using Take = void (WqQorUserListProcess::*)(const Reply& reply);

    /// The reply to the command goes to the function. A refusal is told to the user instead.
    void expectGood(const QString& command, Take take);

    void takeDetails(const Reply& reply);
    void refuseDetails(const Reply& reply);
    void takeOwnDetails(const WqUserPointer& person, const JsonReader& services);
    void takeOthersDetails(const WqUserPointer& person);
    void takeRoles(const Reply& reply);
    void takeSearchedUser(const Reply& reply);
    /// Whoever searched for the text hears it, and the user why.
    void failSearch(const Reply& reply, const QString& text);

    void expectFriends();
    void handleReturn_addFriends(const Reply& reply);
    void handleReturn_addMeList(const Reply& reply);
    void handleReturn_answerAddMe(const Reply& reply);
    void handleReturn_delFriends(const Reply& reply);
    void handleReturn_delRequest(const Reply& reply);
    void handleReturn_friendNote(const Reply& reply);
    void takeRemark(const QString& id, const QString& remark, QString pinyin);
    /// The other side of a friend request.
    WqUserPointer partnerOf(const JsonReader& request, const char* idName) const;

    void expectContacts();
    void handleReturn_addressSetList(const Reply& reply);
    void handleReturn_addressBookList(const Reply& reply);
    WqUserPointer contactOf(const JsonReader& json) const;
    void addressBookOut();
    void tellChanges(const QMap<QString, WqUserPointer>& before);

    void expectDirectory();
    void takeCompany(const Reply& reply);
    void takeDepartment(const Reply& reply);
    void takeDepartmentTime(const Reply& reply);
    void takeNewFavorite(const Reply& reply);
    void takeLostFavorite(const Reply& reply);
    void takeDirectorySearch(const Reply& reply);
    void takeOperations(const Reply& reply);

    void setDepartment(WqPerson& person, const JsonReader& department) const;

    static const Wiring WIRING;

    Callback m_callback;
};
