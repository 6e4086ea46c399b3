/*
 * Covers how settings are read and how a change is sent to the service. WqProvision flattens
 * nested JSON categories into dotted keys, and AdvancedOptionsWorker looks up what may be edited
 * for the chosen platform. WqQorConfig builds a request and remembers a handler for its answer,
 * which reports the outcome through the facade's signal. Much of the input is malformed on
 * purpose, to pin down what is skipped and what falls back to a default.
 */
#include "support/session.h"

#include "business/wqqorconfig.h"
#include "business/wqqoruiinterface.h"
#include "dataDef/wqquivvelprofile.h"
#include "provisioning/advancedoptionsworker.h"
#include "provisioning/wqprovision.h"

#include <QJsonDocument>

namespace {

TEST(Provision, readsATreeOfCategories)
{
    const WqProvision provision(std::string(R"({"version": "2.9.2", "schema": {
        "IM": {"label": "Chat", "enableIM": {"label": "Chat on", "type": "bool", "isClient": true, "value": true}},
        "a": {"label": "A", "dir": {"b": {"label": "B", "x": {"constrants": {"min": 4, "max": 11}, "value": 7}}}},
        "c": {"y": {"constrants": {"enum": ["one", "二", 3]}, "value": 1.5}, "z": 9},
        "d": {"w": {"constrants": {"enum": "one"}, "value": null}, "v": {"constrants": {}, "value": 99999999999}},
        "number": 5}})"));
    EXPECT_TRUE(provision.isValid());
    // The level "dir" only holds subfolders and leaves no trace in the key, so x is found as
    // a.b.x. Plain values such as the labels and "number" are no settings of their own there.
    EXPECT_EQ(provision.provisionMap().keys(), QStringList({"IM.enableIM", "a.b.x", "c.y", "c.z", "d.v", "d.w"}));
    EXPECT_EQ(provision.getValue("IM.enableIM"), QVariant(true));
    EXPECT_EQ(provision.getLabel("IM.enableIM"), "Chat on");
    EXPECT_EQ(provision.getCategory("a.b.x"), "A.B");
    EXPECT_EQ(provision.getValue("a.b.x"), QVariant(7));
    EXPECT_EQ(provision.getConstrants("a.b.x").min, "4");
    EXPECT_EQ(provision.getConstrants("a.b.x").max, "11");
    // Category c has no label, so its name is empty.
    EXPECT_EQ(provision.getCategory("c.y"), "");
    // Only strings are taken into the enumeration; the number 3 is left out.
    EXPECT_EQ(provision.getConstrants("c.y").enumeration, QStringList({"one", "二"}));
    EXPECT_EQ(provision.getValue("c.y").toDouble(), 1.5);
    // An enumeration that isn't a list leaves the type at -1, while the empty object of d.v gives
    // 0.
    EXPECT_EQ(provision.getConstrants("d.w").type, -1);
    EXPECT_FALSE(provision.getValue("d.w").isValid());
    EXPECT_EQ(provision.getConstrants("d.v").type, 0);
    // An unknown key gives an empty string, unlike the null value of d.w, which gives an invalid
    // QVariant.
    EXPECT_EQ(provision.getValue("unknown"), QVariant(QString("")));
    EXPECT_EQ(provision.getConstrants("unknown").type, -1);
}

TEST(Provision, laterDocumentsWinAndBrokenOnesAddNothing)
{
    const WqProvision provision(QStringList{R"({"schema": {"a": {"x": {"value": 1}, "y": {"value": 1}}}})", "no JSON",
                                            "[]", R"({"schema": {"a": {"x": {"value": 2}}}})", R"({"schema": [1]})"});
    // Documents are merged setting by setting: the later one replaces a.x, but a.y from the first
    // remains.
    EXPECT_EQ(provision.getValue("a.x"), QVariant(2));
    EXPECT_EQ(provision.getValue("a.y"), QVariant(1));
    EXPECT_FALSE(WqProvision(QStringList{"{}", "\"", ""}).isValid());

    // A folder without a label ends its level; what came before stays.
    const WqProvision halved(QStringList(R"({"schema": {"a": {"b": {}, "dir": {}, "e": {}}, "z": {"x": {}}}})"));
    // Both e and z come after dir, so neither a.e nor z.x is there.
    EXPECT_EQ(halved.provisionMap().keys(), QStringList("a.b"));
}

TEST(AdvancedOptions, tellsWhatTheUserMayChange)
{
    AdvancedOptionsWorker worker(R"({"engine": {"standard": {
        "conference": {"watermark": {"editable": true}, "waitingRoom": {"editable": 0}, "enableStream": {}, "odd": 5, "none": null},
        "meetingroom": {"chat": {"editable": 1}}}}})");
    EXPECT_EQ(worker.getConfEditable("watermark"), -1); // Without a platform.
    worker.setPlatform("engine");
    EXPECT_EQ(worker.getConfEditable("watermark"), -1); // The limited user interface has no options.
    EXPECT_EQ(worker.getConfROpts(), QStringList());
    worker.setIsMtgSdkBig(true);
    // Here 1 means editable, 0 not editable and -1 no such option. An entry without the flag, or
    // one that isn't an object, counts as 0, but null counts as absent. "chat" belongs to the
    // meeting room, so the conference doesn't know it.
    const QMap<QString, int> editable{{"watermark", 1}, {"waitingRoom", 0}, {"enableStream", 0},
                                      {"odd", 0},       {"none", -1},       {"chat", -1}};
    for (auto option = editable.begin(); option != editable.end(); ++option) {
        EXPECT_EQ(worker.getConfEditable(option.key()), option.value()) << option.key().toStdString();
    }
    EXPECT_EQ(worker.getConfRoomEditable("chat"), 1);
    EXPECT_EQ(worker.getConfRoomOpts(), QStringList("chat"));

    AdvancedOptionsWorker copy(worker);
    EXPECT_TRUE(copy == worker);
    // An array is no set of options, so the earlier ones stay in force.
    copy.parseOptJson("[1]");
    EXPECT_TRUE(copy == worker);
    copy.setPlatform("other");
    EXPECT_FALSE(copy == worker);
}

TEST_F(InSession, buildsRequestsToTheService)
{
    // The payload is a string that itself contains JSON, hence the escaped quotes; its keys come
    // out sorted, a before b.
    EXPECT_EQ(QJsonDocument(WqQorProcess::commonJson("x", "/api/quivvel/a", "DELETE", {{"b", 1}, {"a", true}}))
                  .toJson(QJsonDocument::Compact),
              R"({"id":"x","method":"quivvel","msg":"method",)"
              R"("params":[{"payload":"{\"a\":true,\"b\":1}","type":"DELETE","url":"/api/quivvel/a"}]})");

    WqQorUIInterface facade;
    QStringList said;
    QObject::connect(&facade, &WqQorUIInterface::sig_onProfileSetLang,
                     [&](bool ok, const QString& language) { said.append((ok ? "kept " : "refused ") + language); });
    WqQorConfig config;
    config.setPWqAppContext(&context);
    config.setPWqQorUIInterface(&facade);
    // No handler exists until saveToServer has registered one.
    EXPECT_FALSE(config.canProcessReturn("profilesaveToServer_"));
    EXPECT_FALSE(config.dealFunc("profilesaveToServer_"));
    WqQuivvelProfile profile;
    profile.setLang("en");
    const QJsonObject request = config.saveToServer(PROFILE_LANGUAGE, profile);
    // The handler must report the language that was sent, not what the profile holds by the time
    // the answer arrives.
    profile.setLang("changed since");
    EXPECT_EQ(request["id"], "profilesaveToServer_u-anna");
    EXPECT_EQ(request["params"].toArray()[0].toObject()["url"], "/api/quivvel/usermanager/1.0/user/u-anna/profile");
    EXPECT_EQ(request["params"].toArray()[0].toObject()["payload"], R"({"lang":"en"})");
    config.dealFunc("profilesaveToServer_")({{"status", 200}});
    // Only the number 200 counts as success; the same digits as a string are refused.
    config.dealFunc("profilesaveToServer_")({{"status", "200"}});
    EXPECT_EQ(said, QStringList({"kept en", "refused en"}));
}

} // namespace
