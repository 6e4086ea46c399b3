/*
 * Stacks the four pages of the contacts and shows one by its number. The pages are added in the
 * order of those numbers, so the number less NoContactPage is the index in the stack. A group or a
 * person is handed on to its page even while another page is in front, so showing it takes two
 * calls: one for the data and one for the page.
 */
#include "ui/AddressBookUI/pageaddressbook.h"

#include "common/navigation.h"
#include "common/wqconfigmgr.h"
#include "ui/AddressBookUI/pagegroupinfo.h"
#include "ui/AddressBookUI/pagenewfriend.h"
#include "ui/AddressBookUI/pagepersoninfo.h"
#include "ui/MainUI/welcomepage.h"

PageAddressBook::PageAddressBook(QWidget* parent)
    : QStackedWidget(parent)
    , m_groupPage(new PageGroupInfo)
    , m_personPage(new PagePersonInfo)
{
    auto* const welcome = new WelcomePage;
    welcome->setHint(
        tr("You can click the button \"") + '+' +
        (WqConfigMgr().getIsEnterprise() ? tr("\" to create group") : tr("\" to add friend or create group")));
    // In the order of their numbers.
    const std::pair<QWidget*, const char*> pages[] = {{welcome, "pageEmptyTip"},
                                                      {new PageNewFriend, "pageNewFriend"},
                                                      {m_groupPage, "pageGroupInfo"},
                                                      {m_personPage, "pagePersonInfo"}};
    for (const auto& [page, name] : pages) {
        page->setObjectName(name);
        addWidget(page);
    }
}

void PageAddressBook::setCurPage(int page)
{
    // NoContactPage itself gives index 0, the welcome. A new page needs a place in both the
    // numbers and the list above.
    if (page >= Navigation::NoContactPage && page <= Navigation::PersonPage) {
        setCurrentIndex(page - Navigation::NoContactPage);
    }
}

void PageAddressBook::setGroupInfo(const WqGroupPtr& group)
{
    m_groupPage->setGroupInfo(group);
}

void PageAddressBook::setPersonInfo(const WqUserPointer& person)
{
    m_personPage->setPersonInfo(person);
}
