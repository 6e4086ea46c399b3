#pragma once

#include "ui/CustomUI/wqpublicbtn.h"

#include <QBoxLayout>
#include <QLabel>
#include <type_traits>

class QComboBox;
class QLineEdit;

/// What the windows are made of. The first name is the object's. A label shows its text as it stands, and never takes
/// it for markup: it may be somebody else's.
namespace Form {

constexpr int FIELD_HEIGHT = 36;
constexpr int MARGIN = 24;

template<class Widget, class... Arguments>
Widget* named(const char* name, const Arguments&... arguments)
{
    auto* widget = new Widget(arguments...);
    widget->setObjectName(name);
    if constexpr (std::is_base_of_v<QLabel, Widget>) {
        widget->setTextFormat(Qt::PlainText);
    }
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

/// A line to fill in, which can be cleared.
QLineEdit* field(const char* name, const QString& placeholder);

/// A label or check box.
template<class Widget>
Widget* text(const char* name, const QString& words)
{
    auto* widget = named<Widget>(name);
    widget->setText(words);
    if constexpr (std::is_base_of_v<QAbstractButton, Widget>) {
        // After a click, the next blank would press it again. Nor do the keys go into the field before.
        widget->setFocusPolicy(Qt::TabFocus);
        QObject::connect(widget, &QAbstractButton::pressed, widget, [widget] {
            if (!widget->hasFocus()) {
                widget->parentWidget()->setFocus();
            }
        });
    }
    return widget;
}

/// The skin knows the roles "caption", "heading" and "pageTitle".
QLabel* label(const char* name, const QString& text = {}, const char* role = "");
/// Cut to the width, with all of it as the tool tip.
void setElidedText(QLabel* label, const QString& text, int width);
QLabel* title(const QString& words);
/// Under the title that also names it to a screen reader.
QWidget* titled(const QString& words, QWidget* field);

/// For a dialog that answers the keys itself: the focus passes it by.
WqPublicBtn* button(const QString& text, WqBtnStyle style);
WqPublicBtn* button(const char* name, const QString& text, WqBtnStyle style, const QString& icon = {});
/// A square with a picture; the tool tip says what it does.
WqPublicBtn* iconButton(const char* name, const QString& toolTip, WqBtnStyle style, const QString& icon, int side);
/// A list that the wheel passes by, so that scrolling the form changes nothing.
QComboBox* choice(const char* name, const QStringList& entries = {});

/// These have no margins. Null stands for a stretch.
QBoxLayout* rowLayout(const QList<QWidget*>& widgets, int spacing = 8);
QWidget* row(const QList<QWidget*>& widgets, int spacing = 8);
QWidget* column(const QList<QWidget*>& widgets, int spacing = 8);
/// Side by side, equally wide.
QWidget* halves(QWidget* left, QWidget* right);
/// Makes the holder a column.
void fill(QWidget* holder, const QList<QWidget*>& widgets, int spacing = 8);
/// For a whole dialog or page, with margins.
QBoxLayout* pageLayout(QWidget* page, int spacing = 16);

} // namespace Form
