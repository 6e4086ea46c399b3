/*
 * Turns the JSON of the person who asks into an address book entry of the type "newFriend".
 */
#include "dataDef/wqreqfriend.h"

#include "tools/jsonreader.h"

WqReqFriend::WqReqFriend()
{
    entry().type = "newFriend";
}

void WqReqFriend::parseFromReq(const QJsonObject& object)
{
    const JsonReader json(object);
    const auto hold = this->hold();
    entry().id = json.text("_id");
    entry().name = asName(json.text("name"));
    entry().headUrl = json.text("avatarUrl");
}
