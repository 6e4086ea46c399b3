#include "ui/MainUI/pagechatsummary.h"

#include "common/navigation.h"
#include "logic/wqmsgctrl.h"
#include "ui/ChatUI/pagechatmsg.h"
#include "ui/MainUI/welcomepage.h"

PageChatSummary::PageChatSummary(QWidget* parent)
    : QStackedWidget(parent)
    , m_pageEmptyTip(new WelcomePage)
{
    m_pageEmptyTip->setObjectName("pageEmptyTip");
    m_pageEmptyTip->setHint(tr("Choose a chat, or write to somebody from your contacts."));
    addWidget(m_pageEmptyTip);
    WqMsgCtrl::Instance()->setChatSeen(false); // Until the conversation's page says otherwise.
    connect(WqMsgCtrl::Instance(), &WqMsgCtrl::sig_setCurChatInfo, this, &PageChatSummary::slot_setCurChatInfo);
}

void PageChatSummary::setCurPage(int code)
{
    const bool isChat = code == Navigation::PersonChatPage || code == Navigation::GroupChatPage;
    if (code == Navigation::NoChatPage) {
        setCurrentWidget(m_pageEmptyTip);
    } else if (isChat && m_pageChatMsg) {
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
