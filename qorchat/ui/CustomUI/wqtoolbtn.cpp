/*
 * Gives a tool button its picture, caption and tooltip from a table, chosen by type, and colours
 * the picture with the skin's accent. setBtnType does all of this and runs again when the skin
 * changes. The mouse events only exchange the picture, through showPicture, and then go on to
 * QToolButton.
 */
#include "ui/CustomUI/wqtoolbtn.h"

#include "ui/CustomUI/wqcustomstyle.h"

#include <QVector>

namespace {

struct Kind
{
    const char* picture;
    // Null for a kind whose picture stays the same under the mouse. pictureOf must not be asked
    // for the hovered picture then.
    const char* hoverPicture;
    // This text and the tooltip are only marked for translation in the table; setBtnType
    // translates them when it runs.
    const char* text;
    const char* toolTip;
};

// The position in this list is the numeric value of the type, so entries can't be reordered
// without changing which button gets which picture.
const QVector<Kind> KINDS{
    {"icon_immediate meeting.svg", "icon_immediate meeting_hover.svg", QT_TRANSLATE_NOOP("WqToolBtn", "New"),
     QT_TRANSLATE_NOOP("WqToolBtn", "New conference")},
    {"icon_join meeting.svg", "icon_join meeting_hover.svg", QT_TRANSLATE_NOOP("WqToolBtn", "Join"),
     QT_TRANSLATE_NOOP("WqToolBtn", "Join Conference")},
    {"icon_attend meeting.svg", "icon_attend meeting_hover.svg", QT_TRANSLATE_NOOP("WqToolBtn", "Schedule"),
     QT_TRANSLATE_NOOP("WqToolBtn", "Schedule Conference")},
    {"toolbtn_confsetting_normal.svg", nullptr, QT_TRANSLATE_NOOP("WqToolBtn", "Conference Setting"),
     QT_TRANSLATE_NOOP("WqToolBtn", "Conference Setting")},
    {"toolbtn_confreturn_normal.svg", "toolbtn_confreturn_hover.svg", QT_TRANSLATE_NOOP("WqToolBtn", "Return conf"),
     QT_TRANSLATE_NOOP("WqToolBtn", "Return conf")},
    {"toolbtn_backlist_normal.svg", nullptr, QT_TRANSLATE_NOOP("WqToolBtn", "Back List"),
     QT_TRANSLATE_NOOP("WqToolBtn", "Back List")},
    {"icon_charge meeting.svg", nullptr, QT_TRANSLATE_NOOP("WqToolBtn", "Host conference"),
     QT_TRANSLATE_NOOP("WqToolBtn", "Host conference")},
};

const WqToolBtnType NOT_SET = static_cast<WqToolBtnType>(-1);
const int PICTURE_SIZE = 56;

/// In the brand's colour.
QIcon pictureOf(const Kind& kind, bool hovered)
{
    const WqCustomStyle* skin = WqCustomStyle::instance();
    // The parts are joined as they are, so the skin path has to bring its own closing slash.
    const QString file = skin->getSkinPath() + "PicQrc/ToolBtn/" + (hovered ? kind.hoverPicture : kind.picture);
    return WqCustomStyle::getColouredIcon(file, hovered ? skin->getAccentHover() : skin->getAccentColor(),
                                          PICTURE_SIZE);
}

} // namespace

WqToolBtn::WqToolBtn(QWidget* parent)
    : QToolButton(parent)
    , m_type(NOT_SET)
{
    setFocusPolicy(Qt::NoFocus);
    setToolButtonStyle(Qt::ToolButtonTextUnderIcon);
    connect(WqCustomStyle::instance(), SIGNAL(sig_changeSkin()), this, SLOT(slot_changeSkin()));
}

void WqToolBtn::setBtnType(WqToolBtnType type)
{
    m_type = type;
    // A type outside the table keeps its former picture and texts and gets only the style sheet.
    if (type >= 0 && type < KINDS.size()) {
        const Kind& kind = KINDS[type];
        setIcon(pictureOf(kind, false));
        setIconSize({PICTURE_SIZE, PICTURE_SIZE});
        setElidedText(tr(kind.text), Qt::ElideRight);
        setToolTip(tr(kind.toolTip));
    }
    WqCustomStyle::instance()->setWidgetStyle(this, "WqToolBtn.qss");
}

void WqToolBtn::setElidedText(const QString& text, Qt::TextElideMode mode)
{
    // The text is cut to the width the button has at this moment, so the size should be set before
    // the type.
    setText(fontMetrics().elidedText(text, mode, width()));
}

void WqToolBtn::showPicture(bool hovered)
{
    // For a type outside the list value() returns a Kind full of null pointers, so the test for a
    // hover picture covers that case, too.
    const Kind kind = KINDS.value(m_type);
    if (isEnabled() && kind.hoverPicture) {
        setIcon(pictureOf(kind, hovered));
    }
}

void WqToolBtn::mousePressEvent(QMouseEvent* event)
{
    // Pressing brings back the normal picture, which then stays until the pointer enters again.
    showPicture(false);
    QToolButton::mousePressEvent(event);
}

void WqToolBtn::enterEvent(QEvent* event)
{
    showPicture(true);
    QToolButton::enterEvent(event);
}

void WqToolBtn::leaveEvent(QEvent* event)
{
    showPicture(false);
    QToolButton::leaveEvent(event);
}

void WqToolBtn::slot_changeSkin()
{
    if (m_type != NOT_SET) {
        // Path and colours are read from the skin on each call, so repeating the call is enough.
        // The caption is cut anew from its full text, not from the one already shortened.
        setBtnType(m_type);
    }
}
