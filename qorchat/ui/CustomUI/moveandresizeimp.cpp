/*
 * Filters the events of the windows that were activated and hands their mouse events to a
 * WidgetData, one for each window, kept in d->windows. The switches for moving, resizing and
 * rubber bands lie in the shared d, so they aren't set window by window. Key presses are compared
 * with one key sequence and end in sig_hideWindow().
 */
#include "ui/CustomUI/moveandresizeimp.h"

#include "ui/CustomUI/widgetdata.h"

#include <QDebug>
#include <QKeyEvent>

MoveAndResizeImp::MoveAndResizeImp(QObject* parent)
    : QObject(parent)
    , d(std::make_unique<MoveAndResizeImpPrivate>())
{
}

MoveAndResizeImp::~MoveAndResizeImp()
{
    // Windows that were destroyed before have taken their records with them.
    for (const auto& [window, data] : d->windows) {
        data->restoreWindow();
    }
}

void MoveAndResizeImp::activateOn(QWidget* window)
{
    if (d->windows.count(window)) {
        return;
    }
    d->windows.emplace(window, std::make_unique<WidgetData>(d.get(), window));
    window->installEventFilter(this);
    // The signal comes from the destructor of QObject, when the window is no longer a QWidget. So
    // its address only serves to find the record, and nothing is restored as in removeFrom().
    connect(window, &QObject::destroyed, this, [this](QObject* gone) { d->windows.erase(gone); });
}

void MoveAndResizeImp::removeFrom(QWidget* window)
{
    const auto found = d->windows.find(window);
    if (found == d->windows.end()) {
        return;
    }
    window->removeEventFilter(this);
    // Else a window that is activated again would have two of these connections.
    disconnect(window, &QObject::destroyed, this, nullptr);
    // Before the erase, which destroys the record.
    found->second->restoreWindow();
    d->windows.erase(found);
}

void MoveAndResizeImp::setWidgetMovable(bool movable)
{
    d->widgetMovable = movable;
}

bool MoveAndResizeImp::widgetMovable() const
{
    return d->widgetMovable;
}

void MoveAndResizeImp::setWidgetResizable(bool resizable)
{
    d->widgetResizable = resizable;
}

bool MoveAndResizeImp::widgetResizable() const
{
    return d->widgetResizable;
}

void MoveAndResizeImp::setRubberBandOnMove(bool enable)
{
    d->rubberBandOnMove = enable;
    updateRubberBands();
}

bool MoveAndResizeImp::rubberBandOnMove() const
{
    return d->rubberBandOnMove;
}

void MoveAndResizeImp::setRubberBandOnResize(bool enable)
{
    d->rubberBandOnResize = enable;
    updateRubberBands();
}

bool MoveAndResizeImp::rubberBandOnResisze() const
{
    return d->rubberBandOnResize;
}

void MoveAndResizeImp::updateRubberBands()
{
    for (const auto& [window, data] : d->windows) {
        data->updateRubberBandStatus();
    }
}

void MoveAndResizeImp::setBorderWidth(uint width)
{
    // After 8, a call with 3 changes nothing and borderWidth() still gives 8.
    if (width > borderWidth()) {
        CursorPosCalculator::m_nBorderWidth = static_cast<int>(width);
    }
}

uint MoveAndResizeImp::borderWidth() const
{
    return static_cast<uint>(CursorPosCalculator::m_nBorderWidth);
}

void MoveAndResizeImp::setTitleHeight(uint height)
{
    // The height is kept in the record of the parent window. If that isn't activated, the call has
    // no effect, and titleHeight() answers 30.
    const auto found = d->windows.find(parent());
    if (found != d->windows.end()) {
        found->second->setTitleHeight(static_cast<int>(height));
    }
}

uint MoveAndResizeImp::titleHeight() const
{
    const auto found = d->windows.find(parent());
    return found == d->windows.end() ? 30 : static_cast<uint>(found->second->titleHeight());
}

void MoveAndResizeImp::setKeySequence(const QString& text)
{
    slot_onSetKeySequence(text);
}

void MoveAndResizeImp::slot_onSetKeySequence(const QString& sc)
{
    // Portable text reads "Ctrl+I" alike in every language of the interface.
    m_hideWindowKey = QKeySequence::fromString(sc, QKeySequence::PortableText);
    qDebug() << "slot_onSetKeySequence" << this << sc << m_hideWindowKey.toString(QKeySequence::PortableText);
}

bool MoveAndResizeImp::eventFilter(QObject* object, QEvent* event)
{
    switch (event->type()) {
    case QEvent::MouseButtonPress:
    case QEvent::MouseButtonRelease:
    case QEvent::MouseMove:
    case QEvent::Leave:
    case QEvent::HoverMove: {
        const auto found = d->windows.find(object);
        if (found != d->windows.end()) {
            found->second->handleWidgetEvent(event);
            // Ends the delivery, so Qt doesn't pass these events on to the window's own handlers.
            // A key press, in contrast, goes on to the window even when it matches.
            return true;
        }
        break;
    }
    case QEvent::KeyPress: {
        const auto* key = static_cast<QKeyEvent*>(event);
        const int wanted = m_hideWindowKey.isEmpty() ? 0 : m_hideWindowKey[0];
        if (wanted && (key->key() | static_cast<int>(key->modifiers())) == wanted) {
            emit sig_hideWindow();
        }
        break;
    }
    default:
        break;
    }
    return QObject::eventFilter(object, event);
}
