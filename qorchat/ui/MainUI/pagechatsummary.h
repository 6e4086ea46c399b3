#pragma once

#include "dataDef/wqaddressbook.h"

#include <QStackedWidget>

class PageChatMsg;
class WelcomePage;

/// The page beside the list of chats: the welcome, or the open conversation. A client that opens no chat never builds
/// the conversation's page.
class PageChatSummary : public QStackedWidget
{
    Q_OBJECT

public:
    explicit PageChatSummary(QWidget* parent = nullptr);

    /// A Navigation::Page of the chats; others change nothing.
    void setCurPage(int code);

private slots:
    void slot_setCurChatInfo(const WqAddressBookPtr& info, int nType);

private:
    WelcomePage* m_pageEmptyTip;
    PageChatMsg* m_pageChatMsg = nullptr;
};
