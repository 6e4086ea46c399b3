#pragma once

#include <QPainter>
#include <QVariant>

/// An entry in a list of conference rooms, by its data: the map of a room, or a text that marks a header, a link or a
/// line between them.
struct ConfRoomRow
{
    enum Kind { Header, Link, Separator, Room, Other };

    explicit ConfRoomRow(const QVariant& data);

    /// Whether it can become the box's choice.
    bool canBeChosen() const { return kind == Other || (kind == Room && available); }
    /// The number and the limit, or the limit alone.
    QString numberLine(bool withNumber) const;
    /// Draws the name, cut to the width, and the VIP mark behind it.
    void paintName(QPainter& painter, const QRect& area) const;

    Kind kind;
    QString name; ///< Says so when the room is taken.
    QString number;
    QString limit;
    bool available = false;
    bool vip = false;
};
