#pragma once

class QCalendarWidget;

/// Gives the toolkit's calendar the user's names of days and months, a heading as he would write it, and its arrows
/// names for a screen reader.
void shapeCalendar(QCalendarWidget* calendar);
