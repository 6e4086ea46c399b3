#pragma once

#include "participanttile.h"

#include <QHash>
#include <QScrollArea>

/// The tiles of everybody, as large as the room allows; what has no room is scrolled to.
class PeopleGrid : public QScrollArea
{
    Q_OBJECT
public:
    explicit PeopleGrid(const Look::Style& style, QWidget* parent = nullptr);

    void show(const std::vector<MeetingSdkUserInfo>& people, std::uint32_t sharing);
    /// The picture of the own camera.
    void setPicture(const QImage& picture);

protected:
    void resizeEvent(QResizeEvent* event) override;

private:
    void arrange();

    const Look::Style& m_style;
    QHash<std::uint32_t, ParticipantTile*> m_tiles;
    QVector<std::uint32_t> m_order;
    std::uint32_t m_self = 0;
};
