#pragma once

#include <QDate>
#include <QWidget>

class LunarCalendarWidget;
class QComboBox;

/// A calendar on which a range of days searches the user's conferences. Its bar of options stays hidden. Nothing in the
/// client opens it.
class frmLunarCalendarWidget : public QWidget
{
    Q_OBJECT

public:
    explicit frmLunarCalendarWidget(QWidget* parent = nullptr);

public slots:
    void on_cboxWeekNameFormat_currentIndexChanged(int index);
    // The calendar keeps its look.
    void on_cboxCalendarStyle_currentIndexChanged(int) {}
    void on_cboxSelectType_currentIndexChanged(int) {}
    void on_ckShowLunar_stateChanged(int) {}

signals:
    void sig_selectionChanged(QDate date);

private slots:
    void slot_intervalSelected(const QDate& startDate, const QDate& endDate);

private:
    QWidget* makeOptions();
    void initForm();
    void initConn();

    LunarCalendarWidget* lunarCalendarWidget;
    QComboBox* cboxWeekNameFormat = nullptr;
    QWidget* widgetBottom = nullptr;
};
