/*
 * Puts a signed-in client into a running conference before each test and gives the tests their
 * handles on it. SetUp() plans the conference, signs in and joins, and a failed assertion there
 * keeps the test body from running. Changes go in through the service's state or through the
 * signals of the meetings singleton; the tests then wait for the widgets to follow and look them
 * up anew by object name.
 */
#pragma once

#include "calls.h"
#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "logic/wqconfctrl.h"
#include "support/planned.h"
#include "support/signedinclient.h"
#include "support/waiting.h"
#include "support/widgets.h"
#include "ui/MeetingUI/confcontrollistview.h"
#include "ui/MeetingUI/confrenderwgt.h"

#include <QMenu>
#include <QPushButton>

/// Anna hosts her conference "c-now" in the client's own window.
class InOwnWindow : public SignedInClient
{
protected:
    void SetUp() override
    {
        number = planNow(service, "c-now", "u-anna", {{"participantLimit", 300}});
        ASSERT_TRUE(signIn());
        ASSERT_TRUE(join());
    }

    bool join()
    {
        emit meetings->sig_confBeginJoin(conferenceByNumber(number, {}));
        return waitFor([&] { return video() && button("tbtnTerminate") && button("tbtnConfMgr")->isEnabled(); });
    }

    /// People without a client, "P1", "P2" and so on. They come one by one, and so stand in that order.
    bool addPeople(int count)
    {
        for (int i = 0; i < count; ++i) {
            service.run([&](State& state) {
                people << addMeetingPerson(state, number.toLongLong(), "P" + std::to_string(people.size() + 1));
            });
            // Anna's own device is in the client's list too, hence the 1: after "P3" it has to
            // hold four.
            if (!waitFor([&] { return meetings->getDeviceIdListSort().size() == people.size() + 1; })) {
                return false;
            }
        }
        return true;
    }

    static QString deviceOf(std::uint32_t person) { return "caller-" + QString::number(person); }
    static ConfRenderWgt* video() { return shown<ConfRenderWgt>("wgtMtgSdk"); }
    static QPushButton* button(const char* name) { return shown<QPushButton>(name); }

    /// Throws, and so fails the test, without such an entry.
    static void choose(const char* buttonName, const QString& entry)
    {
        // The click has to return while the menu is still open. The menu closes before its action
        // runs, so that a window opened by the action has no popup above it.
        button(buttonName)->click();
        if (QMenu* menu = shown<QMenu>()) {
            for (QAction* action : menu->actions()) {
                if (action->text() == entry) {
                    menu->close();
                    return action->trigger();
                }
            }
        }
        throw std::runtime_error("no entry " + entry.toStdString());
    }

    WqConfCtrl* const meetings = WqConfCtrl::Instance();
    QString number;
    QList<std::uint32_t> people;
};
