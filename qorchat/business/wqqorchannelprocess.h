#pragma once

#include "business/directoryprocess.h"
#include "dataDef/wqgroup.h"

#include <QDeadlineTimer>
#include <QObject>

/// Chat groups and their classifications. The facade sends the requests; replies bring theirs with them.
class WqQorChannelProcess : public QObject, public DirectoryProcess
{
    Q_OBJECT

public:
    explicit WqQorChannelProcess(QObject* parent = nullptr);

    QString sign() override { return "WqQorChannel"; }

    /// Whole calls of the chat server, for whoever sends them himself.
    static QJsonObject createChannel(const QString& name, const QStringList& members);

    /// The user is leaving it, or stays after all.
    void markRoomToDelete(const QString& groupId, bool toDelete);
    /// True once in ten seconds for each record of a group, and after a refusal.
    bool mayAskDetails(const QString& groupId);
    /// Whatever was fetched before may be outdated.
    void markAllChanged();
    /// Fills in the groups from a list of their rooms.
    void takeRooms(const Reply& reply);

    // Not used by the client itself.
    static QJsonObject updateChannelInfo(const QString& roomId, const QString& setting, const QString& value);
    /// Whether the context holds the group, and the user isn't leaving it.
    bool canGetDetail(const QString& groupId) const;

signals:
    /// The classifications are there: the groups can be asked for.
    void sig_onGetClassfication();

private:
    using Take = void (WqQorChannelProcess::*)(const Reply& reply);

    /// What a method's answer holds besides its "SUCCESS" when it was done.
    enum class Proof { None, Data, DataResult };
    /// For a method of the chat server. A refusal is told to the user instead.
    void expectMethod(const QString& command, const char* method, Proof proof, Take take);

    /// The group that the request named; null when the context doesn't hold it.
    WqGroupPtr groupOf(const Reply& reply) const;

    void expectChanges();
    void takeCreated(const Reply& reply);
    void takeLeft(const Reply& reply);
    void takeDeleted(const Reply& reply);
    void takeName(const Reply& reply);
    void takeEncrypted(const Reply& reply);
    void takeAnnouncement(const Reply& reply);
    void takeInvited(const Reply& reply);
    void takeKicked(const Reply& reply);
    void takeEnrollmentType(const Reply& reply);
    void takeNewOwner(const Reply& reply);

    void expectDetails();
    /// After a refusal, a few times. Whether it wasn't the first one in a row.
    bool askAgainLater(const QString& groupId);
    void takeRoles(const Reply& reply);
    void handleReturn_groupGetDetails(const Reply& reply);
    void handleRturn_getUserofRoom(const Reply& reply);
    WqUserPointer memberOf(const JsonReader& json) const;
    /// What the service's form of a room says about a group.
    static void takeRoom(WqGroup& group, const JsonReader& room, const QStringList& ownerIds);

    void expectSets();
    void handleReturn_setlist(const Reply& reply);
    void handleReturn_contackGroupList(const Reply& reply);
    WqGroupPtr contactGroupOf(const JsonReader& json) const;
    void groupBookListOut();

    /// The last request for a group's details.
    struct Asked
    {
        QWeakPointer<WqGroup> record;
        QDeadlineTimer pause;
        int refusals = 0;       ///< since the members have come
        bool isWaiting = false; ///< to ask again
    };

    static const Wiring WIRING;

    QMap<QString, Asked> m_askedDetails;
};
