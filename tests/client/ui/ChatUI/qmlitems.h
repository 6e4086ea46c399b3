/*
 * Finds visible QML items by object name in a message view, clicks them, and turns warnings of QML
 * into test failures. A search starts at the root item of the view's quick widget and doesn't
 * enter hidden items. Positions are centres in scene coordinates, which serve as the widget's own
 * when a click is sent.
 */
#pragma once

#include "support/waiting.h"
#include "support/widgets.h"
#include "ui/ChatUI/messageview.h"
#include "ui/CustomUI/wqquickwgt.h"

#include <QQuickItem>

/// Fails the test at each warning of QML. A signed-in client's own log must be in place before.
class NoQmlWarnings
{
public:
    // One at a time: a second would take check() itself for the previous handler, and the first
    // message would then call it without end.
    NoQmlWarnings() { previous = qInstallMessageHandler(check); }
    ~NoQmlWarnings() { qInstallMessageHandler(previous); }

private:
    static void check(QtMsgType type, const QMessageLogContext& context, const QString& text)
    {
        if (type == QtWarningMsg && (text.contains(".qml") || text.contains("QML") || text.contains("QQml"))) {
            ADD_FAILURE() << text.toStdString();
        }
        if (previous) {
            previous(type, context, text);
        }
    }

    static inline QtMessageHandler previous = nullptr;
};

/// The item and all that is visible in it.
inline QList<QQuickItem*> itemsIn(QQuickItem* item)
{
    // Also ends the search for a null item, so callers may pass a missing root or a missing
    // parent.
    if (!item || !item->isVisible()) {
        return {};
    }
    QList<QQuickItem*> items{item};
    for (QQuickItem* child : item->childItems()) {
        items += itemsIn(child);
    }
    return items;
}

/// The visible item of this name, or the one named "part" in it. Null without one.
inline QQuickItem* itemIn(const MessageView& view, const QString& name, const QString& part = {})
{
    // Parents come before their children, and the first match wins.
    const auto find = [](QQuickItem* within, const QString& wanted) -> QQuickItem* {
        for (QQuickItem* item : itemsIn(within)) {
            if (item->objectName() == wanted) {
                return item;
            }
        }
        return nullptr;
    };
    QQuickItem* item = find(view.quickWidget()->rootObject(), name);
    return part.isEmpty() ? item : find(item, part);
}

inline QPoint centreOf(const QQuickItem* item)
{
    return item->mapToScene({item->width() / 2, item->height() / 2}).toPoint();
}

// Only the centre counts. A long bubble whose edge is in sight may still be out of view here.
inline bool isInView(const MessageView& view, const QString& name)
{
    const QQuickItem* item = itemIn(view, name);
    return item && view.rect().contains(centreOf(item));
}

inline void click(const MessageView& view, const QString& name, const QString& part = {})
{
    const QQuickItem* item = itemIn(view, name, part);
    ASSERT_TRUE(item) << name.toStdString();
    const QPoint at = centreOf(item);
    mouse(view.quickWidget(), QEvent::MouseButtonPress, at);
    // The left button causes the event, but none is held any more, hence NoButton for the state.
    QMouseEvent release(QEvent::MouseButtonRelease, at, Qt::LeftButton, Qt::NoButton, Qt::NoModifier);
    QApplication::sendEvent(view.quickWidget(), &release);
}
