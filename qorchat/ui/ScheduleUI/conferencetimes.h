#pragma once

#include "dataDef/wqconference.h"

#include <QDateTime>
#include <QTimeZone>
#include <QWidget>

class QCheckBox;
class QComboBox;
class QDateEdit;
class RecurrenceRule;
class WqTimeEdit;

/// The scheduling form's start, length, time zone and repetition. What the user leaves as it was given is written back
/// as it was given, also where the fields can't show it exactly.
class ConferenceTimes : public QWidget
{
    Q_OBJECT

public:
    enum Subject { NewConference, OneConference, WholeSeries };

    static QDateTime nextFullHour(const QDateTime& now);

    explicit ConferenceTimes(Subject subject, QWidget* parent = nullptr);

    void fill(const WqConference& conference);
    void startNow();
    void write(WqConference& conference) const;

    /// Ends what is being typed. Why it can't be sent, or empty.
    QString complaint();
    /// What the user should know all the same, or empty.
    QString notice() const;

    QCheckBox* startNowBox() const { return m_now; }
    bool isSeries() const;
    // In milliseconds.
    qint64 start() const;
    qint64 duration() const;

signals:
    /// The times at which a room is needed.
    void sig_changed();

private slots:
    void slot_durationHourChanged();
    void slot_timeZoneSelected();
    void slot_startConfNow(bool now);
    void slot_nowCbxClicked(bool now);
    void slot_repeatToggled(bool repeats);

private:
    void fillLists();
    void listZones();
    void initConnections();
    void showStart(const QDateTime& moment);
    /// The moment at which the zone shows what stands in the fields.
    qint64 startIn(const QTimeZone& zone) const;
    void showDuration(qint64 length);
    qint64 shownDuration() const;
    QTimeZone zone() const;
    void selectOwnZone();
    void updateEnabled();
    bool takeTyped();
    bool hasPassed() const;
    bool hasDay() const;

    const Subject m_subject;
    QCheckBox* const m_now;
    QDateEdit* const m_date;
    WqTimeEdit* const m_time;
    QComboBox* const m_hours;
    QComboBox* const m_minutes;
    QComboBox* const m_zone;
    QCheckBox* const m_repeats;
    QDateEdit* const m_endDate;
    RecurrenceRule* const m_rule;

    QDateTime startTime; ///< The proposed or given start.
    QDateTime m_startBeforeNow;
    QTimeZone m_zoneBefore;
    QDate m_givenFirstDay; ///< Of a series that is edited.
    qint64 m_givenDuration = 0;
    qint64 m_givenDurationAsShown = -1;
};
