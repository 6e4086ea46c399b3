/*
 * Follows the device name between sdk_config.json, the manager and the sign-in library. The tests
 * write the file before a start and compare its exact text afterwards. Before the sign-in a new
 * name is stored at once; after it, setDeviceName only sends a request, and the name changes when
 * a reply or notification brings one. A damaged or unreadable file must not stop a start, and a
 * failed write must leave the old content.
 */
#include "doubles.h"
#include "sdkconfigmanager.h"

#include <csignal>
#include <fstream>
#include <sys/resource.h>

using namespace QORCLOUD;

class SettingsTest : public ManagerTest
{
protected:
    // An ofstream creates no folders, so store would write nothing without this one.
    SettingsTest() { std::filesystem::create_directory(folder / "sdk"); }

    std::string stored() const
    {
        std::ifstream file(path);
        // Takes the bytes as they are, spaces included; a file that can't be opened gives an empty
        // text.
        return {std::istreambuf_iterator<char>(file), {}};
    }

    void store(const std::string& content) const { std::ofstream(path) << content; }

    const std::filesystem::path path = folder / "sdk" / "sdk_config.json";
};

TEST_F(SettingsTest, roomDevicesStartWithAName)
{
    EXPECT_EQ(UTILS::preGetDeviceName("QR", "700E", folder), "QR700E Room");
    // A new file has a space after the colon, while one rewritten with a changed value has none.
    // The comparisons depend on this.
    EXPECT_EQ(stored(), R"({"DeviceName": "QR700E Room"})");
    EXPECT_EQ(UTILS::preGetDeviceName("QR", "unknown", folder), "");
    ASSERT_EQ(start(), 0);
    EXPECT_EQ(manager.getDeviceName(), "QR700E Room"); // the file has it now, whatever the device
}

TEST_F(SettingsTest, aNameGivenBeforeTheStartStaysAndReachesTheSignIn)
{
    store(R"({"DeviceName":"old","other":[1]})");
    EXPECT_EQ(UTILS::preSetDeviceName(folder, "Anna's \"desk\""), 0);
    // Other entries survive the change, and quotes in the name are escaped.
    EXPECT_EQ(stored(), R"({"DeviceName":"Anna's \"desk\"","other":[1]})");
    ASSERT_EQ(start(), 0);
    EXPECT_EQ(manager.getDeviceName(), "Anna's \"desk\"");
    EXPECT_EQ(libraries.deviceName, "Anna's \"desk\"");
    EXPECT_EQ(UTILS::preSetDeviceName(folder / "missing", "name"), 1);
}

TEST_F(SettingsTest, aDamagedFileGivesNoNameAndStaysUntilOneIsSet)
{
    // In turn: an empty file, JSON that is no object, JSON that breaks off, and a name that is no
    // string.
    for (const char* content : {"", "[]", "{\"DeviceName", "{\"DeviceName\":7}"}) {
        SCOPED_TRACE(content);
        store(content);
        ASSERT_EQ(start(), 0);
        EXPECT_EQ(manager.getDeviceName(), "");
        // The start only reads, so damaged content stays until a name is set, which then replaces
        // all of it.
        EXPECT_EQ(stored(), content);
        manager.setDeviceName("desk");
        EXPECT_EQ(stored(), R"({"DeviceName":"desk"})");
        // The next round has to start again in order to read its own content.
        manager.deinit();
    }
}

TEST_F(SettingsTest, aFileThatCannotBeReadStopsNoStart)
{
    // A folder under the file's name exists but can't be read as a file.
    std::filesystem::create_directory(path);
    ASSERT_EQ(start(), 0);
    EXPECT_EQ(manager.getDeviceName(), "");
}

TEST_F(SettingsTest, aFullDiskLeavesTheFileAsItWas)
{
    // Writes the old name while there is still room. The second object, with an empty name, leaves
    // it there.
    const SDKConfigManager settings(folder / "sdk", "old name");
    SDKConfigManager changed(folder / "sdk", "");
    const auto ignored = std::signal(SIGXFSZ, SIG_IGN);
    rlimit before = {};
    getrlimit(RLIMIT_FSIZE, &before);
    // Four bytes are fewer than any content with a name needs, so the write breaks off part of the
    // way.
    const rlimit full{4, before.rlim_max};
    setrlimit(RLIMIT_FSIZE, &full);
    changed.setValue("DeviceName", "new name");
    setrlimit(RLIMIT_FSIZE, &before);
    std::signal(SIGXFSZ, ignored);
    EXPECT_EQ(stored(), R"({"DeviceName": "old name"})");
    // The one entry is the settings file itself, so no partly written file is left beside it.
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(folder / "sdk"), {}), 1);
}

TEST_F(SettingsTest, theServerDecidesOnANameOnceSignedIn)
{
    ASSERT_EQ(start(), 0);
    manager.setDeviceName("before");
    // Not signed in yet, the manager takes the name at once and answers the application itself
    // with SUCCESS.
    EXPECT_EQ(manager.getDeviceName(), "before");
    EXPECT_EQ(nlohmann::json::parse(application.dataOf("reply CONF confUpdatedevicename"))["result"]["type"],
              "SUCCESS");

    libraries.transport->onTransNotify("loginstatus_ok", "{}");
    application.forget();
    manager.setDeviceName("after");
    EXPECT_EQ(libraries.calls.back(), R"(CONF confUpdatedevicename {"devicename":"after"})");
    // The request alone changes nothing: the old name stays until an answer brings the new one,
    // and a refusal keeps it too.
    EXPECT_EQ(manager.getDeviceName(), "before");
    libraries.conference->onCtrlCommand("confUpdatedevicename", R"({"result":{"type":"REFUSED"}})");
    EXPECT_EQ(manager.getDeviceName(), "before");
    EXPECT_EQ(application.dataOf("reply CONF confUpdatedevicename"), R"({"result":{"type":"REFUSED"}})");

    libraries.conference->onCtrlCommand("confUpdatedevicename", R"({"result":{"data":{"deviceName":"after"}}})");
    EXPECT_EQ(manager.getDeviceName(), "after");
    // A name that is no string is ignored, and the next notification is still taken.
    libraries.conference->onCtrlNotify("confsdknotify_DEVICE_NAME_CHANGED", R"({"deviceName":5})");
    libraries.conference->onCtrlNotify("confsdknotify_DEVICE_NAME_CHANGED", R"({"deviceName":"elsewhere"})");
    // Joining the two names checks the manager and the sign-in library in one comparison.
    EXPECT_EQ(manager.getDeviceName() + libraries.deviceName, "elsewhereelsewhere");
    EXPECT_EQ(stored(), R"({"DeviceName":"elsewhere"})");

    manager.logout(); // the next account has a device of its own
    EXPECT_EQ(manager.getDeviceName() + libraries.deviceName, "");
    // The entry is removed altogether and not stored as an empty name.
    EXPECT_EQ(stored(), "{}");
}
