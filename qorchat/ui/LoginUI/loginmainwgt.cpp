/*
 * Leads the user from the start of the client to a sign-in. The SDK's result comes first, then the
 * update check, and only then the stored token of a guest or the pages for signing in.
 * slot_jumpPage() is the hub: an outer stack holds the launch page, the waiting page and the
 * selection page, and the last of these holds an inner stack with the choice and the forms. All
 * waits share one timer and one callback, so a new wait replaces the one before it. The SDK's
 * result is kept, because later steps ask for it before they go on.
 */
#include "ui/LoginUI/loginmainwgt.h"

#include "bringforward.h"
#include "common/appsignals.h"
#include "common/navigation.h"
#include "common/signin.h"
#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "common/wqwhitelabelconfig.h"
#include "sdkresult.h"
#include "ui/CommonUI/wqdialogmanager.h"
#include "ui/CustomUI/wqcustomstyle.h"
#include "ui/CustomUI/wqmsgbox.h"
#include "ui/CustomUI/wqmsgtip.h"
#include "ui/CustomUI/wqreddot.h"
#include "ui/CustomUI/wqtitlebar.h"
#include "ui_loginmainwgt.h"

#include <QApplication>
#include <QDebug>
#include <QFile>
#include <QKeyEvent>
#include <QListView>
#include <QStyledItemDelegate>
#include <QVBoxLayout>

namespace {

constexpr QSize WINDOW(370, 482);
constexpr QSize AVATAR(70, 70);
constexpr QSize LOGO(90, 103);
constexpr int NAME_WIDTH = 300;

// In seconds. The service's own limits are shorter: these are for answers that never come.
constexpr int START_LIMIT = 60;
constexpr int UPDATE_LIMIT = 30;
constexpr int SIGN_IN_LIMIT = 60;

} // namespace

LoginMainWgt::LoginMainWgt(QWidget* parent)
    : QWidget(parent)
    , ui(std::make_unique<Ui::LoginMainWgt>())
    , m_limit(this)
{
    // Must come first, as all the rest uses the controls. It also connects the slots named
    // on_control_signal by their names, so renaming a control or such a slot cuts the connection
    // without a compiler error.
    ui->setupUi(this);
    ui->stackedWgt->setCurrentWidget(ui->launchPage);
    initWidget();
    slot_changeSkin();
    initConnections();
}

// Defined here because the header only declares Ui::LoginMainWgt, and the unique_ptr needs the
// whole type to delete it.
LoginMainWgt::~LoginMainWgt() = default;

void LoginMainWgt::initWidget()
{
    for (WqPublicBtn* button : {ui->gotoJoinConfBtn, ui->gotoLoginBtn, ui->nextBtn, ui->loginBtn}) {
        button->setBtnStyle(BtnStyle_Solid);
    }
    ui->launchLabel->setPixmap(QIcon(":/Common/QrcFile/Common/launch.svg").pixmap(WINDOW));
    ui->launchLabel->setAlignment(Qt::AlignCenter);
    ui->backBtn_2->setIcon(QIcon(":/Icon/QrcFile/Icon/icon-back.svg"));
    ui->SSOBtn->setIcon(QIcon(":/Icon/QrcFile/Icon/icon_sso.svg"));
    ui->settingBtn->setIcon(QIcon(":/Icon/QrcFile/Icon/icon_setting.svg"));

    setTabOrder(ui->SSOBtn, ui->settingBtn);
    QSizePolicy keepsPlace = ui->logoLabel->sizePolicy(); // The choice of enterprises stays in the middle.
    keepsPlace.setRetainSizeWhenHidden(true);
    ui->logoLabel->setSizePolicy(keepsPlace);
    // The name is somebody's own text; markup in it must not be interpreted.
    ui->nameLabel->setTextFormat(Qt::PlainText);
    ui->passwordEdit->setEchoMode(QLineEdit::Password);
    // The view comes before the delegate, which is set on the view in use. The box owns the view.
    ui->selectEnterpriseCCB->setView(new QListView);
    ui->selectEnterpriseCCB->setItemDelegate(new QStyledItemDelegate(this));
    ui->selectEnterpriseCCB->hide();
    ui->backBtnWidget->hide();
    hideUnoffered();
}

/// What the brand leaves out.
void LoginMainWgt::hideUnoffered()
{
    const WqWhiteLabelConfig brand;
    const QString modes = brand.loginModeList();
    // "ACCOUNT" and "NA" hide this one, "SSO" and "NA" the button below. Any other value, also an
    // empty one, leaves both.
    if (modes == "ACCOUNT" || modes == "NA") {
        ui->widget->hide();
    }
    ui->gotoLoginBtn->setHidden(modes == "SSO" || modes == "NA");
    ui->gotoJoinConfBtn->setVisible(brand.guestJoinMeeting());
    if (!brand.userRegistrationLink()) {
        ui->widget_26->hide();
        ui->line_3->hide();
    }
}

// Called once by the constructor, before the signal is connected, and again at every change of the
// skin.
void LoginMainWgt::slot_changeSkin()
{
    for (WqPublicBtn* button : {ui->backBtn_2, ui->SSOBtn, ui->settingBtn}) {
        button->setBtnStyle(BtnStyle_Flat);
    }
}

void LoginMainWgt::initConnections()
{
    connect(WqCustomStyle::instance(), &WqCustomStyle::sig_changeSkin, this, &LoginMainWgt::slot_changeSkin);
    connect(AppSignals::Instance(), &AppSignals::sig_showRedDot, this, &LoginMainWgt::slot_showRedDot);
    connect(AppSignals::Instance(), &AppSignals::sig_loginByGuest, this, [this] {
        slot_jumpPage(LoadingPage);
        emit sig_closeDialog();
    });
    connect(AppSignals::Instance(), &AppSignals::sig_toLoginBySaml, this, &LoginMainWgt::signInBySaml);
    // Queued even within one thread, so the message box or the update check starts from the event
    // loop and not in the midst of the SDK's report.
    connect(AppSignals::Instance(), &AppSignals::sig_sdkInitRet, this, &LoginMainWgt::slot_onSdkInitRet,
            Qt::QueuedConnection);
    connect(AppSignals::Instance(), &AppSignals::sig_noUpdateOrSkipUpdate, this, &LoginMainWgt::afterUpdateCheck);

    ui->label_4->installEventFilter(this);
    m_limit.setObjectName("limit");
    m_limit.setSingleShot(true);
    // Looks the callback up when the time is over, so one connection serves every wait.
    connect(&m_limit, &QTimer::timeout, this, [this] { m_onTimeout(); });
}

void LoginMainWgt::slot_jumpPage(int page)
{
    qDebug() << "slot_jumpPage"
             << "Page =" << page;
    // The launch page sets a busy cursor, and whichever page follows must take it off again.
    // Without such a cursor the call does nothing.
    QGuiApplication::restoreOverrideCursor();
    if (page >= LaunchPage && page <= PasswordPage) {
        leaveSignOn();
    }
    switch (page) {
    case LaunchPage:
        ui->stackedWgt->setCurrentWidget(ui->launchPage);
        QGuiApplication::setOverrideCursor(Qt::BusyCursor);
        // Silence counts as a failed start. If the SDK reports 0 after all, slot_onSdkInitRet()
        // still goes on to the update check.
        waitAtMost(START_LIMIT, [this] { slot_onSdkInitRet(-1); });
        return;
    case LoadingPage:
        ui->stackedWgt->setCurrentWidget(ui->loginLoadingPage);
        waitAtMost(SIGN_IN_LIMIT, [this] {
            SignIn::settle();
            giveUp(tr("The service doesn't answer. Please try again."));
        });
        return;
    case ModePage:
        showCenterPage(ui->modePage);
        break;
    // Leaves the inner stack alone, so the page that was there before the waiting page shows
    // again.
    case SelectPage:
        break;
    case PasswordPage:
        showCenterPage(ui->loginPage);
        break;
    default:
        return;
    }
    // Reached only by the pages that wait for the user. The two waiting pages have returned above
    // with their limit running, and an unknown number has left limit and pages as they were.
    m_limit.stop();
    ui->stackedWgt->setCurrentWidget(ui->selectPage);
    focusFirstField();
}

/// And what goes with it around.
void LoginMainWgt::showCenterPage(QWidget* page)
{
    // The list of enterprises belongs to the password page. It has to be empty before
    // processAvator() and focusFirstField(), which both take a filled one for a choice under way.
    if (page != ui->loginPage) {
        m_tenantList = {};
        showChoice(false);
    }
    ui->centerWgt->setCurrentWidget(page);
    ui->backBtnWidget->setVisible(page != ui->modePage);
    processAvator(ui->accountLineEdit->text());
    focusFirstField();
}

void LoginMainWgt::focusFirstField()
{
    const QWidget* page = ui->centerWgt->currentWidget();
    if (page == ui->accountPage) {
        ui->emailLineEdit->setFocus();
    } else if (page == ui->modePage) {
        // No button gets the focus, so Enter doesn't choose a way to go on for the user.
        setFocus();
    } else if (!m_tenantList.isEmpty()) {
        ui->selectEnterpriseCCB->setFocus();
    } else if (ui->accountLineEdit->text().isEmpty()) {
        ui->accountLineEdit->setFocus();
    } else {
        ui->passwordEdit->setFocus();
        ui->passwordEdit->selectAll();
    }
}

/// Shows who signed in last as soon as his account is there, and the product otherwise.
void LoginMainWgt::processAvator(const QString& account)
{
    // Asks the inner stack, so the page must have been switched before. An account that is only
    // partly typed doesn't match, and the product's logo stays.
    const bool isLastUser = ui->centerWgt->currentWidget() == ui->loginPage && !account.isEmpty() &&
                            account == m_configMgr.getlastUserAccount();
    const bool chooses = !m_tenantList.isEmpty();
    const QString name = chooses ? tr("Select Login Enterprise") : m_configMgr.getMyName();
    // Applies the style sheet's font now. Otherwise the name could be measured in another font and
    // cut at the wrong place.
    ui->nameLabel->ensurePolished();
    ui->nameLabel->setText(ui->nameLabel->fontMetrics().elidedText(name, Qt::ElideRight, NAME_WIDTH));
    ui->nameLabel->setVisible(isLastUser || chooses);

    const QString avatar = m_configMgr.getMyAvatorLocalPath();
    const QSize size = isLastUser ? AVATAR : LOGO;
    ui->logoLabel->setFixedSize(size);
    ui->logoLabel->setHeadImage(
        isLastUser && QFile::exists(avatar)
            ? RoundHeadLabel::pictureIn(avatar, size.width())
            : QIcon(isLastUser ? ":/Common/QrcFile/Common/qorcloud.svg" : ":/Common/QrcFile/Common/pc_login_logo.svg")
                  .pixmap(size));
    ui->settingBtn->setVisible(ui->centerWgt->currentWidget() == ui->modePage);
}

void LoginMainWgt::keyPressEvent(QKeyEvent* event)
{
    if (ui->stackedWgt->currentWidget() != ui->selectPage) {
        return;
    }
    const QWidget* page = ui->centerWgt->currentWidget();
    switch (event->key()) {
    case Qt::Key_Return:
    case Qt::Key_Enter:
        // Enter presses the button that has the focus. Check boxes are left out, so that Enter on
        // one of them signs in instead of switching it.
        if (auto* button = qobject_cast<QAbstractButton*>(focusWidget()); button && !button->isCheckable()) {
            button->click();
        } else if (page == ui->loginPage) {
            on_loginBtn_clicked();
        } else if (page == ui->accountPage) {
            on_nextBtn_clicked();
        }
        break;
    case Qt::Key_Escape:
        if (page != ui->modePage) {
            on_backBtn_2_clicked();
        }
        break;
    default:
        break;
    }
}

/// Hidden, not minimised: somebody is signed in.
void LoginMainWgt::hideEvent(QHideEvent* event)
{
    if (!event->spontaneous()) {
        // A sign-in limit left running would tell a signed-in user, up to a minute later, that the
        // service doesn't answer.
        m_limit.stop();
    }
    QWidget::hideEvent(event);
}

bool LoginMainWgt::eventFilter(QObject* watched, QEvent* event)
{
    // Only label_4 has this filter, so the watched object isn't asked for. Another one would need
    // a check here.
    if (event->type() == QEvent::MouseButtonPress) {
        on_SSOBtn_clicked(); // The label belongs to the button above it.
    }
    return QWidget::eventFilter(watched, event);
}

void LoginMainWgt::on_settingBtn_clicked()
{
    emit AppSignals::Instance()->sig_showSetting(Navigation::EquipmentSettings);
}

void LoginMainWgt::slot_showRedDot()
{
    // The signal may come repeatedly, but one dot is enough.
    if (ui->settingBtn->findChild<WqRedDot*>()) {
        return;
    }
    auto* dot = new WqRedDot(ui->settingBtn);
    dot->move(ui->settingBtn->width() - dot->width(), 0);
    // A child made after its parent was shown stays hidden until it is told to show.
    dot->show();
}

void LoginMainWgt::slot_onSdkInitRet(int ret)
{
    // Kept before anything else, since isSdkReady() and offerRestart() go by it. Any value but 0
    // means that the client can't be used for signing in.
    m_sdkInitRet = ret;
    if (ret == 0) {
        slot_checkUpdate();
        return;
    }
    m_limit.stop();
    QGuiApplication::restoreOverrideCursor();
    const QString network =
        ret == SDK_AUTH_FAILED
            ? tr("There is a problem with the service authentication, please check the network and service settings")
            : tr("There is a problem with the service connection, please check the network and service settings");
    const QString settings = WqConfigMgr::trouble(); // Without them, it isn't the user's service that was asked.
    // The box shows rich text because of the link, so a message from the settings is escaped.
    const QString reason = settings.isEmpty() ? network : settings.toHtmlEscaped();
    // The message box knows this link: it closes, and asks for the service's settings.
    const QString link = QString("<a style='color: %1;' href='diagnose'>%2</a>")
                             .arg(WqCustomStyle::instance()->getAccentColor().name(), tr("Diagnose"));
    ask(reason + "<br>" + link, tr("Quit"), tr("Go on"), [this](int answer) {
        if (answer == BoxAnswer::No) {
            emit AppSignals::Instance()->sig_quit();
        } else if (ui->stackedWgt->currentWidget() == ui->launchPage) { // It may have come up meanwhile.
            // The jump has to come before offerRestart(), which does nothing while the launch page
            // is up.
            slot_jumpPage(ModePage);
            if (!appContext()->getWebUrl().isEmpty()) {
                offerRestart();
            }
        }
    });
}

void LoginMainWgt::slot_checkUpdate()
{
    if (m_updateChecked) {
        return;
    }
    // Replaces the limit of the start. It is set before the signal, because the answer may come
    // while the signal is still being emitted, and the next page must find the limit to stop it.
    waitAtMost(UPDATE_LIMIT, [this] {
        if (QApplication::activeModalWidget()) { // The user reads what is new.
            // Waits another 30 seconds, with the same callback.
            m_limit.start();
        } else {
            // Takes the same way as a real answer, so a check that never ends leads to
            // afterUpdateCheck() as well.
            emit AppSignals::Instance()->sig_noUpdateOrSkipUpdate();
        }
    });
    emit AppSignals::Instance()->sig_checkUpdate(false, false);
}

/// Every later check ends here as well, while the user types or works.
void LoginMainWgt::afterUpdateCheck()
{
    if (m_updateChecked || !appContext()->token().isEmpty()) {
        return;
    }
    m_updateChecked = true;
    const QString token = m_configMgr.getToken();
    if (SignIn::mode() == LoginMode::GUEST && !token.isEmpty()) {
        signInWithToken(token);
        return;
    }
    // A sign-in that has begun meanwhile keeps its waiting page. The jump precedes
    // processConfig(), which may sign in by itself: a jump afterwards would stop the limit of that
    // sign-in.
    if (ui->stackedWgt->currentWidget() != ui->loginLoadingPage) {
        slot_jumpPage(ModePage);
    }
    processConfig();
}

void LoginMainWgt::offerRestart()
{
    // On the launch page the result is either still awaited or already being asked about.
    if (m_sdkInitRet == 0 || ui->stackedWgt->currentWidget() == ui->launchPage) {
        return;
    }
    bringForward(window());
    ask(tr("Please confirm network and service settings and restart"), tr("Cancel"), tr("Restart"), [](int answer) {
        if (answer == BoxAnswer::Yes) {
            emit AppSignals::Instance()->sig_restart();
        }
    });
}

bool LoginMainWgt::isSdkReady()
{
    // Not a mere question: if the start has failed, the user is offered a restart on the way.
    offerRestart();
    return m_sdkInitRet == 0;
}

void LoginMainWgt::ask(const QString& text, const QString& no, const QString& yes,
                       const std::function<void(int answer)>& onAnswer)
{
    // The text for "no" comes first, as the callers compare the answer with BoxAnswer::No and
    // BoxAnswer::Yes. Without a box there is nothing to label.
    if (WqMsgBox* box = WqDialogManager::Instance()->ask(this, tr("tips"), text, onAnswer)) {
        box->setBtnText(no, yes);
    }
}

void LoginMainWgt::waitAtMost(int seconds, const std::function<void()>& onTimeout)
{
    // Starting a timer that runs begins its time anew, so the earlier wait is gone together with
    // its callback. 60 seconds become 60000 ms.
    m_onTimeout = onTimeout;
    m_limit.start(seconds * 1000);
}

void LoginMainWgt::giveUp(const QString& reason)
{
    WqMsgTip::instance()->addMsgTip(reason);
    // This also stops the limit and ends a sign-on under way, so a late answer doesn't pull the
    // user off the page.
    slot_jumpPage(SelectPage);
}

LoginMainWgt_dtk::LoginMainWgt_dtk(QWidget* parent)
    : MoveWidget(parent)
    , m_centerWgt(new LoginMainWgt(this))
    , m_titleBar(WqTitleBar::makeFor(this, WqTitleBar::TitleButton_Close))
{
    setWindowFlags(Qt::CustomizeWindowHint | Qt::WindowCloseButtonHint | Qt::WindowMinimizeButtonHint);
    // Needs the title bar, which the initialiser list has made by then.
    addContent(m_centerWgt);
    // The launch picture is drawn at this size, too.
    setFixedSize(WINDOW);
}

void LoginMainWgt_dtk::addContent(QWidget* content)
{
    auto* column = new QVBoxLayout(this);
    column->setMargin(0);
    column->setSpacing(0);
    column->addWidget(m_titleBar);
    // The stretch gives the content all the height that the title bar leaves.
    column->addWidget(content, 1);
}

void LoginMainWgt_dtk::closeEvent(QCloseEvent*)
{
    // Ends the event loop itself, so windows that are still open don't keep the program running.
    QCoreApplication::exit(0);
}
