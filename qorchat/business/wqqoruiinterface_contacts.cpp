// Requests about friends, and the user's contacts in their classifications.

#include "business/wqqorchannelprocess.h"
#include "business/wqqoruiinterface.h"
#include "business/wqqoruserlistprocess.h"
#include "common/wqappcontext.h"
#include "imsdk.h"

namespace USER = QORCLOUD::IM::USER;

void WqQorUIInterface::slot_addFriends(const QString& otherUserID, const QString& verifyInfo, const QString& setID)
{
    m_users->user_addFriends();
    send("IM", USER::ADDFRIENDS,
         {{"applyUserId", m_context->currentUserID()},
          {"receiveUserId", otherUserID},
          {"setId", setID},
          {"requestDetail", verifyInfo.isEmpty() ? tr("Please Add Me") : verifyInfo}});
}

void WqQorUIInterface::slot_answerAddMe(const QString& userid, const QString& status)
{
    m_users->user_answerAddMe();
    send("IM", USER::ANSWERADDME,
         {{"receiveUserId", m_context->currentUserID()}, {"applyUserId", userid}, {"status", status}});
}

void WqQorUIInterface::slot_getAddMeList()
{
    m_users->user_getAddMeList();
    send("IM", USER::GETADDMELIST, {{"userid", m_context->currentUserID()}});
}

void WqQorUIInterface::slot_delFriends(const QString& userid)
{
    m_users->user_delFriends();
    send("IM", USER::DELFRIENDS, {{"myid", m_context->currentUserID()}, {"deleteid", userid}});
}

void WqQorUIInterface::slot_delRequest(const QString& applicationID)
{
    m_users->user_delRequest();
    send("IM", USER::DELREQUEST, {{"applicationId", applicationID}});
}

void WqQorUIInterface::slot_setFriendsNote(const QString& userid, const QString& name)
{
    m_users->user_setFriendsNote();
    send("IM", USER::SETFRIENDSNOTE, {{"friendid", userid}, {"myid", m_context->currentUserID()}, {"name", name}});
}

void WqQorUIInterface::slot_addressClassfication()
{
    m_users->addressClassfication_list();
    send("IM", USER::SETLIST, {{"userid", m_context->currentUserID()}});
}

void WqQorUIInterface::slot_addressBook()
{
    m_users->addressBookList();
    send("IM", USER::USERLIST, {{"userid", m_context->currentUserID()}});
}

void WqQorUIInterface::slot_addressClassfication_add(const QString& name)
{
    m_users->addressClassfication_add();
    send("IM", USER::SEt_ADD, {{"myid", m_context->currentUserID()}, {"name", name}});
}

void WqQorUIInterface::slot_addressClassfication_move(const QString& userid, const QString& classifcationID)
{
    m_users->addressClassfication_move();
    send("IM", USER::SET_MOVE, {{"myid", m_context->currentUserID()}, {"otherid", userid}, {"setid", classifcationID}});
}

void WqQorUIInterface::slot_addressClassfication_order(const QString& setID, int order)
{
    m_users->addressClassfication_order();
    send("IM", USER::SET_ORDER, {{"setid", setID}, {"myid", m_context->currentUserID()}, {"order", order}});
}

void WqQorUIInterface::slot_addressClassfication_updateName(const QString& setID, const QString& name)
{
    m_users->addressClassfication_updateName();
    send("IM", USER::SET_RENAME, {{"setid", setID}, {"myid", m_context->currentUserID()}, {"name", name}});
}

void WqQorUIInterface::slot_addressClassfication_del(const QString& setID)
{
    m_users->addressClassfication_del();
    send("IM", USER::SET_DEL, {{"setid", setID}, {"myid", m_context->currentUserID()}});
}
