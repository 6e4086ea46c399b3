/*
 * Draws a navigation button by hand and lays child labels over it for the caption, the count and
 * the dot. A new count is stored first, then the badge is sized, placed and shown. The count label
 * and the dot take turns: showing one hides the other. Hovering and checking colour both the
 * caption, through its style sheet, and the icon, when it is painted. A change of skin applies the
 * type and the caption's colour again.
 */
#include "ui/CustomUI/wqreddotbtn.h"

#include "ui/CustomUI/wqcustomstyle.h"
#include "ui/CustomUI/wqreddot.h"

#include <QLabel>
#include <QMap>
#include <QPainter>
#include <QStyle>
#include <QVariant>

namespace {

// No enumerator has this value, so slot_changeSkin can tell a button whose type was never set.
const RedDotBtnType NOT_SET = static_cast<RedDotBtnType>(-1);
const QSize COUNT_SIZE(14, 14);
const QSize LONG_COUNT_SIZE(22, 14);
const QPoint COUNT_PLACE(43, 13);
const QSize DOT_SIZE(10, 10);
const QPoint DOT_PLACE(40, 20);
const int CAPTION_HEIGHT = 14;

// The radius is half the height: 14 pixels give 7, and the 10 pixel dot gives 5 and so a circle.
// Both count sizes are 14 high, so the radius still fits when the badge is widened later.
QLabel* badge(QWidget* parent, const QSize& size)
{
    auto* label = new QLabel(parent);
    label->setFixedSize(size);
    label->setAlignment(Qt::AlignCenter);
    label->setFont(WqCustomStyle::getFont(FontSize10));
    label->setStyleSheet(QString("color: rgb(255, 255, 255);background-color:%1;border-radius:%2px;")
                             .arg(WqRedDot::COLOR)
                             .arg(size.height() / 2));
    // A child hidden explicitly stays hidden when its parent is shown.
    label->hide();
    return label;
}

} // namespace

WqRedDotBtn::WqRedDotBtn(QWidget* parent)
    : QPushButton(parent)
    , m_type(NOT_SET)
{
    initWidgets();
    connect(WqCustomStyle::instance(), SIGNAL(sig_changeSkin()), this, SLOT(slot_changeSkin()));
    connect(this, &QPushButton::toggled, this, &WqRedDotBtn::colourCaption);
}

void WqRedDotBtn::initWidgets()
{
    setCursor(Qt::PointingHandCursor);
    setFocusPolicy(Qt::NoFocus);
    m_countLabel = badge(this, COUNT_SIZE);
    m_dotLabel = badge(this, DOT_SIZE);
}

void WqRedDotBtn::setBtnType(RedDotBtnType type)
{
    static const QMap<int, const char*> NAMES{
        {RedDotBtn_Dial, "Dial"}, {RedDotBtn_Msg, "Msg"},         {RedDotBtn_AdBk, "AdBk"},
        {RedDotBtn_Menu, "Menu"}, {RedDotBtn_Setting, "Setting"}, {RedDotBtn_ConfSetting, "ConfSetting"},
    };
    m_type = type;
    if (objectName().isEmpty()) {
        setObjectName("WqRedDotBtn");
    }
    // A type that is not in the map yields a null pointer, and the property then keeps its former
    // value.
    if (const char* name = NAMES.value(type)) {
        setProperty("Type", name);
    }
    // Style sheet rules that depend on the name or a property are matched on polishing, so both
    // must be set before this.
    style()->unpolish(this);
    style()->polish(this);
}

void WqRedDotBtn::slot_changeSkin()
{
    if (m_type != NOT_SET) {
        setBtnType(m_type);
    }
    colourCaption();
}

void WqRedDotBtn::setRedDotCount(int count)
{
    // Taking away more than there is ends at zero: 3 minus 5 gives -2, which is kept as 0.
    m_count = qMax(0, count);
    if (m_count > 0) {
        showMsgCountNotify(m_count);
    } else {
        m_countLabel->hide();
        m_dotLabel->hide();
    }
}

// 9 fits the 14 pixel badge, 10 gets the one of 22 pixels, and 100 becomes dots. m_count is left
// alone, so setMsgNotify later goes by the stored count and not by this one.
void WqRedDotBtn::showMsgCountNotify(int count)
{
    // The size comes before showLabelMsgCount, because placeLabels works with the label's width.
    m_countLabel->setFixedSize(count > 9 ? LONG_COUNT_SIZE : COUNT_SIZE);
    m_countLabel->setText(count > 99 ? "..." : QString::number(count));
    showLabelMsgCount();
}

void WqRedDotBtn::showLabelMsgCount()
{
    placeLabels();
    m_dotLabel->hide();
    m_countLabel->show();
}

void WqRedDotBtn::showLabelNoMsgCount()
{
    placeLabels();
    m_countLabel->hide();
    m_dotLabel->show();
}

void WqRedDotBtn::setMsgNotify(bool on)
{
    // With a stored count of zero this changes nothing, not even a dot that setShowRedDot has put
    // there.
    if (m_count > 0) {
        on ? showMsgCountNotify(m_count) : showLabelNoMsgCount();
    }
}

void WqRedDotBtn::setShowRedDot(bool show)
{
    // Showing the dot leaves the stored count as it is, while hiding it sets the count to zero.
    show ? showLabelNoMsgCount() : clearRedDot();
}

// This hides the setter of QPushButton, which is not virtual. The text goes to a label of its own,
// and the base's text stays untouched.
void WqRedDotBtn::setText(const QString& text)
{
    if (text.isEmpty()) {
        return;
    }
    if (!m_caption) {
        m_caption = new QLabel(this);
        m_caption->setAlignment(Qt::AlignCenter);
        m_caption->setFont(WqCustomStyle::getFont(FontSize10));
        // A child added to a parent that is already visible stays hidden until it is shown.
        m_caption->show();
        colourCaption();
    }
    m_caption->setText(text);
    placeLabels();
}

void WqRedDotBtn::colourCaption()
{
    if (m_caption) {
        const bool active = isChecked() || m_hovered;
        const QColor color = active ? WqCustomStyle::instance()->getAccentColor() : QColor(WqCustomStyle::QUIET_TEXT);
        m_caption->setStyleSheet("color:" + color.name());
    }
}

// On a button 50 pixels wide the 14 pixel badge goes to 36 instead of 43; at 60 pixels it stays at
// 43, but the 22 pixel badge moves to 38.
void WqRedDotBtn::placeLabels()
{
    // A narrow button still shows the whole badge.
    m_countLabel->move(qMin(COUNT_PLACE.x(), width() - m_countLabel->width()), COUNT_PLACE.y());
    m_dotLabel->move(qMin(DOT_PLACE.x(), width() - m_dotLabel->width()), DOT_PLACE.y());
    if (m_caption) {
        m_caption->setGeometry(0, height() - CAPTION_HEIGHT, width(), CAPTION_HEIGHT);
    }
}

void WqRedDotBtn::enterEvent(QEvent* event)
{
    m_hovered = true;
    colourCaption();
    QPushButton::enterEvent(event);
}

void WqRedDotBtn::leaveEvent(QEvent* event)
{
    m_hovered = false;
    colourCaption();
    QPushButton::leaveEvent(event);
}

void WqRedDotBtn::resizeEvent(QResizeEvent* event)
{
    QPushButton::resizeEvent(event);
    placeLabels();
}

// The base's painting is not called, so the icon is all that is drawn here; the labels paint
// themselves on top.
void WqRedDotBtn::paintEvent(QPaintEvent*)
{
    const bool active = isEnabled() && (isChecked() || m_hovered);
    QPixmap picture = active ? icon().pixmap(iconSize(), QIcon::Selected, QIcon::On)
                             : icon().pixmap(iconSize(), isEnabled() ? QIcon::Normal : QIcon::Disabled);
    if (active && !picture.isNull()) {
        QPainter tint(&picture);
        // SourceIn keeps the transparency of the picture and replaces its colours, so the shape
        // stays and takes on the highlight colour.
        tint.setCompositionMode(QPainter::CompositionMode_SourceIn);
        tint.fillRect(picture.rect(), skinColor(&ColorStyle::palette_Highlight));
    }
    QPainter painter(this);
    painter.setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
    const QPoint place((width() - iconSize().width()) / 2, (height() - iconSize().height()) / 2);
    painter.drawPixmap(QRect(place, iconSize()), picture);
}
