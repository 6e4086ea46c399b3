/*
 * Builds the fields and small layouts from which forms are put together. Rows, columns and filled
 * holders all go through box, which installs a plain box layout without margins, so forms can be
 * nested without adding space at the edges.
 */
#include "ui/SelectPersonUI/formfields.h"

#include "ui/CustomUI/ccomboboxignorescroll.h"
#include "ui/CustomUI/wqtitlelabel.h"

#include <QCoreApplication>
#include <QListView>
#include <QScrollArea>
#include <QStyledItemDelegate>

namespace {

// The holder must not have a layout yet. It becomes the parent of the widgets and so their owner.
QWidget* box(QWidget* holder, QBoxLayout::Direction direction, const QList<QWidget*>& widgets, int spacing)
{
    auto* layout = new QBoxLayout(direction, holder);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->setSpacing(spacing);
    for (QWidget* widget : widgets) {
        if (widget) {
            layout->addWidget(widget);
        } else {
            layout->addStretch();
        }
    }
    return holder;
}

} // namespace

QComboBox* Form::choice(const char* name, const QStringList& entries)
{
    auto* list = field<CComboBoxIgnoreScroll>(name);
    list->setIgnoreWheelEvent(true);
    list->setView(new QListView);
    list->setItemDelegate(new QStyledItemDelegate(list));
    // The width follows the minimum contents length, not the entries, so a long entry can't widen
    // the form.
    list->setSizeAdjustPolicy(QComboBox::AdjustToMinimumContentsLengthWithIcon);
    list->addItems(entries);
    return list;
}

QWidget* Form::title(const QString& words)
{
    return new WqTitleLabel(words);
}

QWidget* Form::titled(const QString& words, QWidget* field)
{
    auto* title = new WqTitleLabel(words);
    title->setBuddy(field);
    return column({title, field});
}

QWidget* Form::row(const QList<QWidget*>& widgets, int spacing)
{
    return box(new QWidget, QBoxLayout::LeftToRight, widgets, spacing);
}

QWidget* Form::column(const QList<QWidget*>& widgets, int spacing)
{
    return box(new QWidget, QBoxLayout::TopToBottom, widgets, spacing);
}

// Neither may be null. Ignoring the width hints and giving both the same stretch makes them equal
// whatever they contain: 400 pixels less the gap of 8 leave 196 each. The vertical policies stay.
QWidget* Form::halves(QWidget* left, QWidget* right)
{
    QWidget* holder = row({left, right});
    for (QWidget* half : {left, right}) {
        half->setSizePolicy(QSizePolicy::Ignored, half->sizePolicy().verticalPolicy());
        static_cast<QBoxLayout*>(holder->layout())->setStretchFactor(half, 1);
    }
    return holder;
}

void Form::fill(QWidget* holder, const QList<QWidget*>& widgets, int spacing)
{
    box(holder, QBoxLayout::TopToBottom, widgets, spacing);
}

void Form::scrollTo(QScrollArea* area, QWidget* part)
{
    // Each level of layouts asks the next one to follow.
    for (const QWidget* level = part; level; level = level->parentWidget()) {
        QCoreApplication::sendPostedEvents(nullptr, QEvent::LayoutRequest);
    }
    area->ensureWidgetVisible(part, 0, 16);
}
