/*
 * Enters the client's types into Qt's meta-type registry. A queued connection copies its arguments
 * by looking up each type under the name in the signal's signature, so the spelling registered
 * here has to match the one in the signal.
 */
#include "logic/metatypes.h"

#include "business/sessionneeds.h"
#include "common/appsignals.h"
#include "dataDef/chatmsgdata.h"
#include "dataDef/chatmsgmodeldata.h"
#include "dataDef/chatmsgquery.h"
#include "dataDef/lastmsgdata.h"
#include "dataDef/lastmsgmodeldata.h"
#include "dataDef/msgdelivery.h"
#include "dataDef/wqclassification.h"
#include "dataDef/wqgroup.h"
#include "dataDef/wqreqfriend.h"
#include "dataDef/wqroom.h"
#include "logic/wqconfctrl.h"

#include <string>

// Qt doesn't declare this type itself, and without the declaration its registration below would
// not compile. The macro has to stand outside any namespace.
Q_DECLARE_METATYPE(std::string)

void registerMetaTypes()
{
// The name is the argument just as it is spelled, so an alias is registered under the alias.
#define REGISTER(type) qRegisterMetaType<type>(#type)
    REGISTER(WqUserList);
    REGISTER(WqMyRoomList);
    REGISTER(WqPerson);
    REGISTER(WqGroup);
    REGISTER(WqConference);
    REGISTER(WqConferenceRoom);
    REGISTER(WqConfChange);
    REGISTER(std::string);
    REGISTER(Need);
    // A signal declared inside the class can name the type without its scope, hence both
    // spellings.
    qRegisterMetaType<WqConfCtrl::ShareType>("ShareType");
    REGISTER(WqConfCtrl::ShareType);
    REGISTER(WqConference::NotifyType);
    REGISTER(WqAddressBook);
    REGISTER(QList<WqAddressBook>);
    REGISTER(QList<QString>);
    REGISTER(WqAddressBookPtr);
    REGISTER(WqAddressBookOutMap);
    REGISTER(WqUserPointer);
    REGISTER(wQUserPtrList);
    REGISTER(wqUserPtrList);
    REGISTER(WqGroupPtr);
    REGISTER(WqReqFriend);
    REGISTER(WqReqFriendPtr);
    REGISTER(WqClassificationPtr);
    REGISTER(WqUserClassificationChange);
    REGISTER(WqRoom);
    REGISTER(WqConferenceList);
    REGISTER(WqConferenceRoomList);
    REGISTER(WqLocalConfRoom);
    REGISTER(WqLocalConfRoomList);
    REGISTER(WqConfLayout);
    REGISTER(ChatMsgData);
    REGISTER(QList<ChatMsgData>);
    REGISTER(ChatMsgModelData);
    REGISTER(QList<ChatMsgModelData>);
    REGISTER(ChatMsgQuery);
    REGISTER(LastMsgData);
    REGISTER(QList<LastMsgData>);
    REGISTER(LastMsgModelData);
    REGISTER(MsgDelivery);
    REGISTER(MsgIntake);
    REGISTER(BurningMsg);
    REGISTER(WqUpdateInfo);
    REGISTER(g_checkConfRunnningType);
    REGISTER(Qt::WindowState);
    // The comma between the template arguments would split the macro's argument in two, so this
    // call is written out.
    qRegisterMetaType<QMap<QString, WqConferenceList>>("QMap<QString,WqConferenceList>");
#undef REGISTER
}
