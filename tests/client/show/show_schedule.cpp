/*
 * Builds the windows for planning a conference and choosing people, and registers them by name
 * under "schedule". The forms are made by form(), which fills a window from people() and
 * conference() and then clicks its way to the wanted state; the pickers get their tree from
 * folder(). prepare() is handed over with the table and fills the shared application context. The
 * parts fit together by their ids: the user, the conference's owner and the first room's owner are
 * "u-anna", and the conference takes place in "r-anna".
 */
#include "client/show/show.h"

#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "provisioning/advancedoptionsworker.h"
#include "support/widgets.h"
#include "ui/ScheduleUI/createconferencewgt.h"
#include "ui/SelectPersonUI/creategroupwgt.h"
#include "ui/SelectPersonUI/personpicker.h"
#include "ui/SelectPersonUI/selectpersonwgt.h"

#include <QAbstractButton>
#include <QComboBox>

namespace {

QList<WqUserPointer> people()
{
    QList<WqUserPointer> all;
    // The last name is long and holds markup characters, so it shows whether a widget treats names
    // as plain text and how it fits them in.
    for (const char* name : {"Anna Berg", "Ben Okafor", "陈晨", "Maximiliana <b>Featherstonehaugh</b>-Cholmondeley"}) {
        all.append(WqUserPointer::create());
        // The size is read after the append, so 1 means the first user. Anna gets the id that the
        // room and the conference refer to, while Ben's id is simply "Ben Okafor".
        all.last()->setId(all.size() == 1 ? "u-anna" : name);
        all.last()->setType("USER");
        all.last()->setName(name);
    }
    return all;
}

WqAddressBookOutMap folder()
{
    // Kept in a local because begin() and end() must belong to the same list; two calls of
    // people() would give iterators of two different ones.
    const QList<WqUserPointer> all = people();
    return PersonPicker::folderOf("Harbour redesign", {all.begin(), all.end()});
}

void prepare()
{
    appContext()->setMyself(people().first());
    appContext()->setIMEncrypt(true);
    AdvancedOptionsWorker options;
    options.setPlatform("QV");
    options.setIsMtgSdkBig(true);
    // Looked up beside the running program, not in the working directory. Without the file,
    // parseOptJson() gets an empty string.
    QFile file(QCoreApplication::applicationDirPath() + "/conf_advance_options.json");
    file.open(QIODevice::ReadOnly);
    options.parseOptJson(file.readAll().toStdString());
    appContext()->setOptWorker(options);
    appContext()->setMyavalibleConfRoom(
        {WqConferenceRoom(QJsonObject{{"roomId", "r-anna"},
                                      {"ownerId", "u-anna"},
                                      {"mode", "1"},
                                      {"editableUsePmi", true},
                                      {"number", "601000001"},
                                      {"participantLimit", 100},
                                      {"allowStream", true},
                                      {"allowWebinar", true}}),
         WqConferenceRoom(QJsonObject{
             {"roomId", "r-hall"}, {"title", "海港厅"}, {"mode", "2"}, {"vip", true}, {"participantLimit", 300}})});
}

WqConference conference()
{
    WqConference review;
    review.setTitle("Design review");
    review.setOwnerId("u-anna");
    review.setRoomId("r-anna");
    review.setUsePmi(false);
    review.setStartTime(QDateTime::currentMSecsSinceEpoch());
    review.setParticipants({*people()[1], *people()[3]});
    return review;
}

/// The form after a click on each of these.
QWidget* form(const QList<const char*>& clicks, int repetition = 0)
{
    auto* window = new CreateConferenceWgt;
    window->setAssociateGroupId("g-redesign");
    window->setContacts(people());
    window->setUIDataByConf(conference());
    framed(window);
    // Chosen before the clicks, so these act on a form that already repeats in the right way:
    // "weekly" passes 1 and then clicks Monday and Friday.
    window->findChild<QComboBox*>("RecurrenceModeCbb")->setCurrentIndex(repetition);
    for (const char* name : clicks) {
        // Buttons are found by object name, and a name that no button has would give a null
        // pointer here. Whoever renames a widget in the form must change the lists below, too.
        window->findChild<QAbstractButton*>(name)->click();
    }
    return window;
}

const Exhibits SCHEDULE(
    "schedule",
    {
        {"form", [] { return form({}); }},
        {"weekly", [] { return form({"recurrenceRepeatCbx", "mondayBtn", "fridayBtn"}, 1); }},
        {"monthly", [] { return form({"recurrenceRepeatCbx", "pwdSetCbx"}, 2); }},
        {"options",
         [] {
             return form({"nowCbx", "useLocalConfRoomCbx", "notifyTypeCbx", "enableStreamCbx", "advancedOptionHeadWgt",
                          "saveAsConfTempCbx"});
         }},
        {"rooms",
         []() -> QWidget* {
             form({})->findChild<QComboBox*>("numberCbb")->showPopup();
             return nullptr;
         }},
        {"calendar",
         []() -> QWidget* {
             QWidget* date = form({})->findChild<QWidget*>("startDateEdit");
             // Pressed 10 pixels from the right edge at half the height: in a field of 200 by 36
             // that is the point (190, 18).
             mouse(date, QEvent::MouseButtonPress, {date->width() - 10, date->height() / 2});
             return nullptr;
         }},
        {"invitee", [] { return framed(new CreateConferenceWgt(CreateConferenceWgt::MemberEdit, conference())); }},
        {"picker",
         [] {
             auto* picker = new SelectPersonWgt;
             picker->setPersonData(folder());
             picker->setCheckedPerson({"u-anna"}, false);
             // These users are new objects, not those in the folder, but their ids are the same.
             picker->checkPersons({people()[1], people()[3]});
             return framed(picker);
         }},
        {"group",
         [] {
             auto* dialog = new CreateGroupWgt;
             dialog->setPersonData(folder());
             return framed(dialog);
         }},
    },
    prepare);

} // namespace
