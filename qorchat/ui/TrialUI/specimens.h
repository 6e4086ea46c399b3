#pragma once

#include "ui/CommonUI/form.h"
#include "ui/TrialUI/wqstyledemo.h"

#include <QComboBox>
#include <QDialogButtonBox>
#include <QGridLayout>
#include <QListView>
#include <QProgressBar>
#include <QScrollArea>

/// What the pages of WqStyleDemo are made with.
namespace Specimen {

using Form::named;
using Form::text;

inline QString tr(const char* words)
{
    return WqStyleDemo::tr(words);
}

template<class Widget>
Widget* disabled(Widget* widget)
{
    widget->setEnabled(false);
    return widget;
}

template<class Button>
Button* checkable(Button* button, bool checked = false)
{
    button->setCheckable(true);
    button->setChecked(checked);
    return button;
}

template<class Widget>
Widget* sized(Widget* widget, int width, int height)
{
    widget->setFixedSize(width, height);
    return widget;
}

template<class Widget>
Widget* oriented(const char* name, Qt::Orientation orientation)
{
    auto* widget = named<Widget>(name);
    widget->setOrientation(orientation);
    return widget;
}

inline QComboBox* combo(const char* name, const QStringList& entries, bool editable = false)
{
    auto* box = named<QComboBox>(name);
    box->setView(new QListView);
    box->view()->setFocusPolicy(Qt::NoFocus);
    box->addItems(entries);
    box->setEditable(editable);
    return box;
}

inline QDialogButtonBox* okAndCancel(const char* name)
{
    auto* box = named<QDialogButtonBox>(name);
    box->setStandardButtons(QDialogButtonBox::Ok | QDialogButtonBox::Cancel);
    return box;
}

inline QProgressBar* progress(const char* name)
{
    auto* bar = named<QProgressBar>(name);
    bar->setValue(24);
    bar->setAlignment(Qt::AlignCenter);
    return bar;
}

inline QScrollArea* scrolled(const char* name, QWidget* content)
{
    auto* area = named<QScrollArea>(name);
    area->setWidgetResizable(true);
    area->setWidget(content);
    return area;
}

/// Row by row. Null leaves a cell empty.
inline QWidget* grid(const char* name, const QList<QList<QWidget*>>& rows)
{
    auto* holder = named<QWidget>(name);
    auto* layout = new QGridLayout(holder);
    for (int row = 0; row < rows.size(); ++row) {
        for (int column = 0; column < rows[row].size(); ++column) {
            if (QWidget* widget = rows[row][column]) {
                layout->addWidget(widget, row, column);
            }
        }
    }
    return holder;
}

inline QGridLayout* gridOf(const QWidget* holder)
{
    return static_cast<QGridLayout*>(holder->layout());
}

} // namespace Specimen
