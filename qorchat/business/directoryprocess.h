#pragma once

#include "business/reply.h"
#include "business/wqqorprocess.h"
#include "logic/directorytree.h"

/// What the processes of persons and of groups have in common: each keeps one of the user's two directories, whose
/// classifications the service treats alike.
///
/// A whole load takes two requests: the classifications, then their members. Of loads that overlap only the newest
/// gives a result.
class DirectoryProcess : public WqQorProcess
{
public:
    /// The connection broke: the answer that is still due doesn't count.
    void abandonLoad() { m_isLoading = false; }
    /// The directory has changed: a load under way may have it as it was. When it ends, it is made anew.
    void renewLoad() { m_isOutdated = true; }
    /// The newest load's number. Its request for the members carries it under this name, and so does the answer.
    int load() const { return m_load; }
    static constexpr char LOAD[] = "load";

protected:
    /// Where the context keeps a directory, and how the facade loads it and tells of its changes.
    struct Wiring
    {
        const DirectoryKind& kind;
        const char* processName; ///< The status of its errors.
        bool reloadsLostSet;     ///< A classification that is gone has all loaded again, and isn't told as an error.

        WqAddressBookOutMap (WqAppContext::*sets)() const;
        void (WqAppContext::*addSet)(const WqAddressBookPtr& set);
        void (*removeSet)(WqAppContext& context, const QString& setId);
        void (*moveMember)(WqAppContext& context, const QString& id, const QString& setId);

        void (WqQorUIInterface::*load)();
        void (WqQorUIInterface::*added)(WqAddressBookPtr set);
        void (WqQorUIInterface::*renamed)(QString setId, QString name);
        void (WqQorUIInterface::*removed)(QString setId);
        void (WqQorUIInterface::*reordered)(WqUserClassificationChange orders);
        void (WqQorUIInterface::*moved)(QString id, QString setId);
    };
    using TakeChange = void (DirectoryProcess::*)(const Reply& reply);

    explicit DirectoryProcess(const Wiring& wiring)
        : m_wiring(wiring)
    {
    }

    /// The reply to the command goes to the function, good or bad.
    template<class Process>
    void expect(const QString& command, void (Process::*take)(const Reply& reply))
    {
        addDeal(command, [this, take](const QJsonObject& reply) { (static_cast<Process*>(this)->*take)(reply); });
    }
    /// For a change of the classifications. A refusal is told to the user instead.
    void expectSetChange(const QString& command, TakeChange take);
    /// Tells the user of a refused command.
    void sendErrorOut(const JsonReader& result);
    /// The same for a method of the chat server.
    void sendRocketErrorOut(const QString& method, const JsonReader& error);

    /// True when the members are to be asked for next.
    bool takeSets(const Reply& reply);
    /// True when the load is whole: takeTree() has it.
    bool takeMembers(const Reply& reply, const std::function<WqAddressBookPtr(const JsonReader&)>& memberOf);
    /// Hands the result out, and forgets it.
    WqAddressBookOutMap takeTree();
    QString defaultSetId() const { return m_defaultSetId; }

    void handleReturn_setAdd(const Reply& reply);
    void handleReturn_setReName(const Reply& reply);
    void handleReturn_setDel(const Reply& reply);
    void handleReturn_changeOrder(const Reply& reply);
    void handleReturn_move(const Reply& reply);

private:
    /// Tells that the load has failed, if it has.
    bool isLoadRefused(const Reply& reply);
    /// Null when the context doesn't hold it.
    WqAddressBookPtr knownSet(const QString& id) const;

    const Wiring& m_wiring;
    WqAddressBookOutMap m_sets; ///< Of the newest load, by id.
    QString m_defaultSetId;
    int m_load = 0;
    bool m_isLoading = false;  ///< The newest load has its classifications, and waits for the members.
    bool m_isOutdated = false; ///< The directory may have changed since.
};
