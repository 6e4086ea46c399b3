/*
 * Shows one notice at a time in a window that is used again and again, and reports how it ended.
 * showBottomTip either presents a notice or lets it wait, questions in m_questions and the latest
 * news in m_news. An answer, a click, a time-out or a withdrawal goes through takeDown, which
 * clears m_info and m_shown before the handlers hear of it. showNext then brings up the next
 * question, else the news, else drops the handlers.
 */
#include "ui/CustomUI/wqnotifywgt.h"

#include "common/appsignals.h"
#include "common/navigation.h"
#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "common/wqimageconvertor.h"
#include "common/wqsysteminfo.h"
#include "compositing.h"
#include "logic/settingworkflow.h"
#include "logic/wqconfctrl.h"
#include "ui/CommonUI/roundheadlabel.h"
#include "ui/CustomUI/sounds.h"
#include "ui/CustomUI/wqcustomstyle.h"
#include "ui_wqnotifywgt.h"

#include <algorithm>
#include <QApplication>
#include <QCloseEvent>
#include <QCoreApplication>
#include <QFile>
#include <QSound>
#include <QTextLayout>
#include <QTimer>
#include <utility>

namespace {

const int QUESTION_WIDTH = 600;
const int NEWS_WIDTH = 444; // Without the buttons.
const int PHONE_SIZE = 48;
const int TEXT_LINES = 2;
const int CORNER = 12;         // as in the skin
const int ABOVE_BUTTONS = 110; ///< Where large windows have "Send", "OK" and "Leave".
const int ABOVE_CHAT = 215;    ///< Also above the row with "Video Call". A question, which is wider, would cover boxes.
const int NEWS_PAUSE_MS = 300;
const int UNSEEN_MS = 600; ///< Longer than a double click. A click that comes sooner was meant for something else.

bool isNews(const WqNotifyInfo& info)
{
    return info.notifyType == NotifyType_Message || info.notifyType == NotifyType_FriendRequest;
}

bool isSame(const WqNotifyInfo& a, const WqNotifyInfo& b)
{
    // Without userData nothing is the same: two such calls are two questions, while a second
    // invitation with the same conference id replaces the first.
    return a.notifyType == b.notifyType && a.userData.isValid() && a.userData == b.userData;
}

const char* soundOf(WqNotifyType type)
{
    switch (type) {
    case NotifyType_Message:
    case NotifyType_FriendRequest:
        return "/Sound/Msg.wav";
    case NotifyType_Call:
    case NotifyType_ConfInvite:
        return "/Sound/Ring.wav";
    case NotifyType_ConfEnding:
        return "/Sound/Tip.wav";
    }
    // A kind outside the enum, such as the default 0. setNotifyType then leaves the caller's
    // sound, time-out and buttons alone.
    return nullptr;
}

/// The text in one paragraph, cut with an ellipsis where it needs more lines.
QString fitted(const QString& text, const QFont& font, int width)
{
    // Line breaks become spaces here, so the positions found below are positions in words, not in
    // text.
    const QString words = text.simplified();
    QTextLayout layout(words, font);
    QTextOption option;
    option.setWrapMode(QTextOption::WrapAtWordBoundaryOrAnywhere);
    layout.setTextOption(option);
    layout.beginLayout();
    int lastLine = 0;
    for (int line = 0; line < TEXT_LINES; ++line) {
        QTextLine next = layout.createLine();
        if (!next.isValid()) {
            break;
        }
        next.setLineWidth(width);
        // Ends up as the start of the last line laid out. If the second line starts at 40, the
        // first 40 characters stay and the rest is cut to one width; if one line is enough, it is
        // 0 and the whole text goes through elidedText.
        lastLine = next.textStart();
    }
    layout.endLayout();
    return words.left(lastLine) + QFontMetrics(font).elidedText(words.mid(lastLine), Qt::ElideRight, width);
}

// Without a text the button becomes a round phone's place of 48 by 48, and its tooltip serves as
// the name for screen readers. The size comes last because the hint depends on the text and icon:
// a hint of 50 gives a width of 72, one of 90 stays 90.
void fillButton(WqPublicBtn* button, const QString& text, WqBtnStyle style, const char* phone)
{
    const bool isPhone = text.isEmpty();
    button->setText(text);
    button->setIcon(isPhone ? QIcon(phone) : QIcon());
    button->setBtnStyle(isPhone ? BtnStyle_Flat : style);
    button->setAccessibleName(isPhone ? button->toolTip() : text);
    button->setFixedSize(isPhone ? QSize(PHONE_SIZE, PHONE_SIZE) : QSize(qMax(72, button->sizeHint().width()), 32));
}

} // namespace

WqNotifyWgt* WqNotifyWgt::instance()
{
    static WqNotifyWgt* const window = new WqNotifyWgt;
    return window;
}

WqNotifyWgt::WqNotifyWgt(QWidget* parent)
    : QWidget(parent)
    , ui(std::make_unique<Ui::WqNotifyWgt>())
    , m_timer(new QTimer(this))
    , m_newsPause(new QTimer(this))
    , m_unseen(new QTimer(this))
{
    ui->setupUi(this);
    setWindowFlags(Qt::Tool | Qt::FramelessWindowHint | Qt::WindowStaysOnTopHint | Qt::WindowDoesNotAcceptFocus |
                   Qt::BypassWindowManagerHint); // Else Alt+Tab may lead to it, and so nowhere.
    setAttribute(Qt::WA_MacAlwaysShowToolWindow);
    setAttribute(Qt::WA_TranslucentBackground);
    setAttribute(Qt::WA_ShowWithoutActivating);
    if (!isDesktopCompositing()) { // The clear margin would be black.
        layout()->setMargin(0);
    }
    // Clicks on the text thus reach the window, where eventFilter takes them as clicks on the
    // notice.
    ui->textEdit->setAttribute(Qt::WA_TransparentForMouseEvents);
    ui->textEdit->document()->setDocumentMargin(0);
    QTextOption option = ui->textEdit->document()->defaultTextOption();
    option.setTextDirection(layoutDirection()); // Else the first letter decides, which may be somebody's name.
    ui->textEdit->document()->setDefaultTextOption(option);
    QFont bold = WqCustomStyle::getFont(FontSize14);
    bold.setWeight(QFont::DemiBold);
    ui->titleLbl->setFont(bold);
    ui->cancelBtn->setToolTip(tr("Reject"));
    ui->okBtn->setToolTip(tr("Accept"));
    m_timer->setSingleShot(true);
    m_newsPause->setSingleShot(true);
    m_newsPause->setInterval(NEWS_PAUSE_MS);
    m_unseen->setSingleShot(true);
    m_unseen->setInterval(UNSEEN_MS);

    connect(WqConfCtrl::Instance(), &WqConfCtrl::sig_answerThePhone, this, &WqNotifyWgt::slot_answerThePhone);
    connect(ui->okBtn, &QPushButton::clicked, this, &WqNotifyWgt::slot_onOkBtn);
    connect(ui->cancelBtn, &QPushButton::clicked, this, &WqNotifyWgt::slot_onCancelBtn);
    connect(m_timer, &QTimer::timeout, this, &WqNotifyWgt::slot_onTimeOut);
    // If a question is up by now, the news stays in m_news until showNext gets to it.
    connect(m_newsPause, &QTimer::timeout, this, [this] {
        if (!isAsking()) {
            showNews();
        }
    });
    // The picture may arrive while the notice is up, so it is read again from the same path.
    connect(AppSignals::Instance(), &AppSignals::sig_onDownloadAvatar, this, [this] {
        if (m_shown) {
            showHead();
        }
    });
    connect(m_unseen, &QTimer::timeout, this, [this] { ui->btnWgt->setEnabled(true); });
    // The window filters its own events, so eventFilter sees a release before the widget's
    // handlers do.
    installEventFilter(this);
}

WqNotifyWgt::~WqNotifyWgt() = default;

bool WqNotifyWgt::isAsking() const
{
    // m_shown is needed as well: the emptied m_info has type 0, which would pass for a question.
    return m_shown && !isNews(m_info);
}

void WqNotifyWgt::showBottomTip(const WqNotifyInfo& info)
{
    // With messages at 0, 100 and 200 ms, the first is shown, the third overwrites the second in
    // m_news, and m_newsPause brings it up at 300 ms.
    if (isNews(info) && m_shown && (isAsking() || m_newsPause->isActive())) {
        m_news = info;
    } else if (!isAsking() || isSame(info, m_info)) {
        // News on screen gives way here, and a repeated question is refreshed in place: its sound
        // and time-out start again.
        present(info);
    } else {
        // A waiting question that comes again is overwritten where it stands and so keeps its
        // turn.
        const auto same = std::find_if(m_questions.begin(), m_questions.end(),
                                       [&](const auto& other) { return isSame(info, other); });
        if (same == m_questions.end()) {
            m_questions.append(info);
        } else {
            *same = info;
        }
    }
}

void WqNotifyWgt::present(const WqNotifyInfo& info)
{
    if (!m_shown || !isNews(info)) { // A lively conversation would never let itself be clicked away.
        // The enabled state is more than looks: eventFilter reads it to tell whether a click
        // counts, even when the buttons are hidden.
        ui->btnWgt->setEnabled(false);
        m_unseen->start();
    }
    setNotifyInfo(info);
    m_shown = true;
    // isAsking reads both m_info and m_shown, so this must follow the two lines above.
    m_hidden = !isAsking();
    if (m_hidden) {
        m_newsPause->start();
    }
    WqCustomStyle::cutCorners(this, CORNER);
    move(WqSystemInfo::Instance()->getRightBottomPos(size()) - QPoint(0, isNews(m_info) ? ABOVE_CHAT : ABOVE_BUTTONS));
    modalShow(Qt::NonModal);
    if (m_info.autoClose) {
        m_timer->start(m_info.timeoutMs);
    } else {
        // Else the time-out of the notice just replaced would end this one.
        m_timer->stop();
    }
}

void WqNotifyWgt::setNotifyInfo(const WqNotifyInfo& info)
{
    // The order matters: setNotifyType overwrites parts of this copy, and showTexts and playBell
    // read the result.
    m_info = info;
    setNotifyType(info.notifyType);
    showHead();
    showTexts();
    playBell();
}

void WqNotifyWgt::setNotifyType(const WqNotifyType& type)
{
    m_info.notifyType = type;
    const bool news = isNews(m_info);
    setFixedWidth(news ? NEWS_WIDTH : QUESTION_WIDTH);
    const char* const sound = soundOf(type);
    if (!sound) {
        return;
    }
    // From here on the caller's values are replaced. A message rings once and goes after 5
    // seconds; a call rings up to 100 times, has buttons and ends after 30 seconds.
    SettingWorkflow settings;
    m_info.playSound = !(news ? settings.getNewMsgMute() : settings.getNewCallMute());
    m_info.soundPath = QCoreApplication::applicationDirPath() + sound;
    m_info.loops = news ? 1 : 100;
    m_info.autoClose = true;
    m_info.timeoutMs = news ? 5000 : 30'000;
    // For this kind the caller decides about the buttons.
    if (type != NotifyType_ConfEnding) {
        m_info.showButtons = !news;
    }
    if (news) {
        const bool request = type == NotifyType_FriendRequest;
        m_info.rejectText = request ? tr("Reject") : QString();
        m_info.acceptText = request ? tr("Accept") : QString();
    }
}

void WqNotifyWgt::showHead()
{
    const int size = ui->headLbl->maximumWidth();
    ui->headLbl->setPixmap(WqImageConvertor::PixmapToRound(RoundHeadLabel::pictureIn(m_info.headPath, size), size / 2));
}

void WqNotifyWgt::showTexts()
{
    fillButton(ui->cancelBtn, m_info.rejectText, BtnStyle_Hollow, ":/Common/QrcFile/Common/icon_phone_red.svg");
    fillButton(ui->okBtn, m_info.acceptText, BtnStyle_Solid, ":/Common/QrcFile/Common/icon_phone_green.svg");
    ui->btnWgt->setVisible(m_info.showButtons);
    setWindowTitle(m_info.title); // for screen readers

    const QMargins margins = ui->tipWgt->layout()->contentsMargins();
    // What the fixed width leaves for title and text. If the head took 60 and the margins 10 each,
    // news would have 444 - 2 - 60 - 20 = 362. The buttons' hint is right only after fillButton
    // has set their sizes.
    const int width = this->width() - 2 - ui->headWgt->maximumWidth() - margins.left() - margins.right() -
                      (m_info.showButtons ? ui->btnWgt->sizeHint().width() : 0);
    ui->titleLbl->setText(ui->titleLbl->fontMetrics().elidedText(m_info.title.simplified(), Qt::ElideRight, width));
    const QString text = fitted(m_info.text, ui->textEdit->font(), width);
    const QFontMetrics metrics = ui->textEdit->fontMetrics();
    ui->textEdit->setPlainText(text);
    // The text is already cut to fit, so if it is wider than one line it gets the height of two.
    ui->textEdit->setFixedHeight(metrics.lineSpacing() * (metrics.horizontalAdvance(text) > width ? TEXT_LINES : 1) +
                                 2);
}

void WqNotifyWgt::playBell()
{
    stopBellRing();
    const WqDatatManager* data = WqDatatManager::Instance();
    WqAppContext* context = data ? data->getContext() : nullptr;
    // Without a data manager or context there is nothing to mute the bell, and the notice's own
    // setting decides.
    if (m_info.playSound && !(context && context->getNotifyMute()) && QFile::exists(m_info.soundPath)) {
        m_sound = playerOf(m_info.soundPath);
        m_sound->setLoops(m_info.loops);
        m_sound->play();
    }
}

void WqNotifyWgt::startBellRing()
{
    // Does nothing for a muted notice, which has no m_sound, nor while the bell still rings.
    if (m_sound && m_sound->isFinished()) {
        m_sound->play();
    }
}

void WqNotifyWgt::stopBellRing()
{
    if (m_sound) {
        std::exchange(m_sound, nullptr)->stop();
    }
}

void WqNotifyWgt::modalShow(Qt::WindowModality modality)
{
    // Qt applies a new modality only when a window is shown, so a visible one has to be hidden
    // first.
    hide();
    setWindowModality(modality);
    show();
}

void WqNotifyWgt::closeBottomTip()
{
    slot_onCloseBtn();
}

void WqNotifyWgt::withdraw(WqNotifyType type, const QVariant& userData)
{
    const auto isMeant = [&](const WqNotifyInfo& info) { return info.notifyType == type && info.userData == userData; };
    // Waiting questions go without a signal. They go first, or ending the one on screen could let
    // showNext bring up another that matches.
    m_questions.erase(std::remove_if(m_questions.begin(), m_questions.end(), isMeant), m_questions.end());
    if (isMeant(m_info)) {
        closeBottomTip();
    }
}

WqNotifyInfo WqNotifyWgt::takeDown()
{
    m_timer->stop();
    stopBellRing();
    // The window may stay visible for a moment, and a click on it must not count. m_unseen has to
    // stop too, as it would enable the buttons again.
    ui->btnWgt->setEnabled(false);
    m_unseen->stop();
    if (underMouse()) { // The second half of a double click would bring the window beneath to the front.
        // By then the next notice may be up in the same window; m_shown tells whether to leave it
        // visible.
        QTimer::singleShot(QApplication::doubleClickInterval(), this, [this] { setVisible(m_shown); });
    } else {
        hide();
    }
    m_shown = false;
    m_hidden = true;
    // The members are back to their defaults before a signal goes out, so a handler can show a new
    // notice right away.
    return std::exchange(m_info, {});
}

void WqNotifyWgt::finish(Ended signal)
{
    // A second ending, such as closeBottomTip after the time-out, finds nothing shown and sends
    // nothing.
    if (!m_shown) {
        return;
    }
    // A copy of its own, since a handler that shows another notice overwrites m_info.
    const WqNotifyInfo ended = takeDown();
    emit(this->*signal)(ended);
    showNext();
}

void WqNotifyWgt::showNext()
{
    // A handler may have shown one itself, or waited while one came.
    if (m_shown) {
        return;
    }
    if (!m_questions.isEmpty()) {
        present(m_questions.takeFirst());
    } else if (m_news) {
        showNews();
    } else {
        // A null receiver stands for whoever is connected. The constructor's own connections don't
        // use these signals and stay.
        for (const Ended signal : {&WqNotifyWgt::sig_Accept, &WqNotifyWgt::sig_Reject, &WqNotifyWgt::sig_Cilcked,
                                   &WqNotifyWgt::sig_Close, &WqNotifyWgt::sig_TimeOut}) {
            disconnect(this, signal, nullptr, nullptr);
        }
    }
}

void WqNotifyWgt::showNews()
{
    // m_news is emptied first, so the same news isn't shown twice.
    if (const auto news = std::exchange(m_news, {})) {
        present(*news);
    }
}

void WqNotifyWgt::slot_answerThePhone()
{
    // With no notice up the type is 0, so this check is enough. A NotifyType_Call isn't answered
    // this way.
    if (m_info.notifyType == NotifyType_ConfInvite) {
        slot_onOkBtn();
    }
}

void WqNotifyWgt::slot_onOkBtn()
{
    finish(&WqNotifyWgt::sig_Accept);
}

void WqNotifyWgt::slot_onCancelBtn()
{
    finish(&WqNotifyWgt::sig_Reject);
}

void WqNotifyWgt::slot_onCloseBtn()
{
    finish(&WqNotifyWgt::sig_Close);
}

void WqNotifyWgt::slot_onTimeOut()
{
    finish(&WqNotifyWgt::sig_TimeOut);
}

bool WqNotifyWgt::eventFilter(QObject* object, QEvent* event)
{
    if (object != this || event->type() != QEvent::MouseButtonRelease ||
        static_cast<QMouseEvent*>(event)->button() != Qt::LeftButton) {
        return QWidget::eventFilter(object, event);
    }
    // An invitation needs one of its buttons; a click beside them is swallowed, like one that
    // comes too soon.
    if (ui->btnWgt->isEnabled() && m_info.notifyType != NotifyType_ConfInvite) {
        // Not through finish, because a click sends two signals for one notice.
        const WqNotifyInfo ended = takeDown();
        if (ended.notifyType == NotifyType_FriendRequest) {
            auto* hub = AppSignals::Instance();
            emit hub->sig_ctrlJumpPage(Navigation::ContactsTab, Navigation::ContactList,
                                       Navigation::FriendRequestsPage);
            emit hub->sig_showMainWgt(true);
        }
        emit sig_Cilcked(ended);
        emit sig_Close(ended);
        showNext();
    }
    return true;
}

void WqNotifyWgt::closeEvent(QCloseEvent* event)
{
    // The window manager closed it. To an invitation that is a No.
    if (isAsking()) {
        slot_onCancelBtn();
    } else {
        slot_onCloseBtn();
    }
    // The next notice may already be up in this window; accepting the close would take it away
    // unseen.
    event->setAccepted(!m_shown);
}
