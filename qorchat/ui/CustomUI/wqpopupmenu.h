#pragma once

#include <QMenu>
#include <QPointer>

/// The side on which a menu points at what opened it.
enum WqMenuType : int { NoArrow = 0, LeftArrow = 1, BottomArrow = 2, RightArrow = 3 };

/// The kit's context and drop-down menu. Entries that can't be checked get an empty icon, so that all texts align.
class WqPopUpMenu : public QMenu
{
    Q_OBJECT

public:
    explicit WqPopUpMenu(QWidget* parent = nullptr);
    /// One without an arrow, to be opened with popup(). It goes when it closes, or with its owner, and so has no event
    /// loop to outlive him in.
    static WqPopUpMenu* forOnce(QWidget* owner);

    /// Also names the menu "WqPopUpMenu", by which the skin finds it.
    void setMenuType(WqMenuType type);

    // Not used by the client itself.
    /// Whether the menu closes when an entry is chosen.
    void setAutoClose(bool close) { m_autoClose = close; }

protected:
    bool event(QEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;
    void focusOutEvent(QFocusEvent* event) override;

private slots:
    void slot_changeSkin();

private:
    void alignEntries();
    void leavePointedAt();

    WqMenuType m_type;
    bool m_autoClose = true;
    QPointer<QWidget> m_pointedAt; ///< As the menu opened.
};
