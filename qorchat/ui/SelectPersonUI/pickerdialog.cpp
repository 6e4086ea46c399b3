/*
 * Builds the common frame of a window for picking people: the picker on one side, a form over the
 * two buttons on the other. The constructor creates the parts and ties the picker to the list of
 * the chosen, but arranges nothing. A subclass then calls setForm() with a form that contains the
 * list. Keys that no child has used arrive in keyPressEvent(), which turns printable ones into a
 * search.
 */
#include "ui/SelectPersonUI/pickerdialog.h"

#include "ui/CustomUI/wqmsgtip.h"
#include "ui/CustomUI/wqpublicbtn.h"
#include "ui/SelectPersonUI/personpicker.h"
#include "ui/SelectPersonUI/selectedpersonlistview.h"

#include <QKeyEvent>
#include <QVBoxLayout>

namespace {

QPushButton* makeButton(const QString& text, WqBtnStyle style)
{
    auto* button = new WqPublicBtn;
    button->setText(text);
    button->setBtnStyle(style);
    button->setFixedSize(120, 36);
    // The keyboard can reach the button, while a click leaves the focus where it was.
    button->setFocusPolicy(Qt::TabFocus);
    return button;
}

} // namespace

PickerDialog::PickerDialog(QWidget* parent)
    : MoveWidget(parent)
    , m_picker(new PersonPicker(this))
    , m_selected(new SelectedPersonListView)
    , m_cancelButton(makeButton(tr("Cancel"), BtnStyle_Hollow))
    , m_okButton(makeButton(tr("OK"), BtnStyle_Solid))
{
    // Closing deletes the dialog, so it must be created with new, and no pointer to it may be used
    // after close().
    setAttribute(Qt::WA_DeleteOnClose);
    m_selected->setObjectName("selectedListView");
    m_picker->setSelectedList(m_selected);
    setAnswerButtons(m_okButton, m_cancelButton);
    connect(m_cancelButton, &QPushButton::clicked, this, &QWidget::close);
}

QWidget* PickerDialog::framed(SelectedPersonListView* list)
{
    auto* ground = new WqBackgroundWgt;
    ground->setBackgroundStyle(1);
    ground->setRadius(8);
    auto* layout = new QVBoxLayout(ground);
    layout->setContentsMargins(0, 0, 0, 0);
    // The layout makes the ground the parent of the list. The ground itself has no parent until
    // the caller puts it somewhere.
    layout->addWidget(list);
    return ground;
}

void PickerDialog::closeAsMade()
{
    WqMsgTip::instance()->addMsgTip(tr("This has been created. Later changes are not included."));
    close();
}

/// What is typed while no field has the focus is a name.
void PickerDialog::keyPressEvent(QKeyEvent* event)
{
    // Return and Space are trimmed to nothing, and Escape gives a character that isn't printable,
    // so all three go on to MoveWidget. A key such as "k" starts a search.
    const QString text = event->text().trimmed();
    if (!text.isEmpty() && text.at(0).isPrint()) {
        m_picker->beginSearch(text);
    } else {
        MoveWidget::keyPressEvent(event);
    }
}

void PickerDialog::setForm(QWidget* form)
{
    auto* side = new WqBackgroundWgt(this);
    side->setObjectName("rightWgt");
    side->setRadius(8);
    auto* column = new QVBoxLayout(side);
    column->setContentsMargins(0, 0, 0, 0);
    column->setSpacing(0);
    column->addWidget(form, 1);

    auto* answers = new QWidget;
    column->addWidget(answers);
    auto* buttons = new QHBoxLayout(answers);
    buttons->setContentsMargins(16, 12, 16, 16);
    buttons->setSpacing(8);
    buttons->addStretch();
    buttons->addWidget(m_cancelButton);
    buttons->addWidget(m_okButton);

    // A widget takes only one layout, which is why a second call can't work.
    auto* row = new QHBoxLayout(this);
    row->setContentsMargins(8, 8, 8, 8);
    row->setSpacing(8);
    row->addWidget(m_picker);
    row->addWidget(side, 1);
}
