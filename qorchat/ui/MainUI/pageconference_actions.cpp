// What the conference page's buttons do, and the entries of the list's menu once their conference has been fetched.

#include "common/requesttags.h"
#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "logic/wqconfctrl.h"
#include "tools/plaintext.h"
#include "ui/CommonUI/wqdialogmanager.h"
#include "ui/ConferenceUI/otherconference.h"
#include "ui/CustomUI/wqpopupmenu.h"
#include "ui/MainUI/pageconference.h"
#include "ui/ScheduleUI/confrows.h"
#include "ui/ScheduleUI/createconferencewgt.h"
#include "ui/ScheduleUI/preconditions.h"
#include "ui/ScheduleUI/roomview.h"

#include <QAbstractButton>
#include <QDateTime>

namespace {

using Editor = CreateConferenceWgt;

} // namespace

// Two kinds of triggers meet here. The buttons act on the record that the page shows, while the
// signals of WqConfCtrl bring the conference they are about as an argument. Call it once: each
// connect() adds a connection, so after a second call one click would run its slot twice.
void PageConference::connectActions()
{
    using Self = PageConference;
    connect(m_shareButton, &QAbstractButton::clicked, this, &Self::slot_confInfoSharing);
    connect(m_editButton, &QAbstractButton::clicked, this, &Self::slot_confEdit);
    connect(m_deleteButton, &QAbstractButton::clicked, this, &Self::slot_ConfDelete);
    connect(m_createButton, &QAbstractButton::clicked, this, &Self::slot_confCreate);
    connect(m_startButton, &QAbstractButton::clicked, this, &Self::slot_ConfJoin);
    connect(m_terminateButton, &QAbstractButton::clicked, this, &Self::slot_confTerminate);

    const WqConfCtrl* meetings = WqConfCtrl::Instance();
    // The braced list only compiles while the three signals have the same signature, because all
    // its pairs must be of one type. A signal with other parameters needs a connect() of its own.
    for (const auto& [answer, mode] : {std::pair(&WqConfCtrl::sig_onConfInfoToEdit, Editor::GeneralEdit),
                                       std::pair(&WqConfCtrl::sig_onConfInfoToRecurEdit, Editor::RecurrSingleEdit),
                                       std::pair(&WqConfCtrl::sig_onConfInfoToRecurBatEdit, Editor::RecurrBatchEdit)}) {
        // The mode is copied into the lambda, as the list it comes from is gone after the loop
        // while the connection stays.
        connect(meetings, answer, this,
                [how = mode](const WqConference& conference) { Editor::edit(how, conference); });
    }
    // One date of a series and a conference that stands alone share a slot, which tells them apart
    // by isRecurrConf(). Only the whole series takes another way.
    connect(meetings, &WqConfCtrl::sig_onConfInfoToDel, this, &Self::slot_generalConfDelete);
    connect(meetings, &WqConfCtrl::sig_onConfInfoToRecurDel, this, &Self::slot_generalConfDelete);
    connect(meetings, &WqConfCtrl::sig_onConfInfoToRecurBatDel, this, &Self::slot_recurrConfbatchDelete);
    connect(meetings, &WqConfCtrl::sig_onConfRoomAvaliableForTemplateCreate, this,
            &Self::slot_onConfRoomAvaliableForTemplateCreate);
    connect(meetings, &WqConfCtrl::sig_onConfRoomAvaliableForPlaceCreate, this,
            &Self::slot_onConfRoomAvaliableForPlaceCreate);
}

void PageConference::showMenu(QWidget* button, const Entries& entries)
{
    auto* menu = WqPopUpMenu::forOnce(this);
    for (const auto& [text, action] : entries) {
        menu->addAction(text, this, action);
    }
    // Aligns the right edges and opens the menu just under the button: with a button 30 wide and a
    // menu 150 wide, x is 30 - 150 = -120 from the button's left edge.
    menu->popup(button->mapToGlobal(QPoint(button->width() - menu->sizeHint().width(), button->height())));
}

void PageConference::slot_confInfoSharing()
{
    if (m_kind == Room) {
        // Calling share(tag) emits nothing yet: it returns the action for one entry. The room's id
        // is read once, on the click, so the entry still means this room if the page has moved on
        // when it is chosen.
        const auto share = [id = m_roomView->room().getRoomId()](unsigned int tag) {
            return [id, tag] { emit WqConfCtrl::Instance()->sig_sharingConfRoomInfo(id, tag); };
        };
        showMenu(m_shareButton, {{tr("Copy invite information"), share(RequestTag::COPY_ROOM_TEXT)},
                                 {tr("Copy link"), share(RequestTag::COPY_ROOM_LINK)}});
        return;
    }
    const auto share = [id = m_curConf.getId()](WqConfCtrl::ShareType type) {
        return [id, type] { emit WqConfCtrl::Instance()->sig_sharingConfInfo(id, type); };
    };
    showMenu(m_shareButton, {{tr("Copy invite information"), share(WqConfCtrl::SHARE_TEXT)},
                             {tr("Copy link"), share(WqConfCtrl::SHARE_LINK)},
                             {tr("Send E-mail"), share(WqConfCtrl::SHARE_MAIL)}});
}

// The kind is tested before isRecurrConf(), as a template is kept in m_curConfTemp and m_curConf
// says nothing about it. For a series the user first picks between one date and all of them, and
// that choice becomes the editor's mode.
void PageConference::slot_confEdit()
{
    if (!checkConnected()) {
        return;
    }
    // A copy, because a menu entry can run after later details have replaced m_curConf.
    const WqConference shown = m_curConf;
    if (m_kind == Template) {
        Editor::edit(Editor::TemplateEdit, m_curConfTemp);
    } else if (!shown.isRecurrConf()) {
        Editor::edit(Editor::GeneralEdit, shown);
    } else {
        showMenu(m_editButton,
                 {{QObject::tr("Single Conference"), [shown] { Editor::edit(Editor::RecurrSingleEdit, shown); }},
                  {QObject::tr("Series of Conferences"), [shown] { Editor::edit(Editor::RecurrBatchEdit, shown); }}});
    }
}

// Nothing is deleted here directly: each branch, at once or through the menu, ends in
// askToDelete(), and its request is emitted only after a Yes.
void PageConference::slot_ConfDelete()
{
    if (!checkConnected()) {
        return;
    }
    const WqConference shown = m_curConf;
    if (m_kind == Template) {
        askToDelete(tr("Delete Template"), m_curConfTemp.getTemplateName(),
                    [id = m_curConfTemp.getId()] { emit WqConfCtrl::Instance()->sig_confTemplateDelete(id); });
    } else if (!shown.isRecurrConf()) {
        slot_generalConfDelete(shown);
    } else {
        showMenu(m_deleteButton,
                 {{QObject::tr("Single Conference"), [this, shown] { slot_generalConfDelete(shown); }},
                  {QObject::tr("Series of Conferences"), [this, shown] { slot_recurrConfbatchDelete(shown); }}});
    }
}

// Takes the conference as an argument and leaves m_curConf alone, since it also serves the list's
// menu, whose conference need not be the one on the page. The request names this conference by its
// own id, even when it is a date of a series.
void PageConference::slot_generalConfDelete(const WqConference& conference)
{
    // The dates of a series have one name, and look alike on the page.
    const QString day =
        conference.isRecurrConf() ? momentOf(conference.getStartTime()).toString(" (yyyy.MM.dd)") : QString();
    // For a date of a series titled "Weekly" that starts on 5 March 2024, the question names
    // "Weekly (2024.03.05)".
    askToDelete(tr("Delete Conference"), ConfRow::titleOf(conference) + day,
                [id = conference.getId()] { emit WqConfCtrl::Instance()->sig_confDel(id); });
}

// Works on the whole series through getParentId(); the id of the given date isn't used.
void PageConference::slot_recurrConfbatchDelete(const WqConference& occurrence)
{
    askToDelete(tr("Delete Conference"), ConfRow::titleOf(occurrence), [occurrence] {
        // A series that has begun keeps its past.
        if (QDateTime::currentMSecsSinceEpoch() < occurrence.getRecurrenceStartTimeTime()) {
            emit WqConfCtrl::Instance()->sig_confDel(occurrence.getParentId());
        } else {
            emit WqConfCtrl::Instance()->sig_confControlterminate(occurrence.getParentId());
        }
    });
}

void PageConference::askToDelete(const QString& title, const QString& name, const std::function<void()>& remove)
{
    const QString question = asPlainText(tr("Determine to delete \"%1\"?").arg(name));
    // The function is copied into the callback: the parameter is a reference to something of the
    // caller's that may be gone when the answer comes. Any answer but Yes leaves everything as it
    // was.
    WqDialogManager::Instance()->ask(this, title, question, [remove](int answer) {
        if (answer == BoxAnswer::Yes) {
            remove();
        }
    });
}

// A room is known already, so its form opens at once. A place, or a template whose room isn't
// found, first needs the list of free rooms: the record is put aside, and the answer comes back to
// one of the two slots below.
void PageConference::slot_confCreate()
{
    if (!checkConnected() || !checkBookableRooms()) {
        return;
    }
    if (m_kind == Room) {
        const WqConferenceRoom room = m_roomView->room();
        if (Editor* form = Editor::schedule(Editor::NormalCreate, {}, {room})) {
            form->setCurConfRoomData(room);
        }
    } else if (m_kind == Place) {
        // Kept apart from m_curLocalConfRoom, which may hold another place by the time the rooms
        // arrive.
        m_placeToSchedule = m_curLocalConfRoom;
        Editor::askForRooms(RequestTag::ROOMS_FOR_PLACE);
    } else {
        m_templateToSchedule = m_curConfTemp;
        const WqConferenceRoom room = appContext()->getConfRoomByID(m_curConfTemp.getRoomId());
        // An empty id means that the lookup found no room. With a room found there is nothing to
        // wait for, so the slot is called directly with a list of that one.
        if (room.getRoomId().isEmpty()) {
            Editor::askForRooms(RequestTag::ROOMS_FOR_TEMPLATE);
        } else {
            slot_onConfRoomAvaliableForTemplateCreate({room});
        }
    }
}

// Reached both from slot_confCreate() and by the signal. Either way m_templateToSchedule must have
// been set before, as the form is filled from it. schedule() can return null, and then there is
// nothing to fill.
void PageConference::slot_onConfRoomAvaliableForTemplateCreate(const WqConferenceRoomList& free)
{
    if (Editor* form = Editor::schedule(Editor::TemplateCreate, {}, free)) {
        form->setUIDataByConf(m_templateToSchedule);
    }
}

void PageConference::slot_onConfRoomAvaliableForPlaceCreate(const WqConferenceRoomList& free)
{
    if (Editor* form = Editor::schedule(Editor::PlaceCreate, {}, free)) {
        form->setUIConfPlaceData({m_placeToSchedule});
    }
}

void PageConference::slot_ConfJoin()
{
    // The order counts: without a connection, isVisitInTheWay() isn't even asked.
    if (checkConnected() && !OtherConference::isVisitInTheWay()) {
        WqConfCtrl::Instance()->slot_checkBellRing(m_curConf);
    }
}

void PageConference::slot_confTerminate()
{
    // The id is taken when the question opens, so a Yes ends the conference that was asked about,
    // whatever the page shows by then.
    const auto onAnswer = [this, id = m_curConf.getId()](int answer) {
        if (answer == BoxAnswer::Yes) {
            slot_checkSet_StartBtnStatus(StartPressed);
            // Must come before the signal: slots that are connected directly run inside the emit
            // and would otherwise find the previous id in the context.
            appContext()->setToTerminateConfId(id);
            emit WqConfCtrl::Instance()->sig_confControlterminate(id);
        }
    };
    WqDialogManager::Instance()->ask(this, tr("Terminate the Conference"), tr("Whether to terminate the Conference?"),
                                     onAnswer);
}
