// What holds for every window of the client.

#include "client/show/show.h"
#include "support/widgets.h"

#include <QAbstractSpinBox>
#include <QAccessible>
#include <QComboBox>
#include <QKeySequenceEdit>
#include <QLineEdit>
#include <QPushButton>
#include <QTextEdit>

namespace {

// The pattern is anchored at both ends, so it drops just the listed names and those that begin
// with "spare.hotkeys_" or "spare.styles_".
QStringList windows()
{
    // These are sheets of samples.
    static const QRegularExpression samples(
        "^(kit\\.(buttons|fields|others|pictures)|widgets\\.(fields|navigation)|spare\\.(hotkeys|styles)_.*)$");
    QStringList names;
    for (const QString& name : Exhibits::all().keys()) {
        if (!samples.match(name).hasMatch()) {
            names << name;
        }
    }
    return names;
}

// A text edit counts only while it can be written in, since a read-only one merely displays text.
// The other kinds count in either state.
bool isField(const QWidget* widget)
{
    const auto* text = qobject_cast<const QTextEdit*>(widget);
    return qobject_cast<const QLineEdit*>(widget) || qobject_cast<const QComboBox*>(widget) ||
           qobject_cast<const QAbstractSpinBox*>(widget) || qobject_cast<const QKeySequenceEdit*>(widget) ||
           (text && !text->isReadOnly());
}

// A button with text can be named by that text; one without has nothing else to be read out.
bool isPictureButton(const QWidget* widget)
{
    const auto* button = qobject_cast<const QAbstractButton*>(widget);
    return button && button->text().isEmpty();
}

/// A field's own parts go by its name.
bool isPartOfField(const QWidget* widget)
{
    // Climbs through all ancestors, so the line edit inside a spin box is spared at any depth. A
    // widget without a parent ends the climb.
    const QWidget* outer = widget->parentWidget();
    return outer && (isField(outer) || isPartOfField(outer));
}

class Windows : public NewUser, public testing::WithParamInterface<QString>
{
};

TEST_P(Windows, nameTheirFieldsAndPictureButtons)
{
    beginSession();
    const std::unique_ptr<QWidget> window(Exhibits::all().value(GetParam())()); // Open, it would load pictures at exit.
    if (window) {
        window->show();
    }
    settle();
    // Looks at all widgets of the application, as an exhibit may give back null and show its
    // window by itself.
    for (QWidget* widget : QApplication::allWidgets()) {
        if (widget->isVisible() && (isField(widget) || isPictureButton(widget)) && !isPartOfField(widget)) {
            EXPECT_FALSE(QAccessible::queryAccessibleInterface(widget)->text(QAccessible::Name).isEmpty())
                << widget->metaObject()->className() << ' ' << widget->objectName().toStdString() << " in "
                << widget->parentWidget()->objectName().toStdString();
        }
    }
}

INSTANTIATE_TEST_SUITE_P(, Windows, testing::ValuesIn(windows()), [](const auto& tested) {
    // Test names may hold only letters, digits and underscores, so "a.b" becomes "a_b".
    return QString(tested.param).replace(QRegularExpression("\\W"), "_").toStdString();
});

} // namespace
