/*
 * Runs the page of one conversation: its tools, the list of messages, the editor, and the bar for
 * checked messages. The parts are tied together by signals, so that the list can put a quotation
 * into the editor and the bar can act on what is checked in the list. Keys meant for the editor
 * pass through eventFilter() first, which breaks the line, sends, or hands a page key to the list,
 * according to the send key that slot_updateHotKey() has stored. The page also tells the message
 * store whether the user can see the chat.
 */
#include "ui/ChatUI/pagechatmsg.h"

#include "common/appsignals.h"
#include "common/wqconfigmgr.h"
#include "logic/settingworkflow.h"
#include "logic/wqmsgctrl.h"
#include "ui/AddressBookUI/groupactions.h"
#include "ui/ChatUI/atpersonlistwgt.h"
#include "ui/CustomUI/movewidget.h"
#include "ui/CustomUI/wqcustomstyle.h"
#include "ui/CustomUI/wqpopupmenu.h"
#include "ui/CustomUI/wqquickwgt.h"
#include "ui_pagechatmsg.h"

#include <QKeyEvent>
#include <QQuickItem>
#include <QScrollBar>

namespace {

constexpr char SEND_KEY[] = "ScSendMsg";
constexpr int INPUT_HEIGHT = 176;

} // namespace

PageChatMsg::PageChatMsg(QWidget* parent)
    : QWidget(parent)
    , ui(std::make_unique<Ui::PageChatMsg>())
{
    // The order counts: the init methods work on the widgets that setupUi() makes, and
    // initMsgConnect() also needs m_atPersonList.
    ui->setupUi(this);
    m_groupActions = new GroupActions(this);
    m_atPersonList = new AtPersonListWgt(this);
    m_atPersonList->hide();
    initWidgets();
    initHiddenTools();
    initMenuButton();
    initMsgConnect();
    initWindows();
    followDirectory();
    // The stored setting takes the same way as a later change, so the flag and the tooltip can't
    // differ.
    slot_updateHotKey(SEND_KEY, SettingWorkflow().getScSendMsg());
}

PageChatMsg::~PageChatMsg()
{
    qDeleteAll(m_windows);
    // It would still report to the page while the base class deletes it.
    ui->chatTextEdit->disconnect(this);
}

void PageChatMsg::initWidgets()
{
    const std::pair<WqIconBtn*, WqIconBtnType> tools[] = {{ui->emojiBtn, IconBtn_Face},
                                                          {ui->cutBtn, IconBtn_Cut},
                                                          {ui->selectMoreMsgBtn, IconBtn_History},
                                                          {ui->openFileBtn, IconBtn_OpenFile},
                                                          {ui->openWhiteBoard, IconBtn_OpenWB},
                                                          {ui->shareCardBtn, IconBtn_ShareCard},
                                                          {ui->videoBtn, IconBtn_Vedio}};
    for (const auto& [button, kind] : tools) {
        // The name given in the form is kept and set again, so that it stays the same whatever
        // setBtnType() does to it.
        const QString name = button->objectName();
        button->setBtnType(kind);
        button->setObjectName(name);
        // Appended to the button's style, so that the rules already there stay in force.
        button->setStyleSheet(button->styleSheet() + "QPushButton { padding: 5px; }");
    }
    const WqConfigMgr config;
    ui->openWhiteBoard->setVisible(config.haveWhiteBoard());
    ui->shareCardBtn->setVisible(!config.getIsEnterprise());
    ui->videoBtn->setVisible(config.haveAV());
    ui->sendMsgBtn->setBtnStyle(BtnStyle_Solid);

    QFont title = WqCustomStyle::getFont(FontSize17);
    title.setBold(true);
    ui->chatTitleLbl->setFont(title);
    ui->chatEncryptIcon->setPixmap(QIcon(":/Icon/QrcFile/Icon/icon-encryption.svg").pixmap(16, 16));
    ui->chatMsgQmlWgt->setMsgShowType(ChatMsgShow);
    ui->chatSplitter->setStretchFactor(0, 1);
    ui->chatSplitter->setSizes({INPUT_HEIGHT, INPUT_HEIGHT});
    ui->chatTextEdit->installEventFilter(this);
}

/// The tools that the page doesn't offer.
void PageChatMsg::initHiddenTools()
{
    const std::tuple<const char*, WqIconBtnType, QString> tools[] = {
        {"voiceBtn", IconBtn_Voice, tr("Voice")},
        {"shareUrlBtn", IconBtn_ShareUrl, tr("Link Sharing")},
        {"fireBtn", IconBtn_FireOff, tr("\"Burn After Reading\"")},
        {"callBtn", IconBtn_Call, tr("Voice Call")},
        {"vydioBtn", IconBtn_VideoMeeting, tr("Video Meeting")}};
    // One hidden parent keeps all these buttons out of sight, while they can still be found by
    // their names.
    auto* holder = new QWidget(this);
    holder->setObjectName("toolBarHideWgt");
    holder->hide();
    auto* row = new QHBoxLayout(holder);
    for (const auto& [name, kind, toolTip] : tools) {
        auto* button = new WqIconBtn;
        button->setBtnType(kind);
        button->setObjectName(name);
        button->setToolTip(toolTip);
        row->addWidget(button);
    }
    ui->toolLayout->addWidget(holder);
}

void PageChatMsg::initMenuButton()
{
    auto* const menu = new WqPopUpMenu(this);
    menu->setMenuType(NoArrow);
    for (const QString& text : {tr("Press Enter to send"), tr("Press Ctrl+Enter to send")}) {
        menu->addAction(text)->setCheckable(true);
    }
    menu->actions().first()->setChecked(true);
    ui->shortcutTypeBtn->setMenu(menu);
    ui->shortcutTypeBtn->hide(); // The send key is chosen in the settings.
}

void PageChatMsg::initMsgConnect()
{
    ChatMsgQMLWgt* const view = ui->chatMsgQmlWgt;
    connect(view, &ChatMsgQMLWgt::sig_bottmStackedWidgetSelect, this, &PageChatMsg::slot_bottmStackedWidgetSelect);
    connect(view, &ChatMsgQMLWgt::sig_quoteMsg, this, [this](const QString& quotation) {
        insertAndFocus(quotation);
        // What the user types next comes after the quotation.
        ui->chatTextEdit->moveCursor(QTextCursor::End);
    });
    connect(view, &ChatMsgQMLWgt::sig_reEdit, this, &PageChatMsg::insertAndFocus);
    connect(view, &ChatMsgQMLWgt::sig_sendSomeone, this, &PageChatMsg::slot_doSendSomeone);
    // Who has clicked on a message writes on, and an input method needs a word's first letter, too.
    connect(view->quickWidget(), &WqQuickWgt::sig_released, this, [this, view] {
        // hasSelection() asks only the item with the focus, so the focus stays in the list while
        // text is selected there; else the selection could no longer be found for copying. The
        // editor may also be hidden, and then takes no focus.
        if (!view->hasSelection() && ui->chatTextEdit->isVisible()) {
            ui->chatTextEdit->setFocus();
        }
    });

    const MultiSelectOperWgt* bar = ui->multiSelectOperWgt;
    connect(bar, &MultiSelectOperWgt::sig_forwardMsgOneByOne, view, &ChatMsgQMLWgt::slot_forwardMsgOneByOne);
    connect(bar, &MultiSelectOperWgt::sig_forwardMsgMerge, view, &ChatMsgQMLWgt::slot_forwardMsgMerge);
    connect(bar, &MultiSelectOperWgt::sig_collectMsgMerge, view, &ChatMsgQMLWgt::slot_collectMsgMerge);
    connect(bar, &MultiSelectOperWgt::sig_deleteMsgMerge, view, &ChatMsgQMLWgt::slot_deleteMsgMerge);
    connect(bar, &MultiSelectOperWgt::sig_clearSelectMsg, view, &ChatMsgQMLWgt::slot_clearSelectMsg);

    connect(ui->chatTextEdit, &QTextEdit::textChanged, this, &PageChatMsg::slot_textChanged);
    // Moving the cursor changes no text, so an open list of persons would not follow it without
    // this. While the list is closed the move is of no interest.
    connect(ui->chatTextEdit, &QTextEdit::cursorPositionChanged, this, [this] {
        if (m_atPersonList->isVisible()) {
            slot_textChanged();
        }
    });
    connect(ui->chatTextEdit, &ChatTextEdit::sig_pictureDoubleClicked, this,
            [](const QString& path) { WqMsgCtrl::Instance()->showImageViewer({}, {}, path); });
    connect(m_atPersonList, &AtPersonListWgt::sig_itemClicked, this, &PageChatMsg::slot_atItemClicked);
    connect(AppSignals::Instance(), &AppSignals::sig_updateHotKey, this, &PageChatMsg::slot_updateHotKey);
    connect(AppSignals::Instance(), &AppSignals::sig_prepareSendWhiteboardCard, this,
            &PageChatMsg::slot_prepareSendWhiteboardCard);
}

void PageChatMsg::slot_updateHotKey(const QString& key, const QString& value)
{
    // The signal serves other keys as well. Those, and values other than the two known ones, leave
    // the present choice as it is.
    if (key != SEND_KEY || (value != "Enter" && value != "Ctrl+Enter")) {
        return;
    }
    m_ctrlEnterSends = value != "Enter";
    ui->sendMsgBtn->setToolTip(m_ctrlEnterSends ? tr("press Ctrl+Enter to send message, press Enter to new line.")
                                                : tr("press Enter to send message, press Ctrl+Enter to new line."));
}

bool PageChatMsg::event(QEvent* event)
{
    const QEvent::Type type = event->type();
    // Seen means visible in the active window. Losing either is enough for a no, but gaining one
    // is not enough for a yes: a page that is shown in a window behind another gets Show and is
    // still not seen. Hence both are asked below.
    if (type == QEvent::Hide || type == QEvent::WindowDeactivate) {
        WqMsgCtrl::Instance()->setChatSeen(false);
    } else if (type == QEvent::Show || type == QEvent::WindowActivate) {
        WqMsgCtrl::Instance()->setChatSeen(isVisible() && isActiveWindow());
    }
    return QWidget::event(event);
}

bool PageChatMsg::eventFilter(QObject* object, QEvent* event)
{
    const auto* press = event->type() == QEvent::KeyPress ? static_cast<QKeyEvent*>(event) : nullptr;
    // A scroll bar's maximum is 0 when the whole text fits, so the editor itself has no use for
    // the page keys. The result of sendEvent() decides whether the editor still gets the key.
    if (press && (press->matches(QKeySequence::MoveToPreviousPage) || press->matches(QKeySequence::MoveToNextPage)) &&
        ui->chatTextEdit->verticalScrollBar()->maximum() == 0) { // Then the conversation is meant.
        return QCoreApplication::sendEvent(ui->chatMsgQmlWgt->quickWidget()->rootObject(), event);
    }
    if (!press || (press->key() != Qt::Key_Return && press->key() != Qt::Key_Enter)) {
        return QWidget::eventFilter(object, event);
    }
    // Nobody sees what is written below the side panel, or while messages are checked.
    if (ui->chatTextEdit->isComposing() || ui->chatDetailBtn->isChecked() || !ui->chatTextEdit->isVisible()) {
        // Swallows the key, which then neither sends nor breaks a line.
        return true;
    }
    const bool withShift = press->modifiers() & Qt::ShiftModifier; // Breaks the line in most programs.
    const bool withCtrl = press->modifiers() & Qt::ControlModifier;
    // If Ctrl+Enter sends, Enter alone gives false against true and breaks the line, while
    // Ctrl+Enter gives true on both sides and goes on to send. If Enter sends, it is the other way
    // round. Shift breaks the line in both cases.
    if (withShift || withCtrl != m_ctrlEnterSends) {
        ui->chatTextEdit->insertText("\n");
    } else if (!press->isAutoRepeat()) { // It may be held since it chose the conversation.
        on_sendMsgBtn_clicked();
    }
    // The editor never gets the key itself, or it would add a line break of its own to what was
    // done here.
    return true;
}
