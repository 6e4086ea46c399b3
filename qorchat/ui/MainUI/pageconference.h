#pragma once

#include "dataDef/wqconference.h"
#include "dataDef/wqconferenceroom.h"

#include <functional>
#include <QTimer>
#include <QWidget>

class ConferenceView;
class ElidedLabel;
class EmptyState;
class PlaceView;
class QAbstractButton;
class QLabel;
class QStackedWidget;
class RoomView;
class TemplateView;

/// The page of the conference, room, template or place that is chosen in the conference list, with what can be done to
/// it; or the welcome. The context knows the chosen one by its id: details of any other come too late. Each view is
/// built when it is first needed.
class PageConference : public QWidget
{
    Q_OBJECT

public:
    enum PageConfEvent { StartPressed, StartReleased, ConfShown };

    explicit PageConference(QWidget* parent = nullptr);

    /// Embedded in another window the page only shows the conferences that it is given. To be called once.
    void showConfPage(bool isEmbedded);

public slots:
    /// Nothing of the one before stays on the page.
    void slot_awaitDetails(const QString& id, const QString& name);
    void slot_setConfData(const WqConference& data);
    void slot_setMyConfRoomData(const WqConferenceRoom& data);
    void slot_onConfTemplateDetail(const WqConference& confTemplate);
    void slot_onlocalConfRoomDetail(const WqLocalConfRoom& localConfRoom);
    void slot_conflistIsEmpty(bool empty);
    /// Of the conference that is shown.
    void slot_conferenceChanged(const QString& inviteMode);
    /// Nothing can be joined during a meeting. After StartPressed that is looked at once more, a while later.
    void slot_checkSet_StartBtnStatus(PageConference::PageConfEvent e);

private:
    enum Kind { Conference, Room, Template, Place };
    using Entries = QList<QPair<QString, std::function<void()>>>;

    QWidget* makeWelcome();
    QWidget* makeDetails();
    void initConnections();
    void connectDetails();
    void tellThatDetailsFailed();
    void showPart(QWidget* part, const QString& title);
    template<class View>
    View* showView(View*& view, Kind kind, const QString& title);
    void showButtons(const QList<QAbstractButton*>& shown);

    // pageconference_actions.cpp. What the user confirms acts on the record that he was asked about.
    void connectActions();
    void showMenu(QWidget* button, const Entries& entries);
    void slot_confInfoSharing();
    void slot_confEdit();
    void slot_ConfDelete();
    void slot_confCreate();
    void slot_ConfJoin();
    void slot_confTerminate();
    void slot_generalConfDelete(const WqConference& conference);
    void slot_recurrConfbatchDelete(const WqConference& occurrence);
    void askToDelete(const QString& title, const QString& name, const std::function<void()>& remove);
    void slot_onConfRoomAvaliableForTemplateCreate(const WqConferenceRoomList& free);
    void slot_onConfRoomAvaliableForPlaceCreate(const WqConferenceRoomList& free);

    Kind m_kind = Conference;
    bool m_isEmbedded = false;
    WqConference m_curConf;
    WqConference m_curConfTemp;
    WqLocalConfRoom m_curLocalConfRoom;
    // What the form is for that opens when the free rooms have come.
    WqConference m_templateToSchedule;
    WqLocalConfRoom m_placeToSchedule;
    QTimer m_loadingPause; ///< Details that come before it ends replace those before without a word.

    QStackedWidget* const m_pages;
    QStackedWidget* const m_views;
    EmptyState* const m_notice; ///< In the place of details that aren't there.
    ElidedLabel* const m_title;
    QLabel* const m_state;
    QLabel* const m_vipMark;
    QLabel* const m_pmiMark;
    QAbstractButton* const m_shareButton;
    QAbstractButton* const m_editButton;
    QAbstractButton* const m_deleteButton;
    QAbstractButton* const m_createButton;
    QAbstractButton* const m_startButton;
    QAbstractButton* const m_terminateButton; ///< Hidden: a conference is ended from its meeting window.
    QWidget* m_bottomBar = nullptr;
    ConferenceView* m_conferenceView = nullptr;
    RoomView* m_roomView = nullptr;
    TemplateView* m_templateView = nullptr;
    PlaceView* m_placeView = nullptr;
};
