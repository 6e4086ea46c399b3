#pragma once

#include "dataDef/wqconferenceroom.h"
#include "ui/ScheduleUI/detailview.h"

#include <functional>
#include <QUuid>

class QCheckBox;
class QComboBox;
class QStackedWidget;

/// A meeting room, which its owner edits in place. Each change goes out with the whole room, so one waits for the
/// answer to the one before; it becomes part of the room only when the service has taken it.
class RoomView : public DetailView
{
    Q_DECLARE_TR_FUNCTIONS(PageConference)

public:
    RoomView();

    void showRoom(const WqConferenceRoom& room);
    WqConferenceRoom room() const { return m_curConfRoom; }

protected:
    /// The application's, while the passcode is edited: leaving its fields ends that.
    bool eventFilter(QObject* watched, QEvent* event) override;

private:
    using Change = std::function<void(WqConferenceRoom&)>;
    struct Edit
    {
        WqConferenceRoom room;
        Change change;
    };

    QWidget* makePasscode();
    QWidget* makeMembers();
    QWidget* makeOptions();
    /// The room with the changes that are under way.
    void showSettings();
    void showOptions(const WqConferenceRoom& room, bool isOwner);

    void edit(const WqConferenceRoom& room, const Change& change);
    void sendFirstEdit();
    void endEdit(bool isTaken);

    /// A room that lets guests dial in, mode 0, loses its watermark.
    void slot_changeConfRoomInvtMode(int mode);
    void slot_confRoomAddMember();
    void slot_confRoomDelMember();
    void slot_confRoomDelMemberAccept(const WqConferenceRoom& asked, const QStringList& ids);
    void slot_editPasscode();
    void slot_pwdSetCbxClicked(bool checked);
    /// False, with a tip, when it is too short.
    bool slot_confRoomPasswordSet();
    bool isEditingPasscode() const;
    void endPasscodeEditing();

    WqConferenceRoom m_curConfRoom;
    QList<Edit> m_edits; ///< The first is with the service.
    const QUuid m_requestId = QUuid::createUuid();

    QLabel* const m_number;
    QCheckBox* const m_generatesNumber;
    QStackedWidget* const m_passcodePages;
    QCheckBox* const m_hasPasscode;
    QLineEdit* const m_passcode;
    QAbstractButton* const m_showPasscode;
    QLabel* const m_passcodeStatus;
    QAbstractButton* const m_editPasscode;
    QComboBox* const m_inviteMode; ///< Its row stays hidden.
    QLabel* const m_capacity;
    QAbstractButton* const m_addMember;
    QAbstractButton* const m_removeMember;
    QLabel* const m_webinarLimit;
    QWidget* m_membersBlock = nullptr;
    QWidget* m_optionsBlock = nullptr;
    QList<QCheckBox*> m_options; ///< In the order of their table.
};
