#include "logic/wqsqlmgr.h"

#include "logic/wqadbksqlmgr.h"

WqSqlMgr* WqSqlMgr::Instance()
{
    static auto* const instance = new WqSqlMgr;
    return instance;
}

WqSqlMgr::WqSqlMgr()
    : m_addressBook(new WqAdbkSqlMgr)
{
    connectAddressBook();
}

void WqSqlMgr::connectAddressBook()
{
    connectLife(AddressBookStore, m_addressBook);
    // The store queues its own requests. Relayed directly, they keep their order with opening and closing.
#define RELAY(request, result)                                                                                         \
    connect(this, &WqSqlMgr::sig_##request, m_addressBook, &WqAdbkSqlMgr::sig_##request, Qt::DirectConnection);        \
    connect(m_addressBook, &WqAdbkSqlMgr::sig_##result, this, &WqSqlMgr::sig_##result)
    RELAY(addAdbkInfo, onAddAdbkInfo);
    RELAY(delAdbkInfo, onDelAdbkInfo);
    RELAY(updateAdbkInfo, onUpdateAdbkInfo);
    RELAY(getAdbkInfo, onGetAdbkInfo);
    RELAY(setAdbkList, onSetAdbkList);
    RELAY(getAdbkList, onGetAdbkList);
#undef RELAY
}
