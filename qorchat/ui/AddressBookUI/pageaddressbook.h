#pragma once

#include "dataDef/wqgroup.h"

#include <QStackedWidget>

class PageGroupInfo;
class PagePersonInfo;

/// The right side of the contacts: the welcome, the friend requests, a group or a person.
class PageAddressBook : public QStackedWidget
{
    Q_OBJECT

public:
    explicit PageAddressBook(QWidget* parent = nullptr);

    /// One of the contacts' Navigation::Page. Any other number changes nothing.
    void setCurPage(int page);
    // Neither turns to its page.
    void setGroupInfo(const WqGroupPtr& group);
    void setPersonInfo(const WqUserPointer& person);

private:
    PageGroupInfo* const m_groupPage;
    PagePersonInfo* const m_personPage;
};
