/*
 * Runs the settings window: it shows the controls that suit the user and the features at hand,
 * fills them from the SettingWorkflow and hands changes back to it. A choice in the menu arrives
 * in slot_changeCurItem, which stops running tests, shows the page that goes with the key and
 * starts what that page needs. Filling the controls raises some of the signals that the user's
 * changes raise, so m_settingLoaded stays false until initSetting is done, and the slots for the
 * language and the send key check it. Changes that need a restart are put to the user first,
 * through ask or offerRestart.
 */
#include "ui/SettingUI/settingwgt.h"

#include "business/wqqorconfig.h"
#include "common/appsignals.h"
#include "common/navigation.h"
#include "common/settingsfile.h"
#include "common/signin.h"
#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "instance.h"
#include "logic/settingworkflow.h"
#include "logic/wqconfctrl.h"
#include "ui/CommonUI/wqdialogmanager.h"
#include "ui/CustomUI/wqmsgtip.h"
#include "ui/ScreenShotUI/screenshot.h"
#include "ui_settingwgt.h"

#include <QCloseEvent>
#include <QDebug>
#include <QScrollBar>
#include <QTimer>

namespace {

const int RECORDING_PAGE = 3;

// Strips the modifiers from the first chord: Ctrl+Alt+A gives Qt::Key_A.
int keyOf(const QKeySequence& keys)
{
    return keys[0] & ~int(Qt::KeyboardModifierMask);
}

/// What another program can do without: a letter alone would be gone from every text field of the desktop.
bool isHotKey(const QKeySequence& keys)
{
    const int key = keyOf(keys);
    const bool isFunctionKey = key >= Qt::Key_F1 && key <= Qt::Key_F35;
    // Shift is not enough: F5 and Ctrl+A pass, Shift+A does not.
    return isFunctionKey || (keys[0] & (Qt::CTRL | Qt::ALT | Qt::META));
}

/// A question about a restart says that it ends the running meeting.
QString beforeRestart(const QString& text)
{
    return WqConfCtrl::Instance()->getSdkIsRunning()
               ? SettingWgt::tr("The conference is in progress, and you will leave it.") + '\n' + text
               : text;
}

} // namespace

SettingWgt::SettingWgt(QWidget* parent)
    : MoveWidget(parent)
    , ui(std::make_unique<Ui::SettingWgt>())
    , m_settingWorkflow(new SettingWorkflow(this))
    , m_hasDevices(SignIn::isUser())
{
    // Creates the controls and connects the slots named after them, so it has to come before the
    // init methods. initSetting comes last and ends the time in which a changed control stores
    // nothing.
    ui->setupUi(this);
    initWidget();
    initConnections();
    initSetting();
}

// Defined here, where Ui::SettingWgt is complete: the header merely declares it, and the
// unique_ptr has to delete it.
SettingWgt::~SettingWgt() = default;

void SettingWgt::initWidget()
{
    ui->equipmentPage->setEnabled(appContext()->getSdkInitRet() == 0); // Without the engine there is nothing to set.
    for (QWidget* section : {ui->micWgt, ui->speakerWgt, ui->cameraWgt, ui->msgNotifyWgt}) {
        section->setVisible(m_hasDevices);
    }
    // The class is matched by name, subclasses included. Lists and sliders get the event filter,
    // which keeps the wheel from changing them. A control that takes no focus stays that way. The
    // search finds just the controls that exist by now.
    for (QWidget* control : findChildren<QWidget*>()) {
        const bool isList = control->inherits("QComboBox");
        if (isList || control->inherits("QSlider")) {
            control->installEventFilter(this);
        }
        if ((isList || control->inherits("QAbstractButton")) && control->focusPolicy() != Qt::NoFocus) {
            control->setFocusPolicy(Qt::TabFocus); // After a click, the next word that is typed would change it.
        }
    }
    ui->newMsgMuteCheckBox->setVisible(m_configMgr.haveChat());
    ui->newCallMuteCheckBox->setVisible(m_configMgr.haveAV());

    ui->sendMsgWgt->setVisible(m_configMgr.haveChat());
    ui->screenShotKeyWgt->setVisible(m_configMgr.haveChat() && ScreenShot::canGrab());
    initService();
    initDiagnosis();
    initProxy();
    initAbout();
    initModelSwitch();
    if (SettingsFile(SettingsFile::pathOf("global.ini")).text(DEVICE_TYPE_KEY) == "YCD") {
        updateEncoder();
    }
    initMenu();
    const auto testAnew = [this] { // The call has taken the devices from the tests.
        stopTests();
        startPreview();
    };
    // Queued, so that the tests are touched once the signal has returned, and not in the midst of
    // the call's ending.
    connect(WqConfCtrl::Instance(), &WqConfCtrl::sig_onCallEnd, this, testAnew, Qt::QueuedConnection);
}

// The place decides the order in the menu, not the sequence of the calls. Outside a visit, a user
// with devices gets equipment 2, shortcuts 4 and help 7 here; one without gets equipment 2,
// service 5, help 7 and about 8. No entry is made current here; jumpPage sees to that.
void SettingWgt::initMenu()
{
    const auto add = [this](const char* id, int place, const char* icon, const QString& name) {
        ui->menuBarListView->addData({id, QString(":/Icon/QrcFile/Icon/%1.svg").arg(icon), name, place});
    };
    add("equipment", 2, "icon_setting_equipment", tr("equipment"));
    add("help", 7, "help_icon", tr("Help And Feedback"));
    if (isVisit()) { // The rest belongs to the client at home.
        return;
    }
    if (m_hasDevices) {
        add("shortcuts", 4, "icon_setting_shortcuts", tr("shortcuts"));
    } else {
        add("about", 8, "icon_setting_about", tr("About"));
        add("service", 5, "icon-cloud", tr("Service Setting"));
    }
}

void SettingWgt::initConnections()
{
    connect(ui->menuBarListView, &SettingMenuListView::sig_changeCurItem, this, &SettingWgt::slot_changeCurItem);
    connect(ui->menuBarListView, &SettingMenuListView::sig_showItemMenu, this, &SettingWgt::slot_showItemMenu);
    connect(ui->microphoneSlider, &QSlider::valueChanged, this, &SettingWgt::slot_microphoneValueChanged);
    connect(ui->speakerSlider, &QSlider::valueChanged, this, &SettingWgt::slot_speakerValueChanged);
    connect(m_settingWorkflow, &SettingWorkflow::sig_onMicSpkVolumeChange, this,
            &SettingWgt::slot_onMicSpkVolumeChange);
    // The filter follows the focus and the key releases of a field, while the signal brings the
    // keys that it recorded.
    for (auto* edit : {ui->scScreenShotKeyEdit, ui->scShowHideKeyEdit}) {
        edit->installEventFilter(this);
        connect(edit, &SingleKeySequenceEdit::sig_setKeySequence, this, &SettingWgt::slot_jugeKeySequence);
    }
    connect(&m_serverOkWatcher, &QFutureWatcher<int>::finished, this, &SettingWgt::on_checkUrl);
}

void SettingWgt::initSetting()
{
    // The language is stored as the list index in text form; a text that is no number gives 0, the
    // first entry. The change signal that this may raise is ignored, as m_settingLoaded is still
    // false.
    ui->multiLanguageCbb->setCurrentIndex(m_settingWorkflow->getMultiLanguage().toInt());
    // The check boxes need no such guard: their slots hang on clicked, which setChecked does not
    // emit.
    ui->autoRunCheckBox->setChecked(m_settingWorkflow->getAutoRun());
    ui->newMsgMuteCheckBox->setChecked(m_settingWorkflow->getNewMsgMute());
    ui->newCallMuteCheckBox->setChecked(m_settingWorkflow->getNewCallMute());
    m_settingWorkflow->applyMediaOptions(); // A camera may have come since the start.
    initMicrophone();
    initSpeaker();
    initCamera();
    ui->confMuteMicCheckBox->setChecked(m_settingWorkflow->getConfMuteMic());
    ui->confMuteCameraCheckBox->setChecked(m_settingWorkflow->getConfMuteCamera());
    initShortcuts();
    processServiceConfig();
    m_settingLoaded = true;
}

void SettingWgt::jumpPage(int page)
{
    using namespace Navigation;
    static const QHash<int, QString> ITEMS{
        {GeneralSettings, "general"}, {EquipmentSettings, "equipment"}, {ShortcutSettings, "shortcuts"},
        {ServiceSettings, "service"}, {ProxySettings, "proxy"},         {HelpSettings, "help"},
        {AboutSettings, "about"},     {RECORDING_PAGE, "recording"},
    };
    // A number that the table lacks gives an empty key, for which the menu has no record.
    const QString id = ITEMS.value(page);
    const bool isThere = !ui->menuBarListView->getData(id).itemId.isEmpty();
    // A page that the menu lacks leaves the current one in place. If no entry is current yet,
    // equipment takes over: page 3 on a menu without "recording" then opens equipment.
    if (isThere || ui->menuBarListView->getCurItemId().isEmpty()) {
        ui->menuBarListView->setCurIndex(isThere ? id : "equipment");
    }
}

void SettingWgt::slot_changeCurItem(const QString& id)
{
    // Not static, since the widgets belong to this one window. A key that is missing here leads to
    // the empty page.
    const QHash<QString, QWidget*> pages{{"general", ui->generalPage},     {"equipment", ui->equipmentPage},
                                         {"shortcuts", ui->shortcutsPage}, {"service", ui->servicePage},
                                         {"proxy", ui->proxyPage},         {"help", ui->uploadLogPage},
                                         {"about", ui->aboutPage},         {"recording", ui->recordingPage}};
    // Has to come before startPreview, which it would otherwise undo. The page is switched in
    // between, because the preview starts only if its page is in sight.
    stopTests();
    ui->menuStackWgt->setCurrentWidget(pages.value(id, ui->emptyPage));
    if (id == "equipment") {
        ui->equipmentScrollArea->verticalScrollBar()->setValue(0);
        startPreview();
    } else if (id == "service") {
        processServiceConfig();
    } else if (id == "proxy") {
        processProxyConfig();
    } else if (id == "help") {
        ui->uploadLogPage->showHelpCenter();
    }
}

void SettingWgt::slot_showItemMenu(const QString& id)
{
    qDebug() << "Id = " << id;
}

bool SettingWgt::eventFilter(QObject* object, QEvent* event)
{
    if (auto* const edit = qobject_cast<QKeySequenceEdit*>(object)) {
        followRecording(edit, event);
    } else if (object == ui->scSendMsgCbb && event->type() == QEvent::MouseButtonPress) {
        ui->shortcutsPage->setFocus(); // Else a field beside the list would go on recording keys.
    }
    // The wheel scrolls the page and Escape closes the window, whatever control they meet.
    const bool isEscape = event->type() == QEvent::KeyPress && static_cast<QKeyEvent*>(event)->key() == Qt::Key_Escape;
    if (event->type() == QEvent::Wheel || isEscape) {
        // Ignoring the event lets Qt offer it to the parent widget, and returning true keeps it
        // from the control itself. Escape is therefore not recorded as a shortcut either.
        event->ignore();
        return true;
    }
    return MoveWidget::eventFilter(object, event);
}

void SettingWgt::followRecording(const QKeySequenceEdit* edit, const QEvent* event)
{
    if (event->type() == QEvent::FocusIn || event->type() == QEvent::FocusOut) {
        // True when the field gains the focus, false when it loses it. Moving the focus away, as
        // is done below and in closeEvent, thus also ends the rest.
        m_settingWorkflow->letHotKeysRest(event->type() == QEvent::FocusIn);
    } else if (event->type() == QEvent::KeyRelease) {
        const auto* const released = static_cast<const QKeyEvent*>(event);
        // With Ctrl+Alt+A the release of A counts and that of Ctrl does not. A key that is held
        // down can send releases as it repeats, and these must not end the recording.
        if (released->key() == keyOf(edit->keySequence()) && !released->isAutoRepeat()) {
            ui->shortcutsPage->setFocus(); // The keys are complete, and count at once.
        }
    }
}

void SettingWgt::showEvent(QShowEvent* event)
{
    MoveWidget::showEvent(event);
    QTimer::singleShot(0, this, &SettingWgt::startPreview); // Once there is a window to draw into.
}

void SettingWgt::closeEvent(QCloseEvent* event)
{
    setFocus(); // A key that is being recorded counts.
    stopTests();
    emit sig_aboutToClose();
    MoveWidget::closeEvent(event);
}

void SettingWgt::on_multiLanguageCbb_currentIndexChanged(int index)
{
    const int stored = m_settingWorkflow->getMultiLanguage().toInt();
    // Putting the list back after a No raises this signal again; the index then equals the stored
    // one, so no second question follows.
    if (!m_settingLoaded || index == stored) {
        return;
    }
    ask(tr("Make sure change the language?"), beforeRestart(tr("After change the language, ths app will be restart.")),
        [this, stored](bool yes) {
            if (yes) {
                m_settingWorkflow->setMultiLanguage(QString::number(ui->multiLanguageCbb->currentIndex()));
            } else {
                ui->multiLanguageCbb->setCurrentIndex(stored);
            }
        });
}

void SettingWgt::on_autoRunCheckBox_clicked(bool checked)
{
    m_settingWorkflow->setAutoRun(checked);
}

void SettingWgt::on_newMsgMuteCheckBox_clicked(bool checked)
{
    m_settingWorkflow->setNewMsgMute(checked);
}

void SettingWgt::on_newCallMuteCheckBox_clicked(bool checked)
{
    m_settingWorkflow->setNewCallMute(checked);
}

void SettingWgt::initShortcuts()
{
    const QString send = m_settingWorkflow->getScSendMsg();
    const QString screenShot = m_settingWorkflow->getScScreenShot();
    const QString showHide = m_settingWorkflow->getScShowHide();
    ui->scSendMsgCbb->setCurrentText(send);
    // fromString reads the portable form by default, the one in which slot_jugeKeySequence stores
    // the keys.
    ui->scScreenShotKeyEdit->setKeySequence(QKeySequence::fromString(screenShot));
    ui->scShowHideKeyEdit->setKeySequence(QKeySequence::fromString(showHide));
    // Announced again: a key that another program held may be free by now.
    m_settingWorkflow->setScSendMsg(send);
    m_settingWorkflow->setScScreenShot(screenShot);
    m_settingWorkflow->setScShowHide(showHide);
}

void SettingWgt::on_scSendMsgCbb_currentIndexChanged(int)
{
    if (m_settingLoaded) {
        m_settingWorkflow->setScSendMsg(ui->scSendMsgCbb->currentText());
    }
}

// Judges newly recorded keys. An empty recording brings the stored keys back, Backspace alone
// removes the shortcut, and keys equal to the stored ones change nothing. A lone A, or the keys of
// the other field, are refused with a tip, and the field returns to what is stored. Ctrl+Alt+S, if
// free, is stored as text.
void SettingWgt::slot_jugeKeySequence(QKeySequence keys)
{
    // sender() is known only while a signal is being delivered, so a direct call would be taken
    // for one from the show/hide field.
    const bool isScreenShot = sender() == ui->scScreenShotKeyEdit;
    QKeySequenceEdit* const edit = isScreenShot ? ui->scScreenShotKeyEdit : ui->scShowHideKeyEdit;
    const QKeySequenceEdit* const other = isScreenShot ? ui->scShowHideKeyEdit : ui->scScreenShotKeyEdit;
    const QString stored = isScreenShot ? m_settingWorkflow->getScScreenShot() : m_settingWorkflow->getScShowHide();
    if (keys.isEmpty()) { // The recording was broken off.
        edit->setKeySequence(QKeySequence::fromString(stored));
        return;
    }
    if (keys == QKeySequence(Qt::Key_Backspace)) {
        // Empty keys pass both checks below and are stored as an empty text.
        keys = {};
        edit->clear();
    }
    const QString text = keys.toString(QKeySequence::PortableText);
    if (text == stored) {
        return;
    }
    QString fault;
    if (!keys.isEmpty() && !isHotKey(keys)) {
        // isVisibleTo asks whether the other field would show with the page open, so the answer
        // holds even while the page itself is hidden. The keys of a field that is hidden on the
        // page do not count as taken.
        fault = tr("Use Ctrl, Alt or the Super key together with another key.");
    } else if (!keys.isEmpty() && other->isVisibleTo(ui->shortcutsPage) && keys == other->keySequence()) {
        fault = tr("These keys are taken.");
    }
    if (!fault.isEmpty()) {
        edit->setKeySequence(QKeySequence::fromString(stored));
        WqMsgTip::instance()->addMsgTip(fault);
    } else if (isScreenShot) {
        m_settingWorkflow->setScScreenShot(text);
    } else {
        m_settingWorkflow->setScShowHide(text);
    }
}

void SettingWgt::updateEncoder()
{
    auto* encoders = new QComboBox;
    encoders->setObjectName("encoderCbb");
    // The position in this list is the number that choseEncoder gets: cam_wqEndcoer is 3.
    // Reordering the names would change what a choice means.
    encoders->addItems({"screen_wqEndcoer", "screen_intelEncoder", "screen_wizhenEncoder", "cam_wqEndcoer",
                        "cam_intelEncoder", "cam_wizhenEncoder"});
    ui->verticalLayout_17->insertWidget(ui->verticalLayout_17->count() - 1, encoders); // Above the free room.
    // activated is raised by the user's choice and not by code, so filling the list chooses no
    // encoder.
    connect(encoders, qOverload<int>(&QComboBox::activated), this, &SettingWgt::slot_onEncoderChange);
}

void SettingWgt::slot_onEncoderChange(int type)
{
    m_settingWorkflow->choseEncoder(type);
}

/// This client has one mode, so the list is empty and its row hidden. An entry's data is its device model.
void SettingWgt::initModelSwitch()
{
    ui->switchModelWgt->hide();
    // findData gives -1 for a model that the list lacks, which leaves no entry selected.
    ui->switchModelCbb->setCurrentIndex(ui->switchModelCbb->findData(WqQorConfig().deviceModel()));
    connect(ui->switchModelCbb, qOverload<int>(&QComboBox::activated), this, &SettingWgt::slot_switchModelCbb);
}

void SettingWgt::slot_switchModelCbb(int index)
{
    const QString current = WqQorConfig().deviceModel();
    const QString chosen = ui->switchModelCbb->itemData(index).toString();
    if (chosen == current) {
        return;
    }
    ask(tr("Restart the app"), beforeRestart(tr("Do you want to restart the app now?")),
        [this, current, chosen](bool yes) {
            if (yes) {
                emit AppSignals::Instance()->sig_switchModel(chosen); // The facade restarts the client.
            } else {
                // Unlike with the language list, this raises no new call of the slot, which hangs
                // on activated.
                ui->switchModelCbb->setCurrentIndex(ui->switchModelCbb->findData(current));
            }
        });
}

void SettingWgt::ask(const QString& title, const QString& text, const std::function<void(bool yes)>& onAnswer)
{
    // Answers other than Yes are passed on as false. onAnswer is copied into the callback, so it
    // still exists if the answer comes after this method has returned; the callers capture their
    // values by copy for the same reason.
    WqDialogManager::Instance()->ask(this, title, text, [onAnswer](int answer) { onAnswer(answer == BoxAnswer::Yes); });
}

// The new values are stored before the restart is announced, so that the next start can find them.
// Without a Yes neither happens.
void SettingWgt::offerRestart(const std::function<void()>& store)
{
    ask(tr("Restart the app"), beforeRestart(tr("Do you want to restart the app now?")), [store](bool yes) {
        if (yes) {
            store();
            emit AppSignals::Instance()->sig_restart();
        }
    });
}
