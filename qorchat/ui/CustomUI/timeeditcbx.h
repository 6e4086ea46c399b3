/*
 * Tells by signals when the list opens and closes; popupIsShow() already gives the new state when
 * either of them is emitted.
 */
#pragma once

#include "ui/CustomUI/ccomboboxignorescroll.h"

/// The list of a WqTimeEdit.
class TimeEditCbx : public CComboBoxIgnoreScroll
{
    Q_OBJECT

public:
    explicit TimeEditCbx(QWidget* parent = nullptr);

    void showPopup() override;
    void hidePopup() override;
    bool popupIsShow() const { return m_popupShown; }

signals:
    void sig_popupShow();
    void sig_popupHide();

private:
    bool m_popupShown = false;
};
