#pragma once

#include "dataDef/wqconference.h"
#include "dataDef/wqconferenceroom.h"

#include <optional>
#include <QWidget>

class QAbstractButton;
class QCheckBox;
class QComboBox;
class QLineEdit;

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
    /// The details of a room that was chosen; with takesDefaults its settings replace the form's.
    void setRoom(const WqConferenceRoom& room, bool takesDefaults);
    /// The user can still look at everything.
    void setReadOnly();
    void unfold();

    /// Empty when the options can be sent.
    QString complaint() const;
    void write(WqConference& conference) const;

signals:
    void sig_generatesNumber(bool generates);
    /// The user has brought this part into being, perhaps out of sight.
    void sig_unfolded(QWidget* part);

private:
    QWidget* makePasscode();
    QWidget* makeAdvanced();
    void initConnections();
    QList<QCheckBox*> besideWebinar() const;
    void setPasscode(const QString& passcode);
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
    QString m_defaultsOf; ///< The room whose settings the form has taken.
    std::optional<WqConference> m_edited;
    bool m_isReadOnly = false;
};
