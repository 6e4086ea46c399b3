/*
 * Keeps a tile for each participant and arranges them in centred rows. show() matches people to
 * existing tiles by user ID and lays out again only when the people or their order changed; a
 * resize does so, too. Camera pictures go straight to the own tile.
 */
#include "peoplegrid.h"

#include <cmath>

namespace {

constexpr int GAP = Look::GRID;
constexpr int LEAST_WIDTH = 22 * Look::GRID;
constexpr double SHAPE = 0.625; // height by width

} // namespace

PeopleGrid::PeopleGrid(const Look::Style& style, QWidget* parent)
    : QScrollArea(parent)
    , m_style(style)
{
    // The scroll area owns this widget and doesn't resize it, so arrange() has to.
    setWidget(new QWidget);
    setFrameShape(QFrame::NoFrame);
    setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    setFocusPolicy(Qt::NoFocus);
}

void PeopleGrid::show(const std::vector<MeetingSdkUserInfo>& people, std::uint32_t sharing)
{
    // Tiles still needed are taken out of here again; what is left belongs to people who have gone
    // and is deleted.
    QHash<std::uint32_t, ParticipantTile*> gone;
    gone.swap(m_tiles);
    QVector<std::uint32_t> order;
    m_self = 0;
    for (const MeetingSdkUserInfo& person : people) {
        ParticipantTile* tile = gone.take(person.userID);
        if (!tile) {
            tile = new ParticipantTile(m_style, widget());
            // A child added to a visible parent stays hidden until told otherwise, and show()
            // means something else in this class.
            tile->setVisible(true);
        }
        tile->show(person, person.userID == sharing);
        m_tiles[person.userID] = tile;
        order << person.userID;
        if (person.mySelf) {
            m_self = person.userID;
        }
    }
    qDeleteAll(gone);
    if (order == m_order) {
        return;
    }
    m_order = order;
    arrange();
}

void PeopleGrid::setPicture(const QImage& picture)
{
    // Null while the own user isn't among the people.
    if (ParticipantTile* own = m_tiles.value(m_self)) {
        own->setPicture(picture);
    }
}

void PeopleGrid::resizeEvent(QResizeEvent* event)
{
    QScrollArea::resizeEvent(event);
    arrange();
}

void PeopleGrid::arrange()
{
    const int count = m_order.size();
    if (count == 0) {
        return;
    }
    const QSize room = viewport()->size();
    // The widest tile that fits with so many columns. Leaving gaps aside, 4 people in 1000x600 get
    // 240 with one column, 480 with two, 333 with three and 250 with four, so two win.
    const auto tileWidth = [&](int columns) {
        const int rows = (count + columns - 1) / columns;
        const double byWidth = (room.width() - (columns - 1) * GAP) / double(columns);
        const double byHeight = (room.height() - (rows - 1) * GAP) / double(rows) / SHAPE;
        return std::floor(qMin(byWidth, byHeight));
    };
    int columns = 1;
    for (int more = 2; more <= count; ++more) {
        if (tileWidth(more) > tileWidth(columns)) {
            columns = more;
        }
    }
    double width = tileWidth(columns);
    if (width < LEAST_WIDTH) {
        // The height no longer counts here, so the rows may outgrow the viewport and scroll. One
        // gap is added because n columns have n - 1 gaps.
        columns = qMax(1, (room.width() + GAP) / (LEAST_WIDTH + GAP));
        width = (room.width() - (columns - 1) * GAP) / columns;
    }
    const int height = qRound(width * SHAPE);
    const int rows = (count + columns - 1) / columns;
    const int total = rows * (height + GAP) - GAP;
    widget()->resize(room.width(), qMax(total, room.height()));
    int y = qMax(0, (room.height() - total) / 2);
    for (int first = 0; first < count; first += columns, y += height + GAP) {
        const int inRow = qMin(columns, count - first);
        // Centres each row by its own number of tiles, so a last row that isn't full stands in the
        // middle.
        int x = (room.width() - inRow * (qRound(width) + GAP) + GAP) / 2;
        for (int i = first; i < first + inRow; ++i, x += qRound(width) + GAP) {
            m_tiles[m_order[i]]->setGeometry(x, y, qRound(width), height);
        }
    }
}
