#pragma once

#include "ui/CustomUI/movewidget.h"

class QCalendarWidget;
class QTimeEdit;

/// A modal window for choosing a day, a time of day, or both. Moments are seconds since the epoch. OK and Cancel only
/// emit sig_closeDialog: whoever holds the window closes it, which deletes it. Nothing in the client opens it.
class WqDateTimeWgt : public MoveWidget
{
    Q_OBJECT

public:
    /// What can be edited.
    enum WND_MODE : int { DateOnly = 0, DateAndTime = 1, TimeOnly = 2 };

    explicit WqDateTimeWgt(WND_MODE mode, QWidget* parent = nullptr);

    void setCurDateTime(qlonglong seconds);
    /// What the last OK confirmed; 0 before.
    qlonglong getDatetime() const { return m_datetime; }

signals:
    void sig_selectDateTime(qlonglong seconds);

private slots:
    void on_okBtn_clicked();
    void on_cancelBtn_clicked() { emit sig_closeDialog(); }

private:
    void initWidget(WND_MODE mode);
    QWidget* makeButtons();

    QCalendarWidget* calendarWidget;
    QTimeEdit* timeEdit;
    qlonglong m_datetime = 0;
};
