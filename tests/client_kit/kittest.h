/*
 * Sends key and mouse events straight to a widget. sendEvent returns after the widget has handled
 * the event, so a test can check the effect at once, and the event can live on the stack.
 */
#pragma once

#include "../client_state/statetest.h"

#include <QApplication>
#include <QKeyEvent>
#include <QMouseEvent>
#include <QWidget>

inline void press(QWidget* widget, int key, Qt::KeyboardModifiers modifiers = Qt::NoModifier, bool held = false)
{
    QKeyEvent event(QEvent::KeyPress, key, modifiers, {}, held);
    QApplication::sendEvent(widget, &event);
}

inline void mouse(QWidget* widget, QEvent::Type type, const QPoint& at, Qt::MouseButton button = Qt::LeftButton)
{
    /* A move changes no button; `button` then only tells which one is held down. */
    const Qt::MouseButton changed = type == QEvent::MouseMove ? Qt::NoButton : button;
    QMouseEvent event(type, at, widget->mapToGlobal(at), changed, button, Qt::NoModifier);
    QApplication::sendEvent(widget, &event);
}
