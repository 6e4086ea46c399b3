/*
 * Keeps a table of reply handlers by command name, builds request envelopes, and gives the derived
 * processes their shared steps for pictures, groups and tagged requests. A reply enters through
 * handleReturnDispath(), which looks up the handler and passes it the parsed JSON. The context and
 * the facade start as null and must be set before the helpers that use them run.
 */
#include "business/wqqorprocess.h"

#include "business/wqqoruiinterface.h"
#include "common/requesttags.h"
#include "common/wqappcontext.h"
#include "common/wqhttpclient.h"
#include "dataDef/wqjsonconvert.h"
#include "filemanager/wqavatarmanager.h"
#include "logic/wqgroupcachectrl.h"
#include "tools/jsonreader.h"

#include <QJsonDocument>
#include <QUrl>

void WqQorProcess::addDeal(const QString& name, const Handler& handler)
{
    const std::lock_guard<std::mutex> lock(m_mutex);
    m_handlers.insert(name, handler);
}

bool WqQorProcess::canProcessReturn(const QString& name) const
{
    const std::lock_guard<std::mutex> lock(m_mutex);
    return m_handlers.contains(name);
}

WqQorProcess::Handler WqQorProcess::dealFunc(const QString& name) const
{
    const std::lock_guard<std::mutex> lock(m_mutex);
    return m_handlers.value(name);
}

bool WqQorProcess::handleReturnDispath(const QString& command, const QString& reply) const
{
    // Works on a copy taken under the lock and calls it after the lock is released. A handler may
    // thus call addDeal() itself, which would otherwise deadlock on the non-recursive mutex.
    const Handler handler = dealFunc(command);
    if (handler) {
        handler(WqJsonConvert::stringToObject(reply));
    }
    return bool(handler);
}

QJsonObject WqQorProcess::commonJson(const QString& id, const QString& url, const QString& type,
                                     const QJsonObject& payload)
{
    // The payload travels as a string inside the JSON: an object with a = 1 becomes the text
    // {"a":1}, not a nested object.
    const QString text = QJsonDocument(payload).toJson(QJsonDocument::Compact);
    return commonToRocketJson(id, "quivvel", {QJsonObject{{"type", type}, {"url", url}, {"payload", text}}});
}

QJsonObject WqQorProcess::commonToRocketJson(const QString& id, const QString& method, const QJsonArray& params)
{
    return {{"msg", "method"}, {"method", method}, {"id", id}, {"params", params}};
}

QString WqQorProcess::userDetailByUserName(const QString& userName) const
{
    const QString url =
        m_context->server() + "/api/quivvel/usermanager/1.0/user/" + QString(QUrl::toPercentEncoding(userName));
    return WqHttpClient::getByUID(url, m_context->currentUserID(), m_context->token());
}

void WqQorProcess::showPicture(WqAddressBook& entry, bool fetch) const
{
    // Must come first, since getAvatar() is given this path below.
    entry.setLocalPath(m_context->remoteUserAvatar(entry.getId()));
    WqAvatarManager::Instance()->getAvatar(entry.getId(), entry.getHeadUrl(), entry.getName(), entry.getLocalPath(),
                                           fetch);
}

void WqQorProcess::renameGroup(const QString& groupId, const QString& name) const
{
    if (const WqGroupPtr group = m_context->getGroupByID(groupId)) {
        group->setOrder(name);
        m_context->updateGroupName(groupId, name);
        showPicture(*group, true);
    }
}

void WqQorProcess::forgetGroup(const QString& groupId) const
{
    m_context->delGroup(groupId);
    WqGroupCacheCtrl::instance()->deleteGroup(groupId);
    WqGroupCacheCtrl::instance()->deleteAllGroupUsers(groupId);
}

void WqQorProcess::endRequest(unsigned int tag, bool isDone, const JsonReader& result) const
{
    if (tag != RequestTag::NONE) {
        emit m_facade->sig_onRequestEnded(tag, isDone, result.toObject());
    }
}

QString WqQorProcess::directRoomWith(const QString& userId) const
{
    const QString own = m_context->currentUserID();
    // Smaller id first, so both sides get the same room: "b7" and "a3" give "a3b7" whoever asks.
    return own < userId ? own + userId : userId + own;
}
