#include "qhotkey.h"

#include <algorithm>
#include <iterator>
#include <memory>
#include <QCoreApplication>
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
    {Qt::Key_Escape, XK_Escape}, {Qt::Key_Tab, XK_Tab},        {Qt::Key_Backspace, XK_BackSpace},
    {Qt::Key_Return, XK_Return}, {Qt::Key_Enter, XK_KP_Enter}, {Qt::Key_Insert, XK_Insert},
    {Qt::Key_Delete, XK_Delete}, {Qt::Key_Pause, XK_Pause},    {Qt::Key_Print, XK_Print},
    {Qt::Key_Home, XK_Home},     {Qt::Key_End, XK_End},        {Qt::Key_Left, XK_Left},
    {Qt::Key_Up, XK_Up},         {Qt::Key_Right, XK_Right},    {Qt::Key_Down, XK_Down},
    {Qt::Key_PageUp, XK_Prior},  {Qt::Key_PageDown, XK_Next},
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
const quint16 ALL_MODIFIERS = XCB_MOD_MASK_SHIFT | XCB_MOD_MASK_CONTROL | XCB_MOD_MASK_1 | XCB_MOD_MASK_4;

/// Capital and number lock make no difference.
const quint16 LOCKS[] = {0, XCB_MOD_MASK_LOCK, XCB_MOD_MASK_2, XCB_MOD_MASK_LOCK | XCB_MOD_MASK_2};

/// What this process has taken. Two hot keys may have one combination for a moment, while the user exchanges them.
QVector<QPair<quint8, quint16>> taken;

KeySym symbolOf(int key)
{
    if (key <= 0xff) {
        return key; // Latin letters, digits and signs have their own numbers.
    }
    if (key >= Qt::Key_F1 && key <= Qt::Key_F35) {
        return XK_F1 + (key - Qt::Key_F1);
    }
    const auto* found = std::find_if(std::begin(NAMED_KEYS), std::end(NAMED_KEYS),
                                     [&](const KeyName& name) { return name.key == key; });
    return found == std::end(NAMED_KEYS) ? NoSymbol : found->symbol;
}

} // namespace

QHotkey::QHotkey(QObject* parent)
    : QObject(parent)
{
}

QHotkey::~QHotkey()
{
    unregister();
}

bool QHotkey::setShortcut(const QKeySequence& shortcut, bool registerNow)
{
    unregister();
    if (!registerNow || shortcut.count() != 1 || !QX11Info::isPlatformX11()) {
        return false;
    }
    const int combination = shortcut[0];
    const KeySym symbol = symbolOf(combination & ~static_cast<int>(Qt::KeyboardModifierMask));
    m_keyCode = symbol == NoSymbol ? 0 : XKeysymToKeycode(QX11Info::display(), symbol);
    if (m_keyCode == 0) {
        return false;
    }
    m_modifiers = 0;
    for (const ModifierMask& modifier : MODIFIERS) {
        if (combination & modifier.modifier) {
            m_modifiers |= modifier.mask;
        }
    }
    taken.append({m_keyCode, m_modifiers});
    qApp->installNativeEventFilter(this);
    for (const quint16 lock : LOCKS) {
        xcb_connection_t* const connection = QX11Info::connection();
        const auto asked = xcb_grab_key_checked(connection, false, QX11Info::appRootWindow(), m_modifiers | lock,
                                                m_keyCode, XCB_GRAB_MODE_ASYNC, XCB_GRAB_MODE_ASYNC);
        const std::unique_ptr<xcb_generic_error_t, decltype(&free)> error(xcb_request_check(connection, asked), &free);
        if (error) {
            unregister();
            return false;
        }
    }
    return true;
}

void QHotkey::unregister()
{
    if (m_keyCode == 0) {
        return;
    }
    taken.removeOne({m_keyCode, m_modifiers});
    if (!taken.contains({m_keyCode, m_modifiers})) {
        for (const quint16 lock : LOCKS) {
            xcb_ungrab_key(QX11Info::connection(), m_keyCode, QX11Info::appRootWindow(), m_modifiers | lock);
        }
        xcb_flush(QX11Info::connection());
    }
    qApp->removeNativeEventFilter(this);
    m_keyCode = 0;
}

bool QHotkey::nativeEventFilter(const QByteArray& eventType, void* message, long*)
{
    if (eventType != "xcb_generic_event_t") {
        return false;
    }
    const auto* event = static_cast<const xcb_key_press_event_t*>(message);
    const int type = event->response_type & 0x7f;
    if ((type != XCB_KEY_PRESS && type != XCB_KEY_RELEASE) || event->detail != m_keyCode) {
        return false;
    }
    if (type == XCB_KEY_RELEASE) {
        m_releasedAt = event->time;
    } else if ((event->state & ALL_MODIFIERS) == m_modifiers && event->time != m_releasedAt) {
        // A key that is held down is released and pressed again at the same moment.
        emit activated();
    }
    return false;
}
