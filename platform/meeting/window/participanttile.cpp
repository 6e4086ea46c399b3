/*
 * Paints one participant as a rounded tile. show() and setPicture() store what they are given and
 * ask for a repaint; nothing is drawn there. paintEvent() then puts the layers on top of each
 * other: background, avatar or picture, outline, role, name. The height of the tile decides
 * whether the avatar and the role have room. Distances mostly derive from Look::GRID, so the
 * tile's parts keep their proportions to one another.
 */
#include "participanttile.h"

#include <QPainterPath>
#include <tuple>

namespace {

constexpr int LABEL = 3 * Look::GRID;
constexpr int ICON = 2 * Look::GRID;
constexpr int LEAST_HEIGHT_WITH_AVATAR = 9 * Look::GRID; // Below that the name would stand on it.

/// Everything that the tile paints.
auto shown(const MeetingSdkUserInfo& person)
{
    // A tuple of references, so comparing two persons copies nothing. A field that painting starts
    // to use has to be added here, or show() would skip the repaint when it alone changes.
    return std::tie(person.userID, person.userName, person.userRole, person.audioStatus, person.videoStatus,
                    person.mySelf, person.h323User, person.talking);
}

} // namespace

ParticipantTile::ParticipantTile(const Look::Style& style, QWidget* parent)
    : QWidget(parent)
    , m_style(style)
{
}

void ParticipantTile::show(const MeetingSdkUserInfo& person, bool isSharing)
{
    if (shown(person) == shown(m_person) && isSharing == m_isSharing) {
        return;
    }
    m_person = person;
    m_isSharing = isSharing;
    setAccessibleName(shownName());
    // Qt guesses from the text whether a tooltip is rich. The paragraph settles that it is, and
    // the escaping then lets angle brackets in a name appear literally.
    setToolTip("<p>" + shownName().toHtmlEscaped() + "</p>"); // plain text, whatever the name says
    update();
}

void ParticipantTile::setPicture(const QImage& picture)
{
    // Having no picture twice in a row changes nothing. A null one after a real one goes on, since
    // the avatar has to come back.
    if (picture.isNull() && m_picture.isNull()) {
        return;
    }
    m_picture = picture;
    update();
}

QString ParticipantTile::shownName() const
{
    // Line breaks and runs of spaces become single spaces, so the name stays on one line.
    const QString name = QString::fromStdString(m_person.userName).simplified();
    return m_person.mySelf ? m_style.say("%1 (you)").arg(name) : name;
}

void ParticipantTile::paintEvent(QPaintEvent*)
{
    QPainter painter(this);
    painter.setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
    // The outline's pen is up to 2 wide and half of it lies outside the path. One pixel of margin
    // keeps that half within the widget.
    const QRectF frame = QRectF(rect()).adjusted(1, 1, -1, -1);
    QPainterPath outline;
    outline.addRoundedRect(frame, Look::RADIUS, Look::RADIUS);
    painter.fillPath(outline, m_style.surface);
    if (m_picture.isNull() && height() >= LEAST_HEIGHT_WITH_AVATAR) {
        paintAvatar(painter);
    } else if (!m_picture.isNull()) {
        // Fills the frame and cuts off what sticks out: 640x480 in a frame of 320x180 becomes
        // 320x240, centred, and loses 30 above and below.
        const QSizeF size = QSizeF(m_picture.size()).scaled(frame.size(), Qt::KeepAspectRatioByExpanding);
        QRectF place(QPointF(), size);
        place.moveCenter(frame.center());
        painter.setClipPath(outline);
        painter.drawImage(place, m_picture);
        // Must end before the outline is drawn, or the outer half of its pen would be cut away.
        painter.setClipping(false);
    }
    painter.setPen(m_person.talking ? QPen(m_style.accent, 2) : QPen(m_style.line, 1));
    painter.setBrush(Qt::NoBrush);
    painter.drawPath(outline);
    paintRole(painter);
    paintName(painter);
}

void ParticipantTile::paintAvatar(QPainter& painter) const
{
    // Two fifths of the shorter side, within 5 to 14 grid steps: a shorter side of 15 steps gives
    // 6, one of 10 would give 4 and is raised to 5.
    const double size = qBound(5.0 * Look::GRID, qMin(width(), height()) * 0.4, 14.0 * Look::GRID);
    QRectF circle(0, 0, size, size);
    // Moved up to leave room for the name: by a whole step in tiles up to 16 steps high, by half a
    // step in higher ones.
    circle.moveCenter(QRectF(rect()).center() - QPointF(0, height() > 16 * Look::GRID ? Look::GRID / 2 : Look::GRID));
    painter.setPen(Qt::NoPen);
    painter.setBrush(m_style.softAccent());
    painter.drawEllipse(circle);
    const QString text = Look::initials(QString::fromStdString(m_person.userName));
    // An h323User gets the icon even when the name has initials.
    if (text.isEmpty() || m_person.h323User) {
        const QRectF icon = circle.adjusted(size / 4, size / 4, -size / 4, -size / 4);
        return Look::drawIcon(painter, m_person.h323User ? "display" : "person", icon, m_style.accent);
    }
    QFont font = painter.font();
    font.setPixelSize(qRound(size * 0.36));
    font.setWeight(QFont::DemiBold);
    // paintRole() and paintName() measure and draw with the painter's font afterwards, so the
    // large one must not stay set.
    painter.save();
    painter.setFont(font);
    painter.setPen(m_style.accent);
    painter.drawText(circle, Qt::AlignCenter, text);
    painter.restore();
}

void ParticipantTile::paintRole(QPainter& painter) const
{
    QString text;
    if (m_person.userRole == MeetingSdkUserRole_Host) {
        text = m_style.say("Host");
    } else if (m_person.userRole == MeetingSdkUserRole_CoHost) {
        text = m_style.say("Co-host");
    }
    if (text.isEmpty() || height() < 12 * Look::GRID) { // in a small tile it would cover the face
        return;
    }
    const int textWidth = painter.fontMetrics().horizontalAdvance(text);
    const QRectF label(Look::GRID, Look::GRID, textWidth + 2 * Look::GRID, LABEL);
    painter.setPen(Qt::NoPen);
    painter.setBrush(m_style.softAccent());
    painter.drawRoundedRect(label, Look::RADIUS, Look::RADIUS);
    painter.setPen(m_style.accent);
    painter.drawText(label, Qt::AlignCenter, text);
}

void ParticipantTile::paintName(QPainter& painter) const
{
    // A strip of the height LABEL, one grid step away from the left, right and bottom edges.
    const QRectF bar = QRectF(rect()).adjusted(Look::GRID, height() - LABEL - Look::GRID, -Look::GRID, -Look::GRID);
    QStringList icons;
    if (m_isSharing) {
        icons << "display";
    }
    if (m_person.isVideoOn()) {
        icons << "camera-video";
    }
    // Without any audio there is no microphone icon at all, not a muted one.
    if (m_person.audioStatus != MeetingSdkAudioStatus_None) {
        icons << (m_person.isAudioMuted() ? "mic-mute" : "mic");
    }

    // The icons get their room first and the name is shortened to what remains.
    const int iconsWidth = icons.size() * (ICON + Look::GRID / 2);
    const QString name = painter.fontMetrics().elidedText(shownName(), Qt::ElideRight,
                                                          qRound(bar.width()) - iconsWidth - 2 * Look::GRID);
    const int nameWidth = painter.fontMetrics().horizontalAdvance(name);
    const QRectF label(bar.left(), bar.top(), nameWidth + iconsWidth + 2 * Look::GRID - (icons.isEmpty() ? 0 : 4),
                       LABEL);
    // Over a picture the text needs a light ground of its own; otherwise the tile's surface is
    // enough.
    if (!m_picture.isNull()) {
        painter.setPen(Qt::NoPen);
        painter.setBrush(QColor(255, 255, 255, 230));
        painter.drawRoundedRect(label, Look::RADIUS, Look::RADIUS);
    }
    double x = label.left() + Look::GRID / 2;
    for (const QString& icon : icons) {
        const QColor color = icon == "mic-mute" ? Look::WARNING : Look::QUIET_TEXT;
        Look::drawIcon(painter, icon, QRectF(x, bar.top() + (LABEL - ICON) / 2.0, ICON, ICON), color);
        // The same step as in iconsWidth; if one changes, the other has to follow, or the name no
        // longer fits its label.
        x += ICON + Look::GRID / 2;
    }
    painter.setPen(m_style.text);
    painter.drawText(QRectF(x + Look::GRID / 2, bar.top(), nameWidth + 1, LABEL), Qt::AlignVCenter, name);
}
