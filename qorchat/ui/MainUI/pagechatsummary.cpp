#include "ui/MainUI/pagechatsummary.h"

#include "common/appsignals.h"
#include "common/navigation.h"
#include "logic/wqmsgctrl.h"
#include "ui/AddressBookUI/pageparts.h"
#include "ui/ChatUI/pagechatmsg.h"
#include "ui/MainUI/welcomepage.h"
#include "ui/ScreenShotUI/screenshot.h"

PageChatSummary::PageChatSummary(QWidget* parent)
    : QStackedWidget(parent)
    , m_pageEmptyTip(new WelcomePage)
{
    m_pageEmptyTip->setObjectName("pageEmptyTip");
    m_pageEmptyTip->setButtonHint(tr("You can click the button \""), PageParts::CHAT_ICON,
                                  tr("\" to send msg to friend or group"));
    addWidget(m_pageEmptyTip);
    WqMsgCtrl::Instance()->setChatSeen(false); // Until the conversation's page says otherwise.
    connect(WqMsgCtrl::Instance(), &WqMsgCtrl::sig_setCurChatInfo, this, &PageChatSummary::slot_setCurChatInfo);
    if (ScreenShot::canGrab()) { // The screenshot key: its picture goes to the clipboard alone.
        connect(AppSignals::Instance(), &AppSignals::sig_beginScreenShot, this,
                [] { ScreenShot::instance()->beginShotPixmap(); });
    }
}

void PageChatSummary::setCurPage(int code)
{
    const bool isChat = code == Navigation::PersonChatPage || code == Navigation::GroupChatPage;
    if (code == Navigation::NoChatPage) {
        setCurrentWidget(m_pageEmptyTip);
    } else if (isChat && m_pageChatMsg && !m_pageChatMsg->sessionId().isEmpty()) {
        setCurrentWidget(m_pageChatMsg);
    }
}

void PageChatSummary::slot_setCurChatInfo(const WqAddressBookPtr& info, int nType)
{
    if (info && !m_pageChatMsg) {
        m_pageChatMsg = new PageChatMsg;
        addWidget(m_pageChatMsg);
    }
    if (m_pageChatMsg) {
        m_pageChatMsg->slot_setCurChatInfo(info, nType);
    }
    setCurPage(info ? Navigation::PersonChatPage : Navigation::NoChatPage);
}
