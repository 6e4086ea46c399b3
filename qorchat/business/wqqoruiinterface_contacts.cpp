// Requests about friends, and the user's contacts in their classifications.

#include "business/wqqoruiinterface.h"
#include "business/wqqoruserlistprocess.h"
#include "common/requesttags.h"
#include "common/wqappcontext.h"
#include "imsdk.h"

namespace USER = QORCLOUD::IM::USER;

// Turns the user's contact actions into requests to the "IM" service: each slot packs its
// arguments into a JSON object and hands it to send. Where a request needs the user's own id, it
// is read from m_context at the moment of the call, so callers pass just the other person or the
// classification. The key for that own id varies by request, among userid, myid, applyUserId and
// receiveUserId, and must match the request. The slots return nothing, so a caller learns no
// result from the call itself.
void WqQorUIInterface::slot_addFriends(const QString& otherUserID, const QString& verifyInfo, const QString& setID,
                                       unsigned int tag)
{
    send("IM", USER::ADDFRIENDS,
         {{"applyUserId", m_context->currentUserID()},
          {"receiveUserId", otherUserID},
          {"setId", setID},
          {"requestDetail", verifyInfo.isEmpty() ? tr("Please Add Me") : verifyInfo},
          {RequestTag::KEY, int(tag)}});
}

void WqQorUIInterface::slot_answerAddMe(const QString& userid, const QString& status)
{
    // The roles are the reverse of slot_addFriends: the current user is now the receiver, and
    // userid names the person who applied.
    send("IM", USER::ANSWERADDME,
         {{"receiveUserId", m_context->currentUserID()}, {"applyUserId", userid}, {"status", status}});
}

void WqQorUIInterface::slot_getAddMeList()
{
    send("IM", USER::GETADDMELIST, {{"userid", m_context->currentUserID()}});
}

void WqQorUIInterface::slot_delFriends(const QString& userid)
{
    send("IM", USER::DELFRIENDS, {{"myid", m_context->currentUserID()}, {"deleteid", userid}});
}

void WqQorUIInterface::slot_delRequest(const QString& applicationID)
{
    // The application is named by its own id, so neither person's id is sent.
    send("IM", USER::DELREQUEST, {{"applicationId", applicationID}});
}

void WqQorUIInterface::slot_setFriendsNote(const QString& userid, const QString& name, unsigned int tag)
{
    send("IM", USER::SETFRIENDSNOTE,
         {{"friendid", userid}, {"myid", m_context->currentUserID()}, {"name", name}, {RequestTag::KEY, int(tag)}});
}

void WqQorUIInterface::slot_addressClassfication()
{
    send("IM", USER::SETLIST, {{"userid", m_context->currentUserID()}});
}

void WqQorUIInterface::slot_addressBook()
{
    // The LOAD entry carries what m_users->load() returns, just as slot_GroupList does with
    // m_groups for the chat groups.
    send("IM", USER::USERLIST, {{"userid", m_context->currentUserID()}, {DirectoryProcess::LOAD, m_users->load()}});
}

void WqQorUIInterface::slot_addressClassfication_add(const QString& name)
{
    send("IM", USER::SEt_ADD, {{"myid", m_context->currentUserID()}, {"name", name}});
}

void WqQorUIInterface::slot_addressClassfication_move(const QString& userid, const QString& classifcationID)
{
    send("IM", USER::SET_MOVE, {{"myid", m_context->currentUserID()}, {"otherid", userid}, {"setid", classifcationID}});
}

void WqQorUIInterface::slot_addressClassfication_order(const QString& setID, int order)
{
    send("IM", USER::SET_ORDER, {{"setid", setID}, {"myid", m_context->currentUserID()}, {"order", order}});
}

void WqQorUIInterface::slot_addressClassfication_updateName(const QString& setID, const QString& name)
{
    send("IM", USER::SET_RENAME, {{"setid", setID}, {"myid", m_context->currentUserID()}, {"name", name}});
}

void WqQorUIInterface::slot_addressClassfication_del(const QString& setID)
{
    send("IM", USER::SET_DEL, {{"setid", setID}, {"myid", m_context->currentUserID()}});
}
