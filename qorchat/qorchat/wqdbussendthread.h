#pragma once

#include "dataDef/wqconference.h"
#include "tools/jsonreader.h"

#include <atomic>
#include <chrono>
#include <functional>
#include <list>
#include <map>
#include <QThread>

/// Drives the client by named commands, such as "Create Conference", on a thread of its own. A command comes as the
/// hub's sig_invoke with a JSON object, and gets one actionReturn, whose "ret" tells what became of it: "Failed" where
/// there is no better word. Only an unknown command and an unreadable invitation get none.
///
/// Commands that send the same kind of request take turns; all others pass each other.
/// Delete the object before the facade and the context.
class WqDbusSendThread : public QObject
{
    Q_OBJECT
    Q_CLASSINFO("D-Bus Interface", "com.qorcloud.Contacts")

public:
    WqDbusSendThread();
    ~WqDbusSendThread() override;

    /// How long a command may stay open. From any thread.
    void setAnswerLimit(std::chrono::milliseconds limit) { m_answerLimit = limit; }

    // Not used by the client itself.
    /// Publishes nothing: on a bus, any program of the user's could end his meetings and read his contacts.
    bool regObject() const { return true; }

public slots:
    void slot_invoke(const QString& action, const QString& parameters);

    // These go on to the main panel, as soon as somebody is signed in.
    void slot_createConference(int memberCount, int duration);
    void slot_inviteConferenceMember(const QStringList& list);

    // From the facade: unlike the hub's signals, these tell whose request they answer.
    void slot_onSearchUserInfo(const QString& keyword, bool isAnswered, const QString& foundId);
    void slot_onAddFriendsRefused(const QString& userId);
    void slot_onConfAnswer(const QString& request, const QJsonObject& asked, const QJsonObject& result);

signals:
    void actionReturn(QString command, QString reply);

private slots:
    void slot_onCommonResult(const QString& request, const QString& type, const QJsonObject& result);
    void slot_onConfSchedule(const WqConference& info);
    void slot_onConfStart(const WqConference& info);
    void slot_onConfUpdate(const WqConference& confinfo);
    void slot_onDeleteConference(const QString& confId);
    void slot_onSearchConference(const WqConferenceList& list);
    void slot_onConfControljoin();
    void slot_onConfControlAddParticipant();
    void slot_onAddFriends(const WqUserPointer& person);

private:
    struct Command;
    /// What a command does first.
    struct Outcome
    {
        enum Kind { Answered, Sent, Dropped };
        Outcome(Kind kind)
            : kind(kind)
        {
        }
        Outcome(const QJsonObject& reply)
            : reply(reply)
        {
        }

        Kind kind = Answered;
        QJsonObject reply;
    };
    using Handler = Outcome (WqDbusSendThread::*)(Command&);

    struct Command
    {
        QString name;
        Handler handler = nullptr;
        QString parameters;
        quint64 serial = 0;

        JsonReader json() const { return JsonReader::fromText(parameters); }

        // What its result is known by, and what its answer needs.
        /// Tells its request from one of the same kind that the user has made meanwhile. Empty where any will do.
        std::function<bool(const JsonReader& asked)> isOwnRequest;
        QString subject; ///< The id or number of a conference, or a user's id.
        WqConference conference;
        QStringList notJoinList;                ///< The members of a new conference that nobody knows.
        QHash<QString, WqConference> announced; ///< Notices may come before a new conference's id.
        QJsonObject inviteResult;
        bool isUserFound = false;
    };

    void initConnections();
    void answer(const QString& command, const QJsonObject& reply);
    /// The command that waits for this request's result, or null.
    Command* pending(const QString& request);
    /// Answers that command, and gives the next its turn.
    void finish(const QString& request, const QJsonObject& reply);
    void runTurns(const QString& request);
    void expire(const QString& request, quint64 serial);
    void relay(const std::function<void()>& emitSignal);
    void releaseRelays();

    Outcome createConference(Command& command);
    Outcome updateConference(Command& command);
    Outcome deleteConference(Command& command);
    Outcome searchConference(Command& command);
    Outcome openConferenceList(Command& command);
    Outcome joinConference(Command& command);
    Outcome joinMyConference(Command& command);
    Outcome exitConference(Command& command);
    Outcome isConferenceHost(Command& command);
    Outcome inviteMembers(Command& command);
    Outcome addFriends(Command& command);
    Outcome getEmails(Command& command);

    Outcome join(Command& command, WqConference conference);
    void noteCreatedId(const QString& id);
    void noteNewConference(const WqConference& conference, bool hasStarted);
    void finishCreation();

    /// By request. The first of each has sent it.
    std::map<QString, std::list<Command>> actionMap;
    quint64 m_lastSerial = 0;
    QList<std::function<void()>> m_relays;
    std::atomic<std::chrono::milliseconds> m_answerLimit{std::chrono::seconds(30)};
    QThread m_thread;
};
