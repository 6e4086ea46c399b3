/*
 * Turns key combinations into X11 key grabs on the root window and key presses into activated()
 * signals. A QHotkey translates its sequence to a key code and mask, then asks the one Grabs
 * object to take or give it back, under a mutex shared by all hot keys. Grabs also filters the GUI
 * thread's native events, looks each new press up among the taken combinations and queues the
 * signal to every hot key that matches.
 */
#include "qhotkey.h"

#include <algorithm>
#include <iterator>
#include <memory>
#include <mutex>
#include <QAbstractNativeEventFilter>
#include <QCoreApplication>
#include <QHash>
#include <QX11Info>

// The last ones: they take common words for themselves.
#include <X11/keysym.h>
#include <X11/Xlib.h>
#include <xcb/xcb.h>

namespace {

struct KeyName
{
    int key;
    KeySym symbol;
};

const KeyName NAMED_KEYS[] = {
    {Qt::Key_Escape, XK_Escape},
    {Qt::Key_Tab, XK_Tab},
    {Qt::Key_Backspace, XK_BackSpace},
    {Qt::Key_Return, XK_Return},
    {Qt::Key_Enter, XK_KP_Enter},
    {Qt::Key_Insert, XK_Insert},
    {Qt::Key_Delete, XK_Delete},
    {Qt::Key_Pause, XK_Pause},
    {Qt::Key_Print, XK_Print},
    {Qt::Key_Home, XK_Home},
    {Qt::Key_End, XK_End},
    {Qt::Key_Left, XK_Left},
    {Qt::Key_Up, XK_Up},
    {Qt::Key_Right, XK_Right},
    {Qt::Key_Down, XK_Down},
    {Qt::Key_PageUp, XK_Prior},
    {Qt::Key_PageDown, XK_Next},
    {Qt::Key_Cancel, XK_Cancel},
    {Qt::Key_NumLock, XK_Num_Lock},
};

struct ModifierMask
{
    Qt::KeyboardModifier modifier;
    quint16 mask;
};

const ModifierMask MODIFIERS[] = {{Qt::ShiftModifier, XCB_MOD_MASK_SHIFT},
                                  {Qt::ControlModifier, XCB_MOD_MASK_CONTROL},
                                  {Qt::AltModifier, XCB_MOD_MASK_1},
                                  {Qt::MetaModifier, XCB_MOD_MASK_4}};

/// Capital and number lock make no difference.
const quint16 LOCKS[] = {0, XCB_MOD_MASK_LOCK, XCB_MOD_MASK_2, XCB_MOD_MASK_LOCK | XCB_MOD_MASK_2};
const quint32 ALL_MODIFIERS = 0xff;
// The lock bits are cleared, and so are the mouse button bits above 0xff in an event's state.
// Control with number lock arrives as 4 | 16 = 20 and is compared as 4.
const quint32 TELLING_MODIFIERS = ALL_MODIFIERS & ~(XCB_MOD_MASK_LOCK | XCB_MOD_MASK_2);
const quint32 FIRST_KEY = 8; // 0 would take every key.
// X11 key codes end here, and the grab request has one byte for them.
const quint32 LAST_KEY = 255;

using Shortcut = QHotkey::NativeShortcut;

KeySym symbolOf(int key)
{
    if (key <= 0xff) {
        return key; // Latin letters, digits and signs have their own numbers.
    }
    if (key >= Qt::Key_F1 && key <= Qt::Key_F35) {
        // Both ranges are consecutive: F5 is four after F1 in Qt and in X11.
        return XK_F1 + (key - Qt::Key_F1);
    }
    const auto* found = std::find_if(std::begin(NAMED_KEYS), std::end(NAMED_KEYS),
                                     [&](const KeyName& name) { return name.key == key; });
    return found == std::end(NAMED_KEYS) ? NoSymbol : found->symbol;
}

Shortcut nativeOf(const QKeySequence& sequence)
{
    // An empty shortcut has key 0, which take() refuses, so sequences of several strokes fail
    // there.
    if (sequence.count() != 1 || !QX11Info::isPlatformX11()) {
        return {};
    }
    const KeySym symbol = symbolOf(sequence[0] & ~static_cast<int>(Qt::KeyboardModifierMask));
    // Key code 0 also comes back for a symbol that the keyboard doesn't have.
    Shortcut shortcut(symbol == NoSymbol ? 0 : XKeysymToKeycode(QX11Info::display(), symbol));
    for (const ModifierMask& modifier : MODIFIERS) {
        if (sequence[0] & modifier.modifier) {
            shortcut.modifier |= modifier.mask;
        }
    }
    return shortcut;
}

/// The combinations that this process has taken, and whose they are. Callers hold the mutex.
class Grabs : private QAbstractNativeEventFilter
{
public:
    static Grabs& instance()
    {
        // Never destroyed, so hot keys that end late still find the mutex and the table.
        static auto* grabs = new Grabs;
        return *grabs;
    }

    bool take(QHotkey* hotkey, Shortcut shortcut)
    {
        if (shortcut.key < FIRST_KEY || shortcut.key > LAST_KEY || shortcut.modifier > ALL_MODIFIERS ||
            !QX11Info::isPlatformX11()) {
            return false;
        }
        // Stored as the event filter will compare it; with a lock bit left in, no press would
        // match.
        shortcut.modifier &= TELLING_MODIFIERS;
        // Entered before the grabs, so that giveBack() can undo them if one fails halfway.
        m_taken.insert(hotkey, shortcut);
        // The filter belongs to the GUI thread. From another thread this call is only queued, and
        // nobody waits for it.
        QMetaObject::invokeMethod(qApp, [this] { qApp->installNativeEventFilter(this); });
        // X11 matches modifiers exactly, so each state of the locks needs its own grab: Control
        // takes 4, 6, 20 and 22.
        for (const quint16 lock : LOCKS) {
            xcb_connection_t* const connection = QX11Info::connection();
            const auto asked =
                xcb_grab_key_checked(connection, false, QX11Info::appRootWindow(), shortcut.modifier | lock,
                                     shortcut.key, XCB_GRAB_MODE_ASYNC, XCB_GRAB_MODE_ASYNC);
            // Waits for the X server's answer, so that a combination held by another program shows
            // up here as an error.
            const std::unique_ptr<xcb_generic_error_t, decltype(&free)> error(xcb_request_check(connection, asked),
                                                                              &free);
            if (error) {
                giveBack(hotkey);
                return false;
            }
        }
        return true;
    }

    void giveBack(QHotkey* hotkey)
    {
        const Shortcut shortcut = m_taken.take(hotkey);
        // Key 0 means that this hot key had nothing. If another one of this process still has the
        // combination, the grabs must stay for it.
        if (shortcut.key == 0 || m_taken.key(shortcut)) {
            return;
        }
        for (const quint16 lock : LOCKS) {
            xcb_ungrab_key(QX11Info::connection(), shortcut.key, QX11Info::appRootWindow(), shortcut.modifier | lock);
        }
        // Nothing here waits for a reply, so without the flush the requests could linger in the
        // buffer.
        xcb_flush(QX11Info::connection());
    }

    std::mutex mutex;

private:
    bool nativeEventFilter(const QByteArray& eventType, void* message, long*) override
    {
        if (eventType != "xcb_generic_event_t") {
            return false;
        }
        const auto* event = static_cast<const xcb_key_press_event_t*>(message);
        // The top bit only marks events that another client sent.
        const int type = event->response_type & 0x7f;
        if (type == XCB_KEY_RELEASE) {
            m_released = {event->detail, event->time};
        } else if (type == XCB_KEY_PRESS && m_released != std::pair(event->detail, event->time)) {
            // A key that is held down is released and pressed again at the same moment.
            const std::lock_guard<std::mutex> lock(mutex);
            for (QHotkey* hotkey : m_taken.keys({event->detail, event->state & TELLING_MODIFIERS})) {
                // Queued, so that slots run on the hot key's thread and after the mutex is free; a
                // slot that calls setRegistered() directly from here would deadlock.
                QMetaObject::invokeMethod(hotkey, &QHotkey::activated, Qt::QueuedConnection);
            }
        }
        return false;
    }

    QHash<QHotkey*, Shortcut> m_taken;
    std::pair<xcb_keycode_t, xcb_timestamp_t> m_released; ///< The GUI thread's own.
};

} // namespace

QHotkey::QHotkey(QObject* parent)
    : QObject(parent)
{
}

QHotkey::QHotkey(Qt::Key keyCode, Qt::KeyboardModifiers modifiers, bool registerNow, QObject* parent)
    : QObject(parent)
{
    setShortcut(QKeySequence(int(keyCode) | int(modifiers)), registerNow);
}

QHotkey::~QHotkey()
{
    // Otherwise the table would keep a pointer to a dead object.
    setRegistered(false);
}

bool QHotkey::setShortcut(const QKeySequence& shortcut, bool registerNow)
{
    return setNativeShortcut(nativeOf(shortcut), registerNow);
}

bool QHotkey::setNativeShortcut(NativeShortcut shortcut, bool registerNow)
{
    Grabs& grabs = Grabs::instance();
    const std::lock_guard<std::mutex> lock(grabs.mutex);
    grabs.giveBack(this);
    // Kept even if it isn't taken now, so setRegistered(true) can try it later. The former
    // combination is already gone by then and doesn't return on failure.
    m_shortcut = shortcut;
    return registerNow && grabs.take(this, m_shortcut);
}

bool QHotkey::setRegistered(bool registered)
{
    Grabs& grabs = Grabs::instance();
    const std::lock_guard<std::mutex> lock(grabs.mutex);
    if (registered) {
        return grabs.take(this, m_shortcut);
    }
    grabs.giveBack(this);
    return true;
}
