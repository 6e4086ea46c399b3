#include "ui/ScheduleUI/roomview.h"

#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "confsdk_names.h"
#include "dataDef/conferencevalues.h"
#include "logic/wqconfctrl.h"
#include "provisioning/advancedoptionsworker.h"
#include "ui/CommonUI/form.h"
#include "ui/CommonUI/wqdialogmanager.h"
#include "ui/CustomUI/wqinputlineedit.h"
#include "ui/CustomUI/wqmsgtip.h"
#include "ui/ScheduleUI/preconditions.h"
#include "ui/SelectPersonUI/personpicker.h"
#include "ui/SelectPersonUI/selectpersonwgt.h"

#include <QCheckBox>
#include <QComboBox>
#include <QLabel>
#include <QMouseEvent>
#include <QRegularExpressionValidator>
#include <QStackedWidget>

namespace CONF = QORCLOUD::CONF;

namespace {

using Room = WqConferenceRoom;

constexpr int SHORTEST_PASSCODE = 4;
enum PasscodePage { Editing, Status };

struct Option
{
    const char* group; ///< Null continues the one before.
    const char* name;
    const char* key; ///< In the tenant's options.
    const char* text;
    bool (Room::*get)() const;
    std::function<void(Room&, bool)> set;
};

const QVector<Option> OPTIONS{
    {QT_TRANSLATE_NOOP("PageConference", "Conference Settings"), "waitingRoomCbx", "waitingRoom",
     QT_TRANSLATE_NOOP("PageConference", "Waiting room"), &Room::getWaitingRoom, &Room::setWaitingRoom},
    {nullptr, "joinBeforeHostCbx", "joinBeforeHost", QT_TRANSLATE_NOOP("PageConference", "Join before the host"),
     &Room::getJoinBeforeHost, &Room::setJoinBeforeHost},
    {nullptr, "captionsCbx", "closedCaption", QT_TRANSLATE_NOOP("PageConference", "Caption"), &Room::getClosedCaption,
     &Room::setClosedCaption},
    {nullptr, "breakoutRoomCbx", "breakoutRoom", QT_TRANSLATE_NOOP("PageConference", "Breakout room"),
     &Room::getBreakoutRoom, &Room::setBreakoutRoom},
    {nullptr, "watermarkCbx", "watermark", QT_TRANSLATE_NOOP("PageConference", "Water mark"), &Room::getWatermark,
     &Room::setWatermark},
    {nullptr, "allowInterpretationCbx", "allowInterpretation",
     QT_TRANSLATE_NOOP("PageConference", "Allow simultaneous interpreting"), &Room::getAllowInterpretation,
     &Room::setAllowInterpretation},
    {QT_TRANSLATE_NOOP("PageConference", "Chat"), "chatCbx", "chat",
     QT_TRANSLATE_NOOP("PageConference", "Chat in the conference"), &Room::getChat, &Room::setChat},
    {nullptr, "fileTransferCbx", "fileTransfer", QT_TRANSLATE_NOOP("PageConference", "File transfer"),
     &Room::getFileTransfer, &Room::setFileTransfer},
    {QT_TRANSLATE_NOOP("PageConference", "Recording"), "localRecordingCbx", "localRecording",
     QT_TRANSLATE_NOOP("PageConference", "Local recording"), &Room::getLocalRecording, &Room::setLocalRecording},
    {nullptr, "cloudRecordingCbx", "cloudRecording", QT_TRANSLATE_NOOP("PageConference", "Cloud  recording"),
     &Room::getCloudRecording, &Room::setCloudRecording},
    {QT_TRANSLATE_NOOP("PageConference", "Live"), "allowStreamCbx", "allowStream",
     QT_TRANSLATE_NOOP("PageConference", "Allow live streaming"), &Room::getAllowStream, &Room::setAllowStream},
    {QT_TRANSLATE_NOOP("PageConference", "Webinar"), "allowWebinarCbx", "allowWebinar",
     QT_TRANSLATE_NOOP("PageConference", "Allow webinar"), &Room::getAllowWebinar, &Room::setAllowWebinar},
};

/// The service may name them by their records alone.
QStringList grantedIn(const Room& room)
{
    QStringList ids = room.getUserIds();
    if (ids.isEmpty()) {
        for (const WqPerson& member : room.getUserInfos()) {
            ids.append(member.getId());
        }
    }
    return ids;
}

QStringList idsOf(const QList<WqAddressBookPtr>& entries)
{
    QStringList ids;
    for (const WqAddressBookPtr& entry : entries) {
        ids.append(entry->getId());
    }
    return ids;
}

} // namespace

RoomView::RoomView()
    : DetailView("confRoomPage", "searchConfLet_3", "wgtParticipantList_3")
    , m_number(Form::named<QLabel>("confRoomNumberTextLbl"))
    , m_generatesNumber(Form::text<QCheckBox>("autoGenConfNumCbx", tr("Automatic number generation")))
    , m_passcodePages(Form::named<QStackedWidget>("pwdSwgt"))
    , m_hasPasscode(Form::text<QCheckBox>("pwdSetCbx", tr("Password settings")))
    , m_passcode(Form::named<WqInputLineEdit>("pwdSetLet"))
    , m_showPasscode(iconButton("pwdShow", ":/Icon/QrcFile/Icon/icon_meeting_pwdeyeclose.svg", tr("Show")))
    , m_passcodeStatus(Form::named<QLabel>("rPasscodeStatus"))
    , m_editPasscode(iconButton("editPasscodeBtn", ":/Icon/QrcFile/Icon/icon_basic_edit.svg", tr("Edit")))
    , m_inviteMode(Form::choice("invitaionComboBox", {QObject::tr("allow guest dial-in"), QObject::tr("owner invite"),
                                                      QObject::tr("participant invite")}))
    , m_capacity(Form::named<QLabel>("participantLimitTextLbl"))
    , m_addMember(iconButton("addMemberBtn_3", ":/DStyle/QrcFile/DStyle/button_add_12px.svg", tr("Add Grant")))
    , m_removeMember(iconButton("delMemberBtn_3", ":/DStyle/QrcFile/DStyle/button_reduce_12px.svg", tr("Delete Grant")))
    , m_webinarLimit(Form::named<QLabel>("webinarLimitVLbl"))
{
    m_generatesNumber->setFixedHeight(ROW_HEIGHT);
    QWidget* invitation = row(tr("Mode"), m_inviteMode);
    invitation->hide();
    setRows({row(QObject::tr("Number"), copyable(m_number, "cpRoomNumBtn")), row({}, m_generatesNumber), makePasscode(),
             invitation, row(tr("Capacity"), m_capacity), makeMembers(), makeOptions()});

    connect(m_inviteMode, qOverload<int>(&QComboBox::activated), this, &RoomView::slot_changeConfRoomInvtMode);
    m_inviteMode->setFocusPolicy(Qt::TabFocus); // After a click, the next word that is typed would choose.
    connect(m_generatesNumber, &QCheckBox::clicked, this,
            [this](bool generates) { edit(m_curConfRoom, [generates](Room& room) { room.setUsePmi(!generates); }); });
    const WqConfCtrl* meetings = WqConfCtrl::Instance();
    connect(meetings, &WqConfCtrl::sig_onConfRoomupdate, this, [this] { endEdit(true); });
    connect(meetings, &WqConfCtrl::sig_onConfRoomupdateFailed, this, [this] { endEdit(false); });
    connect(meetings, &WqConfCtrl::sig_onAdvanceOptionsOk, this, &RoomView::showSettings);
}

QWidget* RoomView::makePasscode()
{
    m_hasPasscode->setMinimumWidth(qMax(CAPTION_WIDTH, m_hasPasscode->sizeHint().width()));
    m_passcode->setFixedSize(184, ROW_HEIGHT);
    m_passcode->setEchoMode(QLineEdit::Password);
    m_passcode->setPlaceholderText(tr("Please input 4~6 digits"));
    m_passcode->setValidator(new QRegularExpressionValidator(QRegularExpression("[0-9]{0,6}"), this));
    QIcon eye = m_showPasscode->icon();
    eye.addFile(":/Icon/QrcFile/Icon/icon_meeting_pwdeye.svg", {}, QIcon::Normal, QIcon::On);
    m_showPasscode->setIcon(eye);
    m_showPasscode->setCheckable(true);
    m_passcodePages->addWidget(Form::row({m_hasPasscode, m_passcode, m_showPasscode, nullptr}));
    m_passcodePages->addWidget(row(tr("Password settings"), Form::row({m_passcodeStatus, m_editPasscode, nullptr}, 4)));
    m_passcodePages->setCurrentIndex(Status);
    m_passcodePages->setFixedHeight(ROW_HEIGHT);

    connect(m_editPasscode, &QAbstractButton::clicked, this, &RoomView::slot_editPasscode);
    connect(m_hasPasscode, &QCheckBox::clicked, this, &RoomView::slot_pwdSetCbxClicked);
    connect(m_passcode, &QLineEdit::returnPressed, this, &RoomView::slot_confRoomPasswordSet);
    connect(m_showPasscode, &QAbstractButton::toggled, this,
            [this](bool shows) { m_passcode->setEchoMode(shows ? QLineEdit::Normal : QLineEdit::Password); });
    for (QWidget* field : QList<QWidget*>{m_passcode, m_showPasscode}) {
        field->setEnabled(false);
        connect(m_hasPasscode, &QCheckBox::toggled, field, &QWidget::setEnabled);
    }
    return m_passcodePages;
}

QWidget* RoomView::makeMembers()
{
    connect(m_addMember, &QAbstractButton::clicked, this, &RoomView::slot_confRoomAddMember);
    connect(m_removeMember, &QAbstractButton::clicked, this, &RoomView::slot_confRoomDelMember);
    return m_membersBlock = membersBlock(tr("Grant"), {m_addMember, m_removeMember});
}

QWidget* RoomView::makeOptions()
{
    QList<QWidget*> groups;
    QWidget* boxes = nullptr;
    for (const Option& option : OPTIONS) {
        if (option.group) {
            boxes = Form::column({}, 0);
            groups.append(block(tr(option.group), boxes));
        }
        auto* box = Form::text<QCheckBox>(option.name, tr(option.text));
        box->setFixedHeight(ROW_HEIGHT);
        boxes->layout()->addWidget(box);
        m_options.append(box);
        connect(box, &QCheckBox::clicked, this, [this, set = option.set](bool isOn) {
            edit(m_curConfRoom, [set, isOn](Room& room) { set(room, isOn); });
        });
    }
    boxes->layout()->addWidget(m_webinarLimit);
    return m_optionsBlock = advancedOptions("confRoomOptHeadWgt", Form::column(groups, 4));
}

void RoomView::showRoom(const WqConferenceRoom& room)
{
    if (room.getRoomId() != m_curConfRoom.getRoomId()) {
        endPasscodeEditing();
    }
    m_curConfRoom = room;
    beginShowing(room.getRoomId());
    const bool isOwner = room.getOwnerId() == appContext()->currentUserID();
    m_number->setText(room.getRoomNumber());
    m_capacity->setText(tr("%1 peoples").arg(room.getParticipantLimit()));
    showMembers(room.getUserInfos(), room.getOwnerId());
    m_membersBlock->setVisible(isOwner);
    m_addMember->setVisible(members().size() < 2);
    m_removeMember->setEnabled(members().size() > 1);
    showSettings();
}

void RoomView::showSettings()
{
    Room room = m_curConfRoom;
    for (const Edit& pending : std::as_const(m_edits)) {
        if (pending.room.getRoomId() == room.getRoomId()) {
            pending.change(room);
        }
    }
    const bool isOwner = room.getOwnerId() == appContext()->currentUserID();
    m_generatesNumber->setChecked(!room.getUsePmi());
    m_generatesNumber->setEnabled(isOwner && room.getEditableUsePmi());
    m_passcodeStatus->setText(setOrNot(!room.getPasscode().isEmpty()));
    m_editPasscode->setVisible(isOwner);
    m_inviteMode->setCurrentIndex(room.getInviteMode().toInt());
    m_inviteMode->setEnabled(isOwner && !room.getUsePmi());
    showOptions(room, isOwner);
}

void RoomView::showOptions(const WqConferenceRoom& room, bool isOwner)
{
    const AdvancedOptionsWorker offered = appContext()->getOptWorker();
    for (int i = 0; i < OPTIONS.size(); ++i) {
        const int editable = offered.getConfRoomEditable(OPTIONS[i].key);
        const bool isPossible =
            OPTIONS[i].get != &Room::getWatermark || InviteMode::allowsWatermark(room.getInviteMode());
        m_options[i]->setChecked((room.*OPTIONS[i].get)());
        m_options[i]->setEnabled(isOwner && editable > 0 && isPossible);
        m_options[i]->setVisible(editable >= 0);
        QWidget* group = m_options[i]->parentWidget()->parentWidget();
        if (OPTIONS[i].group || editable >= 0) {
            group->setVisible(editable >= 0);
        }
    }
    m_webinarLimit->setText(tr("Webinar limit") + ": " + QString::number(room.getWebinarLimit()));
    m_webinarLimit->setVisible(offered.getConfRoomEditable("webinarLimit") >= 0 && room.getWebinarLimit() >= 0);
    m_webinarLimit->setEnabled(m_options.last()->isEnabled());
    m_optionsBlock->setVisible(!offered.getConfRoomOpts().isEmpty());
}

void RoomView::edit(const WqConferenceRoom& room, const Change& change)
{
    if (checkConnected()) {
        m_edits.append({room, change});
        if (m_edits.size() == 1) {
            sendFirstEdit();
        }
    }
    showSettings();
}

void RoomView::sendFirstEdit()
{
    Edit& next = m_edits.first();
    if (next.room.getRoomId() == m_curConfRoom.getRoomId()) {
        next.room = m_curConfRoom;
    }
    next.change(next.room);
    appContext()->enqueueRequest(CONF::ROOMUPDATE, m_requestId);
    emit WqConfCtrl::Instance()->sig_confRoomupdate(next.room);
}

void RoomView::endEdit(bool isTaken)
{
    if (appContext()->dequeueRequest(CONF::ROOMUPDATE, m_requestId).isNull()) {
        return;
    }
    const Edit ended = m_edits.takeFirst();
    const auto adopt = [&](Room& room) {
        if (isTaken && room.getRoomId() == ended.room.getRoomId()) {
            ended.change(room);
        }
    };
    adopt(m_curConfRoom);
    for (Edit& waiting : m_edits) {
        adopt(waiting.room);
    }
    if (!m_edits.isEmpty()) {
        sendFirstEdit();
    }
    showSettings();
}

void RoomView::slot_changeConfRoomInvtMode(int mode)
{
    edit(m_curConfRoom, [mode](Room& room) {
        room.setInviteMode(QString::number(mode));
        room.setWatermark(InviteMode::allowsWatermark(room.getInviteMode()) && room.getWatermark());
    });
}

void RoomView::slot_confRoomAddMember()
{
    if (!checkConnected()) {
        return;
    }
    const QStringList granted = idsOf(members());
    auto* picker = new SelectPersonWgt;
    picker->setRightTipLbl({});
    picker->setPersonData({});
    picker->setCheckedPerson(granted, false);
    picker->setIsSingleSelected(true);
    connect(picker, &SelectPersonWgt::sig_Accept, this, [this, asked = m_curConfRoom, granted](const QStringList& ids) {
        edit(asked, [all = ids + granted](Room& room) { room.setUserIds(all); });
    });
    WqDialogManager::Instance()->createDialog(picker, tr("Give authority to selected contacts"), true);
}

void RoomView::slot_confRoomDelMember()
{
    if (!checkConnected()) {
        return;
    }
    QList<WqAddressBookPtr> others;
    for (const WqAddressBookPtr& member : members()) {
        if (member->getId() != appContext()->currentUserID()) {
            others.append(member);
        }
    }
    auto* picker = new SelectPersonWgt;
    picker->setRightTipLbl({});
    picker->setPersonData(PersonPicker::folderOf(tr("Confroom Members"), others));
    // The question comes when the picker has closed.
    connect(
        picker, &SelectPersonWgt::sig_Accept, this,
        [this, asked = m_curConfRoom](const QStringList& ids) { slot_confRoomDelMemberAccept(asked, ids); },
        Qt::QueuedConnection);
    WqDialogManager::Instance()->createDialog(picker, tr("Cancel authority to selected contacts"), true);
}

void RoomView::slot_confRoomDelMemberAccept(const WqConferenceRoom& asked, const QStringList& ids)
{
    const auto withdraw = [ids, me = appContext()->currentUserID()](Room& room) {
        QStringList remaining{me};
        for (const QString& id : grantedIn(room)) {
            if (id != me && !ids.contains(id)) {
                remaining.append(id);
            }
        }
        room.setUserIds(remaining);
    };
    WqDialogManager::Instance()->ask(this, tr("Cancel the authorization"),
                                     tr("The related conferences reserved by the member will be cleared"),
                                     [this, asked, withdraw](int answer) {
                                         if (answer == BoxAnswer::Yes) {
                                             edit(asked, withdraw);
                                         }
                                     });
}

void RoomView::slot_editPasscode()
{
    const QString question = tr("The change of conference room password will be synchronized to all conference.\n"
                                "Reserved with conference room number and relevant participants will be notified. "
                                "Continue?");
    WqDialogManager::Instance()->ask(this, {}, question, [this, asked = m_curConfRoom.getRoomId()](int answer) {
        if (answer != BoxAnswer::Yes || asked != m_curConfRoom.getRoomId()) {
            return;
        }
        m_hasPasscode->setChecked(true); // Else a first one would be typed into nothing.
        m_passcode->setText(m_curConfRoom.getPasscode());
        m_passcode->selectAll(); // A new one isn't added to it.
        m_passcodePages->setCurrentIndex(Editing);
        m_passcode->setFocus();
        qApp->installEventFilter(this);
    });
}

void RoomView::slot_pwdSetCbxClicked(bool checked)
{
    m_passcode->clear();
    if (checked) {
        m_passcode->setFocus();
    } else if (!m_curConfRoom.getPasscode().isEmpty()) {
        slot_confRoomPasswordSet();
    }
}

bool RoomView::slot_confRoomPasswordSet()
{
    const QString passcode = m_passcode->text();
    if (m_hasPasscode->isChecked() && passcode.size() < SHORTEST_PASSCODE) {
        WqMsgTip::instance()->addMsgTip(tr("Please input 4~6 digits"));
        return false;
    }
    endPasscodeEditing();
    if (passcode != m_curConfRoom.getPasscode()) {
        edit(m_curConfRoom, [passcode](Room& room) { room.setPasscode(passcode); });
    }
    return true;
}

bool RoomView::isEditingPasscode() const
{
    return m_passcodePages->currentIndex() == Editing;
}

void RoomView::endPasscodeEditing()
{
    qApp->removeEventFilter(this);
    m_passcode->clearFocus(); // Else it would jump to the next button.
    m_hasPasscode->clearFocus();
    m_passcodePages->setCurrentIndex(Status);
    m_showPasscode->setChecked(false);
}

bool RoomView::eventFilter(QObject* watched, QEvent* event)
{
    const QEvent::Type type = event->type();
    const bool isPress = type == QEvent::MouseButtonPress || type == QEvent::NonClientAreaMouseButtonPress;
    const bool leaves = isPress ? !m_passcodePages->rect().contains(
                                      m_passcodePages->mapFromGlobal(static_cast<QMouseEvent*>(event)->globalPos()))
                                : type == QEvent::ApplicationDeactivate;
    const bool isUntouched = m_passcode->text() == m_curConfRoom.getPasscode();
    if (leaves && isEditingPasscode() && (isUntouched || !slot_confRoomPasswordSet())) {
        endPasscodeEditing();
    }
    return DetailView::eventFilter(watched, event);
}
