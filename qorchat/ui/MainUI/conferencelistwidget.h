#pragma once

#include "ui/ScheduleUI/confrows.h"

#include <QUuid>
#include <QWidget>

class ConfSearchTrvw;
class ConfSideTrvw;
class QStackedWidget;
class WqToolBtn;

/// The side list of two tabs: the conferences by day under "New", "Join" and "Schedule", or the rooms, templates and
/// places; and what a search finds in either. Whatever comes in, the user keeps his tab, his search and his row.
class ConferenceListWidget : public QWidget
{
    Q_OBJECT

public:
    explicit ConferenceListWidget(QWidget* parent = nullptr);

    // A conference that is over has no row.
    void setConfList(const WqConferenceList& list);
    void insertConf(const WqConference& conference);
    void updateConf(const WqConference& conference) { insertConf(conference); }
    void deleteConf(const WqConference& conference);

    void setConfRoomList(const WqConferenceRoomList& rooms);
    void deleteConfRoom(const QString& roomId);
    void deleteConfTemp(const QString& id);
    /// Shows again what the context holds, with the names and pictures that the owners have now, and by the clock here.
    void updateCurrentData();

    /// Names the row that slot_toSelectId chooses, by a kind of ConfRow and an id.
    void setToSelectId(const QString& kind, const QString& id);
    /// Where nothing is chosen, names this conference, or else the one that is nearest in time.
    void initConfToSelectId(const QString& preferredId);

    /// The empty text ends the search.
    void searchTextChanged(const QString& text);
    /// Shows the first hit of a search, unless the user has chosen one.
    void showHit();

    // Not used by the client itself.
    void expandClassification(const QString& name);

signals:
    void sig_chosen(QString id, QString name);
    /// A conference may be over.
    void sig_outdated();

public slots:
    /// Asks for the details of the named row, else of the chosen one, else of the first.
    void slot_toSelectId();
    void slot_switchListPage(bool showsRooms);

private slots:
    void slot_loadMoreConf();
    void askAfterEnds();
    void slot_conflistIsEmpty();
    void slot_confRoominfo(const QString& roomId);
    void slot_insertLocalConfRoomList(const WqLocalConfRoomList& places);

private:
    QWidget* makeConfListPage();
    void initConnections();
    void connectRoomList();
    void initConfRoomToSelectId();
    ConfSideTrvw* treeOfTab() const;
    ConfSideTrvw* treeInFront() const;
    void showPage();
    void showConferences();
    void showGroup(const WqClassificationPtr& group);
    void showTemplates();
    void replacePlace(const QString& id, const WqLocalConfRoomList& by);
    void setStatus(const QString& id, const char* status);
    void showMeetingState();

    QStackedWidget* const m_pages;
    WqToolBtn* const m_instantButton;
    WqToolBtn* const m_joinButton;
    ConfSideTrvw* const m_confTree;
    ConfSideTrvw* const m_roomTree;
    ConfSearchTrvw* const m_searchTree;
    QWidget* m_confListPage = nullptr;

    QHash<QString, ConfRow::Conference> m_conferences; ///< By id.
    double m_endsAskedUntil;
    const QUuid m_roomInfoRequestId = QUuid::createUuid();
    bool m_isConfListPage = true;
    bool m_isSearching = false;
};
