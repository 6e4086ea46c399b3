#include "ui/ChatUI/historymsgwgt.h"

#include "logic/wqmsgctrl.h"
#include "ui/ChatUI/chatpeer.h"
#include "ui/ChatUI/historymsgqmlwgt.h"
#include "ui/CommonUI/form.h"
#include "ui/CommonUI/wqdialogmanager.h"
#include "ui/CustomUI/monthcalendar.h"
#include "ui/SelectPersonUI/selectedpersonlistview.h"

#include <QBoxLayout>
#include <QButtonGroup>
#include <QCalendarWidget>
#include <QLineEdit>
#include <QStackedWidget>
#include <QTextCharFormat>
#include <QToolButton>

namespace {

using View = HistoryMsgQMLWgt;

constexpr int MARGIN = 20;
constexpr int ROW_HEIGHT = 44;

const std::pair<const char*, const char*> TABS[] = {
    {"historyAllBtn", QT_TRANSLATE_NOOP("HistoryMsgWgt", "All")},
    {"historyFileBtn", QT_TRANSLATE_NOOP("HistoryMsgWgt", "File")},
    {"historyPicVidBtn", QT_TRANSLATE_NOOP("HistoryMsgWgt", "Picture")},
    {"historySenderBtn", QT_TRANSLATE_NOOP("HistoryMsgWgt", "Sender")},
    {"historyDateBtn", QT_TRANSLATE_NOOP("HistoryMsgWgt", "Date")},
};

QBoxLayout* inset(QBoxLayout::Direction direction, int vertical)
{
    auto* const layout = new QBoxLayout(direction, new QWidget);
    layout->setContentsMargins(MARGIN, vertical, MARGIN, vertical);
    layout->setSpacing(4);
    return layout;
}

QWidget* squareButton(const char* name, const QString& icon)
{
    auto* const button = new QToolButton;
    button->setObjectName(name);
    button->setIcon(QIcon(icon));
    button->setFixedSize(Form::FIELD_HEIGHT, Form::FIELD_HEIGHT);
    return button;
}

QWidget* makePageBar()
{
    QBoxLayout* const row = inset(QBoxLayout::LeftToRight, 0);
    row->parentWidget()->setObjectName("widget_bottom");
    row->addStretch();
    row->addWidget(squareButton("btn_prev", ":/Basic/QrcFile/Basic/icon_btn_prev.png"));
    row->addWidget(Form::label("label_page_num", "0", "caption"));
    row->addWidget(squareButton("btn_next", ":/Basic/QrcFile/Basic/icon_btn_next.png"));
    return row->parentWidget();
}

} // namespace

HistoryMsgWgt::HistoryMsgWgt(QWidget* parent)
    : MoveWidget(parent)
    , m_search(new QLineEdit)
    , m_tabs(new QButtonGroup(this))
    , m_rows(new QStackedWidget)
    , m_pages(new QStackedWidget)
    , m_senders(new SelectedPersonListView)
    , m_calendar(new QCalendarWidget)
{
    setObjectName("HistoryMsgWgt");
    setAttribute(Qt::WA_StyledBackground);
    setFixedSize(490, 660);
    m_search->setObjectName("searchLet");
    m_search->setPlaceholderText(tr("Search"));
    m_search->setAccessibleName(m_search->placeholderText());
    m_search->setFixedHeight(Form::FIELD_HEIGHT);
    m_search->addAction(QIcon(":/DStyle/QrcFile/DStyle/search_indicator_36px.svg"), QLineEdit::LeadingPosition);
    connect(m_search, &QLineEdit::textChanged, this, &HistoryMsgWgt::slot_OnSearchTextChanged);
    connect(m_search, &QLineEdit::returnPressed, m_search, &QLineEdit::selectAll); // For the next one.
    QBoxLayout* const searchRow = inset(QBoxLayout::LeftToRight, 4);
    searchRow->addWidget(m_search);
    QWidget* const searchButton = squareButton("searchBtn", ":/Icon/QrcFile/Icon/icon_basic_delete.svg");
    searchRow->addWidget(searchButton);
    searchButton->hide(); // The search follows the typing.

    m_rows->setObjectName("historyRows");
    m_rows->setFixedHeight(ROW_HEIGHT);
    m_rows->addWidget(makeTabRow());
    m_rows->addWidget(makeContextRow());
    m_pages->addWidget(makeSenderPage());
    m_pages->addWidget(makeDatePage());

    auto* const column = new QVBoxLayout(this);
    column->setContentsMargins(0, 12, 0, 0);
    column->setSpacing(0);
    column->addWidget(searchRow->parentWidget());
    column->addWidget(m_rows);
    column->addWidget(m_pages, 1);
    QWidget* const pageBar = makePageBar();
    column->addWidget(pageBar);
    pageBar->hide(); // The lists grow as they are scrolled.
}

QWidget* HistoryMsgWgt::makeTabRow()
{
    QBoxLayout* const row = inset(QBoxLayout::LeftToRight, 0);
    for (const auto& [name, text] : TABS) {
        auto* const tab = new QPushButton(tr(text));
        tab->setObjectName(name);
        tab->setProperty("role", "tab");
        tab->setCheckable(true);
        tab->setFocusPolicy(Qt::TabFocus);
        tab->setSizePolicy(QSizePolicy::Preferred, QSizePolicy::Expanding);
        m_tabs->addButton(tab, row->count());
        row->addWidget(tab);
    }
    connect(m_tabs, &QButtonGroup::idClicked, this, &HistoryMsgWgt::slot_OnclickedTabBtn);

    auto* const clear = new QToolButton;
    clear->setObjectName("clearBtn");
    clear->setIcon(QIcon(":/Icon/QrcFile/Icon/icon_group_dismiss.svg"));
    clear->setToolTip(tr("Clear the history"));
    clear->setAccessibleName(clear->toolTip());
    clear->setFixedSize(32, 32);
    connect(clear, &QToolButton::clicked, this, &HistoryMsgWgt::slot_OnclickedClear);
    row->addStretch();
    row->addWidget(clear);
    return row->parentWidget();
}

QWidget* HistoryMsgWgt::makeContextRow()
{
    auto* const back = new QToolButton;
    back->setObjectName("backBtn");
    back->setIcon(QIcon(":/DStyle/QrcFile/DStyle/go-previous_12px.svg"));
    back->setIconSize({12, 12});
    back->setText(tr("Back"));
    back->setToolButtonStyle(Qt::ToolButtonTextBesideIcon);
    connect(back, &QToolButton::clicked, this, [this] { showPage(m_page); });
    QBoxLayout* const row = inset(QBoxLayout::LeftToRight, 0);
    row->addWidget(back);
    row->addStretch();
    return row->parentWidget();
}

QWidget* HistoryMsgWgt::makeSenderPage()
{
    m_senders->setObjectName("historySenderListView");
    m_senders->setIsShowDeleteBtn(false);
    m_senders->setItemFixedSize({0, 36});
    m_senders->setEmptyText(tr("No members"));
    connect(m_senders, &SelectedPersonListView::sig_unCheckedPerson, this, [this](const WqUserPointer& sender) {
        ChatMsgQuery query = firstPage();
        query.senderId = sender->getId();
        load(query);
    });
    QBoxLayout* const page = inset(QBoxLayout::TopToBottom, 8);
    page->addWidget(m_senders);
    return page->parentWidget();
}

QWidget* HistoryMsgWgt::makeDatePage()
{
    m_calendar->setObjectName("historyCalendarWgt");
    shapeCalendar(m_calendar);
    m_calendar->setMaximumHeight(360);
    for (const Qt::DayOfWeek day : {Qt::Saturday, Qt::Sunday}) {
        m_calendar->setWeekdayTextFormat(day, {});
    }
    connect(m_calendar, &QCalendarWidget::clicked, this, &HistoryMsgWgt::slot_clickedDate);
    connect(m_calendar, &QCalendarWidget::activated, this, &HistoryMsgWgt::slot_clickedDate);
    QBoxLayout* const page = inset(QBoxLayout::TopToBottom, 16);
    page->addWidget(m_calendar, 1);
    page->addStretch();
    return page->parentWidget();
}

HistoryMsgQMLWgt* HistoryMsgWgt::viewOf(int queryType)
{
    View*& view = m_views[queryType];
    if (!view) {
        view = queryType == View::Files               ? new HistoryFileQMLWgt
               : queryType == View::PicturesAndVideos ? new HistoryPicVidQMLWgt
                                                      : new View;
        m_pages->addWidget(view);
        connect(view, &View::sig_jumpToMessage, this, &HistoryMsgWgt::slot_jumpToMessage);
    }
    return view;
}

void HistoryMsgWgt::setSessionGetHistoryData(const QString& sessionId)
{
    m_sessionId = sessionId;
    m_tabs->button(AllTab)->click();
    m_search->setFocus();
}

ChatMsgQuery HistoryMsgWgt::firstPage() const
{
    ChatMsgQuery query;
    query.sessionId = m_sessionId;
    query.count = View::PAGE;
    query.clearList = true;
    return query;
}

void HistoryMsgWgt::load(ChatMsgQuery query)
{
    query.searchText = m_search->text();
    m_query = query;
    viewOf(query.queryType)->setChatMsgDataFromDB(query);
    showPage(viewOf(query.queryType));
}

void HistoryMsgWgt::showPage(QWidget* page)
{
    m_page = page;
    m_pages->setCurrentWidget(page);
    m_rows->setCurrentIndex(0);
}

void HistoryMsgWgt::slot_OnclickedTabBtn(int tab)
{
    if (tab == SenderTab) {
        fillSenders();
        showPage(m_senders->parentWidget());
    } else if (tab == DateTab) {
        showPage(m_calendar->parentWidget());
    } else {
        ChatMsgQuery query = firstPage();
        query.queryType = tab == FileTab ? View::Files : tab == PicVidTab ? View::PicturesAndVideos : View::AllMessages;
        load(query);
    }
}

void HistoryMsgWgt::fillSenders()
{
    m_senders->clearPerson();
    m_senders->addPersons(ChatPeer::of(m_sessionId).people());
}

void HistoryMsgWgt::slot_clickedDate(const QDate& date)
{
    ChatMsgQuery query = firstPage();
    query.dayStart = date.startOfDay().toMSecsSinceEpoch();
    query.count = -1; // Its first message is wanted, which comes last.
    load(query);
}

void HistoryMsgWgt::slot_OnSearchTextChanged()
{
    if (qobject_cast<View*>(m_page)) {
        load(m_query);
    }
}

void HistoryMsgWgt::slot_jumpToMessage(const ChatMsgQuery&, const QString& msgId)
{
    if (sender() != m_page) { // A day that has come after the user went on.
        return;
    }
    if (!m_contextView) {
        m_contextView = new View;
        m_contextView->setObjectName("historyContextPage");
        m_pages->addWidget(m_contextView);
    }
    ChatMsgQuery query = firstPage();
    query.msgId = msgId;
    query.direction = 1;
    m_contextView->setChatMsgDataFromDB(query);
    m_pages->setCurrentWidget(m_contextView);
    m_rows->setCurrentIndex(1);
}

void HistoryMsgWgt::slot_OnclickedClear()
{
    const auto clear = [this](int answer) {
        if (answer != BoxAnswer::Yes) {
            return;
        }
        WqMsgCtrl* const messages = WqMsgCtrl::Instance();
        emit messages->sig_delDataBySessionId(m_sessionId);
        if (messages->curSessionId() == m_sessionId) {
            emit messages->sig_setCurChatInfo({}, SessionType::NoSession);
        }
        emit sig_closeDialog();
    };
    WqDialogManager::Instance()->ask(this, tr("Make sure clear all messages?"),
                                     tr("After confirmation, all chat records will be cleared."), clear);
}
