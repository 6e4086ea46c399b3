#pragma once

#include "dataDef/wqconference.h"
#include "dataDef/wqconferenceroom.h"

#include <optional>
#include <QWidget>

class QAbstractButton;
class QCheckBox;
class QComboBox;
class QLineEdit;

/// Why the scheduling form can't be sent, and the part where that is to be mended. Without one it can.
struct Complaint
{
    QString text;
    QWidget* part = nullptr;
};

/// The scheduling form's number, passcode, invite mode and advanced options, with the rules between them: under the
/// room's own number the room decides them, a watermark needs a conference without guests, and a webinar needs guests
/// and goes with no other option.
class ConferenceOptions : public QWidget
{
    Q_OBJECT

public:
    /// The places stand first among the advanced options.
    explicit ConferenceOptions(QWidget* places, QWidget* parent = nullptr);

    /// From a conference that is edited, or else from a template, which gives neither stream nor webinar.
    void fill(const WqConference& conference, bool isEdited);
    /// What the room offers. Under its own number a change of rooms changes the passcode too.
    void followRoom(const WqConferenceRoom& room);
    /// The details of a room that was chosen; with takesDefaults its settings replace what the user hasn't set.
    void setRoom(const WqConferenceRoom& room, bool takesDefaults);
    /// The user can still look at everything.
    void setReadOnly();
    /// It is a template that is edited.
    void setIsTemplate(bool isTemplate) { m_isTemplate = isTemplate; }
    void unfold();
    /// The hidden capacity row keeps up with them. What is sent is the room's limit.
    void setInviteeCount(int count);

    Complaint complaint() const;
    void write(WqConference& conference) const;

signals:
    void sig_generatesNumber(bool generates);
    /// The user has brought this part into being, perhaps out of sight.
    void sig_unfolded(QWidget* part);

private slots:
    void slot_autoGenerateCbxClicked(bool generates);
    /// The room's, unless guests may dial in.
    void slot_setWaterMarkValue();
    void slot_setWaterMarkAbility();
    /// On false the box is unchecked as well as disabled.
    void slot_setEnableInterpretationWgt(bool enabled);
    void slot_setEnableInterpretationAbility(bool enabled);
    void slot_setWebinarUnChecked(bool otherIsChecked);
    void slot_checkEnableWebinar(bool isWebinar);
    void slot_personNumCmbSelect();

private:
    QString inviteMode() const;
    bool hasGuests() const;
    void setInviteMode(const QString& mode);
    /// Only the user's own click brings it into sight.
    void unfoldBy(QAbstractButton* box, QWidget* part);
    QWidget* makeCapacity();
    QWidget* makePasscode();
    QWidget* makeAdvanced();
    void initConnections();
    QList<QCheckBox*> besideWebinar() const;
    void setPasscode(const QString& passcode);
    /// The room's, unless the number is generated and the user has typed one.
    void choosePasscode();
    void takeRoomSettings();
    void keepRoomNumber();
    /// Unchecks what the number, the invite mode and the room don't allow.
    void dropForbidden();
    void updateStates();

    QWidget* const m_places;
    QCheckBox* const m_generates;
    QCheckBox* const m_hasPasscode;
    QLineEdit* const m_passcode;
    QComboBox* const m_inviteMode;
    QAbstractButton* const m_advanced;
    QComboBox* const m_capacity;
    QCheckBox* const m_notifies;
    QComboBox* const m_notifyType;
    QCheckBox* const m_waitingRoom;
    QCheckBox* const m_joinBeforeHost;
    QCheckBox* const m_watermark;
    QCheckBox* const m_interpretation;
    QCheckBox* const m_stream;
    QLineEdit* const m_streamUrl;
    QLineEdit* const m_streamKey;
    QLineEdit* const m_pageUrl;
    QCheckBox* const m_webinar;
    QWidget* m_liveRow = nullptr;
    QWidget* m_webinarRow = nullptr;

    WqConferenceRoom selectedRoom;
    QString m_defaultsOf;     ///< The room whose settings the form has taken.
    QString m_chosenPasscode; ///< What stands in the field unless the user has changed it.
    QString m_typedPasscode;
    QSet<const QWidget*> m_setByUser; ///< What stays when he chooses another room.
    std::optional<WqConference> m_edited;
    int m_inviteeCount = 0;
    bool m_isReadOnly = false;
    bool m_isTemplate = false;
};
