/*
 * Builds the detail pages of a conference, a template and a place once, then refills them for
 * whatever is to be shown. The constructors create the labels and register most of them under
 * short names; the show methods set texts and visibility through these names, so a name has to be
 * added before it is used. Conferences and templates share showPlan, which fills the common
 * options and remembers the console page for the layout link. The conference page adds its times
 * and what its room allows.
 */
#include "ui/ScheduleUI/conferenceview.h"

#include "common/wqappcontext.h"
#include "common/wqconfigmgr.h"
#include "common/wqdatatmanager.h"
#include "common/wqsysteminfo.h"
#include "dataDef/conferencevalues.h"
#include "provisioning/advancedoptionsworker.h"
#include "tools/jsonreader.h"
#include "tools/wqcron/wqqcron.h"
#include "ui/CommonUI/form.h"
#include "ui/CustomUI/elidedlabel.h"
#include "ui/CustomUI/weblink.h"
#include "ui/ScheduleUI/confrows.h"

#include <QPushButton>
#include <QUrl>

namespace {

QLabel* wrappingLabel(const char* name)
{
    auto* label = Form::named<QLabel>(name);
    label->setWordWrap(true);
    return label;
}

QString placesOf(const WqConference& plan)
{
    QStringList names;
    for (const WqLocalConfRoom& place : plan.getLocalRooms()) {
        names.append(place.getName());
    }
    return names.join(", ");
}

// A negative answer means that the setting isn't offered; its line or group is then hidden,
// whatever the conference itself has.
bool isOffered(const char* option)
{
    return appContext()->getOptWorker().getConfEditable(option) >= 0;
}

} // namespace

PlanView::PlanView(const char* name, const char* searchName, const char* listName, const QString& prefix)
    : DetailView(name, searchName, listName)
    , m_prefix(prefix)
{
}

ElidedLabel* PlanView::addValue(const char* name)
{
    // The key is the bare name and the prefix goes only into the object name, so showPlan can use
    // the same names on both pages. On the template page "pwdValueLbl" finds the label called
    // "temp_pwdValueLbl".
    return m_values[name] = valueLabel(qPrintable(m_prefix + name));
}

void PlanView::setValue(const char* name, const QString& text)
{
    m_values.value(name)->setFullText(text);
}

QWidget* PlanView::option(const QString& caption, const char* name)
{
    ElidedLabel* key = valueLabel("");
    key->setFullText(caption);
    QWidget* line = Form::halves(key, addValue(name));
    // Three parts for the caption and two for the value: of the full 400 pixels about 240 and 160,
    // before margins and spacing.
    static_cast<QBoxLayout*>(line->layout())->setStretch(0, 3);
    static_cast<QBoxLayout*>(line->layout())->setStretch(1, 2);
    line->setFixedHeight(ROW_HEIGHT);
    line->setMaximumWidth(400);
    return line;
}

void PlanView::showOption(const char* name, bool shown)
{
    // Hides the caption too, as the label's parent is the whole line. This relies on option()
    // placing the label directly in it.
    m_values.value(name)->parentWidget()->setVisible(shown);
}

QWidget* PlanView::layoutOption()
{
    auto* link = Form::text<QPushButton>(qPrintable(m_prefix + "confLayoutValueLbl"), tr("Video layout settings"));
    link->setProperty("role", "fold");
    connect(link, &QPushButton::clicked, this, [this] {
        // The page is read at the click, so the one link serves whatever was shown last. With an
        // empty page the click does nothing.
        if (!m_consolePage.isEmpty()) {
            WebLink::openConsole("/myconsole?key=%1&t=%2&target=/user/" + m_consolePage, appContext()->token(),
                                 WqConfigMgr().getTenantId());
        }
    });
    QWidget* line = option(tr("Layout"), "confLayoutVLbl");
    line->layout()->addWidget(link);
    line->hide();
    return line;
}

// Also registers values that showPlan sets, so a page has to call this before it shows a plan.
// Passcode and mode stand outside the group, and each page adds them itself.
QWidget* PlanView::settingsGroup()
{
    const QList<QWidget*> options{
        option(tr("Notify participants"), "notifyValueLbl"),
        option(tr("Waiting room"), "waitingRoomVLbl"),
        option(tr("Join before the host"), "joinBeforeHostVLbl"),
        option(tr("Water mark"), "watermarkVLbl"),
        option(tr("Simultaneous interpretation"), "enableInterpretationVLbl"),
        layoutOption(),
    };
    return Form::column({row(QObject::tr("Venue"), addValue("confPlaceValueLbl")),
                         block(tr("Conference Settings"), Form::column(options, 0))},
                        4);
}

QWidget* PlanView::liveGroup()
{
    QWidget* group = block(tr("Live"), Form::column({option(tr("Turn on live streaming"), "enableStreamVLbl"),
                                                     option(tr("Push stream address"), "streamUrlVLbl"),
                                                     option(tr("Push stream key"), "streamKeyVLbl"),
                                                     option(tr("Viewing address"), "pageUrlVLbl")},
                                                    0));
    group->hide();
    return group;
}

void PlanView::showPlan(const WqConference& plan, const QString& section)
{
    // The id goes into the address pattern as it is, so it may hold only characters that need no
    // encoding. "a-42" comes out unchanged and passes; "a/42" becomes "a%2F42" and doesn't. A
    // percent sign could also be mistaken for one of the pattern's placeholders.
    const bool isPlainId = QUrl::toPercentEncoding(plan.getId()) == plan.getId().toUtf8();
    // For example "conference-detail/a-42". A finished conference gets an empty page, which also
    // clears that of the plan shown before.
    m_consolePage = isPlainId && plan.getStatus() != ConfStatus::FINISHED ? section + '/' + plan.getId() : QString();
    setValue("confLayoutVLbl", setOrNot(!plan.getScreens().isEmpty()));

    const WqConference::NotifyType notify = plan.getNotifyType();
    const QString places = placesOf(plan);
    setValue("pwdValueLbl", setOrNot(!plan.getPassCode().isEmpty()));
    setValue("confModeValueLbl", plan.getInviteModeStr());
    setValue("confPlaceValueLbl", places.isEmpty() ? setOrNot(false) : places);
    // Mail wins where both are set.
    setValue("notifyValueLbl", notify.mail ? tr("Mail") : notify.message ? tr("Message") : onOrOff(false));
    setValue("waitingRoomVLbl", onOrOff(plan.getWaitingRoom()));
    setValue("joinBeforeHostVLbl", onOrOff(plan.getJoinBeforeHost()));
    setValue("watermarkVLbl", onOrOff(plan.getWatermark()));
    setValue("enableInterpretationVLbl", onOrOff(plan.getEnableInterpretation()));
    // These lines depend on what is offered, not on the plan. The interpretation line is left to
    // the pages: a conference asks its room, a template hides it.
    showOption("waitingRoomVLbl", isOffered("waitingRoom"));
    showOption("joinBeforeHostVLbl", isOffered("joinBeforeHost"));
    showOption("watermarkVLbl", isOffered("watermark"));
}

ConferenceView::ConferenceView()
    : PlanView("confPage", "searchConfLet_2", "wgtParticipantList_2", {})
    , m_number(Form::named<QLabel>("lblToBeAtndConfNumber"))
    , m_time(Form::named<QLabel>("lblTime"))
    , m_crossDays(Form::text<QLabel>("lblCrossDays", "+1"))
    , m_recurrenceMark(Form::named<QLabel>("recurrenceFlagLbl"))
    , m_date(wrappingLabel("lblDate"))
{
    m_recurrenceMark->setPixmap(QIcon(":/Icon/QrcFile/Icon/periodic_meeting_normal.svg").pixmap(16, 16));
    QWidget* time = Form::row({m_time, m_crossDays, m_recurrenceMark, m_date});
    // The date gets the width that is left and may wrap, since for a series it holds a description
    // of the repetition.
    static_cast<QBoxLayout*>(time->layout())->setStretchFactor(m_date, 1);
    m_liveGroup = liveGroup();
    m_webinarGroup = block(tr("Webinar"), Form::column({option(tr("Enable webinar"), "enableWebinarVLbl")}));
    setRows({
        row(QObject::tr("Number"), copyable(m_number, "cpNumBtn")),
        row(tr("Time"), time),
        row(tr("Time Zone"), addValue("tzVLbl")),
        membersBlock(tr("Equipment and participant")),
        row(tr("Password"), addValue("pwdValueLbl")),
        row(tr("Mode"), addValue("confModeValueLbl")),
        advancedOptions("confOptWgt", Form::column({settingsGroup(), m_liveGroup, m_webinarGroup}, 4)),
    });
}

void ConferenceView::showConference(const WqConference& conference)
{
    beginShowing(conference.getId());
    m_number->setText(conference.getConferenceDialNumber());
    showTimes(conference);
    const bool isOver = conference.getStatus() == ConfStatus::FINISHED;
    showMembers(conference.getParticipants() + (isOver ? conference.getEndpoints() : QList<WqPerson>()),
                conference.getOwnerId());
    showPlan(conference, "conference-detail");
    showRoomOptions(conference);
}

void ConferenceView::showTimes(const WqConference& conference)
{
    const qint64 start = JsonReader::whole(conference.getStartTime());
    // Stays empty for a single conference. The day of the start is shown then, and also where the
    // cron expression yields no text.
    QString date;
    if (conference.isRecurrConf()) {
        date = WqQCron(conference.getCron())
                   .cronToHumanReadableDate(conference.getRecurrenceStartTimeTime(), conference.getRecurrenceEndTime(),
                                            start, JsonReader::whole(conference.getDuration()));
    }
    m_time->setText(ConfRow::timesOf(conference));
    // The zone is that of the computer, in which the day below is formatted as well. The start
    // goes along because a zone's offset can change during the year.
    setValue("tzVLbl", WqSystemInfo::labelOf(QTimeZone::systemTimeZone(), QDateTime::fromMSecsSinceEpoch(start)));
    m_date->setText(date.isEmpty() ? QDateTime::fromMSecsSinceEpoch(start).toString("yyyy.MM.dd") : date);
    m_crossDays->setVisible(ConfRow::endsOnAnotherDay(conference));
    m_recurrenceMark->setVisible(conference.isRecurrConf());
}

void ConferenceView::showRoomOptions(const WqConference& conference)
{
    const WqAppContext* context = appContext();
    // With isCustomerization set no room is looked up, and the defaults of an empty one decide on
    // interpretation, streaming and webinar.
    const WqConferenceRoom room =
        context->isCustomerization ? WqConferenceRoom() : context->getConfRoomByID(conference.getRoomId());
    // Whoever has the key can broadcast in the owner's name.
    const bool showsKey = conference.getEnableStream() && conference.getOwnerId() == context->currentUserID();
    setValue("enableStreamVLbl", onOrOff(conference.getEnableStream()));
    setValue("streamUrlVLbl", conference.getStreamUrl());
    // For others the text is emptied besides the line being hidden, so no key remains from the
    // conference shown before.
    setValue("streamKeyVLbl", showsKey ? conference.getStreamKey() : QString());
    setValue("pageUrlVLbl", conference.getPageUrl());
    setValue("enableWebinarVLbl", onOrOff(conference.getEnableWebinar()));
    showOption("streamUrlVLbl", conference.getEnableStream());
    showOption("streamKeyVLbl", showsKey);
    showOption("pageUrlVLbl", conference.getEnableStream());
    showOption("enableInterpretationVLbl", room.getAllowInterpretation());
    // Room and options must both agree. The group can thus be visible while streaming is off; it
    // then has just its first line, as the other three are hidden above.
    m_liveGroup->setVisible(room.getAllowStream() && isOffered("enableStream"));
    m_webinarGroup->setVisible(room.getAllowWebinar() && isOffered("enableWebinar"));
}

TemplateView::TemplateView()
    : PlanView("templatePage", "searchConfLet_4", "wgtParticipantList_4", "temp_")
{
    setRows({
        row(tr("Conference Name"), addValue("confTitleValueLbl")),
        row(QObject::tr("Conference room"), addValue("confRoomValueLbl")),
        row(tr("Automatic number generation"), addValue("autoGenerateValueLbl")),
        membersBlock(tr("Equipment and participant")),
        row(tr("Password settings"), addValue("pwdValueLbl")),
        row(tr("Mode"), addValue("confModeValueLbl")),
        advancedOptions("temp_advanceHead", Form::column({settingsGroup(), liveGroup()}, 4)),
    });
    // Once is enough, as showPlan sets this value but leaves the line's visibility alone.
    showOption("enableInterpretationVLbl", false);
}

void TemplateView::showTemplate(const WqConference& confTemplate)
{
    beginShowing(confTemplate.getId());
    setValue("confTitleValueLbl", confTemplate.getTitle());
    setValue("confRoomValueLbl", confTemplate.getRoomTitle());
    // The caption asks the opposite of the flag, so true reads No.
    setValue("autoGenerateValueLbl", confTemplate.getUsePmi() ? tr("No") : tr("Yes"));
    showMembers(confTemplate.getParticipants(), confTemplate.getOwnerId());
    showPlan(confTemplate, "template-detail");
}

PlaceView::PlaceView()
    : DetailView("localConfRoomPage", "searchConfLet_5", "wgtParticipantList_5")
    , m_department(valueLabel("localConfRoom_departmentValueLbl"))
    , m_description(wrappingLabel("localConfRoom_describeValueLbl"))
{
    setRows({row(QObject::tr("Department"), m_department), row(tr("Describe"), m_description),
             membersBlock(tr("Equipment"))});
}

void PlaceView::showPlace(const WqLocalConfRoom& place)
{
    beginShowing(place.getId());
    m_department->setFullText(place.getDepartmentName());
    m_description->setText(place.getDescription());
    // No owner is passed for a place, so the list gets an empty id.
    showMembers(place.getDevices(), {});
}
