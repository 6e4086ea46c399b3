#pragma once

#include "dataDef/wqconference.h"
#include "ui/ScheduleUI/detailview.h"

/// What a conference and a template both tell: passcode, invite mode, places and options.
class PlanView : public DetailView
{
    Q_DECLARE_TR_FUNCTIONS(PageConference)

protected:
    /// The names of the labels begin with the prefix.
    PlanView(const char* name, const char* searchName, const char* listName, const QString& prefix);

    /// A value that is found again by its name.
    ElidedLabel* addValue(const char* name);
    void setValue(const char* name, const QString& text);
    /// A row of a group of options.
    QWidget* option(const QString& caption, const char* name);
    void showOption(const char* name, bool shown);
    QWidget* settingsGroup();
    /// Hidden at first.
    QWidget* liveGroup();
    /// The web console keeps its page in the section.
    void showPlan(const WqConference& plan, const QString& section);
    static QString onOrOff(bool isOn) { return isOn ? tr("Turned on") : tr("Turned off"); }

private:
    /// Stays hidden. Its link holds no address: that has the token, and is made at the click.
    QWidget* layoutOption();

    const QString m_prefix;
    QString m_consolePage; ///< Of what is shown; empty where its layout can't be set.
    QHash<QString, ElidedLabel*> m_values;
};

/// A conference that is planned, running or over.
class ConferenceView : public PlanView
{
    Q_DECLARE_TR_FUNCTIONS(PageConference)

public:
    ConferenceView();

    void showConference(const WqConference& conference);

private:
    void showTimes(const WqConference& conference);
    void showRoomOptions(const WqConference& conference);

    QLabel* const m_number;
    QLabel* const m_time;
    QLabel* const m_crossDays;
    QLabel* const m_recurrenceMark;
    QLabel* const m_date;
    QWidget* m_liveGroup = nullptr;
    QWidget* m_webinarGroup = nullptr;
};

class TemplateView : public PlanView
{
    Q_DECLARE_TR_FUNCTIONS(PageConference)

public:
    TemplateView();

    void showTemplate(const WqConference& confTemplate);
};

/// A place with its devices.
class PlaceView : public DetailView
{
    Q_DECLARE_TR_FUNCTIONS(PageConference)

public:
    PlaceView();

    void showPlace(const WqLocalConfRoom& place);

private:
    ElidedLabel* const m_department;
    QLabel* const m_description;
};
