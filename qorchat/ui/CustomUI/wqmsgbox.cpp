/*
 * Runs a message box that gives at most one answer. OK, Cancel, the title bar's close button and
 * the time-out meet in decide, which notes the answer, hides the box, sends the signal and then
 * closes. A clicked link or closeWidget closes it directly, so closeType stays -1. Both ways end
 * in closeEvent, which sends sig_closeDialog once.
 */
#include "ui/CustomUI/wqmsgbox.h"

#include "common/appsignals.h"
#include "common/navigation.h"
#include "common/wqsysteminfo.h"
#include "ui/CustomUI/sounds.h"
#include "ui_wqmsgbox.h"

#include <QCloseEvent>
#include <QCoreApplication>
#include <QFile>
#include <QKeyEvent>
#include <QRegularExpressionValidator>
#include <QSound>
#include <QTimer>
#include <utility>

namespace {

const int MIN_HEIGHT = 176;
const int SOUND_LOOPS = 100;
const int SOUND_MS = 60'000;

} // namespace

WqMsgBox::WqMsgBox(QWidget* parent)
    : MoveWidget(parent)
    , ui(std::make_unique<Ui::WqMsgBox>())
    , m_closeTimer(new QTimer(this))
{
    ui->setupUi(this);
    setWindowFlags(Qt::Window | Qt::CustomizeWindowHint | Qt::WindowCloseButtonHint | Qt::WindowStaysOnTopHint);
    // The box deletes itself once closed, so it must live on the heap, and a pointer kept beyond
    // that needs a QPointer.
    setAttribute(Qt::WA_DeleteOnClose);
    fitText();

    ui->okBtn->setText(tr("OK"));
    ui->cancelBtn->setText(tr("Cancel"));
    ui->lineEdit->setValidator(new QRegularExpressionValidator(QRegularExpression("[0-9]{6,10}"), this));
    setAnswerButtons(ui->okBtn);

    connect(ui->okBtn, &QPushButton::clicked, this, &WqMsgBox::slot_onOkBtn);
    connect(ui->cancelBtn, &QPushButton::clicked, this, &WqMsgBox::slot_onCancelBtn);
    connect(m_closeTimer, &QTimer::timeout, this, &WqMsgBox::slot_onCloseTimer);
    connect(ui->tipTextLabel, &QLabel::linkActivated, this, &WqMsgBox::openLink);
    initWidgetsStyle();
    modifyTitleBar();
}

WqMsgBox::~WqMsgBox()
{
    // Closing without an answer doesn't pass through decide, so the sound may still be on here.
    stopSound();
}

void WqMsgBox::initWidgetsStyle()
{
    ui->okBtn->setBtnStyle(BtnStyle_Solid);
    ui->cancelBtn->setBtnStyle(BtnStyle_Hollow);
}

void WqMsgBox::modifyTitleBar()
{
    ui->widget_title->setShowType(WqTitleBar::TitleButton_Close);
    ui->widget_title->setTranslucentBackground(true);
    // Public, and already called by the constructor: a further call must not connect the button
    // twice.
    connect(ui->widget_title, &WqTitleBar::sig_closeBtn_clicked, this, &WqMsgBox::slot_onCancelBtn,
            Qt::UniqueConnection);
}

void WqMsgBox::setMessageTitle(const QString& title)
{
    ui->widget_title->setTitle(title);
    if (!title.isEmpty()) {
        setWindowTitle(title);
    }
}

void WqMsgBox::setMessageText(const QString& text)
{
    ui->tipTextLabel->setText(text);
    fitText();
}

QString WqMsgBox::getMessageText() const
{
    return ui->tipTextLabel->text();
}

// The width stays and the height follows the text: one that needs 140 gets MIN_HEIGHT, 176, and
// one that needs 300 gets 300. The box is then placed anew for its new size.
void WqMsgBox::fitText()
{
    // Until the box is shown, its layouts don't notice a new text by themselves.
    layout()->invalidate();
    layout()->activate();
    setFixedHeight(qMax(MIN_HEIGHT, layout()->totalHeightForWidth(width())));
    move(WqSystemInfo::Instance()->getMiddlePos(size()));
}

void WqMsgBox::setBtnText(const QString& cancel, const QString& ok)
{
    ui->cancelBtn->setText(cancel);
    ui->okBtn->setText(ok);
}

void WqMsgBox::setStandardButtons(StandardButtonType buttons)
{
    switch (buttons) {
    case StandardButton_OkOnly:
        ui->widget_title->setShowType(WqTitleBar::TitleButton_None);
        // OkOnly differs from Ok only in the title bar, whose buttons stay away until
        // modifyTitleBar is called again.
        Q_FALLTHROUGH();
    case StandardButton_Ok:
    case StandardButton_OkCancel:
        ui->cancelBtn->setVisible(buttons == StandardButton_OkCancel);
        ui->okBtn->show();
        ui->widget_bottom->show();
        break;
    case StandardButton_None:
        ui->widget_bottom->hide();
        break;
    case StandardButton_Unchanged:
        break;
    }
}

void WqMsgBox::setMessageBoxType(MessageBoxType type)
{
    // 1 and 2 have no name in the enum but also show the text; numbers outside 0 to 3 change
    // nothing.
    if (type >= MessageBox_Text && type <= MessageBox_Input) {
        ui->stackedWidget->setCurrentWidget(type == MessageBox_Input ? ui->lineEditWgt : ui->labelWgt);
    }
}

void WqMsgBox::setPlaceHolderText(const QString& text)
{
    ui->lineEdit->setPlaceholderText(text);
    ui->lineEdit->setAccessibleName(text);
}

QString WqMsgBox::getInputText() const
{
    return ui->lineEdit->text();
}

void WqMsgBox::setPlaySound(bool play)
{
    const QString file = QCoreApplication::applicationDirPath() + "/Sound/Tip.wav";
    // False only keeps a sound from starting; one that is playing goes on.
    if (!play || m_sound || !QFile::exists(file)) {
        return;
    }
    m_sound = playerOf(file);
    m_sound->setLoops(SOUND_LOOPS);
    m_sound->play();
    // The sound ends after 100 rounds or a minute, whichever comes first, or with the answer.
    QTimer::singleShot(SOUND_MS, this, &WqMsgBox::stopSound);
}

void WqMsgBox::stopSound()
{
    if (m_sound) {
        std::exchange(m_sound, nullptr)->stop();
    }
}

void WqMsgBox::startCloseWidgetTimeOut(int ms)
{
    m_closeTimer->start(ms);
}

void WqMsgBox::slot_onOkBtn()
{
    decide(1, &WqMsgBox::sig_Accept);
}

void WqMsgBox::slot_onCancelBtn()
{
    decide(0, &WqMsgBox::sig_Reject);
}

void WqMsgBox::slot_onCloseTimer()
{
    decide(0, &WqMsgBox::sig_Reject);
}

void WqMsgBox::decide(int closeType, void (WqMsgBox::*signal)(QVariant))
{
    // m_closed is checked too, so that a box closed without an answer can't give one later.
    if (m_closeType != -1 || m_closed) {
        return;
    }
    // Whatever the handler does, wait for events or close the box itself, there is no second answer.
    m_closeType = closeType;
    m_closeTimer->stop();
    stopSound();
    hide();
    // The handler may delete the box, or run an event loop in which it goes; its members must not
    // be touched then.
    const QPointer<WqMsgBox> self(this);
    emit(this->*signal)(m_userData);
    if (self) {
        close();
    }
}

// Whatever the link, the box closes without an answer; one with "diagnose" in it opens the service
// settings first.
void WqMsgBox::openLink(const QString& link)
{
    if (link.contains("diagnose")) {
        emit AppSignals::Instance()->sig_showSetting(Navigation::ServiceSettings);
    }
    close();
}

void WqMsgBox::keyPressEvent(QKeyEvent* event)
{
    // Return brings "\r", which is trimmed to nothing and so doesn't count as typing; an "a" does.
    if (!event->text().trimmed().isEmpty()) {
        ignoreTyping(); // A word was meant for another window, and so is the Return behind it.
    }
    MoveWidget::keyPressEvent(event);
}

void WqMsgBox::closeEvent(QCloseEvent* event)
{
    event->accept();
    m_closeTimer->stop();
    if (m_closed) {
        return;
    }
    // Set before the signal, so that a handler that closes the box again doesn't set off a second
    // one.
    m_closed = true;
    hide();
    emit sig_closeDialog();
}
