#pragma once

#include "dataDef/wqconference.h"
#include "dataDef/wqconferenceroom.h"
#include "ui/CustomUI/ccomboboxignorescroll.h"

#include <QUuid>

class OwnRequest;
class WqConfRoomPopupDelegate;

/// The scheduling form's list of rooms: the user's personal rooms, and of the shared ones that are free one of each
/// size. It keeps the chosen room while it can, and proposes another where a shared one is taken.
class RoomChoice : public CComboBoxIgnoreScroll
{
    Q_OBJECT

public:
    /// When the room is needed, in milliseconds. In a series the start is the time of the day.
    struct Window
    {
        qint64 start = 0;
        qint64 duration = 0;
        QString cron = {};
        qint64 firstDay = 0;
        qint64 lastDay = 0;
    };
    static Window seriesOf(const WqConference& series);

    explicit RoomChoice(QWidget* parent = nullptr);

    /// The room is listed and chosen, whatever is free.
    void pin(const WqConferenceRoom& room);
    /// Pins the room of a conference that is edited, and doesn't count that booking.
    void setBooked(const WqConference& conference);
    /// With a number of its own a conference needs no particular room.
    void setGeneratesNumber(bool generates);

    // Each ends in sig_roomDetails or sig_detailsFailed.
    void choose(const QString& roomId);
    void chooseFirst(const WqConferenceRoomList& free);

    /// Asks for the rooms to offer, then for those that are free, and builds the list anew.
    void askAvailability(const Window& window, bool timeChanged);
    /// Unless the last question has failed, or something may have been missed since.
    bool isUpToDate() const { return m_isUpToDate; }
    void expectChanges() { m_isUpToDate = false; }

    /// An empty record while none is chosen.
    WqConferenceRoom getCurConfroom() const;
    bool isBookable() const;

signals:
    /// Of the room that the user or the opener has chosen.
    void sig_roomDetails(WqConferenceRoom room);
    void sig_detailsFailed();
    void sig_choiceChanged();

private slots:
    void slot_numberCbbActived();
    void slot_onConfRoominfo(const WqConferenceRoom& room);
    void slot_onConfRoomAvaliable(const WqConferenceRoomList& rooms, unsigned int tag);
    void slot_showAllPublicConfRoom();

private:
    enum Step { Idle, AwaitsOffered, AwaitsFree };

    void ask(Step step);
    /// Ends the step. False when its answer is for a window that no longer counts.
    bool takeAnswer();
    bool takeDetailsAnswer();
    void rebuild(const WqConferenceRoomList& free);
    void setUIConfRoomList(const WqConferenceRoomList& rooms, const QString& chosenId);

    WqConfRoomPopupDelegate* const m_delegate;
    OwnRequest* const m_availability;
    const QUuid roomInfoRequestId = QUuid::createUuid();
    WqConferenceRoomList m_listed;
    QString m_chosenId;
    WqConferenceRoomList availableRooms; ///< Those to offer.
    WqConferenceRoom presetRoom;
    QString m_bookedId; ///< The conference or series that is edited.
    Window m_window;
    Step m_step = Idle;
    bool m_isOutdated = false; ///< The window has changed since the question under way was asked.
    bool m_isUpToDate = true;
    bool m_timeChanged = false;
    bool m_generatesNumber = false;
    bool showAllPublicRooms = false;
    bool m_reopensPopup = false;
};
