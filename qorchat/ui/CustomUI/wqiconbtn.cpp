/*
 * Shows a picture that the skin's style sheet picks by the button's "Type" property. setBtnType
 * turns the number into that name and applies the sheet, and a change of skin runs it again with
 * the remembered type.
 */
#include "ui/CustomUI/wqiconbtn.h"

#include "ui/CustomUI/wqcustomstyle.h"

#include <QVariant>

namespace {

/// The skin's names for the pictures: the kinds come in groups of a hundred.
const QVector<QVector<const char*>> NAMES{
    {"Face", "Voice", "Cut", "OpenFile", "OpenWB", "AiTe", "ShareUrl", "ShareCard", "VideoMeeting", "History", "FireOn",
     "FireOff", "Call", "Vedio"},
    {"ConfPhone", "ConfMicOn", "ConfMicOff", "ConfCameraOn", "ConfCameraOff", "ConfShare", "ConfMenu", "ConfInvite",
     "ConfMuteAll", "ConfHandUp", "ConfHandDown", "ConfFullScreen", "ConfWhiteBorad"},
    {"ScreenShot_Rect", "ScreenShot_Ellipse", "ScreenShot_Line", "ScreenShot_Pen", "ScreenShot_Previous",
     "ScreenShot_Save", "ScreenShot_Close", "ScreenShot_Ok", "ScreenShot_Font"},
    {"Dial_dial", "Dial_Num0", "Dial_Num1", "Dial_Num2", "Dial_Num3", "Dial_Num4", "Dial_Num5", "Dial_Num6",
     "Dial_Num7", "Dial_Num8", "Dial_Num9", "Dial_StarKey", "Dial_PoundKey"},
    {"Browser_Back", "Browser_Forward", "Browser_Refresh"},
    {"Conf_Setting"},
};

// Marks a button whose type was never set; the enumeration has no negative values.
const WqIconBtnType NOT_SET = static_cast<WqIconBtnType>(-1);

} // namespace

WqIconBtn::WqIconBtn(QWidget* parent)
    : QPushButton(parent)
    , m_type(NOT_SET)
{
    setCursor(Qt::PointingHandCursor);
    // A click leaves the keyboard focus where it was.
    setFocusPolicy(Qt::NoFocus);
    connect(WqCustomStyle::instance(), SIGNAL(sig_changeSkin()), this, SLOT(slot_changeSkin()));
}

void WqIconBtn::setBtnType(WqIconBtnType type)
{
    m_type = type;
    if (objectName().isEmpty()) {
        setObjectName("WqIconBtn");
    }
    // Type 203 is group 2, entry 3: "ScreenShot_Pen". A number outside the table gives a null
    // pointer, and the property stays as it was. It is set before the sheet is applied, because a
    // sheet's property selectors are not evaluated again when the property changes later.
    if (const char* name = NAMES.value(type / 100).value(type % 100)) {
        setProperty("Type", name);
    }
    WqCustomStyle::instance()->setWidgetStyle(this, "WqIconBtn.qss");
}

void WqIconBtn::slot_changeSkin()
{
    if (m_type != NOT_SET) {
        setBtnType(m_type);
    }
}
