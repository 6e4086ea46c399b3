// A plug-in that Qt loads into a client under test (QT_QPA_GENERIC_PLUGINS), and that tells what its windows show. It
// listens in the folder QOR_INSPECTOR, under the application's name: a visit is another one. A question is one line:
// empty, or the number of a thing to bring into sight. The answer is one line: the JSON list of all things in sight,
// those of the window in front first.

#include <QAbstractItemView>
#include <QApplication>
#include <QCheckBox>
#include <QGenericPlugin>
#include <QGraphicsItem>
#include <QGraphicsView>
#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <QLocalServer>
#include <QLocalSocket>
#include <QMenu>
#include <QQuickItem>
#include <QQuickWidget>
#include <QRadioButton>
#include <QTextDocument>
#include <QTextDocumentFragment>
#include <QTimer>
#include <QToolTip>
#include <QTreeView>
#include <QWindow>
#include <QX11Info>
#include <xcb/xcb.h>

namespace {

/// Whether the dialog belongs to the window, and so blocks it.
bool blocks(const QWidget* dialog, const QWindow* window)
{
    const QWindow* owner =
        dialog->isModal() && dialog->isVisible() ? dialog->windowHandle()->transientParent() : nullptr;
    while (owner && owner != window) {
        owner = owner->transientParent();
    }
    return owner;
}

/// Whether it stays in front of the window at this place.
bool covers(const QWidget* other, const QWidget* window, const QPoint& place)
{
    const auto staysOnTop = [](const QWidget* one) { return one->windowFlags().testFlag(Qt::WindowStaysOnTopHint); };
    return other->isVisible() && staysOnTop(other) && !staysOnTop(window) && other->geometry().contains(place) &&
           !other->windowFlags().testFlag(Qt::WindowTransparentForInput);
}

/// Behind another window, where a click does nothing.
bool isOutOfReach(const QWidget* widget, const QPoint& place)
{
    const QWidget* window = widget->window();
    const QWidgetList others = QApplication::topLevelWidgets();
    return window->windowType() != Qt::Popup && std::any_of(others.begin(), others.end(), [&](const QWidget* other) {
               return blocks(other, window->windowHandle()) || covers(other, window, widget->mapToGlobal(place));
           });
}

template<class Reply>
using Answer = std::unique_ptr<Reply, decltype(&free)>;

/// Where a window's place lies on the screen, in the screen's pixels, and what is in front there.
Answer<xcb_translate_coordinates_reply_t> onScreen(xcb_window_t window, const QPoint& place)
{
    xcb_connection_t* const display = QX11Info::connection();
    const auto asked =
        xcb_translate_coordinates(display, window, QX11Info::appRootWindow(), qint16(place.x()), qint16(place.y()));
    return {xcb_translate_coordinates_reply(display, asked, nullptr), &free};
}

/// The display is asked, since Qt can miss where the window manager has put a window that it shows again.
QPoint cornerOf(const QWidget* window)
{
    const auto place = onScreen(window->effectiveWinId(), {});
    return place ? QPoint(place->dst_x, place->dst_y) : QPoint();
}

struct Thing
{
    QJsonObject description;
    /// Scrolls to it.
    std::function<void()> reveal;
    QWidget* widget;
};

QString plain(const QString& text)
{
    return Qt::mightBeRichText(text) ? QTextDocumentFragment::fromHtml(text).toPlainText() : text;
}

/// What it says; where it says nothing, what it would tell a screen reader or the mouse.
QString textOf(const QObject* object)
{
    for (const char* name : {"plainText", "text", "currentText", "accessibleName", "toolTip", "placeholderText"}) {
        if (const QString text = object->property(name).toString(); !text.isEmpty()) {
            return plain(text);
        }
    }
    const auto* widget = qobject_cast<const QWidget*>(object);
    return widget && widget->isWindow() ? widget->windowTitle() : QString();
}

class Survey
{
public:
    Survey()
    {
        QWidgetList windows = QApplication::topLevelWidgets();
        const QWidgetList front{QApplication::activePopupWidget(), QApplication::activeModalWidget(),
                                QApplication::activeWindow()};
        const auto rank = [&](QWidget* window) { return unsigned(front.indexOf(window)); };
        std::sort(windows.begin(), windows.end(),
                  [&](QWidget* a, QWidget* b) { return std::pair(rank(a), a) < std::pair(rank(b), b); });
        for (QWidget* window : windows) {
            // One that isn't on the screen yet takes neither clicks nor keys.
            if (window->isVisible() && window->windowHandle() && window->windowHandle()->isExposed()) {
                m_corner = cornerOf(window);
                addWidget(window);
            }
        }
    }

    std::vector<Thing> things;

private:
    QJsonObject& add(
        QWidget* widget, const QString& kind, const QString& name, const QString& text, const QRect& area,
        const std::function<void()>& reveal = [] {})
    {
        const QPoint centre = m_corner + widget->mapTo(widget->window(), area.center()) * widget->devicePixelRatioF();
        things.push_back({{{"kind", kind},
                           {"name", name},
                           {"text", text},
                           {"x", centre.x()},
                           {"y", centre.y()},
                           {"width", area.width()},
                           {"height", area.height()},
                           {"scale", widget->devicePixelRatioF()},
                           {"enabled", widget->isEnabled() && !isOutOfReach(widget, area.center())}},
                          reveal,
                          widget});
        return things.back().description;
    }

    void addWidget(QWidget* widget)
    {
        if (!widget->isVisible()) {
            return;
        }
        QRect area = widget->rect();
        if (qobject_cast<QCheckBox*>(widget) || qobject_cast<QRadioButton*>(widget)) {
            area.setWidth(std::min(area.width(), widget->sizeHint().width())); // The rest takes no click.
        }
        add(widget, widget->metaObject()->className(), widget->objectName(), textOf(widget), area)["checked"] =
            widget->property("checked").toBool();
        addContents(widget);
        for (QWidget* child : widget->findChildren<QWidget*>(QString(), Qt::FindDirectChildrenOnly)) {
            if (!child->isWindow()) {
                addWidget(child);
            }
        }
    }

    void addContents(QWidget* widget)
    {
        if (auto* menu = qobject_cast<QMenu*>(widget)) {
            for (QAction* action : menu->actions()) {
                if (action->isVisible() && !action->isSeparator()) {
                    auto& entry =
                        add(menu, "entry", action->objectName(), action->text(), menu->actionGeometry(action));
                    entry["enabled"] = action->isEnabled();
                    entry["checked"] = action->isChecked();
                }
            }
        } else if (auto* tabs = qobject_cast<QTabBar*>(widget)) {
            for (int tab = 0; tab < tabs->count(); ++tab) {
                if (tabs->isTabVisible(tab)) {
                    add(tabs, "tab", {}, tabs->tabText(tab), tabs->tabRect(tab))["checked"] =
                        tab == tabs->currentIndex();
                }
            }
        } else if (auto* view = qobject_cast<QAbstractItemView*>(widget); view && view->model()) {
            addRows(view, view->rootIndex());
        } else if (auto* quick = qobject_cast<QQuickWidget*>(widget); quick && quick->rootObject()) {
            addItem(quick, quick->rootObject());
        } else if (auto* drawing = qobject_cast<QGraphicsView*>(widget)) {
            addFigures(drawing);
        }
    }

    /// A figure's text is its place in the scene: "100,20".
    void addFigures(QGraphicsView* view)
    {
        for (const QGraphicsItem* item : view->items(view->viewport()->rect())) {
            add(view->viewport(), "figure", {}, QString("%1,%2").arg(item->x()).arg(item->y()),
                view->mapFromScene(item->sceneBoundingRect()).boundingRect());
        }
    }

    void addRows(QAbstractItemView* view, const QModelIndex& parent)
    {
        constexpr int MOST_ROWS = 300;
        const auto* tree = qobject_cast<QTreeView*>(view);
        for (int row = 0; row < std::min(view->model()->rowCount(parent), MOST_ROWS); ++row) {
            const QModelIndex index = view->model()->index(row, 0, parent);
            if (const QRect area = view->visualRect(index); !area.isEmpty()) {
                const QString spoken = index.data(Qt::AccessibleTextRole).toString();
                add(view->viewport(), "row", {}, spoken.isEmpty() ? index.data().toString() : spoken, area,
                    [view, index] { view->scrollTo(index); })["checked"] = index == view->currentIndex();
            }
            if (tree && tree->isExpanded(index)) {
                addRows(view, index);
            }
        }
    }

    void addItem(QQuickWidget* view, QQuickItem* item)
    {
        if (!item->isVisible()) {
            return;
        }
        const QRect area = item->mapRectToScene({0, 0, item->width(), item->height()}).toRect() & view->rect();
        if (const QString text = textOf(item); !area.isEmpty() && !(text.isEmpty() && item->objectName().isEmpty())) {
            add(view, "item", item->objectName(), text, area);
        }
        for (QQuickItem* child : item->childItems()) {
            addItem(view, child);
        }
    }

    QPoint m_corner; ///< Of the window whose things are being added.
};

/// Whether a click at this place would reach the thing. The window manager raises its window in its own time.
bool isInFront(const Thing& thing)
{
    xcb_connection_t* const display = QX11Info::connection();
    const xcb_window_t screen = QX11Info::appRootWindow();
    xcb_window_t frame = thing.widget->window()->effectiveWinId();
    for (xcb_window_t outer = frame; outer != screen && outer != XCB_NONE;) {
        frame = outer;
        const Answer<xcb_query_tree_reply_t> tree(
            xcb_query_tree_reply(display, xcb_query_tree(display, frame), nullptr), &free);
        outer = tree ? tree->parent : XCB_NONE;
    }
    const auto place = onScreen(screen, {thing.description["x"].toInt(), thing.description["y"].toInt()});
    return place && place->child == frame;
}

void bringIntoSight(const Thing& thing)
{
    thing.reveal();
    QToolTip::hideText(); // The mouse would drive it away, but comes only when nothing covers the thing.
    for (QWidget* outer = thing.widget->parentWidget(); outer; outer = outer->parentWidget()) {
        if (auto* area = qobject_cast<QScrollArea*>(outer); area && area->widget()->isAncestorOf(thing.widget)) {
            area->ensureWidgetVisible(thing.widget);
        }
    }
    if (!QApplication::activePopupWidget() && !isInFront(thing)) {
        thing.widget->window()->raise();
    }
}

QByteArray answer(const QByteArray& question)
{
    const QWidget* sought = nullptr;
    bool isNumber = false;
    const size_t wanted = question.trimmed().toUInt(&isNumber);
    if (const Survey before; isNumber && wanted < before.things.size()) {
        sought = before.things[wanted].widget;
        bringIntoSight(before.things[wanted]);
        QGuiApplication::sync();
    }
    QJsonArray list;
    for (Thing& thing : Survey().things) {
        if (thing.widget == sought && !isInFront(thing)) {
            thing.description["enabled"] = false;
        }
        list.append(thing.description);
    }
    return QJsonDocument(list).toJson(QJsonDocument::Compact) + '\n';
}

void listen(QLocalServer* server)
{
    const QString name = qEnvironmentVariable("QOR_INSPECTOR") + '/' + QCoreApplication::applicationName();
    QLocalServer::removeServer(name);
    server->listen(name);
    QObject::connect(server, &QLocalServer::newConnection, server, [server] {
        QLocalSocket* socket = server->nextPendingConnection();
        QObject::connect(socket, &QLocalSocket::disconnected, socket, &QObject::deleteLater);
        QObject::connect(socket, &QLocalSocket::readyRead, socket, [socket] {
            if (socket->canReadLine()) {
                socket->write(answer(socket->readLine()));
            }
        });
    });
}

} // namespace

class Inspector : public QGenericPlugin
{
    Q_OBJECT
    Q_PLUGIN_METADATA(IID QGenericPluginFactoryInterface_iid FILE "inspector.json")

public:
    QObject* create(const QString&, const QString&) override
    {
        auto* server = new QLocalServer;
        // Not before the event loop runs: a second start, which only hands its link over, must leave the name alone.
        QTimer::singleShot(0, server, [server] { listen(server); });
        return server;
    }
};

#include "inspector.moc"
