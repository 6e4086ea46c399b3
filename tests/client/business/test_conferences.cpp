/*
 * Checks that the conference controller answers each request, follows pushed events and keeps its
 * list and page offset right. Tests emit the controller's request signals and collect the answers
 * in the order they come, while the local service can be told to refuse or ignore the next
 * matching request. Each test begins after the first lists have arrived, so these don't mix with
 * its own answers.
 */
#include "common/requesttags.h"
#include "confsdk_names.h"
#include "logic/wqconfctrl.h"
#include "support/signedinclient.h"

#include <QSignalSpy>

namespace CONF = QORCLOUD::CONF;

namespace {

/// Anna, once her first lists have come.
class Conferences : public SignedInClient
{
protected:
    void SetUp() override
    {
        // The spies exist before the sign-in, or a quick answer could be missed.
        QSignalSpy listed(meetings, &WqConfCtrl::sig_onConfSearch);
        QSignalSpy places(meetings, &WqConfCtrl::sig_onlocalConfRoomSearch);
        QSignalSpy firstPage(meetings, &WqConfCtrl::sig_onConfInfo);
        ASSERT_TRUE(signIn());
        ASSERT_TRUE(waitFor([&] { return !listed.isEmpty() && !places.isEmpty() && !firstPage.isEmpty(); }));
    }

    /// Notes the conference that the signal brings.
    void hear(void (WqConfCtrl::*signal)(WqConference), const QString& name)
    {
        // With the fixture's own object as receiver the connection ends with the test, though the
        // controller isn't the fixture's.
        QObject::connect(meetings, signal, &ears,
                         [this, name](const WqConference& one) { heard << name + ' ' + one.getId(); });
    }
    void hearEnds()
    {
        QObject::connect(meetings, &WqConfCtrl::sig_onConfRequestEnded, &ears,
                         [this](const QString& command, const QString& type) { heard << command + ' ' + type; });
    }
    bool hears(int count)
    {
        // Waits for at least this many; the comparison of the whole list afterwards shows any that
        // came too much.
        return waitFor([&] { return heard.size() >= count; });
    }
    void push(const nlohmann::json& event)
    {
        // The service sends events as an array, here with a single one.
        service.push("u-anna", "confmanager_event", nlohmann::json::array({event}));
    }

    static QStringList listedIds()
    {
        QStringList ids;
        for (const WqConference& conference : appContext()->getWqconfList()) {
            ids << conference.getId();
        }
        return ids;
    }

    WqConfCtrl* const meetings = WqConfCtrl::Instance();
    QStringList heard;
    QObject ears;
};

TEST_F(Conferences, everyAskerGetsHisOwnAnswerAlsoAfterARefusal)
{
    hear(&WqConfCtrl::sig_onConfInfoToEdit, "edit");
    hear(&WqConfCtrl::sig_onHistConfInfo, "history");
    hear(&WqConfCtrl::sig_onConfInfo, "page");
    hearEnds();
    // Set before the requests leave, so that it meets the first of them.
    service.refuseNext("/conference/c-weekly", "CONFERENCE_NOT_FOUND");
    for (const auto& [id, tag] :
         {std::pair("c-weekly", RequestTag::EDIT_SERIES), std::pair("c-review", RequestTag::EDIT),
          std::pair("c-kickoff", RequestTag::HISTORY_INFO)}) {
        // All go out without waiting for an answer, so each tag has to stay with its own request.
        emit meetings->sig_confInfo(id, {}, tag);
    }
    emit meetings->sig_confInfo("c-review", {});
    ASSERT_TRUE(hears(4));
    // The refusal takes the first place and doesn't shift the later answers to the wrong asker.
    EXPECT_EQ(heard,
              (QStringList{"confinfo CONFERENCE_NOT_FOUND", "edit c-review", "history c-kickoff", "page c-review"}));
}

TEST_F(Conferences, aLostConnectionEndsTheRequestAndFreesItsId)
{
    hearEnds();
    const QUuid closedPage = QUuid::createUuid();
    // Queued by hand, as if a page had asked and been closed before the answer.
    appContext()->enqueueRequest(CONF::ROOMINFO, closedPage);
    service.forgetReceived();
    // Left unanswered, the request is still open when the connections drop.
    service.ignoreNext("/meetingroom/r-lost");
    emit meetings->sig_confRoominfo("r-lost");
    // Dropping the connections earlier could hit before the request is on its way.
    ASSERT_TRUE(waitFor([&] { return !service.received("/meetingroom/r-lost").empty(); }));
    service.dropConnections();
    ASSERT_TRUE(hears(1));
    EXPECT_TRUE(heard[0].startsWith("confRoominfo SDK_")) << heard[0].toStdString();
    // A null id shows that the ended request took the queued one with it.
    EXPECT_TRUE(appContext()->dequeueRequest(CONF::ROOMINFO, closedPage).isNull());

    // What was pushed meanwhile is lost, so the lists come anew.
    QSignalSpy listed(meetings, &WqConfCtrl::sig_onConfSearch);
    EXPECT_TRUE(waitFor([&] { return !listed.isEmpty(); }));
}

TEST_F(Conferences, aRefusedCreationLeavesNoTemplateAndADoubleClickBooksOnce)
{
    WqConference planned;
    planned.setTitle("Retrospective");
    planned.setRoomId(appContext()->getMyConfRoom().getRoomId());
    planned.setImmediate(false);
    // 200 days ahead, in milliseconds like the duration below, which is 1,800,000 or half an hour.
    planned.setStartTime(double(QDateTime::currentDateTime().addDays(200).toMSecsSinceEpoch()));
    planned.setDuration(30 * 60 * 1000);
    hearEnds();
    QSignalSpy created(meetings, &WqConfCtrl::sig_onConfCreate);

    // Sets the mark that the refusal has to take back.
    appContext()->setCreateTempMeanwhile(true, planned);
    service.refuseNext("/conference", "CONFERENCE_ADHOC_CONFLICT");
    emit meetings->sig_confCreate(planned);
    ASSERT_TRUE(hears(1));
    // Starts as true, so that false can only come from the context.
    bool withTemplate = true;
    WqConference none;
    appContext()->getCreateTempMeanwhile(withTemplate, none);
    EXPECT_FALSE(withTemplate);

    emit meetings->sig_confCreate(planned);
    // Sent while the first is still unanswered, which is what a double click does.
    emit meetings->sig_confCreate(planned);
    ASSERT_TRUE(hears(2) && waitFor([&] { return !created.isEmpty(); }));
    // The success adds nothing here: one line is the earlier refusal, the other the second click.
    EXPECT_EQ(heard, (QStringList{"confcreate CONFERENCE_ADHOC_CONFLICT", "confcreate confCreateTooMuch"}));
    const QString id = created[0][0].value<WqConference>().getId();
    EXPECT_TRUE(waitFor([&] { return listedIds().contains(id); }));
}

TEST_F(Conferences, theListFollowsThePushesWhichMoveNoPage)
{
    QSignalSpy first(meetings, &WqConfCtrl::sig_onConfSearch);
    QSignalSpy more(meetings, &WqConfCtrl::sig_onConfSearchMore);
    // Asks for two conferences from offset 0.
    emit meetings->sig_confSearchWithLimit(0, 0, 2, 0, true, false);
    ASSERT_TRUE(waitFor([&] { return !first.isEmpty(); }));
    const QStringList page = listedIds();
    ASSERT_EQ(page.size(), 2);

    hear(&WqConfCtrl::sig_onConfTerminate, "ended");
    // One event adds a conference, one changes the second of the page and one ends the first. Only
    // the last is waited for, as the events arrive in this order.
    push({{"event", "confmgr_scheduled_success"}, {"confId", "pushed"}});
    push({{"event", "confmgr_launched"}, {"confId", page[1].toStdString()}, {"status", "1"}});
    push({{"event", "confmgr_terminated_success"}, {"confId", page[0].toStdString()}});
    ASSERT_TRUE(hears(1));
    EXPECT_EQ(listedIds(), (QStringList{page[1], "pushed"}));
    EXPECT_EQ(appContext()->getConfById(page[1]).getStatus(), "1");
    // Two were loaded and one of them ended, which leaves 1; the pushed conference came from no
    // page and doesn't count.
    EXPECT_EQ(appContext()->confPageOffset(), 1U);

    emit meetings->sig_confSearchWithLimit(0, 0, 2, appContext()->confPageOffset(), true, false, RequestTag::NEXT_PAGE);
    ASSERT_TRUE(waitFor([&] { return !more.isEmpty(); }));
    EXPECT_EQ(listedIds().size(), 3); // One of the page was there.
    // Two came but only one was new, so the offset goes from 1 to 2, not to 3.
    EXPECT_EQ(appContext()->confPageOffset(), 2U);
}

TEST_F(Conferences, aTemplateIsListedOnceAndItsChangeIsAnswered)
{
    // The service may have templates already, so the checks are relative to this count.
    const int before = appContext()->getConfTempList().size();
    hearEnds();
    WqConference kept;
    kept.setType("conftemplate");
    kept.setTemplateName("Stand-up");
    kept.setRoomId(appContext()->getMyConfRoom().getRoomId());
    emit meetings->sig_confTemplateCreate(kept);
    ASSERT_TRUE(hears(1) && waitFor([&] { return appContext()->getConfTempList().size() == before + 1; }));
    // Taken back from the list because this copy has the id that the update needs.
    kept = appContext()->getConfTempList().last();
    // Announces the template that the answer has already brought; it must not be listed a second
    // time.
    push({{"event", "confmgr_conference_template_create"}, {"templateId", kept.getId().toStdString()}});
    kept.setTemplateName("Sit-down");
    emit meetings->sig_confTemplateUpdate(kept);
    ASSERT_TRUE(hears(2));
    EXPECT_EQ(heard, (QStringList{"confTemplatecreate SUCCESS", "confTemplateupdate SUCCESS"}));
    EXPECT_TRUE(
        waitFor([&] { return appContext()->getConfTemplateByID(kept.getId()).getTemplateName() == "Sit-down"; }));
    // Still one more than at the start, after creation, push and change.
    EXPECT_EQ(appContext()->getConfTempList().size(), before + 1);
}

} // namespace

TEST_F(Conferences, aPushThatDoesntTellLeavesTheLockAsItIs)
{
    WqConference running;
    running.setIsLockd(true);
    // The change is judged against this conference, which begins locked.
    appContext()->setCurConf(running);
    QObject::connect(meetings, &WqConfCtrl::sig_onConfmgrConferenceChange, &ears,
                     [this](const WqConfChange& change) { heard << (change.getLockStatus() ? "locked" : "open"); });
    nlohmann::json event{{"event", "confmgr_conference_change"}, {"action", "confmgr_conference_change_lock"}};
    // Without the "locked" field the state stays true and "locked" is heard; the second push
    // carries false and gives "open".
    push(event);
    event["locked"] = false;
    push(event);
    ASSERT_TRUE(hears(2));
    EXPECT_EQ(heard, (QStringList{"locked", "open"}));
}
