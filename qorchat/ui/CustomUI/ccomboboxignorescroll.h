#pragma once

#include <QComboBox>

/// A combo box that the wheel changes only while it has the focus, and letters only where Tab has led to it. An entry
/// whose data is a map is a conference room: it is drawn as one, and found by its "roomId" (see ConfRoomRow). With
/// rooms in it, give the box a list view and a WqConfRoomPopupDelegate.
class CComboBoxIgnoreScroll : public QComboBox
{
    Q_OBJECT

public:
    explicit CComboBoxIgnoreScroll(QWidget* parent = nullptr);

    /// Whether a room's number stands under its name.
    void setPaintNumber(bool paint);
    /// Whether the wheel never changes anything.
    void setIgnoreWheelEvent(bool ignore) { m_ignoreWheel = ignore; }
    void setMakePopupUpwards(bool upwards) { m_popupUpwards = upwards; }

    // By the room's id where an entry has one. The role and the flags make no difference then.
    int findData(const QVariant& data, int role = Qt::UserRole,
                 Qt::MatchFlags flags = static_cast<Qt::MatchFlags>(Qt::MatchExactly | Qt::MatchCaseSensitive)) const;
    QVariant currentData(int role = Qt::UserRole) const;
    /// A room's whole map.
    QVariantMap mapData(int index) const;

    void showPopup() override;
    void hidePopup() override;

    // Not used by the client itself.
    QVariant itemData(int index, int role = Qt::UserRole) const;

public slots:
    void slot_sendClickedItemData(QVariant data) { m_clickedItemData = data; }
    void setCurrentIndex(int index) { QComboBox::setCurrentIndex(index); }

protected:
    void wheelEvent(QWheelEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;
    void focusInEvent(QFocusEvent* event) override;
    void paintEvent(QPaintEvent* event) override;
    bool eventFilter(QObject* object, QEvent* event) override;

private:
    void disableRows();

    QVariant m_clickedItemData;
    bool m_popupUpwards = false;
    bool m_ignoreWheel = false;
    bool m_paintNumber = true;
    bool m_isClicked = false; ///< The focus came by a click, not by Tab.
};
