// A conference's invitation text and link: for the clipboard, for a mail, and for the meeting's information panel.

#include "business/wqqoruiinterface.h"
#include "common/requesttags.h"
#include "common/wqappcontext.h"
#include "common/wqconnectmanager.h"
#include "common/wqdatatmanager.h"
#include "dataDef/wqjsonconvert.h"
#include "logic/wqconfctrl.h"
#include "tools/jsonreader.h"
#include "ui/CustomUI/wqmsgtip.h"

#include <QClipboard>
#include <QDateTime>
#include <QDesktopServices>
#include <QGuiApplication>
#include <QUrl>

namespace {

// Keeps a value from ending its field early: "R&D" becomes "R%26D", so the ampersand in a title
// doesn't cut a mail's subject short.
QString encoded(const QString& text)
{
    return QString::fromLatin1(QUrl::toPercentEncoding(text));
}

void copy(const QString& text)
{
    QGuiApplication::clipboard()->setText(text);
    WqMsgTip::instance()->addMsgTip(QCoreApplication::translate("PageConference", "Copied to clipboard"));
}

} // namespace

void WqConfCtrl::slot_sharingConfInfo(const QString& confId, ShareType shareType)
{
    // The same tags decide in slot_onSharingConfInfo what becomes of the answer. A share type that
    // isn't listed gets NONE, for which the text is copied.
    static const QMap<ShareType, unsigned int> tags{{SHARE_LINK, RequestTag::COPY_LINK},
                                                    {SHARE_MAIL, RequestTag::SEND_MAIL}};
    if (m_facade) {
        m_facade->slot_sharingConfInfo(confId, tags.value(shareType, RequestTag::NONE));
    }
}

void WqConfCtrl::slot_onSharingConfInfo(const QString& strConfInfo, const QString& strConfLink, const QString& confId,
                                        uint tag)
{
    // Works on a copy, because remove changes the string in place.
    const QString text = QString(strConfInfo).remove('"');
    if (tag == RequestTag::SEND_MAIL) {
        // The answer brings no title, so it is looked up by the conference's id.
        const QString title = appContext()->getConfById(confId).getTitle();
        QDesktopServices::openUrl(QUrl("mailto:?subject=" + encoded(title) + "&body=" + encoded(text)));
    } else {
        copy(tag == RequestTag::COPY_LINK ? strConfLink : text);
    }
}

void WqConfCtrl::slot_onSharingConfroomInfo(const QString& strConfInfo, const QString&)
{
    copy(strConfInfo);
}

void WqConfCtrl::slot_onSharingConfroomLink(const QString&, const QString& strConfLink)
{
    copy(strConfLink);
}

// The first of three steps: what is known is shown at once, then the link is asked for, and after
// it the report address. Assigning the whole object also drops the link and address of an earlier
// meeting.
void WqConfCtrl::slot_prepareMeetingPanel()
{
    const WqConference conference = appContext()->getCurConf();
    const auto start = momentOf(conference.getStartTime());
    m_meetingPanel = {{"title", conference.getTitle()},
                      {"conferenceDialNumber", conference.getConferenceDialNumber()},
                      {"startTime", start.toString("hh:mm")},
                      {"ownerName", conference.getOwnerDisplayName()},
                      {"passcode", conference.getPassCode()}};
    publishMeetingPanel();
    // Such a conference is reached through its room, so the link is asked for by room id instead
    // of conference id.
    if (conference.getUsePmi()) {
        emit sig_sharingConfRoomInfo(conference.getRoomId(), RequestTag::LINK_FOR_PANEL);
    } else if (m_facade) {
        m_facade->slot_sharingConfInfo(conference.getId(), RequestTag::LINK_FOR_PANEL);
    }
}

// The second step. The link joins the fields already kept, and only then is the address requested
// that slot_onGetPrivacyurl adds.
void WqConfCtrl::slot_onSharingConfInfoForDisp(const QString&, const QString& strConfLink)
{
    m_meetingPanel.insert("inviteLink", strConfLink);
    publishMeetingPanel();
    emit WqConnectManager::Instance()->sig_getPrivacyurl(RequestTag::PRIVACY_FOR_PANEL);
}

// The last step. The ids are encoded one by one because the address is put together by hand: t, c
// and w give the tail ?tid=t&cid=c&wid=w.
void WqConfCtrl::slot_onGetPrivacyurl(const QJsonObject& dataObj)
{
    m_meetingPanel.insert("reportUrl", JsonReader(dataObj).text("reportUrl") +
                                           "?tid=" + encoded(WqConfigMgr().getTenantId()) +
                                           "&cid=" + encoded(appContext()->getCurConf().getId()) +
                                           "&wid=" + encoded(appContext()->currentUserID()));
    publishMeetingPanel();
}

/// After each step, since the next answer may never come.
void WqConfCtrl::publishMeetingPanel()
{
    // The whole object is sent each time, so a later step repeats the fields of the earlier ones.
    QORCLOUD::SDKManager::getInstance()->setMeetingPanel(WqJsonConvert::QJsonToString(m_meetingPanel).toStdString());
}
