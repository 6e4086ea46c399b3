#include "ui/SelectPersonUI/formfields.h"

#include "ui/CustomUI/ccomboboxignorescroll.h"
#include "ui/CustomUI/wqtitlelabel.h"

#include <QListView>
#include <QStyledItemDelegate>

namespace {

QWidget* box(QBoxLayout::Direction direction, const QList<QWidget*>& widgets, int spacing)
{
    auto* holder = new QWidget;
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
    list->setSizeAdjustPolicy(QComboBox::AdjustToMinimumContentsLengthWithIcon);
    list->addItems(entries);
    return list;
}

QWidget* Form::title(const QString& words)
{
    return new WqTitleLabel(words);
}

QWidget* Form::row(const QList<QWidget*>& widgets, int spacing)
{
    return box(QBoxLayout::LeftToRight, widgets, spacing);
}

QWidget* Form::column(const QList<QWidget*>& widgets, int spacing)
{
    return box(QBoxLayout::TopToBottom, widgets, spacing);
}
