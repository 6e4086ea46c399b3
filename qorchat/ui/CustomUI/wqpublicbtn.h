#pragma once

#include <QPushButton>

enum WqBtnStyle : int {
    BtnStyle_None = 0,
    BtnStyle_Solid = 1, ///< The one action that a window is for.
    BtnStyle_Hollow = 2,
    BtnStyle_Flat = 3,
    BtnStyle_FlatCheck = 4,
    BtnStyle_Underline = 5,
    BtnStyle_Switch = 6,
    BtnStyle_Floating = 7
};

/// The general push button, in the looks of "WqPublicBtn.qss".
class WqPublicBtn : public QPushButton
{
    Q_OBJECT

public:
    explicit WqPublicBtn(QWidget* parent = nullptr);

    /// A button without a name is then called "WqPublicBtn".
    void setBtnStyle(WqBtnStyle style);
    WqBtnStyle btnStyle() const { return m_style; }

private slots:
    void slot_changeSkin();

private:
    WqBtnStyle m_style = BtnStyle_None;
};
