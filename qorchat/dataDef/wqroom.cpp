/*
 * Copies the chat server's room object into the record's fields.
 */
#include "dataDef/wqroom.h"

#include "tools/jsonreader.h"

#include <algorithm>

namespace {

quint64 timeOf(const JsonReader& json, const char* name)
{
    // As an unsigned number, -1 would become 18446744073709551615, so negative times count as 0.
    return std::max<qint64>(0, json.integer64(name));
}

} // namespace

bool WqRoom::parse(const QJsonObject& object)
{
    if (object.isEmpty()) {
        return true;
    }
    const JsonReader json(object);
    const JsonReader last = json.object("lastMessage");
    const QString kind = json.text("t");

    // The new variable hides the method of the same name, hence "this->".
    const auto hold = this->hold();
    m_fields.rid = json.text("_id");
    if (kind == "d") {
        m_fields.type = 0;
    } else if (kind == "p") {
        // The parent isn't read here: only a prid set before parsing gives 2. Any other kind
        // leaves the type as it was.
        m_fields.type = m_fields.prid.isEmpty() ? 1 : 2;
    }
    m_fields.name = asName(json.text("name"));
    m_fields.topic = json.text("topic");
    m_fields.mutedList += json.texts("muted");
    m_fields.jitsiTimeout = timeOf(json, "jitsiTimeout");
    m_fields.readOnly = json.flag("ro");
    m_fields.creator = json.object("u").text("username");
    m_fields.lastMsgID = last.text("_id");
    m_fields.lastMsg = last.text("msg");
    m_fields.nTime = timeOf(last.object("_updatedAt"), "$date");
    m_fields.lastMsgSenderName = last.object("u").text("name");
    return true;
}
