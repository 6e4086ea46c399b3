#pragma once

#include "dataDef/wqconferenceroom.h"
#include "dataDef/wqgroup.h"

#include <functional>
#include <QObject>

class OwnRequest;
class QLineEdit;
class SelectPersonWgt;

/// What the user does to the group that a page shows: each action asks him what it must, and sends one request for that
/// group. The question whether to dismiss or quit it counts only while it is shown. Without a group nothing happens,
/// and without a connection a toast says so.
class GroupActions : public QObject
{
    Q_OBJECT

public:
    explicit GroupActions(QObject* parent = nullptr);

    void setGroup(const WqGroupPtr& group) { m_group = group; }
    WqGroupPtr group() const { return m_group; }
    bool isShown(const QString& groupId) const { return m_group && m_group->getId() == groupId; }
    bool isOwner() const;
    /// Whether the group lets only its owner invite.
    bool isInviteByOwner() const;

    /// Sends what was typed, unless it is blank or the group's name already: then the result is false. The editor is
    /// read-only until the service has answered; its owner opens it again after a refusal.
    bool rename(QLineEdit* editor);
    /// Whether the group has the name that the editor has sent.
    bool isRenamed(const QLineEdit* editor) const;
    /// Only the owner can change it.
    void editNotice();
    // False when nothing was sent.
    bool setInviteWay(bool byOwner);
    bool setEncrypted(bool encrypted);
    void addMembers();
    void removeMembers();
    void transfer();
    void dismiss();
    void quit();
    void scheduleConference();

signals:
    /// The name was refused, or didn't arrive.
    void sig_notRenamed();

private:
    /// False when the user may no longer ask for it.
    using Request = std::function<bool(const WqGroup& group, const QStringList& userIds, unsigned int tag)>;

    bool isReady() const;
    /// The picker is set up, but not shown. It stays open until the service has taken the choice.
    void pick(SelectPersonWgt* picker, const QString& title, const Request& request);
    void pickAmongMembers(bool single, const QString& title, const Request& request);
    void confirm(const QString& title, const QString& text, const std::function<void(const QString& groupId)>& request);
    void slot_onConfRoomAvaliableForGroupCreate(const WqConferenceRoomList& list);

    OwnRequest* const m_renaming;
    WqGroupPtr m_group;
    inline static QString schedulingFor; ///< The group for which the free rooms were asked last, on whatever page.
};
