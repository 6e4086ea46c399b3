#include "ui/CustomUI/timeeditcbx.h"

#include <QLineEdit>
#include <QListView>
#include <utility>

TimeEditCbx::TimeEditCbx(QWidget* parent)
    : CComboBoxIgnoreScroll(parent)
{
    setView(new QListView);
    setIgnoreWheelEvent(true);
    setEditable(true);
    setInsertPolicy(NoInsert);
    // The time field lies over its text.
    setFocusPolicy(Qt::NoFocus);
    lineEdit()->setFocusPolicy(Qt::NoFocus);
    lineEdit()->setReadOnly(true);
}

void TimeEditCbx::showPopup()
{
    setFocus(); // The field gets the keys back from the list.
    // First, since the list takes the focus from the field.
    m_popupShown = true;
    CComboBoxIgnoreScroll::showPopup();
    emit sig_popupShow();
    const int row = findText(currentText(), Qt::MatchExactly | Qt::MatchCaseSensitive);
    view()->setCurrentIndex(model()->index(row, modelColumn()));
}

void TimeEditCbx::hidePopup()
{
    QComboBox::hidePopup();
    if (std::exchange(m_popupShown, false)) { // Disabling the box hides a list that isn't open.
        emit sig_popupHide();
    }
}
