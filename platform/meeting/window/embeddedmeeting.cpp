/*
 * Puts a running meeting into those native windows named by the SDK's state that belong to widgets
 * of this process. refresh() reads the state and the people once, then places the tiles, the
 * sharing labels, the user's own devices and the notices, and fit() does the sizes last. The
 * notices come after the labels because they leave out what a label already says. Resizing,
 * showing or hiding a container leads back here through the event filter, while camera pictures go
 * straight to the user's own tiles. Whatever is put into a container is held by QPointer, as the
 * container may delete it first.
 */
#include "embeddedmeeting.h"

#include "bringforward.h"
#include "showing.h"

#include <algorithm>
#include <QEvent>

using namespace Showing;

namespace {

// QWidget::find() knows the widgets of this process alone, so a handle from elsewhere gives null
// and its container is passed over.
QWidget* find(void* window)
{
    return QWidget::find(reinterpret_cast<WId>(window));
}

/// Who spoke last; before that somebody else, or the local user when he is alone.
const MeetingSdkUserInfo* personIn(const MeetingSdkTile& tile, std::uint32_t speaker,
                                   const std::vector<MeetingSdkUserInfo>& people)
{
    // A tile names either a person or the active speaker. With speaker 7 the latter looks up user
    // 7. With speaker 0 it takes the first person who isn't the local user, or the local user when
    // the list holds nobody else.
    const bool isForSpeaker = tile.userID == MeetingSdkTile::ACTIVE_SPEAKER;
    const auto found = std::find_if(people.begin(), people.end(), [&](const MeetingSdkUserInfo& person) {
        if (isForSpeaker && speaker == 0) {
            return !person.isMySelf() || people.size() == 1;
        }
        return person.userID == (isForSpeaker ? speaker : tile.userID);
    });
    // The pointer leads into the caller's list and is good only as long as that stays unchanged.
    return found == people.end() ? nullptr : &*found;
}

/// Takes one that is in the container already; null when there is none.
template<class Widget>
Widget* reuse(QList<QPointer<Widget>>& spare, const QWidget* container)
{
    // Taking the widget out of the list keeps it from being used twice in one round, and what is
    // left at the end is what discard() deletes. Entries whose widget went with its container are
    // empty and skipped.
    for (int i = 0; i < spare.size(); ++i) {
        if (spare[i] && spare[i]->parentWidget() == container) {
            return spare.takeAt(i);
        }
    }
    return nullptr;
}

// Needs no check for widgets that are gone already: their pointers are null, and deleting null
// does nothing.
template<class Widget>
void discard(const QList<QPointer<Widget>>& widgets)
{
    for (const auto& widget : widgets) {
        delete widget.data();
    }
}

} // namespace

EmbeddedMeeting::EmbeddedMeeting(MeetingSdk& sdk, const Look::Style& style, Media& media)
    : m_sdk(sdk)
    , m_style(style)
    , m_media(sdk, style, media)
{
    // The local user may have several tiles, for instance his own and the active speaker's, and
    // each gets the picture.
    connect(&m_media.camera, &Camera::pictureChanged, this, [this](const QImage& picture) {
        for (const auto& tile : qAsConst(m_ownTiles)) {
            if (tile) {
                tile->setPicture(picture);
            }
        }
    });
    // The notices are handed the trouble only in refresh(), so its end takes a new round to be
    // seen.
    connect(&m_media, &OwnMedia::troubleEnded, this, &EmbeddedMeeting::refresh);
    refresh();
}

EmbeddedMeeting::~EmbeddedMeeting()
{
    // These are children of the program's widgets and not of this object, so Qt wouldn't delete
    // them along with it.
    discard(m_tiles);
    discard(m_shares);
    delete m_notices.data();
}

bool EmbeddedMeeting::hasRoom(const MeetingSdkWindowState& state)
{
    // Containers for sharing don't count. The lookup goes past widgetOf(), so asking leaves no
    // event filter behind.
    return std::any_of(state.videoContainers.begin(), state.videoContainers.end(),
                       [](const auto& entry) { return find(entry.second.window); });
}

QWidget* EmbeddedMeeting::widgetOf(void* window)
{
    // The entry keeps the widget under the handle it was first found by, even if its native window
    // is replaced later. Once the widget is destroyed the pointer is null, and the next call looks
    // the handle up again.
    QPointer<QWidget>& widget = m_containers[window];
    if (!widget && (widget = find(window))) {
        widget->installEventFilter(this);
    }
    return widget;
}

void EmbeddedMeeting::refresh()
{
    const MeetingSdkWindowState state = m_sdk.getWindowService()->state();
    const People people = everybody(m_sdk);
    showTiles(state, people);
    showSharing(state, people);
    // When the local user isn't in the list, follow() gets nullopt instead of a person.
    const auto self = std::find_if(people.begin(), people.end(), [](const auto& person) { return person.isMySelf(); });
    m_media.follow(self == people.end() ? std::nullopt : std::optional(*self));
    showNotices(state, people);
    fit();
}

void EmbeddedMeeting::showTiles(const MeetingSdkWindowState& state, const People& people)
{
    // All tiles start as spare and are taken back one by one. The list of own tiles is built anew
    // because a tile that is used again may now stand for somebody else.
    auto spare = std::exchange(m_tiles, {});
    m_ownTiles.clear();
    for (const auto& [index, container] : state.videoContainers) {
        // A hidden container counts as none, so its tiles stay in the spare list and are deleted
        // below.
        QWidget* widget = container.isVisible ? widgetOf(container.window) : nullptr;
        for (const MeetingSdkTile& wanted : container.tiles) {
            const MeetingSdkUserInfo* person = personIn(wanted, state.speaker, people);
            if (!widget || !person) {
                continue;
            }
            ParticipantTile* tile = reuse(spare, widget);
            if (!tile) {
                tile = new ParticipantTile(m_style, widget);
                tile->setAttribute(Qt::WA_TransparentForMouseEvents);
                tile->lower(); // what the program has put there lies over it
                tile->setVisible(true);
            }
            // The frame is divided by the widget's pixel ratio to get Qt's units: at a ratio of 2,
            // x 200 and width 640 become 100 and 320.
            const qreal ratio = widget->devicePixelRatioF();
            const MeetingSdkRect& frame = wanted.frame;
            const QRectF place(frame.x / ratio, frame.y / ratio, frame.width / ratio, frame.height / ratio);
            const QRectF anyScreen(-1e4, -1e4, 2e4, 2e4); // a layout from the service may reach beyond all numbers
            tile->setGeometry(place.intersected(anyScreen).toRect());
            tile->show(*person, person->userID == state.sharingUser);
            m_tiles << tile;
            if (person->isMySelf()) {
                m_ownTiles << tile;
            } else {
                // A tile that is used again may still hold the local user's camera picture.
                tile->setPicture({});
            }
        }
    }
    discard(spare);
}

void EmbeddedMeeting::showSharing(const MeetingSdkWindowState& state, const People& people)
{
    auto spare = std::exchange(m_shares, {});
    // An empty text means there is nothing to say: no label is taken back then, and discard()
    // removes them all.
    const QString text = sharingText(m_style, state, people);
    for (const auto& [index, container] : state.shareContainers) {
        QWidget* widget = widgetOf(container.window);
        if (!widget || text.isEmpty()) {
            continue;
        }
        QLabel* label = reuse(spare, widget);
        if (!label) {
            label = plainLabel("heading");
            label->setParent(widget);
            label->setStyleSheet(m_style.sheet() +
                                 QString("QLabel { background: %1; }").arg(m_style.background.name()));
            label->setAlignment(Qt::AlignCenter);
            label->setWordWrap(true);
            label->setAttribute(Qt::WA_TransparentForMouseEvents);
            label->lower();
            label->show();
        }
        label->setText(text);
        m_shares << label;
    }
    discard(spare);
}

/// In a container that is in sight, the video's first: nobody can be let in otherwise.
void EmbeddedMeeting::showNotices(MeetingSdkWindowState state, const People& people)
{
    QWidget* place = nullptr;
    for (const auto* containers : {&state.videoContainers, &state.shareContainers}) {
        for (const auto& [index, container] : *containers) {
            // widgetOf() is called for each container, even after a place is found, since it also
            // installs the event filter. A hidden container can thus report when it is shown.
            if (QWidget* widget = widgetOf(container.window); !place && widget && widget->isVisible()) {
                place = widget;
            }
        }
    }
    if (!place) {
        return;
    }
    if (!m_notices) {
        m_notices = new MeetingNotices(m_sdk, m_style, place);
        m_notices->setStyleSheet(m_style.sheet());
    } else if (m_notices->parentWidget() != place) {
        // Qt hides a widget when its parent changes; setVisible() below brings it back if needed.
        m_notices->setParent(place);
    }
    if (!m_shares.isEmpty()) {
        // The state came by value, so this changes nothing for the caller.
        state.sharingUser = 0; // is said there
    }
    m_notices->setVisible(m_notices->refresh(state, people, m_media.trouble()));
    m_notices->raise();
}

void EmbeddedMeeting::fit()
{
    for (const auto& label : qAsConst(m_shares)) {
        if (label) {
            label->setGeometry(label->parentWidget()->rect());
            // A label 800 wide keeps 200 free on each side and 400 for its text.
            const int side = label->width() / 4; // the videos may float there
            label->setContentsMargins(side, 0, side, 0);
        }
    }
    if (m_notices) {
        // With a GRID of 8, a container 400 wide leaves room for 384. Notices 300 wide then start
        // at 8 + (384 - 300) / 2 = 50, which centres them; wider ones are cut to 384.
        const QSize room = m_notices->parentWidget()->size() - QSize(2 * Look::GRID, 0);
        const QSize size = m_notices->sizeHint().boundedTo(room);
        m_notices->setGeometry({QPoint(Look::GRID + (room.width() - size.width()) / 2, Look::GRID), size});
    }
}

bool EmbeddedMeeting::eventFilter(QObject*, QEvent* event)
{
    if (event->type() == QEvent::Resize) {
        fit();
    } else if (event->type() == QEvent::Show || event->type() == QEvent::Hide) {
        // Queued, because refresh() creates and deletes children of the very widget that is still
        // handling this event.
        QMetaObject::invokeMethod(this, &EmbeddedMeeting::refresh, Qt::QueuedConnection);
    }
    return false;
}

QWidget* EmbeddedMeeting::window()
{
    // The first video container that is a widget here decides, whether it is visible or not.
    for (const auto& [index, container] : m_sdk.getWindowService()->state().videoContainers) {
        if (const QWidget* widget = widgetOf(container.window)) {
            return widget->window();
        }
    }
    return nullptr;
}

MeetingSdkError EmbeddedMeeting::raise(bool takesKeys)
{
    QWidget* const shown = window();
    if (!shown) {
        return MeetingSdkError_NoWindow;
    }
    bringForward(shown, takesKeys);
    return MeetingSdkError_Success;
}
