/*
 * Takes a conference number that was typed, pasted, picked from the history or set by the caller,
 * and starts the join. A signed-in user goes from the button through joinAsUser straight to
 * sig_confBeginJoin. A guest's number is first looked up in the background; onTenant then changes
 * the tenant if need be, and either starts a guest sign-in or joins with the token at hand. The
 * app context carries name, number, password and devices between these steps. m_isBusy tells
 * whether the answer is still wanted, m_isClickOk that a close is no cancel.
 */
#include "ui/ConferenceUI/joinconferencewgt.h"

#include "common/appsignals.h"
#include "common/constants.h"
#include "common/signin.h"
#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "logic/settingworkflow.h"
#include "logic/wqconfctrl.h"
#include "sdkmanager.h"
#include "sdkresult.h"
#include "tools/background.h"
#include "ui/CommonUI/wqcompleterdeleagte.h"
#include "ui/ConferenceUI/otherconference.h"
#include "ui/CustomUI/wqmsgtip.h"
#include "ui/LoginUI/tenantlookup.h"
#include "ui_joinconferencewgt.h"

#include <QCompleter>
#include <QCoreApplication>
#include <QListView>
#include <QRegularExpression>
#include <QRegularExpressionValidator>
#include <QStringListModel>
#include <QStyle>

using QORCLOUD::SDKManager;

namespace {

// The same bound stands in WHOLE below; the two have to change together.
constexpr int LONGEST_NUMBER = 11;

QString textOf(const char* error)
{
    return QString::fromStdString(QORCLOUD::UTILS::getErrMsgFromId(std::string(error)));
}

/// Of what was typed or pasted. An invitation also has times and a password, which are shorter.
QString numberIn(QString text)
{
    // A run of nine to eleven digits with no digit beside it wins: "10:30, number 123456789,
    // password 4321" gives 123456789. Without such a run all digits are strung together and cut to
    // eleven, so "123 456 789" gives 123456789 as well.
    static const QRegularExpression WHOLE("(?<![0-9])[0-9]{9,11}(?![0-9])");
    static const QRegularExpression OTHERS("[^0-9]");
    for (QChar& letter : text) {
        // Both patterns know 0 to 9 alone, so full-width digits are turned into these first:
        // U+FF13 becomes 3.
        const bool isFullWidth = letter >= QChar(0xff10) && letter <= QChar(0xff19);
        letter = isFullWidth ? QChar('0' + letter.digitValue()) : letter;
    }
    const QString whole = WHOLE.match(text).captured();
    return whole.isEmpty() ? text.remove(OTHERS).left(LONGEST_NUMBER) : whole;
}

// The server's error comes as a text, not as an id, so it is compared with the text that textOf
// gives for the id. Its other errors are shown as they came.
QString reasonOf(const TenantAnswer& answer)
{
    switch (answer.result) {
    case SDK_SERVICE_NOT_REACHABLE:
        return JoinConferenceWgt::tr("Network Disconnected.Check and try again.");
    case SDK_SERVICE_RESPONSE_ERROR:
        return JoinConferenceWgt::tr(
            "There is a problem with the service authentication, please check the network and service settings.");
    case SDK_JSON_FORMAT_ERROR:
        return JoinConferenceWgt::tr("Json format parsing failed.");
    case SDK_ERROR_FROM_SERVER:
        // It looked for a tenant, the user for a conference.
        return answer.error == textOf("TENANT_NOT_FOUND") ? textOf("CONFERENCE_JOIN_FAIL_NOT_FOUND") : answer.error;
    default:
        return JoinConferenceWgt::tr("Internal error.");
    }
}

// Empties the password in the app context while building the conference, so a join may call this
// just once: a second call would find no password.
WqConference conferenceOf(const QString& number)
{
    // What a join link left is good for one conference.
    WqConference conference = conferenceByNumber(number, appContext()->getGuestPassword());
    appContext()->setGuestPassword({});
    return conference;
}

} // namespace

JoinConferenceWgt::JoinConferenceWgt(bool guest, QWidget* parent)
    : MoveWidget(parent)
    , ui(std::make_unique<Ui::JoinConferenceWgt>())
    , m_isGuest(guest)
{
    ui->setupUi(this);
    initVariables();
    initWidget();
    initConnections();
    initHistory();
}

// Defined here, where ui_joinconferencewgt.h makes the Ui class complete; unique_ptr can't delete
// it from the header's forward declaration.
JoinConferenceWgt::~JoinConferenceWgt() = default;

void JoinConferenceWgt::initVariables()
{
    if (appContext()->isCustomerization) {
        SettingWorkflow settings;
        ui->microphoneCheckBox->setChecked(settings.getConfMuteMic());
        ui->cameraCheckBox->setChecked(settings.getConfMuteCamera());
        return;
    }
    // A ticked box means off. The audio setting means on and is turned round, the video setting
    // already means off and is taken as it is. setChecked doesn't emit clicked, so filling the
    // boxes writes nothing back.
    const auto* meetings = WqConfCtrl::Instance();
    bool audio = false;
    bool isVideoOff = false;
    meetings->getEnableAutoJoinAudio(audio);
    meetings->getMuteVideoOnEntry(isVideoOff);
    ui->microphoneCheckBox->setChecked(!audio);
    ui->cameraCheckBox->setChecked(isVideoOff);
}

void JoinConferenceWgt::initWidget()
{
    ui->joinBtn->setBtnStyle(BtnStyle_Solid);
    ui->confNumCbx->lineEdit()->setPlaceholderText(tr("Enter Conference Number"));
    showName(m_isGuest ? m_configMgr.getGuestName() : appContext()->getMySelfInfo()->getDisplayName());
    ui->nameLet->setEnabled(m_isGuest);
    ui->confNumCbx->setAccessibleName(ui->confNumCbx->lineEdit()->placeholderText());
    ui->nameLet->setAccessibleName(ui->nameLet->placeholderText());
    ui->passwdLet->setValidator(new QRegularExpressionValidator(QRegularExpression(PASSCODE_PATTERN), this));
    ui->passwdLet->setPlaceholderText(QObject::tr("Please input 4~6 digits"));
    setAnswerButtons(ui->joinBtn);
}

void JoinConferenceWgt::showName(const QString& name)
{
    ui->nameLet->setText(name);
    ui->nameLet->setCursorPosition(0); // A long one shows its beginning.
}

void JoinConferenceWgt::initConnections()
{
    // The user's own name may arrive when the dialog is already open. A guest types his, and
    // nothing may overwrite it.
    if (!m_isGuest) {
        connect(AppSignals::Instance(), &AppSignals::sig_onMyinfoOK, this,
                [this] { showName(appContext()->getMySelfInfo()->getDisplayName()); });
    }
    connect(ui->joinBtn, &QAbstractButton::clicked, this, &JoinConferenceWgt::on_okBtn_clicked);
    connect(ui->confNumCbx->lineEdit(), &QLineEdit::textChanged, this, &JoinConferenceWgt::slot_textChanged);
    connect(AppSignals::Instance(), &AppSignals::sig_closeJoinConfDlgs, this, [this] { m_isClickOk = true; });
}

void JoinConferenceWgt::initHistory()
{
    QComboBox* const box = ui->confNumCbx;
    auto* rows = new WqCompleterDeleagte(this);
    // The delegate is set on the view that the box has at that moment, so the view comes first.
    box->setView(new QListView);
    box->setItemDelegate(rows);
    box->setCompleter(new QCompleter(new QStringListModel(this), this));
    box->completer()->popup()->setObjectName("completions");
    box->completer()->popup()->setItemDelegate(new QStyledItemDelegate(this)); // Its own ignores the skin.
    connect(box->lineEdit(), &QLineEdit::textEdited, this, &JoinConferenceWgt::offerNumbers);
    // A row reads "title&number", which the box would put into the field. The bare number is in
    // the row's data; the row that clears the history has none and leaves the field empty.
    connect(box, qOverload<int>(&QComboBox::activated), this,
            [box](int row) { box->setEditText(box->itemData(row).toString()); });
    // Queued: the list is still busy with the press on the row that goes.
    connect(rows, &WqCompleterDeleagte::sig_clearHistory, this, &JoinConferenceWgt::clearHistory, Qt::QueuedConnection);

    // The records arrive after the dialog is built, when a number may already have been set. A box
    // that setConfNumberAndCannotEdit has locked gets no history.
    inBackground(
        this, [records = WqConfRecordCtrl()] { return records.readConfRecord(); },
        [this](const QList<WqConfRecordCtrl::ConfDialRecord>& records) {
            if (!records.isEmpty() && ui->confNumCbx->isEnabled()) {
                showHistory(records);
            }
        });
}

/// What stands in the field by now stays, and selected if it was.
void JoinConferenceWgt::showHistory(const QList<WqConfRecordCtrl::ConfDialRecord>& records)
{
    QComboBox* const box = ui->confNumCbx;
    // Read before clear(), which also empties the field. An empty field counts as selected, since
    // both texts are empty: the latest listed number, row 0, is then put in and selected, and
    // typing replaces it. A half-typed number without a selection comes back as it was.
    const QString typed = box->currentText();
    const bool isSelected = box->lineEdit()->selectedText() == typed;
    box->clear();
    for (const auto& record : records) {
        const QString number = record.conference.getConferenceDialNumber();
        box->addItem(record.conference.getTitle() + '&' + number, number);
    }
    if (!records.isEmpty()) {
        box->addItem(QObject::tr("Clear history"));
    }
    // The arrow is there only with a history.
    box->style()->unpolish(box);
    box->style()->polish(box);

    // After the rows, because the first row added to an empty box becomes the current one and
    // changes the field. With no rows itemData(0) is invalid and gives an empty text.
    box->setEditText(typed.isEmpty() ? box->itemData(0).toString() : typed);
    if (isSelected) {
        box->lineEdit()->selectAll();
    }
}

/// Those that begin like it are listed. Over a number that is complete the list would take the Return or the click that
/// joins.
void JoinConferenceWgt::offerNumbers(const QString& typed)
{
    const QComboBox* const box = ui->confNumCbx;
    QStringList numbers;
    // With 912345678 in the history, "9123" fills the list and the completer picks what fits. Once
    // all of 912345678 is typed, findData finds it, the loop doesn't run and the list is empty.
    for (int row = 0; row < box->count() && box->findData(typed) < 0; ++row) {
        numbers.append(box->itemData(row).toString());
    }
    static_cast<QStringListModel*>(box->completer()->model())->setStringList(numbers);
}

void JoinConferenceWgt::clearHistory()
{
    ui->confNumCbx->hidePopup();
    // Before showHistory, which would otherwise keep the number that stands in the field.
    ui->confNumCbx->clearEditText();
    showHistory({});
    QThreadPool::globalInstance()->start([records = WqConfRecordCtrl()] { records.clearData(); });
}

void JoinConferenceWgt::setConfNumber(const QString& number)
{
    // The text passes through slot_textChanged like a pasted one, so a number with spaces or
    // dashes is reduced to its digits before it is selected.
    ui->confNumCbx->setEditText(number);
    ui->confNumCbx->lineEdit()->selectAll();
}

void JoinConferenceWgt::setConfNumberAndCannotEdit(const QString& number)
{
    setConfNumber(number);
    ui->confNumCbx->setEnabled(false);
    if (!m_isGuest) {
        setFocus(); // Not the first box: a blank of somebody who is still typing would turn off his sound.
    }
}

void JoinConferenceWgt::slot_textChanged(const QString& text)
{
    const QString number = numberIn(text);
    if (number != text) {
        QLineEdit* const field = ui->confNumCbx->lineEdit();
        // setText would leave the cursor at the end. It goes behind as many digits as stood before
        // it: "123-45" with the cursor after the dash becomes "12345" with the cursor after the 3.
        // setText calls this slot again, which then finds a clean number and stops.
        const int digitsBefore = numberIn(text.left(field->cursorPosition())).size();
        field->setText(number);
        field->setCursorPosition(digitsBefore);
    }
}

void JoinConferenceWgt::on_okBtn_clicked()
{
    if (m_isBusy || OtherConference::isVisitInTheWay()) {
        return;
    }
    // Set before the checks: a press that fails on an empty number or name counts as a try, and
    // closing after it doesn't emit sig_cancelJoinConf.
    m_isClickOk = true;
    const QString number = ui->confNumCbx->currentText();
    if (number.isEmpty()) {
        tip(QCoreApplication::translate("LoginMainWgt", "The Conference number cannot be empty!"));
        ui->confNumCbx->setFocus();
        return;
    }
    if (!m_isGuest) {
        joinAsUser(number);
        return;
    }
    const QString name = ui->nameLet->text().trimmed();
    if (name.isEmpty()) {
        tip(tr("The display name cannot be empty!"));
        ui->nameLet->setFocus();
        return;
    }
    joinAsGuest(number, name);
}

void JoinConferenceWgt::joinUnseenAs(const QString& name)
{
    ui->cameraCheckBox->setChecked(true);
    ui->microphoneCheckBox->setChecked(true);
    on_cameraCheckBox_clicked(true); // Or the meeting service would show him, and let him be heard.
    on_microphoneCheckBox_clicked(true);
    ui->nameLet->setText(name);
    on_okBtn_clicked();
}

void JoinConferenceWgt::joinAsUser(const QString& number)
{
    const QorConfSDKWrapper::StartConfSetting setting{false, !ui->cameraCheckBox->isChecked(),
                                                      !ui->microphoneCheckBox->isChecked()};
    const WqConference conference = conferenceOf(number);
    const QString name = ui->nameLet->text();
    // Directly connected slots run inside the emit below, so the name, the devices and the way of
    // joining are stored before it.
    appContext()->setVideoDisplayName(name);
    appContext()->setStartSetting(setting);
    WqConfCtrl::Instance()->setJoinWay(JoinWay::Number);
    emit WqConfCtrl::Instance()->sig_confBeginJoin(conference);
    finish(number);
}

void JoinConferenceWgt::joinAsGuest(const QString& number, const QString& name)
{
    if (SignIn::isUnderWay()) {
        tip(tr("Please wait, guest is logging!"));
        return;
    }
    WqConfCtrl::Instance()->setJoinWay(JoinWay::Number);
    // Kept in the app context because the lookup answers later: onTenant reads number, name and
    // devices from there. The name is saved for next time even if the lookup then fails.
    appContext()->setGuestDial(number);
    appContext()->setVideoDisplayName(name);
    appContext()->setGuestCameraOn(!ui->cameraCheckBox->isChecked());
    appContext()->setGuestMicOn(!ui->microphoneCheckBox->isChecked());
    m_configMgr.setGuestName(name);

    setBusy(true);
    inBackground(
        this, [number] { return lookUpTenants("DIALNUMBER", number); },
        [this](const TenantAnswer& answer) {
            // closeEvent clears m_isBusy, so an answer that comes after the guest has closed the
            // dialog is dropped and signs nobody in.
            if (m_isBusy) {
                setBusy(false);
                onTenant(answer);
            }
        });
}

void JoinConferenceWgt::onTenant(const TenantAnswer& answer)
{
    if (answer.result != SDK_OK) {
        tip(reasonOf(answer));
        ui->confNumCbx->setFocus();
        return;
    }
    // An SDK_OK answer has to bring at least one tenant, as first() needs one.
    const QJsonObject tenant = answer.tenants.first().toObject();
    const QString id = tenant["tenantId"].toString();
    m_configMgr.setClientServer(tenant["clientAddress"].toString());
    // A sign-in holds for one tenant. If the conference belongs to another, the old one is ended
    // before the new id replaces the stored id.
    if (m_configMgr.getTenantId() != id) {
        SignIn::end();
        SDKManager::getInstance()->logout();
        m_configMgr.setTenantId(id);
    }
    const QString number = appContext()->getGuestDial();
    // Without a token the guest is signed in first, and the number travels with the signal.
    // conferenceOf isn't called on this way, so a link's password stays in the app context. With a
    // token the join starts at once and uses the password up.
    if (appContext()->token().isEmpty()) {
        SignIn::begin(LoginMode::GUEST, SignIn::Asker::JoinDialog);
        emit AppSignals::Instance()->sig_loginByGuest(appContext()->getVideoDisplayName(), number, {});
    } else {
        appContext()->setStartSetting({false, appContext()->getGuestCamera(), appContext()->getGuestMic()});
        emit WqConfCtrl::Instance()->sig_confBeginJoin(conferenceOf(number));
    }
    finish(number);
}

void JoinConferenceWgt::finish(const QString& number)
{
    // Without the meeting panel an empty text is stored, which also removes the number of an
    // earlier join.
    const bool hasPanel = SDKManager::getInstance()->getUICustomization(QORCLOUD::MEETING_PANEL);
    appContext()->setJoinConfNum(hasPanel ? number : QString());
    emit sig_closeDialog();
}

void JoinConferenceWgt::setBusy(bool busy)
{
    // The flag is needed besides the disabled button, because on_okBtn_clicked can also be called
    // directly.
    m_isBusy = busy;
    ui->joinBtn->setEnabled(!busy);
    ui->joinBtn->setText(busy ? tr("Joining…") : tr("Join"));
}

void JoinConferenceWgt::closeEvent(QCloseEvent* event)
{
    // Closing during the lookup is giving up: the earlier press no longer counts as a try, so the
    // cancel signal below goes out.
    if (m_isBusy) {
        m_isBusy = false;
        m_isClickOk = false;
    }
    if (!m_isClickOk) {
        m_isClickOk = true; // The signal below may close it once more.
        emit sig_cancelJoinConf();
        // A sign-in under way keeps both; otherwise they would be left for a later, different
        // conference.
        if (!SignIn::isUnderWay()) {
            appContext()->setZak({});
            appContext()->setGuestPassword({});
        }
    }
    MoveWidget::closeEvent(event);
}

// setupUi connects this slot and the next by their names, on_ plus the box's object name plus
// _clicked. Renaming a box or a slot breaks the link without a compile error.
void JoinConferenceWgt::on_cameraCheckBox_clicked(bool checked)
{
    WqConfCtrl::Instance()->setMuteVideoOnEntry(checked);
}

void JoinConferenceWgt::on_microphoneCheckBox_clicked(bool checked)
{
    bool enable = !checked;
    WqConfCtrl::Instance()->setEnableAutoJoinAudio(enable);
}
