#pragma once

#include "business/wqqorprocess.h"

#include <QObject>

/// Chat groups and their classifications.
///
/// An operation with the name of a request prepares its reply; the facade sends the request itself afterwards.
class WqQorChannelProcess : public QObject, public WqQorProcess
{
    Q_OBJECT

public:
    explicit WqQorChannelProcess(QObject* parent = nullptr);

    QString sign() override { return "WqQorChannel"; }

    // One group.
    void groupLeave_WS(const QString& groupId);
    void groupCreatePrivate_WS(const QString& name, const QStringList& members, const QString& setId);
    void groupDel_WS(const QString& groupId);
    void changeChannelName(const QString& groupId, const QString& name);
    void changeEncrypted(const QString& groupId, bool encrypted);
    void groupUpdtateAnnonce(const QString& groupId, const QString& announcement);
    void inviteOther_WS(const QString& groupId, const QStringList& members);
    void kickPersons_WS(const QString& groupId, const QStringList& members);
    void groupQuivvelSetEnrollmentType(const QString& groupId, const QString& type);
    void groupGetOwner_WS(const QString& groupId);
    void groupChangeOwner(const QString& groupId, const QString& currentOwner, const QString& newOwner);
    void groupGetdetails_ws(const QString& groupId);
    void group_getuserOfroom(const QString& groupId);

    // The user's groups and their classifications.
    void set_list();
    void contactGroup_list();
    void set_add(const QString& name);
    void set_del(const QString& setId);
    void set_reName(const QString& setId, const QString& name);
    void set_changeOrder(const QString& setId, int order);
    void set_groupMove(const QString& groupId, const QString& setId);

signals:
    /// The classifications are there: the groups can be asked for.
    void sig_onGetClassfication();
};
