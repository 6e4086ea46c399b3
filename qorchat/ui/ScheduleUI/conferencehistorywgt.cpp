/*
 * Shows past conferences in a window of two pages: a list by day, and the details of the chosen
 * one with a way back and a link to its report. open() creates the window and sends the request
 * for the list. The answers come back as signals of WqConfCtrl, which the constructor connects,
 * and each slot fills its own page.
 */
#include "ui/ScheduleUI/conferencehistorywgt.h"

#include "common/requesttags.h"
#include "common/wqappcontext.h"
#include "common/wqconfigmgr.h"
#include "common/wqdatatmanager.h"
#include "logic/wqconfctrl.h"
#include "ui/CommonUI/form.h"
#include "ui/CommonUI/wqdialogmanager.h"
#include "ui/CustomUI/weblink.h"
#include "ui/CustomUI/wqmsgtip.h"
#include "ui/MainUI/pageconference.h"
#include "ui/ScheduleUI/confrows.h"
#include "ui/ScheduleUI/confsidetrvw.h"

#include <QApplication>
#include <QDateTime>
#include <QPushButton>
#include <QStackedWidget>
#include <QUrl>

namespace {

constexpr int DAYS_BACK = 7;
constexpr uint MOST_CONFERENCES = 20;

} // namespace

void ConferenceHistoryWgt::open()
{
    // The window has to exist before the request goes out, because its constructor connects the
    // slot for the answer.
    WqDialogManager::Instance()->createDialog(new ConferenceHistoryWgt, QObject::tr("History Confs"), true);
    // One reading of the clock serves both ends of the span. Asked at noon on the 8th, it reaches
    // back to noon on the 1st.
    const QDateTime now = QDateTime::currentDateTime();
    emit WqConfCtrl::Instance()->sig_confSearchWithLimit(now.addDays(-DAYS_BACK).toMSecsSinceEpoch(),
                                                         now.toMSecsSinceEpoch(), MOST_CONFERENCES, 0, false, true,
                                                         RequestTag::HISTORY_LIST);
}

ConferenceHistoryWgt::ConferenceHistoryWgt(QWidget* parent)
    : MoveWidget(parent)
    , m_pages(Form::named<QStackedWidget>("stackedWidget"))
    , m_list(Form::named<ConfSideTrvw>("historyListTrvw"))
    , m_details(Form::named<PageConference>("detailWgt"))
{
    setFixedSize(490, 650);
    m_details->showConfPage(true);
    m_list->setEmptyTipString(tr("No history Conference"));
    m_detailPage = makeDetailPage();
    m_pages->addWidget(m_list);
    m_pages->addWidget(m_detailPage);
    Form::fill(this, {m_pages});

    const WqConfCtrl* meetings = WqConfCtrl::Instance();
    connect(meetings, &WqConfCtrl::sig_onReqConfHistList, this, &ConferenceHistoryWgt::slot_setHistoryList);
    connect(meetings, &WqConfCtrl::sig_onHistConfInfo, this, &ConferenceHistoryWgt::slot_onHistConfInfo);
}

QWidget* ConferenceHistoryWgt::makeDetailPage()
{
    auto* back = Form::text<QPushButton>("returnBtn", tr("Return"));
    back->setIcon(QIcon(":/Basic/QrcFile/Basic/icon_arrow_left.svg"));
    connect(back, &QPushButton::clicked, this, [this] { m_pages->setCurrentWidget(m_list); });
    auto* report = Form::text<QPushButton>("reportBtn", tr("Report"));
    connect(report, &QPushButton::clicked, this, &ConferenceHistoryWgt::openReport);
    QWidget* buttons = Form::row({back, nullptr, report});
    buttons->layout()->setContentsMargins(24, 8, 24, 16);
    for (QPushButton* button : {back, report}) {
        button->setMinimumSize(96, Form::FIELD_HEIGHT);
    }
    return Form::column({m_details, buttons}, 0);
}

void ConferenceHistoryWgt::slot_setHistoryList(const WqConferenceList& list)
{
    const WqClassificationPtr root = ConfRow::byDay(list, ConfRow::LatestFirst);
    // The row for more stands only below conferences; an empty list shows the tip from the
    // constructor instead. It has to be in the tree before insertConfs() takes it.
    if (!list.isEmpty()) {
        root->addChildByOrder(ConfRow::lastRow(ConfRow::MORE, tr("More historical conferences")));
    }
    m_list->insertConfs(root);
    m_list->setOpenEmptyTip(list.isEmpty());
}

void ConferenceHistoryWgt::slot_onHistConfInfo(const WqConference& info)
{
    // Details may arrive after the user has chosen another row. If he chose A and then B, a late
    // answer for A is dropped and the page waits for B.
    if (info.getId() != m_list->chosen().id) {
        return;
    }
    // The report belongs to the conference on the page, so its id is noted here instead of being
    // read from the list later, when the choice may differ.
    m_shownId = info.getId();
    m_details->slot_setConfData(info);
    m_pages->setCurrentWidget(m_detailPage);
}

void ConferenceHistoryWgt::openReport()
{
    // Encoded, so that a character with a meaning in a query can't split it: "a&b" becomes
    // "a%26b".
    const auto encoded = [](const QString& value) { return QString::fromLatin1(QUrl::toPercentEncoding(value)); };
    const QString query = "?tid=" + encoded(WqConfigMgr().getTenantId()) + "&cid=" + encoded(m_shownId) +
                          "&wid=" + encoded(appContext()->currentUserID());
    // The query is captured by value, since the answer may come after this method has returned. If
    // "reportUrl" is missing, toString() gives an empty text and open() gets the query alone; an
    // address that open() turns down ends in the tip.
    WebLink::askForPages(this, [query](bool, const QJsonObject& pages) {
        if (!WebLink::open(pages["reportUrl"].toString() + query)) {
            WqMsgTip::instance()->addMsgTip(QCoreApplication::translate("WqMenu", "The page can't be opened."));
        }
    });
}
