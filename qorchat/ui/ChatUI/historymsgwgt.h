#pragma once

#include "dataDef/chatmsgquery.h"
#include "ui/CustomUI/movewidget.h"

#include <QMap>

class HistoryMsgQMLWgt;
class QButtonGroup;
class QCalendarWidget;
class QLineEdit;
class QStackedWidget;
class SelectedPersonListView;

/// The stored messages of one conversation: all of them, its files, its pictures, those of one sender or of one day.
/// The search narrows the list in sight. Each list is built when it is first wanted.
class HistoryMsgWgt : public MoveWidget
{
    Q_OBJECT

public:
    explicit HistoryMsgWgt(QWidget* parent = nullptr);

    void setSessionGetHistoryData(const QString& sessionId);

private:
    enum Tab { AllTab, FileTab, PicVidTab, SenderTab, DateTab };

    QWidget* makeTabRow();
    QWidget* makeContextRow();
    QWidget* makeSenderPage();
    QWidget* makeDatePage();
    HistoryMsgQMLWgt* viewOf(int queryType);

    void slot_OnclickedTabBtn(int tab);
    void slot_clickedDate(const QDate& date);
    void slot_OnSearchTextChanged();
    void slot_jumpToMessage(const ChatMsgQuery& query, const QString& msgId);
    void slot_OnclickedClear();
    void fillSenders();
    ChatMsgQuery firstPage() const;
    void load(ChatMsgQuery query);
    void showPage(QWidget* page);

    QString m_sessionId;
    ChatMsgQuery m_query; ///< Of the list in sight.
    QLineEdit* const m_search;
    QButtonGroup* const m_tabs;
    QStackedWidget* const m_rows; ///< The tabs, or the way back from a message's context.
    QStackedWidget* const m_pages;
    SelectedPersonListView* const m_senders;
    QCalendarWidget* const m_calendar;
    QMap<int, HistoryMsgQMLWgt*> m_views; ///< By query type.
    HistoryMsgQMLWgt* m_contextView = nullptr;
    QWidget* m_page = nullptr; ///< In sight, or under the context.
};
