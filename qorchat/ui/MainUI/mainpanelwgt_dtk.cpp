// The main frame.
#include "common/appsignals.h"
#include "ui/CommonUI/screenroom.h"
#include "ui/CustomUI/wqtitlebar.h"
#include "ui/MainUI/mainpanelwgt.h"

#include <QApplication>
#include <QCloseEvent>
#include <QKeyEvent>
#include <QSystemTrayIcon>
#include <QVBoxLayout>

namespace {

const QSize SMALLEST(1135, 672);
constexpr std::chrono::seconds PAUSE(2); ///< Between two words of a sentence, or two names.

} // namespace

MainPanelWgt_dtk::MainPanelWgt_dtk(QWidget* parent)
    : MoveAndResizeWidget(parent)
    , m_centerWgt(new MainPanelWgt(this))
    , m_titleBar(WqTitleBar::makeFor(this, WqTitleBar::TitleButton_MinMaxClose))
{
    setObjectName("MainPanelWgt_dtk");
    m_centerWgt->setMinimumSize(SMALLEST.boundedTo(screenRoom()));
    setCentralWidget(m_centerWgt);
    qApp->installEventFilter(this);
}

/// Somebody else may end a meeting, or whatever a window shows, while the user types there. The rest of his sentence
/// isn't for the chat that comes in sight.
bool MainPanelWgt_dtk::eventFilter(QObject* watched, QEvent* event)
{
    if (event->type() == QEvent::KeyPress && watched->isWidgetType()) {
        const QWidget* const window = static_cast<QWidget*>(watched)->window();
        const QString text = static_cast<QKeyEvent*>(event)->text();
        // A blank goes on with a sentence, and Return with the next name, where a field keeps it to itself.
        if (text != " " && (text != "\r" || watched == window)) {
            // A field's suggestions have no parent either, and close as he types.
            const bool isAlone = !window->parentWidget() && window->windowType() != Qt::Popup;
            const bool isTyping = !text.isEmpty() && text[0].isPrint() && isAlone;
            m_typedIn = isTyping && window != this ? window : nullptr;
        }
        m_sentenceEnd.setRemainingTime(PAUSE);
    } else if (event->type() == QEvent::MouseButtonPress || event->type() == QEvent::Shortcut ||
               (event->type() == QEvent::Close && event->spontaneous())) {
        m_typedIn = nullptr; // He closes the window himself.
    } else if (event->type() == QEvent::Hide && !event->spontaneous() && watched == m_typedIn &&
               !m_sentenceEnd.hasExpired()) {
        m_centerWgt->setFocus();
    }
    return MoveAndResizeWidget::eventFilter(watched, event);
}

void MainPanelWgt_dtk::setCentralWidget(QWidget* content)
{
    auto* layout = new QVBoxLayout(this);
    layout->setSpacing(0);
    layout->setContentsMargins(1, 1, 1, 1);
    layout->addWidget(m_titleBar);
    layout->addWidget(content, 1);
    resize(layout->minimumSize());
}

void MainPanelWgt_dtk::closeEvent(QCloseEvent* event)
{
    if (QSystemTrayIcon::isSystemTrayAvailable()) {
        hide();
        MoveAndResizeWidget::closeEvent(event);
        return;
    }
    event->ignore(); // A running meeting may keep the client.
    emit AppSignals::Instance()->sig_aboutToQuit();
}

void MainPanelWgt_dtk::changeEvent(QEvent* event)
{
    const QWidget* const focused = focusWidget();
    if (event->type() == QEvent::ActivationChange && isActiveWindow() && !(focused && focused->isVisible())) {
        // Qt would give it to the first button, and the next blank would press it.
        m_centerWgt->setFocus(Qt::ActiveWindowFocusReason);
    }
    if (event->type() != QEvent::LanguageChange) {
        MoveAndResizeWidget::changeEvent(event);
    }
}
