// What opens beside and over the page: side panel, history, merged records, picture viewer and screenshots.

#include "bringforward.h"
#include "common/appsignals.h"
#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "logic/wqmsgctrl.h"
#include "ui/ChatUI/chatsideinfowgt.h"
#include "ui/ChatUI/historymsgwgt.h"
#include "ui/ChatUI/mergemsgwgt.h"
#include "ui/ChatUI/pagechatmsg.h"
#include "ui/CommonUI/wqdialogmanager.h"
#include "ui/CustomUI/wqmsgtip.h"
#include "ui/CustomUI/wqpopupmenu.h"
#include "ui/ImageViewerUI/imageviewer.h"
#include "ui/ScreenShotUI/screenshot.h"
#include "ui_pagechatmsg.h"

#include <QApplication>
#include <QDir>
#include <QKeyEvent>
#include <QShortcut>
#include <QTimer>
#include <QVariantAnimation>

namespace {

constexpr int SLIDE_MS = 200;
/// Until the desktop has taken the window away.
constexpr int HIDING_MS = 200;
constexpr int OPTION_SHOWN_MS = 2000;

} // namespace

void PageChatMsg::initWindows()
{
    m_sideInfo = new ChatSideInfoWgt(this);
    m_sideInfo->hide();
    m_sideSlide = new QVariantAnimation(this);
    m_sideSlide->setDuration(SLIDE_MS);
    // The animated value is the width in sight, from 0 to the whole panel. placeSideWgt turns it
    // into a position at each step.
    m_sideSlide->setStartValue(0);
    m_sideSlide->setEndValue(m_sideInfo->width());
    connect(m_sideSlide, &QVariantAnimation::valueChanged, this, &PageChatMsg::placeSideWgt);
    connect(ui->chatDetailBtn, &QAbstractButton::toggled, this, &PageChatMsg::slideSideWgt);
    connect(m_sideInfo, &ChatSideInfoWgt::sig_countChanged, this, &PageChatMsg::showTitle);
    // Pressing the detail button can itself take the focus from the panel. Unchecking the button
    // at that moment would let the click that follows check it again, and the panel would come
    // back instead of closing.
    connect(m_sideInfo, &ChatSideInfoWgt::sig_foucsOut, this, [this] {
        if (!ui->chatDetailBtn->isDown()) { // Its own click follows.
            ui->chatDetailBtn->setChecked(false);
        }
    });

    const WqMsgCtrl* messages = WqMsgCtrl::Instance();
    connect(messages, &WqMsgCtrl::sig_onShowImageViewer, this, &PageChatMsg::slot_onShowImageViewer);
    connect(messages, &WqMsgCtrl::sig_forwardByImageViewer, this, [this](const QString& msgId) {
        // A message without an id means that the viewer doesn't know the picture, and then nothing
        // is forwarded.
        if (const ChatMsgData picture = ImageViewer::getInstance(this)->message(msgId); !picture.getMsgId().isEmpty()) {
            MessageActions::forward({picture});
        }
    });
    connect(messages, &WqMsgCtrl::sig_onShowMergeMsgWgt, this, [this](const ChatMsgData& record) {
        // The words "record" and "history" keep the two kinds of window apart in m_windows. The
        // reference to the record is fine because showWindow calls the function before it returns,
        // if at all.
        showWindow("record " + record.getMsgId(), [&record] {
            auto* const window = new MergeMsgWgt;
            window->SetMergeMsgInfo(record.getFileLocalPath());
            return window;
        });
    });

    ui->cutBtn->setVisible(ScreenShot::canGrab());
    ui->cutSetBtn->setVisible(ScreenShot::canGrab());
}

/// Who has selected a text in a message writes on.
void PageChatMsg::keyPressEvent(QKeyEvent* event)
{
    ChatTextEdit* const editor = ui->chatTextEdit;
    // Keys that produce no text, such as the arrows, stay with the page. So does everything typed
    // while the focus is outside the messages or the editor is hidden.
    if (event->text().isEmpty() || !ui->chatMsgQmlWgt->isAncestorOf(focusWidget()) || !editor->isVisible()) {
        QWidget::keyPressEvent(event);
        return;
    }
    // The focus moves first and the same event is then sent on, so the first letter typed isn't
    // lost.
    editor->setFocus();
    QCoreApplication::sendEvent(editor, event);
}

void PageChatMsg::slideSideWgt(bool in)
{
    m_sideInfo->setIsShow(in);
    m_sideSlide->setDirection(in ? QAbstractAnimation::Forward : QAbstractAnimation::Backward);
    // A running slide only turns round: closed with 120 pixels in sight, the panel goes back from
    // 120 and doesn't jump to its full width first.
    if (m_sideSlide->state() != QAbstractAnimation::Running) {
        m_sideSlide->start();
    }
    // Placing it at once makes the panel visible before the first step of the slide, so that it
    // can be raised and take the keys.
    placeSideWgt();
    if (in) {
        m_sideInfo->raise();
        m_sideInfo->takeKeys();
    } else if (m_sideInfo->isAncestorOf(QApplication::focusWidget())) {
        ui->chatTextEdit->setFocus();
    }
}

void PageChatMsg::placeSideWgt()
{
    const int inSight = m_sideSlide->currentValue().toInt();
    const int top = ui->chatTopWgt->height();
    // The panel keeps its full width and is pushed past the right edge. On a page 900 wide with
    // 100 in sight, it begins at 800.
    m_sideInfo->setGeometry(width() - inSight, top, m_sideInfo->width(), height() - top);
    // The button counts at the start of the slide, when nothing is in sight yet; the width counts
    // on the way out, when the button is already unchecked.
    m_sideInfo->setVisible(inSight > 0 || ui->chatDetailBtn->isChecked());
}

void PageChatMsg::resizeEvent(QResizeEvent*)
{
    // No layout holds the panel, so it has to follow the page's size by hand.
    placeSideWgt();
}

void PageChatMsg::showWindow(const QString& key, const std::function<MoveWidget*()>& make)
{
    // An unknown key creates an empty pointer here. A window that was closed and deleted empties
    // its pointer by itself, so both cases lead to a new window below.
    QPointer<MoveWidget>& frame = m_windows[key];
    if (frame && frame->isVisible()) {
        bringForward(frame);
        return;
    }
    frame = WqDialogManager::Instance()->createDialogUnModal(make(), tr("Hicsory Msg"));
    frame->setAttribute(Qt::WA_DeleteOnClose);
    // Closing such a window as the last one must not end the program.
    frame->setAttribute(Qt::WA_QuitOnClose, false);
    // A list that has the focus hands no key on.
    connect(new QShortcut(Qt::Key_Escape, frame), &QShortcut::activated, frame, &QWidget::close);
}

void PageChatMsg::on_selectMoreMsgBtn_clicked()
{
    showWindow("history " + m_sessionId, [this] {
        auto* const history = new HistoryMsgWgt;
        history->setSessionGetHistoryData(m_sessionId);
        return history;
    });
}

void PageChatMsg::slot_onShowImageViewer(const QList<ChatMsgData>& pics, const QString& curMsgId, const QString& curPic)
{
    ImageViewer* const viewer = ImageViewer::getInstance(this);
    // The list has to be set before the picture is chosen from it.
    viewer->setPictureList(pics);
    if (viewer->setShowImgInfo(curMsgId, curPic)) {
        bringForward(viewer);
    } else {
        viewer->close();
        WqMsgTip::instance()->addMsgTip(ImageViewer::tr("This picture can't be shown."));
    }
}

void PageChatMsg::on_cutSetBtn_clicked()
{
    auto* const menu = WqPopUpMenu::forOnce(this);
    QAction* const hides = menu->addAction(tr("Hide the window"), this, [this](bool on) { m_shotHidesWindow = on; });
    hides->setCheckable(true);
    hides->setChecked(m_shotHidesWindow);
    menu->popup(ui->cutBtn->mapToGlobal(ui->cutBtn->rect().bottomLeft()));
    // The timer belongs to the menu and ends with it. It repeats: if an entry is active after 2
    // seconds, the menu stays and is checked again after 4.
    auto* const unused = new QTimer(menu);
    connect(unused, &QTimer::timeout, menu, [menu] {
        if (!menu->activeAction()) { // Not from under the pointer or the arrow keys.
            menu->close();
        }
    });
    unused->start(OPTION_SHOWN_MS);
}

void PageChatMsg::on_cutBtn_clicked()
{
    if (m_shotHidesWindow) {
        emit AppSignals::Instance()->sig_showMainWgt(false);
    }
    // When the window is to be hidden, the shot waits so that the window isn't in the picture.
    QTimer::singleShot(m_shotHidesWindow ? HIDING_MS : 0, this, &PageChatMsg::slot_beginScreenShot);
}

void PageChatMsg::slot_beginScreenShot()
{
    ScreenShot* const tool = ScreenShot::instance();
    // A second start during a shot would connect the signals again, and the picture would be
    // inserted twice.
    if (tool->isVisible()) {
        return;
    }
    // Both connections hang on this object, so deleting it ends them together. The tool is shared
    // and would otherwise gather connections with each shot.
    auto* const capture = new QObject(this);
    connect(tool, &ScreenShot::sigShotPixmapToWindow, capture, [this, session = m_sessionId](QWidget*, QString path) {
        // The editor is given the file even if another conversation is open by now; only the
        // inserting depends on the session.
        ui->chatTextEdit->adoptFile(path);
        if (session == m_sessionId) {
            ui->chatTextEdit->insertSourceImage(path, false);
        }
    });
    connect(tool, &ScreenShot::sigCancelScreenShot, capture, [this, capture] {
        capture->deleteLater();
        emit AppSignals::Instance()->sig_showMainWgt(true);
        ui->chatTextEdit->setFocus();
    });
    const QDir folder(appContext()->myPath() + "/screenshot");
    folder.mkpath(".");
    tool->setShotPixmap(this, WqMsgCtrl::checkFilePath(folder.filePath(screenShotName())));
    tool->beginShotPixmap();
}
