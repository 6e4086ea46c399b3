#pragma once

#include <QBoxLayout>
#include <QWidget>

class QComboBox;
class QScrollArea;

/// What the forms beside a picker are made of.
namespace Form {

constexpr int FIELD_HEIGHT = 36;

template<class Widget>
Widget* named(const char* name)
{
    auto* widget = new Widget;
    widget->setObjectName(name);
    return widget;
}

/// A line edit, date edit or the like.
template<class Widget>
Widget* field(const char* name)
{
    auto* widget = named<Widget>(name);
    widget->setFixedHeight(FIELD_HEIGHT);
    return widget;
}

/// A label or check box.
template<class Widget>
Widget* text(const char* name, const QString& words)
{
    auto* widget = named<Widget>(name);
    widget->setText(words);
    return widget;
}

/// A list that the wheel passes by, so that scrolling the form changes nothing.
QComboBox* choice(const char* name, const QStringList& entries = {});
QWidget* title(const QString& words);
/// Under the title that also names it to a screen reader.
QWidget* titled(const QString& words, QWidget* field);
/// Null stands for a stretch.
QWidget* row(const QList<QWidget*>& widgets, int spacing = 8);
QWidget* column(const QList<QWidget*>& widgets, int spacing = 8);
/// Side by side, equally wide.
QWidget* halves(QWidget* left, QWidget* right);
/// Makes the holder a column.
void fill(QWidget* holder, const QList<QWidget*>& widgets, int spacing = 8);
/// Brings a part into view that has just unfolded.
void scrollTo(QScrollArea* area, QWidget* part);

} // namespace Form
