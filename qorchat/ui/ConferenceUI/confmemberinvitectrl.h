#pragma once

#include "dataDef/wqconference.h"

#include <QObject>
#include <QPointer>

class ConfMemberInvite;

/// One invitation during a meeting: it fills the dialog with who takes part, shows it, and sends what the user has
/// chosen. The dialog closes with the call, and goes with this object at the latest. For the GUI thread.
class ConfMemberInviteCtrl : public QObject
{
    Q_OBJECT

public:
    explicit ConfMemberInviteCtrl(QObject* parent = nullptr);
    ~ConfMemberInviteCtrl() override;

    void setPInviteDlg(ConfMemberInvite* dialog);
    /// Gives the keys back to the dialog, if it is shown already.
    void goOn();
    /// Those who are invited or connected: each once, by id, under the name that the user has given him.
    static WqUserList mergeParticipants(const WqUserList& participants, const WqUserList& endpoints);

public slots:
    /// Asks for the current conference's details; the main panel hands them on to slot_invitePeople().
    void slot_shartInvite();
    /// Shows the dialog as it is.
    void slot_startMtgSdkInvite();
    void slot_invitePeople(const WqConference& info);

    // Not used by the client itself.
    /// Stores the participants in the current conference, as the directory knows them.
    static void slot_onConferenceInvitationPolicyChange(const WqConference& info);

private:
    void onRequestEnded(const QString& command);

    QPointer<ConfMemberInvite> m_pInviteDlg;
    bool m_waitsForDetails = false;
};
