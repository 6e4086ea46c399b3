#include "ui/AddressBookUI/pageparts.h"

#include "ui/CustomUI/elidedlabel.h"
#include "ui/CustomUI/wqcustomstyle.h"

#include <QBoxLayout>
#include <QComboBox>
#include <QPainter>

namespace {

constexpr int ICON = 16;
constexpr int BUTTON_WIDTH = 104;
constexpr int TITLE_HEIGHT = 56;
constexpr QRgb DISABLED = 0x8f97a6; // The text has it from WqPublicBtn's style rules.

WqPublicBtn* plainButton(const char* name, WqBtnStyle style)
{
    auto* const button = new WqPublicBtn;
    button->setBtnStyle(style);
    button->setObjectName(name);
    button->setFocusPolicy(Qt::TabFocus);
    return button;
}

/// Qt leaves too little room between a picture and its text.
QPixmap padded(const QIcon& icon)
{
    const QPixmap drawn = icon.pixmap(ICON, ICON);
    QPixmap padded(QSize(ICON + 4, ICON) * drawn.devicePixelRatio());
    padded.setDevicePixelRatio(drawn.devicePixelRatio());
    padded.fill(Qt::transparent);
    QPainter(&padded).drawPixmap(0, 0, drawn);
    return padded;
}

QIcon pictureFor(WqBtnStyle style, const QString& path)
{
    if (style != BtnStyle_Solid) {
        return padded(QIcon(path));
    }
    QIcon icon = padded(WqCustomStyle::getColouredIcon(path, Qt::white, ICON));
    icon.addPixmap(padded(WqCustomStyle::getColouredIcon(path, DISABLED, ICON)), QIcon::Disabled);
    return icon;
}

} // namespace

QLabel* PageParts::label(const char* name, const QString& text, const char* role)
{
    auto* const label = new QLabel(text);
    label->setObjectName(name);
    label->setTextFormat(Qt::PlainText);
    label->setProperty("role", role);
    return label;
}

ElidedLabel* PageParts::valueLabel(const char* name)
{
    auto* const label = new ElidedLabel;
    label->setObjectName(name);
    return label;
}

WqPublicBtn* PageParts::button(const char* name, const QString& text, WqBtnStyle style, const QString& icon)
{
    WqPublicBtn* const button = plainButton(name, style);
    button->setText(text);
    if (!icon.isEmpty()) {
        button->setIcon(pictureFor(style, icon));
        button->setIconSize({ICON + 4, ICON});
    }
    button->setFixedHeight(CONTROL_HEIGHT);
    button->setMinimumWidth(qMax(BUTTON_WIDTH, button->sizeHint().width() + ICON));
    return button;
}

WqPublicBtn* PageParts::iconButton(const char* name, const QString& toolTip, WqBtnStyle style, const QString& icon,
                                   int side)
{
    WqPublicBtn* const button = plainButton(name, style);
    button->setToolTip(toolTip);
    button->setAccessibleName(toolTip);
    button->setIcon(QIcon(icon));
    button->setIconSize(side < CONTROL_HEIGHT ? QSize(12, 12) : QSize(ICON, ICON));
    button->setFixedSize(side, side);
    return button;
}

void PageParts::showChoice(QComboBox* box, ElidedLabel* text, int index, bool isOwner)
{
    const QSignalBlocker silent(box);
    box->setCurrentIndex(index);
    box->setVisible(isOwner);
    text->setFullText(box->currentText());
    text->setVisible(!isOwner);
}

void PageParts::addTitleBar(QBoxLayout* column, const QString& title, const QList<QWidget*>& buttons)
{
    auto* const bar = new QWidget;
    bar->setObjectName("titleWgt");
    bar->setFixedHeight(TITLE_HEIGHT);
    auto* const row = new QHBoxLayout(bar);
    row->setContentsMargins(MARGIN, 0, MARGIN, 0);
    row->setSpacing(8);
    row->addWidget(label("titleLbl", title, "pageTitle"), 1);
    for (QWidget* button : buttons) {
        row->addWidget(button);
    }
    auto* const rule = new QFrame;
    rule->setProperty("role", "rule");
    rule->setFixedHeight(1);
    column->setContentsMargins(0, 0, 0, 0);
    column->setSpacing(0);
    column->addWidget(bar);
    column->addWidget(rule);
}

QBoxLayout* PageParts::centredRow(const QList<QWidget*>& buttons)
{
    auto* const row = new QHBoxLayout;
    row->setSpacing(12);
    row->addStretch();
    for (QWidget* button : buttons) {
        row->addWidget(button);
    }
    row->addStretch();
    return row;
}

QBoxLayout* PageParts::dialogColumn(QWidget* dialog, int width)
{
    dialog->setFixedWidth(width);
    auto* const column = new QVBoxLayout(dialog);
    column->setContentsMargins(MARGIN, MARGIN, MARGIN, MARGIN);
    column->setSpacing(16);
    return column;
}

QWidget* PageParts::buttonBar(QWidget* cancel, QWidget* ok)
{
    auto* const bar = new QWidget;
    bar->setObjectName("widget_bottom");
    auto* const row = new QHBoxLayout(bar);
    row->setContentsMargins(0, 8, 0, 0);
    row->setSpacing(16);
    row->addWidget(cancel);
    row->addWidget(ok);
    return bar;
}
