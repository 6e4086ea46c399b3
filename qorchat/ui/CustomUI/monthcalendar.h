#pragma once

class QCalendarWidget;

/// Gives the toolkit's calendar the user's names of days and months, and its arrows names for a screen reader.
void shapeCalendar(QCalendarWidget* calendar);
