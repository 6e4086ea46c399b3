/*
 * Checks the order in which the facade sends chat messages and reports those it gives up. The
 * service is told to ignore messages, so that they stay unanswered until time or a lost socket
 * ends them.
 */
#include "facadetest.h"

namespace {

class Outbox : public Client
{
protected:
    Outbox()
    {
        hear(facade.get(), &WqQorUIInterface::sig_onSendMessageFaild, [](const QString& id) { return "failed " + id; });
    }

    void startSignedIn()
    {
        start();
        signIn();
        ASSERT_TRUE(says("provisioning"));
        // Forgets the sign-in, so that the tests can compare complete lists.
        said.clear();
        service().forgetReceived();
    }

    void send(const QStringList& ids)
    {
        // The ids are copied, as the call may run after send() has returned, and all messages
        // enter in one go.
        ask([=] {
            for (const QString& id : ids) {
                ChatMsgData message;
                message.setMsgId(id);
                message.setSessionId("nowhere");
                message.setMsgContent("Hello");
                facade->slot_sendMessage(message);
            }
        });
    }
};

TEST_F(Outbox, givesEachMessageUpOnceAndInItsTurn)
{
    // Shortens the wait, and does so before start() moves the facade with its timer to the other
    // thread.
    facade->findChild<QTimer*>("sendTimer")->setInterval(20);
    startSignedIn();
    service().ignoreNext("sendMessage");
    service().ignoreNext("sendMessage");
    // Not in alphabetical order, so sorting by id would show.
    send({"z", "a"});
    EXPECT_TRUE(says("failed a"));
    EXPECT_EQ(said, QStringList({"failed z", "failed a"}));
    EXPECT_TRUE(service().waitFor("sendMessage", 2));
}

TEST_F(Outbox, sendsOneAtATimeAndFailsTheRestWithTheSocket)
{
    startSignedIn();
    for (int i = 0; i < 2; ++i) {
        service().ignoreNext("sendMessage");
    }
    send({"1", "2", "3", "4"});
    // One call, so nothing else on the business thread comes between these steps.
    ask([this] {
        EXPECT_EQ(facade->getSendMsg("2").getMsgId(), "") << "it hasn't left";
        EXPECT_EQ(facade->getSendMsg("1").getMsgContent(), "Hello");
        facade->sendMsgFaild("1"); // too late
        facade->slot_autoSendMsg();
        facade->slot_error(QAbstractSocket::RemoteHostClosedError);
    });
    EXPECT_TRUE(says("failed 2"));
    // Those still waiting fail first, then the one that had left.
    EXPECT_EQ(said, QStringList({"failed 3", "failed 4", "failed 2"}));
    const auto second = service().waitFor("sendMessage", 2);
    ASSERT_TRUE(second);
    EXPECT_NE(second->body.dump().find(R"("_id":"2")"), std::string::npos) << second->body;
}

TEST_F(Outbox, failsAtOnceWithoutTheMessagingLibrary)
{
    send({"1", "2"});
    // No wait is needed: without start() everything runs on this thread.
    EXPECT_EQ(said, QStringList({"failed 1", "failed 2"}));
}

} // namespace
