#pragma once

#include <QToolButton>

enum WqToolBtnType : int {
    ToolBtn_NewConf = 0,
    ToolBtn_JoinConf = 1,
    ToolBtn_ScheduleConf = 2,
    ToolBtn_ConfSetting = 3,
    ToolBtn_ReturnConf = 4,
    ToolBtn_BackList = 5,
    ToolBtn_HostConf = 6
};

/// A large picture above a short text. Its pictures come from the skin's folder.
class WqToolBtn : public QToolButton
{
    Q_OBJECT

public:
    explicit WqToolBtn(QWidget* parent = nullptr);

    /// Cuts the text to the width that the button has at this moment.
    void setBtnType(WqToolBtnType type);
    void setElidedText(const QString& text, Qt::TextElideMode mode);

protected:
    void mousePressEvent(QMouseEvent* event) override;
    void enterEvent(QEvent* event) override;
    void leaveEvent(QEvent* event) override;

private slots:
    void slot_changeSkin();

private:
    void showPicture(bool hovered);

    WqToolBtnType m_type;
};
