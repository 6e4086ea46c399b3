#pragma once

#include <QPushButton>

class QLabel;

enum RedDotBtnType : int {
    RedDotBtn_Dial = 0,
    RedDotBtn_Msg = 1,
    RedDotBtn_AdBk = 2,
    RedDotBtn_Menu = 10,
    RedDotBtn_Setting = 11,
    RedDotBtn_ConfSetting = 21
};

/// A button of the navigation bar: an icon, a caption below it, and a badge with a count or a bare dot.
class WqRedDotBtn : public QPushButton
{
    Q_OBJECT

public:
    explicit WqRedDotBtn(QWidget* parent = nullptr);

    /// A button without a name is then called "WqRedDotBtn".
    void setBtnType(RedDotBtnType type);

    /// From 100 on the badge shows "...".
    void setRedDotCount(int count);
    int redDotCount() const { return m_count; }
    /// Shows a count without keeping it.
    void showMsgCountNotify(int count);
    void showLabelMsgCount();

    /// The caption. An empty text changes nothing.
    void setText(const QString& text);

    // Not used by the client itself.
    void addCount(int n) { setRedDotCount(m_count + n); }
    void minusCount(int n) { setRedDotCount(m_count - n); }
    void clearRedDot() { setRedDotCount(0); }
    void showLabelNoMsgCount();
    /// Shows what is unread as a number or as a bare dot, until the count changes.
    void setMsgNotify(bool on);
    /// A bare dot, or no badge and no count.
    void setShowRedDot(bool show);

protected:
    void enterEvent(QEvent* event) override;
    void leaveEvent(QEvent* event) override;
    void paintEvent(QPaintEvent* event) override;
    void resizeEvent(QResizeEvent* event) override;

private slots:
    void slot_changeSkin();

private:
    void initWidgets();
    void colourCaption();
    void placeLabels();

    RedDotBtnType m_type;
    QLabel* m_countLabel;
    QLabel* m_dotLabel;
    QLabel* m_caption = nullptr;
    int m_count = 0;
    bool m_hovered = false;
};
