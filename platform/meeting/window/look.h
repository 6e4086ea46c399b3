#pragma once

#include "meetingskin.h"

#include <QIcon>
#include <QPainter>
#include <QString>

/// How the meeting's windows look and which language they speak.
namespace Look {

constexpr int GRID = 8;
constexpr int RADIUS = 5;

const QColor QUIET_TEXT("#5C6470");
const QColor WARNING("#D5372E");

struct Style : MeetingSkin
{
    /// From the program's catalogue, under the context "MeetingWindow".
    QString say(const char* english) const;
    /// What the windows add to the program's style sheet, which shapes their buttons, lists and menus.
    QString sheet() const;
    /// The accent as a light background.
    QColor softAccent() const;
};

/// One of the icons of the resource, crisp at every scale.
void drawIcon(QPainter& painter, const QString& name, const QRectF& place, const QColor& color);
QIcon icon(const QString& name, const QColor& color);

/// "Anna Berg" gives "AB", "陈晨" gives "陈晨", and a long Chinese name its last two characters.
QString initials(const QString& name);

} // namespace Look
