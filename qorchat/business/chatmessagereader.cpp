/*
 * Turns a message object of the chat service into a ChatMsgData that can be shown.
 * readChatMessage() has recordOf() copy the fields, and gives up if the message or its room has no
 * id. The content of a system notice then goes through Notice, which words it from the signed-in
 * user's point of view or has the message dropped. At the end both notices and ordinary messages
 * have their text stripped of placeholders and shortened.
 */
#include "business/chatmessagereader.h"

#include "common/wqappcontext.h"
#include "dataDef/chatkinds.h"
#include "tools/jsonreader.h"
#include "tools/limits.h"
#include "tools/plaintext.h"

#include <QCoreApplication>
#include <QJsonDocument>

namespace {

struct Texts
{
    // Translations are looked up under this context name. With another name the sentences would
    // stay untranslated.
    Q_DECLARE_TR_FUNCTIONS(WqQorMessageRecive)
};

/// A notice about a group, as the signed-in user reads it.
class Notice
{
public:
    Notice(const ChatMsgData& msg, const WqAppContext& context)
        : m_context(context)
        , m_text(msg.getMsgContent())
        , m_isOwn(msg.getSenderId() == context.currentUserID())
        , m_actor(m_isOwn ? youFirst() : nameOf(msg.getSenderId(), msg.getSenderName()))
    {
        QStringList names;
        // Content that isn't a JSON array gives no members here: m_members stays empty and
        // m_concernsMe false. sentence() then reads the same text in another way.
        const QJsonArray members = QJsonDocument::fromJson(m_text.toUtf8()).array();
        for (const QJsonValue& value : members) {
            const JsonReader member(value.toObject());
            names.append(nameOf(member.text("_id"), member.text("name")));
            m_concernsMe |= member.text("_id") == context.currentUserID();
        }
        // If the user is among several members, the sentence says just "you" and leaves out the
        // others. Otherwise the names are joined with the ideographic comma.
        m_members = m_concernsMe ? Texts::tr("you") : names.join(QChar(0x3001));
    }

    /// Nothing for one that isn't shown.
    std::optional<QString> sentence(const QString& kind) const
    {
        if (kind == "ru") {
            return removal();
        }
        // These kinds are dropped on purpose, while a kind unknown to the table below is shown
        // with its raw content.
        if (QStringList{"subscription-role-removed", "room_changed_description", "room_changed_privacy"}.contains(
                kind)) {
            return std::nullopt;
        }
        const JsonReader person = JsonReader::fromText(m_text);
        if (kind == "ul" && person.text("_id") == m_context.currentUserID()) { // It would bring the group back.
            return std::nullopt;
        }
        const QString single = nameOf(person.text("_id"), person.text("name"));
        // "my_team_12" becomes "my_team", as the last underscore counts. Without one,
        // lastIndexOf() gives -1 and left() returns the whole name.
        const QString groupName = m_text.left(m_text.lastIndexOf('_')); // The service appends a number.
        // Where two names go in, one arg() call takes both, so that a "%2" inside the first name
        // isn't replaced by the second.
        const QMap<QString, QString> sentences{
            {"au", Texts::tr("%1 invited %2 to join the group").arg(m_actor, m_members)},
            {"ut", Texts::tr("%1 invited %2 to join the thread").arg(m_actor, m_members)},
            {"uj", Texts::tr("%1 to join the thread").arg(m_concernsMe ? youFirst() : m_members)},
            {"r", Texts::tr("%1 changed group name to \"%2\"").arg(m_actor, groupName)},
            {"ul", Texts::tr("%1 leave the group").arg(single)},
            {"subscription-role-added", Texts::tr("%1 becomes the new group manager").arg(single)},
            {"room_changed_announcement", Texts::tr("@Mention All \n%1").arg(m_text)},
        };
        return sentences.value(kind, m_text);
    }

private:
    // A removal is told to the person removed and to the one who did it. For everybody else the
    // result is empty, and the message is dropped.
    std::optional<QString> removal() const
    {
        if (m_concernsMe) {
            return Texts::tr("You were removed from the group chat by %1").arg(m_actor);
        }
        return m_isOwn ? std::optional(Texts::tr("You removed %1 from the group chat").arg(m_members)) : std::nullopt;
    }

    QString nameOf(const QString& id, const QString& given) const
    {
        // The name under which the context knows the person goes before the one in the message.
        const auto person = m_context.getPersonByID(id);
        return isolated(person ? person->getDisplayName() : asName(given));
    }

    /// For the beginning of a sentence.
    static QString youFirst() { return Texts::tr("you", "first word"); }

    // The order of these members matters: the constructor makes m_actor out of m_context and
    // m_isOwn, which must be set by then.
    const WqAppContext& m_context;
    const QString m_text;
    const bool m_isOwn;
    const QString m_actor;
    QString m_members;
    bool m_concernsMe = false; ///< The user is among the members named.
};

/// What is longer than any of its kind is left out: a part of it would mean something else.
QString within(int longest, const QString& text)
{
    return text.size() <= longest ? text : QString();
}

ChatMsgData recordOf(const JsonReader& object)
{
    const JsonReader sender = object.object("u");
    const QString roomId = object.text("rid");
    const QString partner = partnerIn(roomId, sender.text("_id"));
    const int kind = object.integer("msgType");
    ChatMsgData msg;
    msg.setMsgTime(QString::number(object.integer64("ts")));
    // An id that is too long becomes empty here, and so makes readChatMessage() reject the
    // message.
    msg.setMsgId(within(Limits::NAME, object.text("_id")));
    msg.setSessionId(roomId);
    // Without a partner the room is a group, and the room itself is the receiver.
    msg.setSessionType(partner.isEmpty() ? SessionType::Group : SessionType::Person);
    msg.setReceiverId(partner.isEmpty() ? roomId : partner);
    msg.setSenderId(sender.text("_id"));
    msg.setSenderName(asName(sender.text("senderName")));
    msg.setSenderHeadUrl(within(Limits::FIELD, sender.text("senderHeadUrl")));
    // The kind may come as a number or as text. If integer() gives 0, the text is converted, which
    // gives 0 again if it is no number.
    msg.setMsgType(kind != 0 ? kind : object.text("msgType").toInt());
    msg.setMsgContent(object.text("msg"));
    msg.setUserData(within(Limits::USER_DATA, object.text("userData")));
    msg.setMsgSeq(object.integer64("seq"));
    return msg;
}

} // namespace

std::optional<ChatMsgData> readChatMessage(const JsonReader& object, const WqAppContext& context)
{
    ChatMsgData msg = recordOf(object);
    if (msg.getMsgId().isEmpty() || msg.getSessionId().isEmpty()) {
        return std::nullopt;
    }
    const QString notice = object.text("t");
    // A notice that names no kind keeps its content as it came.
    if (msg.getMsgType() == MsgKind::Notice && !notice.isEmpty()) {
        const auto sentence = Notice(msg, context).sentence(notice);
        if (!sentence) {
            return std::nullopt;
        }
        msg.setMsgContent(*sentence);
        if (notice == "room_changed_announcement") {
            // From here on an announcement is an ordinary text that carries a mention, for this
            // function as for its callers.
            msg.setMsgType(MsgKind::Text);
            msg.setUserData(R"({"mentions":["0"]})");
        }
    }
    const QString ending = msg.getMsgType() == MsgKind::Encrypted ? Texts::tr("[Encrypted Message]") : QString();
    // Qt's text documents put this character where an object is embedded. It is removed before the
    // text is shortened, so that it takes up none of the length.
    const QString words = msg.getMsgContent().remove(QChar::ObjectReplacementCharacter);
    // The ending is added after the shortening, so a long text can't push it out.
    msg.setMsgContent(beginningOf(words, Limits::TEXT_SHOWN) + ending);
    return msg;
}
