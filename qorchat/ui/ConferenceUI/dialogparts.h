#pragma once

#include "ui/CustomUI/wqpublicbtn.h"

#include <initializer_list>

class QHBoxLayout;
class QLabel;
class QLineEdit;
class QVBoxLayout;

/// What the dialogs around a meeting are put together from.
namespace DialogParts {

constexpr int MARGIN = 24;
constexpr int FIELD_HEIGHT = 36;

template<class Widget, class... Arguments>
Widget* named(const char* name, const Arguments&... arguments)
{
    auto* widget = new Widget(arguments...);
    widget->setObjectName(name);
    return widget;
}

/// Never takes its text for markup.
QLabel* label(const char* name, const QString& text = {});
QLineEdit* field(const char* name, const QString& placeholder);
WqPublicBtn* button(const QString& text, WqBtnStyle style);
QHBoxLayout* row(std::initializer_list<QWidget*> widgets, int spacing = 16);
/// The layout of a whole dialog or page.
QVBoxLayout* column(QWidget* parent, int spacing);
/// Cut to the width, with all of it as the tool tip.
void setElidedText(QLabel* label, const QString& text, int width);

} // namespace DialogParts
