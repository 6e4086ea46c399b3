#pragma once

#include "support/session.h"
#include "support/waiting.h"
#include "ui/CustomUI/wqmsgtip.h"

#include <QApplication>
#include <QKeyEvent>
#include <QLabel>
#include <QMouseEvent>
#include <QTimer>
#include <QWidget>

inline void press(QWidget* widget, int key, Qt::KeyboardModifiers modifiers = Qt::NoModifier, bool held = false)
{
    QKeyEvent event(QEvent::KeyPress, key, modifiers, {}, held);
    QApplication::sendEvent(widget, &event);
}

inline void mouse(QWidget* widget, QEvent::Type type, const QPoint& at, Qt::MouseButton button = Qt::LeftButton)
{
    const Qt::MouseButton changed = type == QEvent::MouseMove ? Qt::NoButton : button;
    QMouseEvent event(type, at, widget->mapToGlobal(at), changed, button, Qt::NoModifier);
    QApplication::sendEvent(widget, &event);
}

/// The first widget of this class that is in sight, in any window; with a name, the first of that name. Null without
/// one.
template<class Widget = QWidget>
Widget* shown(const QString& name = {})
{
    for (QWidget* widget : QApplication::allWidgets()) {
        auto* found = dynamic_cast<Widget*>(widget);
        if (found && found->isVisible() && (name.isEmpty() || found->objectName() == name)) {
            return found;
        }
    }
    return nullptr;
}

/// The tip in sight; empty when there is none.
inline QString toast()
{
    auto* tip = WqMsgTip::instance();
    return tip->isVisible() ? tip->findChild<QLabel*>("MsgTipLbl")->text() : QString();
}

/// Makes room for the next one.
inline void endToast()
{
    QMetaObject::invokeMethod(WqMsgTip::instance(), "slot_onTimeOut");
}

/// From now on each tip stays until a test has read it, however long that takes.
inline void keepToasts()
{
    WqMsgTip::instance()->findChild<QTimer*>()->setInterval(std::chrono::hours(1));
}

/// Whether one of the tips says this. Those before it are skipped.
inline bool tells(const QString& text)
{
    return waitFor([&] {
        if (!toast().isEmpty() && !toast().contains(text)) {
            endToast();
        }
        return toast().contains(text);
    });
}
