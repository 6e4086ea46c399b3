#pragma once

#include "dataDef/wqconference.h"
#include "ui/CustomUI/movewidget.h"

class ConfSideTrvw;
class PageConference;
class QStackedWidget;

/// The user's last conferences by day, and the details of one of them.
class ConferenceHistoryWgt : public MoveWidget
{
    Q_OBJECT

public:
    /// Shows a new window, and asks for what it lists.
    static void open();

    explicit ConferenceHistoryWgt(QWidget* parent = nullptr);

public slots:
    void slot_setHistoryList(const WqConferenceList& list);
    void slot_onHistConfInfo(const WqConference& info);

private:
    QWidget* makeDetailPage();
    void openReport();

    QStackedWidget* const m_pages;
    ConfSideTrvw* const m_list;
    PageConference* const m_details;
    QWidget* m_detailPage = nullptr;
    QString m_shownId;
};
