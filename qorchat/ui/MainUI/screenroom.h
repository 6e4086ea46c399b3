#pragma once

#include <QCursor>
#include <QGuiApplication>
#include <QScreen>

/// What windows can fill of the screen with the mouse.
inline QSize screenRoom()
{
    const QScreen* screen = QGuiApplication::screenAt(QCursor::pos());
    return (screen ? screen : QGuiApplication::primaryScreen())->availableSize();
}
