/*
 * Fills a person from the JSON shapes of several sources and keeps names, search keys and pinyin
 * in step. Each name or remark name becomes a Name first, which does the pinyin work before hold()
 * locks the record; store or storeRemark then copies the finished parts in. The parse methods
 * follow the same order: read and convert, take the hold, assign. Searching relies on the keys
 * stored this way, so a name must not be written to the fields directly.
 */
#include "dataDef/wqperson.h"

#include "tools/jsonreader.h"
#include "tools/pinyin.h"

#include <QDebug>
#include <QJsonDocument>

namespace {

WqPerson::__SERVERAVINFO readAvInfo(const JsonReader& json)
{
    // Filled by position, so the order must match ServerAvInfo. The id is read as a number and
    // kept as decimal text.
    return {json.text("externalUserName"), QString::number(json.looseInteger64("externalUserId")),
            json.text("externalCredential")};
}

} // namespace

/// A name with its pinyin, which is worked out before the record is locked.
class WqPerson::Name
{
public:
    explicit Name(const QString& name)
        : text(asName(name))
        , pinyin(getChinese2Pinyin(text))
        , key(getSearchPinyin(text))
    {
    }

    // Must be declared first: members are initialized in order of declaration, and both the pinyin
    // and the key are computed from this text.
    const QString text;
    const QString pinyin;
    const QString key;
};

// The caller must have the hold. The name and its search key are always replaced, but the pinyin
// is only filled when there is neither a remark name nor a pinyin: after setName("Ann") and
// setName("Bob"), a search key for Bob stands beside the pinyin of Ann.
void WqPerson::store(const Name& name)
{
    m_fields.name = name.text;
    m_fields.nameKey = name.key;
    if (m_fields.remarkName.isEmpty() && entry().pinyin.isEmpty()) {
        entry().pinyin = name.pinyin;
    }
}

// The caller must have the hold. Unlike store, this overwrites a pinyin that is already there,
// since the remark name goes before the name.
void WqPerson::storeRemark(const Name& name)
{
    m_fields.remarkName = name.text;
    m_fields.remarkKey = name.key;
    // parseFromReq stores the remark right after the name; without this check, an empty remark
    // would wipe the pinyin just taken from the name.
    if (!name.pinyin.isEmpty()) {
        entry().pinyin = name.pinyin;
    }
}

WqPerson::WqPerson()
{
    entry().type = "USER";
}

void WqPerson::setName(const QString& value)
{
    const Name name(value);
    const auto hold = this->hold();
    store(name);
}

void WqPerson::setRemarkName(const QString& value)
{
    const Name name(value);
    const auto hold = this->hold();
    storeRemark(name);
}

QString WqPerson::getDisplayName() const
{
    // One hold covers the whole choice, so it can't mix an old remark name with a newer name.
    const auto hold = this->hold();
    return !m_fields.remarkName.isEmpty() ? m_fields.remarkName
           : !m_fields.name.isEmpty()     ? m_fields.name
                                          : m_fields.userName;
}

void WqPerson::setDevice(const QString& id, const QString& deviceName)
{
    const Name name(deviceName);
    const auto hold = this->hold();
    entry().id = id;
    // Replaces the "USER" type that the constructor set. The name goes through store, so a device
    // is found by search like a user.
    entry().type = "ENDPOINT";
    entry().localPath = ":/Icon/QrcFile/Icon/icon-equipment.png";
    store(name);
}

bool WqPerson::parse(const QJsonObject& object)
{
    if (object.isEmpty()) {
        return false;
    }
    const JsonReader json(object);
    const Name name(json.text("name"));
    const QJsonArray emails = json.array("emails");

    const auto hold = this->hold();
    // These reads pass no fallback, unlike those in fromMimeDataJson: a missing member replaces
    // the old value instead of keeping it.
    entry().id = json.text("_id");
    entry().type = json.text("type");
    m_fields.status = json.text("status");
    m_fields.active = json.flag("active");
    store(name);
    m_fields.userName = asName(json.text("username"));
    m_fields.externalDeviceid = json.text("externalDeviceId");
    // Only the first address counts. Without emails, the field keeps its value.
    if (!emails.isEmpty()) {
        m_fields.email = JsonReader(emails.first().toObject()).text("address");
    }
    return true;
}

bool WqPerson::parseFromString(const QString& text)
{
    const QJsonDocument document = QJsonDocument::fromJson(text.toUtf8());
    if (document.isNull()) {
        // Logs the length only, which keeps the user's data out of the log.
        qCritical() << "failed Parse json :" << text.size() << "characters";
        return false;
    }
    // The result of parse is dropped: JSON without a "user" object leaves the person unchanged and
    // still returns true.
    parse(document.object().value("user").toObject());
    return true;
}

void WqPerson::parseFromReq(const QJsonObject& object)
{
    const JsonReader json(object);
    const Name name(json.text("name"));
    const Name remark(json.text("remarkName"));

    const auto hold = this->hold();
    entry().id = json.text("_id");
    store(name);
    m_fields.userName = asName(json.text("username"));
    entry().headUrl = json.text("avatarUrl");
    storeRemark(remark);
    entry().setId = json.text("setId");
}

bool WqPerson::parseFromUserManager(const QString& text)
{
    const JsonReader json = JsonReader::fromText(text);
    if (json.integer("status") == 200) {
        const JsonReader data = json.object("data");
        parseinfoByID(data.toObject());
        // parseinfoByID leaves the account alone when the data has no services; this call replaces
        // it in either case. It comes after parseinfoByID has released its hold.
        setAvinfo(readAvInfo(data.object("services").object("avinfo")));
    }
    return false;
}

bool WqPerson::parseinfoByID(const QJsonObject& object)
{
    const JsonReader json(object);
    const Name name(json.text("name"));
    const JsonReader services = json.object("services");

    const auto hold = this->hold();
    store(name);
    m_fields.userName = asName(json.text("username"));
    entry().headUrl = json.text("avatarUrl");
    entry().id = json.text("_id");
    // Data without services keeps the account that is already stored.
    if (!services.isEmpty()) {
        m_fields.avinfo = readAvInfo(services.object("avinfo"));
    }
    m_fields.dispUserName = asName(json.text("dispUserName"));
    m_fields.phoneNum = json.text("phone_number");
    // Read as plain text here, whereas parse expects an array of objects with an "address".
    m_fields.email = json.text("emails");
    return true;
}

QString WqPerson::toMimeDataJson() const
{
    const auto hold = this->hold();
    // "Name" carries the person's own name, not the display name, so a remark name doesn't travel
    // with the drag.
    const QJsonObject json{
        {"Id", entry().id},
        {"Name", m_fields.name},
        {"HeadUrl", entry().headUrl},
        {"LocalPath", entry().localPath},
        {"ExternalDeviceid", m_fields.externalDeviceid},
        {"AudioMute", m_fields.audioMute},
        {"VideoMute", m_fields.videoMute},
    };
    return QJsonDocument(json).toJson(QJsonDocument::Compact);
}

void WqPerson::fromMimeDataJson(const QString& text)
{
    const JsonReader json = JsonReader::fromText(text);
    const Name name(json.text("Name"));

    const auto hold = this->hold();
    // What is missing or of another type leaves its field as it is.
    entry().id = json.text("Id", entry().id);
    // The text reader has no fallback for the name, so without this check a text lacking "Name"
    // would overwrite the stored name and its key.
    if (json.isText("Name")) {
        store(name);
    }
    entry().headUrl = json.text("HeadUrl", entry().headUrl);
    entry().localPath = json.text("LocalPath", entry().localPath);
    m_fields.externalDeviceid = json.text("ExternalDeviceid", m_fields.externalDeviceid);
    // toMimeDataJson doesn't write this member or "LocalMute", so its text leaves both flags as
    // they are.
    m_fields.adminMuteAudio = json.flag("AdminMute", m_fields.adminMuteAudio);
    m_fields.localMuteAudio = json.flag("LocalMute", m_fields.localMuteAudio);
    m_fields.audioMute = json.flag("AudioMute", m_fields.audioMute);
    m_fields.videoMute = json.flag("VideoMute", m_fields.videoMute);
}

bool WqPerson::searchPerson(const QString& text) const
{
    // Every string contains the empty one, so without this check an empty search would match
    // everybody.
    if (text.isEmpty()) {
        return false;
    }
    const auto isIn = [&text](const QString& name) { return name.contains(text, Qt::CaseInsensitive); };
    const auto hold = this->hold();
    // A match anywhere inside is enough: "NN" finds "Ann". The user name isn't searched, so a
    // person known only by that isn't found.
    return isIn(entry().pinyin) || isIn(m_fields.nameKey) || isIn(m_fields.remarkKey) || isIn(m_fields.remarkName) ||
           isIn(m_fields.name);
}

QList<QSharedPointer<WqPerson>> sharedCopies(const QList<WqPerson>& persons)
{
    QList<QSharedPointer<WqPerson>> copies;
    for (const WqPerson& person : persons) {
        // Order and duplicates are kept: a person listed twice gives two separate objects.
        copies.append(QSharedPointer<WqPerson>::create(person));
    }
    return copies;
}
