#pragma once

#include "ui/CalendarUI/lunarcalendarlook.h"

#include <QDate>

/// One day of the calendar: its number, whether it is selected or part of a range, and a dot for its conferences.
class LunarCalendarItem : public LunarCalendarLook
{
    Q_OBJECT
    Q_PROPERTY(bool select READ getSelect WRITE setSelect)
    Q_PROPERTY(SelectPos selectPos READ getSelectPos WRITE setSelectPos)
    Q_PROPERTY(QDate date READ getDate WRITE setDate)
    Q_PROPERTY(QString lunar READ getLunar WRITE setLunar)
    Q_PROPERTY(DayType dayType READ getDayType WRITE setDayType)
    Q_PROPERTY(bool _isMarked READ getIsMarked WRITE setIsMarked)

public:
    /// The last two belong to the month that is shown.
    enum DayType { DayType_MonthPre, DayType_MonthNext, DayType_MonthCurrent, DayType_WeekEnd };
    Q_ENUM(DayType)
    /// The place in a range.
    enum SelectPos { SelectPos_start, SelectPos_middle, SelectPos_end, SelectPos_none };
    Q_ENUM(SelectPos)

    explicit LunarCalendarItem(QWidget* parent = nullptr);

    bool getSelect() const { return m_select; }
    SelectPos getSelectPos() const { return m_selectPos; }
    QDate getDate() const { return m_date; }
    QString getLunar() const { return m_lunar; }
    DayType getDayType() const { return m_dayType; }
    bool getIsMarked() const { return m_isMarked; }
    bool isOfShownMonth() const { return m_dayType == DayType_MonthCurrent || m_dayType == DayType_WeekEnd; }

    QSize minimumSizeHint() const override { return {36, 25}; }

    // The steps of painting. The day itself leaves out the last two.
    void drawSelectedBg(QPainter* painter) const;
    void drawMark(QPainter* painter) const;
    void drawBgCurrent(QPainter* painter, const QColor& color) const;
    void drawDay(QPainter* painter) const;
    void drawBg(QPainter* painter) const;
    void drawLunar(QPainter* painter) const;

public slots:
    void setSelect(bool select) { change(m_select, select); }
    void setSelectPos(SelectPos selectPos) { change(m_selectPos, selectPos); }
    void setDate(const QDate& date) { change(m_date, date); }
    void setLunar(const QString& lunar) { change(m_lunar, lunar); }
    void setDayType(DayType dayType) { change(m_dayType, dayType); }
    void setIsMarked(bool isMarked) { change(m_isMarked, isMarked); }
    void setDate(const QDate& date, const QString& lunar, DayType dayType);

signals:
    void clicked(QDate date, LunarCalendarItem::DayType dayType);
    /// From within each painting under the pointer.
    void sig_iAmHovering(const LunarCalendarItem* item);

protected:
    void mousePressEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent*) override { update(); }
    void enterEvent(QEvent*) override { change(m_hover, true); }
    void leaveEvent(QEvent*) override { change(m_hover, false); }
    void paintEvent(QPaintEvent* event) override;

private:
    QColor dayColor() const;
    QColor lunarTextColor() const;

    bool m_select = false;
    SelectPos m_selectPos = SelectPos_none;
    QDate m_date = QDate::currentDate();
    QString m_lunar = "初一";
    DayType m_dayType = DayType_MonthCurrent;
    bool m_isMarked = false;
    bool m_hover = false;
};
