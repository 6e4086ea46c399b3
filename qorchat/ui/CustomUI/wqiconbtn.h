#pragma once

#include <QPushButton>

/// The value tells the picture: see the table in the source.
enum WqIconBtnType : int {
    // Chat
    IconBtn_Face = 0,
    IconBtn_Voice,
    IconBtn_Cut,
    IconBtn_OpenFile,
    IconBtn_OpenWB,
    IconBtn_AiTe,
    IconBtn_ShareUrl,
    IconBtn_ShareCard,
    IconBtn_VideoMeeting,
    IconBtn_History,
    IconBtn_FireOn,
    IconBtn_FireOff,
    IconBtn_Call,
    IconBtn_Vedio,
    // Meeting
    IconBtn_ConfPhone = 100,
    IconBtn_ConfMicOn,
    IconBtn_ConfMicOff,
    IconBtn_ConfCameraOn,
    IconBtn_ConfCameraOff,
    IconBtn_ConfShare,
    IconBtn_ConfMenu,
    IconBtn_ConfInvite,
    IconBtn_ConfMuteAll,
    IconBtn_ConfHandUp,
    IconBtn_ConfHandDown,
    IconBtn_ConfFullScreen,
    IconBtn_ConfWhiteBorad,
    // Screenshot
    IconBtn_ScreenShot_Rect = 200,
    IconBtn_ScreenShot_Ellipse,
    IconBtn_ScreenShot_Line,
    IconBtn_ScreenShot_Pen,
    IconBtn_ScreenShot_Previous,
    IconBtn_ScreenShot_Save,
    IconBtn_ScreenShot_Close,
    IconBtn_ScreenShot_Ok,
    IconBtn_ScreenShot_Font,
    // Dial pad
    IconBtn_Dial_dial = 300,
    IconBtn_Dial_Num0,
    IconBtn_Dial_Num1,
    IconBtn_Dial_Num2,
    IconBtn_Dial_Num3,
    IconBtn_Dial_Num4,
    IconBtn_Dial_Num5,
    IconBtn_Dial_Num6,
    IconBtn_Dial_Num7,
    IconBtn_Dial_Num8,
    IconBtn_Dial_Num9,
    IconBtn_Dial_StarKey,
    IconBtn_Dial_PoundKey,
    // Browser
    IconBtn_Browser_Back = 400,
    IconBtn_Browser_Forward,
    IconBtn_Browser_Refresh,
    // Settings
    IconBtn_Conf_Setting = 500
};

/// A button that is only a picture, chosen by the skin's "WqIconBtn.qss".
class WqIconBtn : public QPushButton
{
    Q_OBJECT

public:
    explicit WqIconBtn(QWidget* parent = nullptr);

    /// A button without a name is then called "WqIconBtn".
    void setBtnType(WqIconBtnType type);

private slots:
    void slot_changeSkin();

private:
    WqIconBtnType m_type;
};
