#pragma once

#include "dataDef/wqaddressbook.h"

#include <functional>
#include <mutex>
#include <QJsonArray>
#include <QJsonObject>
#include <QStringList>

class JsonReader;
class WqAppContext;
class WqQorUIInterface;

/// The base of what builds one business area's requests and handles their replies.
class WqQorProcess
{
public:
    using Handler = std::function<void(const QJsonObject& reply)>;

    WqQorProcess() = default;
    virtual ~WqQorProcess() = default;
    WqQorProcess(const WqQorProcess&) = delete;
    WqQorProcess& operator=(const WqQorProcess&) = delete;

    /// Names the area.
    virtual QString sign() = 0;

    void setPWqAppContext(WqAppContext* context) { m_context = context; }
    WqAppContext* wqcontext() const { return m_context; }
    void setPWqQorUIInterface(WqQorUIInterface* facade) { m_facade = facade; }
    WqQorUIInterface* pWqQorUIInterface() const { return m_facade; }

    /// The handler serves every later reply to the command, in the place of an earlier one.
    void addDeal(const QString& name, const Handler& handler);
    /// Empty when there is none.
    Handler dealFunc(const QString& name) const;
    /// Hands a reply to the handler of its command. False when there is none.
    bool handleReturnDispath(const QString& command, const QString& reply) const;

    /// A method call to the chat server.
    static QJsonObject commonToRocketJson(const QString& id, const QString& method, const QJsonArray& params);

    // Not used by the client itself.
    bool canProcessReturn(const QString& name) const;
    /// A REST request that travels over the websocket.
    static QJsonObject commonJson(const QString& id, const QString& url, const QString& type,
                                  const QJsonObject& payload);
    /// Waits for the server's answer: never to be called on the GUI thread.
    QString userDetailByUserName(const QString& userName) const;

protected:
    /// Sees to it that the entry's picture is there; one that is there stays, unless it is to be fetched again.
    void showPicture(WqAddressBook& entry, bool fetch) const;
    /// Gives a group of the context its new name, and the picture that goes with it.
    void renameGroup(const QString& groupId, const QString& name) const;
    /// Takes a group out of the context, and its members out of their cache.
    void forgetGroup(const QString& groupId) const;
    /// Tells the window that has given the request a tag, if one has.
    void endRequest(unsigned int tag, bool isDone, const JsonReader& result) const;
    /// The id of the user's room with one other.
    QString directRoomWith(const QString& userId) const;

private:
    mutable std::mutex m_mutex; ///< Guards the handlers.
    QMap<QString, Handler> m_handlers;

    WqAppContext* m_context = nullptr;
    WqQorUIInterface* m_facade = nullptr;
};
