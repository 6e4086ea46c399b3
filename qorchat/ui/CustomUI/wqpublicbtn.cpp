/*
 * Gives a button its look through a "style" property and a style sheet, and remembers the choice
 * so that a change of skin can apply it again.
 */
#include "ui/CustomUI/wqpublicbtn.h"

#include "ui/CustomUI/wqcustomstyle.h"

#include <QMap>
#include <QVariant>

WqPublicBtn::WqPublicBtn(QWidget* parent)
    : QPushButton(parent)
{
    setFocusPolicy(Qt::NoFocus);
    connect(WqCustomStyle::instance(), SIGNAL(sig_changeSkin()), this, SLOT(slot_changeSkin()));
}

void WqPublicBtn::setBtnStyle(WqBtnStyle style)
{
    static const QMap<int, const char*> NAMES{
        {BtnStyle_Solid, "solid"},         {BtnStyle_Hollow, "hollow"},       {BtnStyle_Flat, "flat"},
        {BtnStyle_FlatCheck, "flatcheck"}, {BtnStyle_Underline, "underline"}, {BtnStyle_Switch, "switch"},
        {BtnStyle_Floating, "floating"},
    };
    m_style = style;
    if (objectName().isEmpty()) {
        setObjectName("WqPublicBtn");
    }
    // BtnStyle_None has no name and leaves the property as it was.
    if (const char* name = NAMES.value(style)) {
        setProperty("style", name);
    }
    // Comes last, as the sheet's selectors can depend on the name and property set above.
    WqCustomStyle::instance()->setWidgetStyle(this, "WqPublicBtn.qss");
}

void WqPublicBtn::slot_changeSkin()
{
    if (m_style != BtnStyle_None) {
        setBtnStyle(m_style);
    }
}
