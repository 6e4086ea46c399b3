/*
 * Builds the widgets that forms are made of, with shared sizes and behaviour, and arranges them in
 * rows and columns. The button functions build on one another: the icon button starts from the
 * named one, which starts from the plain one, and each later step overrides sizes set before.
 * Rows, columns and filled holders all go through one helper, in which a null widget stands for
 * stretching space. Buttons, rows and columns come back without a parent, so the caller has to
 * place them in a window or layout that takes ownership.
 */
#include "ui/CommonUI/form.h"

#include "tools/plaintext.h"
#include "ui/CustomUI/ccomboboxignorescroll.h"
#include "ui/CustomUI/wqcustomstyle.h"
#include "ui/CustomUI/wqinputlineedit.h"
#include "ui/CustomUI/wqtitlelabel.h"

#include <QApplication>
#include <QDeadlineTimer>
#include <QListView>
#include <QPainter>
#include <QStyledItemDelegate>

namespace {

constexpr int ICON = 16;
constexpr int BUTTON_WIDTH = 104;
constexpr QRgb DISABLED = 0x8f97a6; // The text has it from WqPublicBtn's style rules.

/// Typing finds the first entry that begins so, also if it is the current one: "1" is one hour, and not ten.
class TypedList : public QListView
{
public:
    void keyboardSearch(const QString& typed) override
    {
        // Keys typed in quick succession add up: "1" and "0" look for "10". After the pause, "0"
        // is looked for alone.
        m_typed = m_pause.hasExpired() ? typed : m_typed + typed;
        m_pause.setRemainingTime(QApplication::keyboardInputInterval());
        const QModelIndex first = model()->index(0, modelColumn());
        // The search begins at row 0, not at the current entry, so it covers the whole list and
        // its first hit wins. Upper and lower case are not told apart.
        const QModelIndexList hits = model()->match(first, Qt::DisplayRole, m_typed, 1, Qt::MatchStartsWith);
        if (hits.isEmpty()) {
            QListView::keyboardSearch(typed); // The same letter again means the next one.
        } else {
            setCurrentIndex(hits.first());
        }
    }

private:
    QString m_typed;
    // A deadline of 0 has already expired, so the very first key begins a new word.
    QDeadlineTimer m_pause{0}; ///< What is typed after it begins anew.
};

/// Qt leaves too little room between a picture and its text.
QPixmap padded(const QIcon& icon)
{
    const QPixmap drawn = icon.pixmap(ICON, ICON);
    // The size is in device pixels: at a ratio of 2, the 20 by 16 picture has 40 by 32. The ratio
    // must be set before painting, or the icon would be drawn at the wrong scale.
    QPixmap padded(QSize(ICON + 4, ICON) * drawn.devicePixelRatio());
    padded.setDevicePixelRatio(drawn.devicePixelRatio());
    // A new pixmap has undefined content, so the gap has to be cleared.
    padded.fill(Qt::transparent);
    QPainter(&padded).drawPixmap(0, 0, drawn);
    return padded;
}

QIcon pictureFor(WqBtnStyle style, const QString& path)
{
    // Only solid buttons have their icon recoloured, white and a grey for the disabled state.
    // Other styles show the file's own colours.
    if (style != BtnStyle_Solid) {
        return padded(QIcon(path));
    }
    QIcon icon = padded(WqCustomStyle::getColouredIcon(path, Qt::white, ICON));
    icon.addPixmap(padded(WqCustomStyle::getColouredIcon(path, DISABLED, ICON)), QIcon::Disabled);
    return icon;
}

QBoxLayout* box(QBoxLayout::Direction direction, const QList<QWidget*>& widgets, int spacing, QWidget* holder = nullptr)
{
    // Without a holder, the layout has no parent and the widgets get theirs only when it is put
    // into a widget.
    auto* layout = new QBoxLayout(direction, holder);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->setSpacing(spacing);
    for (QWidget* widget : widgets) {
        if (widget) {
            layout->addWidget(widget);
        } else {
            // For example, {a, nullptr, b} pushes a and b to opposite ends.
            layout->addStretch();
        }
    }
    return layout;
}

} // namespace

QLineEdit* Form::field(const char* name, const QString& placeholder)
{
    auto* line = field<WqInputLineEdit>(name);
    line->setPlaceholderText(placeholder);
    // The placeholder is also what a screen reader announces, since the field may have no label.
    line->setAccessibleName(placeholder);
    line->setClearButtonEnabled(true);
    return line;
}

QLabel* Form::label(const char* name, const QString& text, const char* role)
{
    auto* label = named<QLabel>(name, text);
    label->setProperty("role", role);
    return label;
}

void Form::setElidedText(QLabel* label, const QString& text, int width)
{
    // A style sheet's font applies only once the label is polished. Measured earlier, the text
    // could be cut at the wrong place.
    label->ensurePolished();
    label->setText(label->fontMetrics().elidedText(text, Qt::ElideRight, width));
    // The tool tip keeps the whole text. Tool tips recognise rich text by themselves, so names
    // that look like markup go through asPlainText.
    label->setToolTip(asPlainText(text));
}

QLabel* Form::title(const QString& words)
{
    return named<WqTitleLabel>("", words);
}

QWidget* Form::titled(const QString& words, QWidget* field)
{
    QLabel* label = title(words);
    label->setBuddy(field);
    return column({label, field});
}

WqPublicBtn* Form::button(const QString& text, WqBtnStyle style)
{
    auto* button = new WqPublicBtn;
    button->setText(text);
    button->setBtnStyle(style);
    button->setFixedHeight(FIELD_HEIGHT);
    return button;
}

WqPublicBtn* Form::button(const char* name, const QString& text, WqBtnStyle style, const QString& icon)
{
    WqPublicBtn* button = Form::button(text, style);
    button->setObjectName(name);
    // The button is reached with the Tab key, but a click doesn't take the focus from the field
    // being edited.
    button->setFocusPolicy(Qt::TabFocus);
    if (!icon.isEmpty()) {
        button->setIcon(pictureFor(style, icon));
        button->setIconSize({ICON + 4, ICON});
    }
    // This comes after text and icon, because the hint includes both. A hint of 120 gives 136; a
    // hint of 60 gives the minimum of 104.
    button->setMinimumWidth(qMax(BUTTON_WIDTH, button->sizeHint().width() + ICON));
    return button;
}

WqPublicBtn* Form::iconButton(const char* name, const QString& toolTip, WqBtnStyle style, const QString& icon, int side)
{
    WqPublicBtn* button = Form::button(name, {}, style);
    button->setToolTip(toolTip);
    button->setAccessibleName(toolTip);
    // The icon is set here and not passed on above, which would add the gap meant for a text
    // beside it.
    button->setIcon(QIcon(icon));
    button->setIconSize(side < FIELD_HEIGHT ? QSize(12, 12) : QSize(ICON, ICON));
    // The fixed size replaces the minimum width and the height that the calls above have set.
    button->setFixedSize(side, side);
    return button;
}

QComboBox* Form::choice(const char* name, const QStringList& entries)
{
    auto* list = field<CComboBoxIgnoreScroll>(name);
    list->setIgnoreWheelEvent(true);
    // The combo box takes ownership of the view.
    list->setView(new TypedList);
    list->setItemDelegate(new QStyledItemDelegate(list));
    // The width doesn't follow the longest entry, so a long one can't stretch the form.
    list->setSizeAdjustPolicy(QComboBox::AdjustToMinimumContentsLengthWithIcon);
    list->addItems(entries);
    return list;
}

QBoxLayout* Form::rowLayout(const QList<QWidget*>& widgets, int spacing)
{
    return box(QBoxLayout::LeftToRight, widgets, spacing);
}

QWidget* Form::row(const QList<QWidget*>& widgets, int spacing)
{
    return box(QBoxLayout::LeftToRight, widgets, spacing, new QWidget)->parentWidget();
}

QWidget* Form::column(const QList<QWidget*>& widgets, int spacing)
{
    return box(QBoxLayout::TopToBottom, widgets, spacing, new QWidget)->parentWidget();
}

QWidget* Form::halves(QWidget* left, QWidget* right)
{
    QWidget* holder = row({left, right});
    for (QWidget* half : {left, right}) {
        // Ignoring the width hints and giving both the same stretch makes the halves equal,
        // whatever they contain.
        half->setSizePolicy(QSizePolicy::Ignored, half->sizePolicy().verticalPolicy());
        static_cast<QBoxLayout*>(holder->layout())->setStretchFactor(half, 1);
    }
    return holder;
}

void Form::fill(QWidget* holder, const QList<QWidget*>& widgets, int spacing)
{
    // The holder must not have a layout yet, as Qt doesn't replace an existing one.
    box(QBoxLayout::TopToBottom, widgets, spacing, holder);
}

QBoxLayout* Form::pageLayout(QWidget* page, int spacing)
{
    auto* layout = new QVBoxLayout(page);
    layout->setContentsMargins(MARGIN, MARGIN, MARGIN, MARGIN);
    layout->setSpacing(spacing);
    return layout;
}
