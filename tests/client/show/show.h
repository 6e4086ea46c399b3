#pragma once

#include <functional>
#include <QMap>
#include <QWidget>

/// Windows that the program "show" opens by the name GROUP.NAME, each in a process of its own, with the skin and a
/// context in which "u-anna" is signed in.
class Exhibits
{
public:
    /// Gives the window, shown or not. A menu may also stay in its own event loop.
    using Open = std::function<QWidget*()>;

    Exhibits(const QString& group, const std::vector<std::pair<QString, Open>>& windows, void (*prepare)() = nullptr);

    static QMap<QString, Open>& all();
};
