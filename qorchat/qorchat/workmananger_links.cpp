// Links from web pages. Whoever makes a link can be anybody: it starts nothing that the user hasn't begun or agreed to,
// and what it sets holds for its own meeting alone.

#include "bringforward.h"
#include "business/wqqoruiinterface.h"
#include "common/signin.h"
#include "common/wqappcontext.h"
#include "common/wqwhitelabelconfig.h"
#include "logic/upgradectrl.h"
#include "qorchat/joinlink.h"
#include "qorchat/visit.h"
#include "qorchat/workmananger.h"
#include "tools/plaintext.h"
#include "ui/CommonUI/wqdialogmanager.h"
#include "ui/ConferenceUI/joinconferencewgt.h"
#include "ui/ConferenceUI/otherconference.h"
#include "ui/CustomUI/wqmsgbox.h"
#include "ui/CustomUI/wqmsgtip.h"
#include "ui/LoginUI/loginmainwgt.h"

#include <QCoreApplication>

using QORCLOUD::SDKManager;

namespace {

/// A label shows only the middle of a word that is too long for it, and another server's name could stand there.
QString breakable(QString address)
{
    for (int at = address.size() - 1; at > 0; --at) {
        address.insert(at, QChar(0x200b));
    }
    return address;
}

} // namespace

void WorkMananger::slot_onJoinConfFromWeb(const QString& url)
{
    if (hasToWait()) {
        pContext->setWebUrl(url);
        pLoginWgt->offerRestart();
        return;
    }
    const JoinLink link(url);
    if (link.kind() == JoinLink::Kind::Join) {
        joinByLink(link);
    } else {
        signInByLink(link);
    }
}

/// While the client starts or signs in, which may change who the user is; when it ends, for the next start. No link
/// leads past a forced update.
bool WorkMananger::hasToWait() const
{
    return m_stage != Stage::Running || SignIn::phase() == SignIn::Phase::SigningIn || pUpgradeCtrl->isVersionRefused();
}

void WorkMananger::releaseWaitingLink()
{
    const QString url = getWebCommand();
    if (!url.isEmpty() && !hasToWait()) {
        pContext->setWebUrl({});
        slot_onJoinConfFromWeb(url);
    }
}

void WorkMananger::openLinkForUser()
{
    const QString url = std::exchange(m_linkForUser, {});
    if (!url.isEmpty()) {
        slot_onJoinConfFromWeb(url);
    }
}

void WorkMananger::signInByLink(const JoinLink& link)
{
    if (SignIn::isUser()) {
        showWindow(true);
        if (link.kind() == JoinLink::Kind::LoginAndJoin) {
            joinByLink(JoinLink(link.joinAddress()));
        }
        return;
    }
    const bool isSignOn = link.kind() == JoinLink::Kind::Saml || link.kind() == JoinLink::Kind::OAuth;
    if (isSignOn && pLoginWgt->takeSignOnBegun()) {
        signInNow(link, SignIn::Asker::LoginWindow);
        return;
    }
    showWindow(true);
    if (m_signInQuestion) {
        m_signInQuestion->closeWidget(); // Of two links, the later one counts.
    }
    m_signInQuestion =
        ask(tr("Sign in"), tr("A web page wants to sign you in. Go on only if you have just signed in there yourself."),
            [this, link](int answer) {
                if (answer == BoxAnswer::Yes && !SignIn::isUser()) {
                    signInNow(link, SignIn::Asker::WebPage);
                }
            });
}

void WorkMananger::signInNow(const JoinLink& link, SignIn::Asker asker)
{
    auto* hub = AppSignals::Instance();
    emit hub->sig_closeJoinConfDlgs();
    SignIn::begin(link.kind() == JoinLink::Kind::Saml ? LoginMode::SAML : LoginMode::PASSWORD, asker);
    pLoginWgt->slot_jumpPage(LoginMainWgt::LoadingPage);
    switch (link.kind()) {
    case JoinLink::Kind::OAuth:
        emit pQorUIInterface->sig_doOAuthLogin(link.value("token"), link.value("secret"));
        break;
    case JoinLink::Kind::Saml:
        emit hub->sig_toLoginBySaml(link.value("token"));
        break;
    case JoinLink::Kind::LoginAndJoin:
        pContext->setWebUrl(link.joinAddress());
        [[fallthrough]];
    default:
        emit hub->sig_loginByToken(link.value("t"), link.value("tid"));
    }
}

void WorkMananger::joinByLink(const JoinLink& link)
{
    // Without its server, the number would lead to a stranger's meeting.
    const bool hasUnreadableServer = !link.value("g").isEmpty() && link.server().isEmpty();
    if (link.conferenceNumber().isEmpty() || hasUnreadableServer) {
        WqMsgTip::instance()->addMsgTip(tr("This link leads to no conference."));
        return;
    }
    if (OtherConference::isInOne()) {
        OtherConference::tellConflict();
        return;
    }
    if (!SignIn::isUser() && !WqWhiteLabelConfig().guestJoinMeeting()) {
        m_linkForUser = link.joinAddress();
        pLoginWgt->slot_jumpPage(LoginMainWgt::PasswordPage);
        showWindow(true);
        return;
    }
    if (m_visitQuestion) {
        m_visitQuestion->closeWidget(); // Of two links, the later one counts.
    }
    if (isElsewhere(link)) {
        offerVisit(link);
    } else {
        openJoinDialog(link);
    }
}

/// Whoever is signed in belongs to his tenant's server as well.
bool WorkMananger::isElsewhere(const JoinLink& link) const
{
    const QString server = link.server();
    const bool isTenants = SignIn::isUser() && server == JoinLink::serverAt(configMgr.getClientServer());
    return !server.isEmpty() && !isTenants && server != JoinLink::serverAt(pContext->server());
}

/// He goes there as a guest: his account and his token belong to nobody else.
void WorkMananger::offerVisit(const JoinLink& link)
{
    if (m_linkDialog) {
        emit AppSignals::Instance()->sig_closeJoinConfDlgs();
    }
    m_visitQuestion =
        ask(tr("Join"),
            asPlainText(tr("This conference is held on another server:\n%1\nGo there?").arg(breakable(link.server()))),
            [link](int answer) {
                if (answer != BoxAnswer::Yes) {
                    return;
                }
                if (OtherConference::isInOne()) { // Since he was asked.
                    OtherConference::tellConflict();
                } else if (!Visit::start(link)) {
                    WqMsgTip::instance()->addMsgTip(tr("This link leads to no conference."));
                }
            });
}

const QObject* WorkMananger::openJoinDialog(const JoinLink& link)
{
    auto* hub = AppSignals::Instance();
    emit hub->sig_closeJoinConfDlgs();
    pContext->setGuestDial(link.conferenceNumber());
    useJoinLink(link);

    const bool asGuest = !SignIn::isUser();
    auto* dialog = new JoinConferenceWgt(asGuest);
    connect(hub, &AppSignals::sig_closeJoinConfDlgs, dialog, &MoveWidget::sig_closeDialog);
    // Closed without a join under way, it leaves nothing behind. Another link may have followed by then.
    m_linkDialog = dialog;
    m_linkForUser.clear();
    if (asGuest) {
        connect(dialog, &JoinConferenceWgt::sig_cancelJoinConf, this,
                [this, url = link.joinAddress()] { m_linkForUser = url; });
    }
    connect(dialog, &QObject::destroyed, this, [this](const QObject* gone) {
        if (gone != m_linkDialog) {
            return;
        }
        m_linkDialog = nullptr;
        if (!SignIn::isUnderWay()) {
            forgetJoinLink();
        }
    });
    dialog->setConfNumberAndCannotEdit(link.conferenceNumber());

    auto* frame =
        WqDialogManager::Instance()->createDialog(dialog, QCoreApplication::translate("WqToolBtn", "Join"), true, true);
    bringForward(frame);

    const QString name = link.value("dispname");
    if (asGuest && !name.isEmpty()) {
        m_isMutedByLink = true;
        dialog->joinUnseenAs(name);
    }
    return dialog;
}

void WorkMananger::useJoinLink(const JoinLink& link)
{
    pContext->setGuestPassword(link.value("pw"));
    pContext->setZak(link.value("zak"));
    pContext->setExtension(link.value("extension"));
    pContext->setStreamUrl(link.value("streamUrl"));
    pContext->setStreamKey(link.value("streamKey"));
    pContext->setPageUrl(link.value("pageUrl"));

    pContext->setLinkParamSet(false);
    slot_restoreUICustomization();
    for (const auto& [name, element] : {std::pair("hidemeetingpanel", QORCLOUD::MEETING_PANEL),
                                        std::pair("hideinvitebutton", QORCLOUD::INVITE_BUTTON)}) {
        if (link.value(name) == "1") {
            pContext->setLinkParamSet(true);
            SDKManager::getInstance()->setUICustomization(element, false);
        }
    }
}

void WorkMananger::forgetJoinLink()
{
    useJoinLink(JoinLink({}));
}
