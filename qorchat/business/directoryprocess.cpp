/*
 * Loads one of the user's directories and applies changes of its classifications; what differs
 * between the directories comes through the pointers in Wiring. For a load, takeSets() takes the
 * first answer and gives it a number, takeMembers() files the members from the second, and
 * takeTree() hands the result over. A change runs through expectSetChange() to its handler, which
 * updates the context and then signals through the facade. A change during a load marks it as
 * outdated, so that it is made again.
 */
#include "business/directoryprocess.h"

#include "business/wqqoruiinterface.h"
#include "common/wqappcontext.h"

#include <QDebug>
#include <utility>

namespace {

QString orderOf(const JsonReader& set)
{
    return QString::number(set.integer("order"));
}

WqClassificationPtr classificationOf(const JsonReader& json)
{
    return makeClassification(json.text("_id"), json.text("name"), orderOf(json));
}

} // namespace

void DirectoryProcess::sendErrorOut(const JsonReader& result)
{
    qDebug().nospace() << m_wiring.processName << "::sendErrorOut - result=" << result.text("type") << ' '
                       << result.text("errMsg");
    pWqQorUIInterface()->tellRefusal(m_wiring.processName, result.text("errMsg"));
}

void DirectoryProcess::sendRocketErrorOut(const QString& method, const JsonReader& error)
{
    qDebug().nospace() << m_wiring.processName << "::sendRocketErrorOut - method=" << method;
    sendErrorOut(error);
}

bool DirectoryProcess::isLoadRefused(const Reply& reply)
{
    if (reply.succeeded()) {
        return false;
    }
    sendErrorOut(reply.result);
    emit pWqQorUIInterface()->sig_onDirectoryFailed(m_wiring.kind.type);
    return true;
}

bool DirectoryProcess::takeSets(const Reply& reply)
{
    if (isLoadRefused(reply)) {
        return false;
    }
    // From now on, answers to member requests of earlier loads no longer match. A refused answer
    // doesn't get this far, and leaves an earlier load as it was.
    ++m_load;
    m_isLoading = true;
    // What changed before this answer no longer matters; a change between it and the members does.
    m_isOutdated = false;
    m_sets.clear();
    for (const QJsonValue& element : reply.data().array("list")) {
        const JsonReader json(element.toObject());
        const WqClassificationPtr set = classificationOf(json);
        if (json.flag("default")) {
            set->setName(m_wiring.kind.shownDefaultSetName());
            m_defaultSetId = set->getId();
        }
        m_sets.insert(set->getId(), set);
    }
    return true;
}

bool DirectoryProcess::takeMembers(const Reply& reply,
                                   const std::function<WqAddressBookPtr(const JsonReader&)>& memberOf)
{
    const bool isNewest = reply.request.integer(LOAD) == m_load;
    // The order of the tests matters. If loads 4 and 5 overlap, the answer to 4 must not end the
    // waiting of 5, so the flag is cleared after the number is compared. A refusal is told last,
    // and so not for a load that was replaced or abandoned.
    if (!isNewest || !std::exchange(m_isLoading, false) || isLoadRefused(reply)) {
        return false;
    }
    // The classifications held may be older than the change, so the members aren't filed. The new
    // load clears the flag and the old sets in takeSets().
    if (m_isOutdated) {
        (pWqQorUIInterface()->*m_wiring.load)();
        return false;
    }
    for (const QJsonValue& element : reply.data().array("list")) {
        fileMember(m_sets, memberOf(element.toObject()), m_defaultSetId);
    }
    return true;
}

WqAddressBookOutMap DirectoryProcess::takeTree()
{
    return inTheirOrder(std::exchange(m_sets, {}));
}

void DirectoryProcess::expectSetChange(const QString& command, TakeChange take)
{
    addDeal(command, [this, take](const QJsonObject& envelope) {
        const Reply reply(envelope);
        // A good reply is applied, and a load under way is marked as outdated. If the
        // classification is gone and the wiring wants it so, the directory is loaded again without
        // a word to the user. Other refusals are told.
        if (reply.succeeded()) {
            (this->*take)(reply);
            renewLoad();
        } else if (m_wiring.reloadsLostSet && reply.result.text("type") == "SET_NOT_FOUND") {
            (pWqQorUIInterface()->*m_wiring.load)();
        } else {
            sendErrorOut(reply.result);
        }
    });
}

WqAddressBookPtr DirectoryProcess::knownSet(const QString& id) const
{
    // The map comes by value but holds pointers, through which the callers change the record
    // itself. An unknown id gives null.
    return (wqcontext()->*m_wiring.sets)().value(id);
}

void DirectoryProcess::handleReturn_setAdd(const Reply& reply)
{
    const WqClassificationPtr set = classificationOf(reply.data());
    (wqcontext()->*m_wiring.addSet)(set);
    emit(pWqQorUIInterface()->*m_wiring.added)(set);
}

void DirectoryProcess::handleReturn_setReName(const Reply& reply)
{
    const QString id = reply.data().text("_id");
    const QString name = reply.data().text("name");
    if (const WqAddressBookPtr set = knownSet(id)) {
        set->setName(name);
    }
    // Sent even if the context doesn't hold the classification.
    emit(pWqQorUIInterface()->*m_wiring.renamed)(id, name);
}

void DirectoryProcess::handleReturn_setDel(const Reply& reply)
{
    const QString id = reply.data().text("_id");
    // Removed before the signal, so that listeners find it gone already.
    m_wiring.removeSet(*wqcontext(), id);
    emit(pWqQorUIInterface()->*m_wiring.removed)(id);
}

void DirectoryProcess::handleReturn_changeOrder(const Reply& reply)
{
    WqUserClassificationChange orders;
    for (const QJsonValue& element : reply.data().array("list")) {
        const JsonReader json(element.toObject());
        orders.insert(json.text("_id"), orderOf(json));
        if (const WqAddressBookPtr set = knownSet(json.text("_id"))) {
            set->setOrder(orderOf(json));
        }
    }
    // One signal after the loop, so listeners hear of the new order when the records have all been
    // changed.
    emit(pWqQorUIInterface()->*m_wiring.reordered)(orders);
}

void DirectoryProcess::handleReturn_move(const Reply& reply)
{
    const QString id = reply.data().object("resource").text("id");
    const QString setId = reply.data().text("setId");
    m_wiring.moveMember(*wqcontext(), id, setId);
    emit(pWqQorUIInterface()->*m_wiring.moved)(id, setId);
}
