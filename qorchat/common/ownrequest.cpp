/*
 * Picks out of all ended requests the one whose answer still counts: begin() hands out a fresh
 * tag, the connection manager reports every end to end(), and a matching tag leads to exactly one
 * of the three outcome signals.
 */
#include "common/ownrequest.h"

#include "common/requesttags.h"
#include "common/wqconnectmanager.h"

OwnRequest::OwnRequest(QObject* parent)
    : QObject(parent)
{
    connect(WqConnectManager::Instance(), &WqConnectManager::sig_onRequestEnded, this, &OwnRequest::end);
}

unsigned int OwnRequest::begin()
{
    static unsigned int last = RequestTag::LAST_SHARED;
    return m_tag = ++last;
}

void OwnRequest::end(unsigned int tag, bool isDone, const QJsonObject& result)
{
    if (!hasTag(tag)) {
        return;
    }
    // Dropped before the signals, so that a slot may call begin() at once without losing its new
    // tag.
    drop();
    const QString type = result["type"].toString();
    if (isDone) {
        emit sig_done(result);
    } else if (type == "SDK_SERVICE_NOT_REACHABLE" || type == "SDK_NETWORK_TIMEOUT") {
        emit sig_lost();
    } else {
        emit sig_refused(type);
    }
}
