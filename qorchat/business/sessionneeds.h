#pragma once

#include "needs.h"

#include <functional>
#include <QObject>
#include <QTimer>
#include <set>
#include <vector>

class WqQorUIInterface;

/// What a session stands on, in the order in which it is asked for.
enum class Need : int {
    Provisioning,
    ConferenceOptions,
    MainFrame, ///< It opens with the provisioning. What came before it would be lost.
    Rooms,
    Conferences,
    Templates,
    Places,
    FriendRequests,
    OwnDetails,
    OwnRoles,
    Contacts, ///< Friends or favourites, in their classifications.
    Groups,   ///< In their classifications.
    GroupDetails,
    ChatRooms,
    Devices,
    Company, ///< Its name, under which the departments are listed.
};

/// Has the service asked for all of it, and again after a refusal, a silence or a broken connection, until it is there:
/// nobody else repeats such a request. The hub's sig_needChanged() tells of a change.
///
/// It belongs to the facade, and lives on the business thread.
class SessionNeeds : public QObject
{
    Q_OBJECT

public:
    explicit SessionNeeds(WqQorUIInterface& facade);

    /// For any thread. Without a session nothing is missing.
    static Qor::NeedState state(Need need);

    /// Somebody has signed in, or his connection is back.
    void begin(bool isNewSession);
    void pause();
    void onMainFrame();

    /// Whether it answers a request that was made again after a refusal. One more of them is no news to the user.
    bool isRepeated(const QString& command, const QString& reply) const;
    /// To be told of every reply once it has been handled.
    void onReply(const QString& command, const QString& reply);

    /// A test may shorten them before it starts a client.
    static Qor::Needs<Need>::Pauses pauses;

signals:
    /// The provisioning doesn't come, and no session begins without it.
    void sig_givenUp();

private:
    using Request = std::function<void()>;

    void addAll();
    void add(Need need, const Request& request, const std::vector<Need>& after = {Need::MainFrame});
    void answer(Need need, bool isGood);
    /// Tells what has changed since the last time.
    void publish();

    void askConferenceOptions();
    void askGroupDetails();

    WqQorUIInterface& m_facade;
    QTimer m_timer;
    Qor::Needs<Need> m_needs;
    std::set<Need> m_askedByOthers; ///< In a new session, as soon as they can.
};
