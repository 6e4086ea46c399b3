#pragma once

#include <QWidget>

class QButtonGroup;
class QComboBox;
class QLineEdit;

/// On which days a series meets: every day, on some weekdays, or once a month.
class RecurrenceRule : public QWidget
{
    Q_OBJECT

public:
    /// The end goes beside the mode.
    explicit RecurrenceRule(QWidget* end, QWidget* parent = nullptr);

    /// A pattern that the fields can't show is kept until the user changes them.
    void setCron(const QString& cron);
    QString cron() const;
    /// By week, without a weekday.
    bool lacksDays() const;
    /// The day of the month, if the rule names one; else 0.
    int dayOfMonth() const;
    /// Shown, and meant, while the user names none.
    void setUsualDay(const QDate& first);

signals:
    void sig_changed();

private:
    enum Mode { ByDay, ByWeek, ByMonth };

    QWidget* makeWeekdays();
    QWidget* makeMonthDay();
    QString shownCron() const;

    QComboBox* const m_mode;
    QButtonGroup* const weekBtnGroup; ///< 0 is Sunday.
    QComboBox* const m_week;          ///< A day of the month, or the first to the last of a weekday.
    QComboBox* const m_weekday;
    QLineEdit* const m_day;
    QString m_givenCron;
    QString m_givenAsShown;
};
