#pragma once

#include "ui/CustomUI/movewidget.h"

class PersonPicker;
class QPushButton;
class SelectedPersonListView;

/// A dialog with the picker on the left, and on the right a form over Cancel and OK. Cancel closes it.
class PickerDialog : public MoveWidget
{
    Q_OBJECT

public:
    void setTitle(const QString& title) { setWindowTitle(title); }

    /// The list on a ground of its own.
    static QWidget* framed(SelectedPersonListView* list);

protected:
    explicit PickerDialog(QWidget* parent);

    /// To be called once. The form holds m_selected.
    void setForm(QWidget* form);
    /// The service has made what was sent, though its answer got lost.
    void closeAsMade();

    PersonPicker* const m_picker;
    SelectedPersonListView* const m_selected;
    QPushButton* const m_cancelButton;
    QPushButton* const m_okButton;

private:
    void keyPressEvent(QKeyEvent* event) override;
};
