/*
 * Builds a dialog from a name field, two picture buttons and an answer bar. The path of the
 * picture lives in m_picturePath: the file chooser sets it, the delete button empties it, and
 * picturePath() hands it out.
 */
#include "ui/PopupUI/personinfoedit.h"

#include "ui/AddressBookUI/pageparts.h"
#include "ui/CommonUI/form.h"
#include "ui/CustomUI/wqinputlineedit.h"

#include <QBoxLayout>
#include <QFileDialog>

using namespace Form;

PersonInfoEdit::PersonInfoEdit(QWidget* parent)
    : MoveWidget(parent)
{
    setObjectName("PersonInfoEdit");
    auto* const name = field<WqInputLineEdit>("lineEdit");
    name->setPlaceholderText(tr("Enter the name you want to display in group chat"));
    // The placeholder disappears once something is typed; the accessible name still tells a screen
    // reader what the field is for.
    name->setAccessibleName(name->placeholderText());
    QPushButton* const upload = button("uplodePicBtn", tr("Upload Picture"), BtnStyle_Flat);
    QPushButton* const remove = button("deletePicBtn", tr("Delete Picture"), BtnStyle_Flat);
    QPushButton* const cancel = button("cancelBtn", tr("Cancel"), BtnStyle_Hollow);
    QPushButton* const ok = button("okBtn", tr("Confirm"), BtnStyle_Solid);

    setFixedWidth(450);
    QBoxLayout* const column = pageLayout(this);
    column->addWidget(name);
    column->addLayout(rowLayout({nullptr, upload, remove, nullptr}, 12));
    column->addWidget(PageParts::buttonBar(cancel, ok));

    setAnswerButtons(ok, cancel);
    connect(upload, &QPushButton::clicked, this, &PersonInfoEdit::choosePicture);
    connect(remove, &QPushButton::clicked, this, [this] { m_picturePath.clear(); });
    connect(cancel, &QPushButton::clicked, this, &QWidget::close);
    connect(ok, &QPushButton::clicked, this, &QWidget::close);
}

void PersonInfoEdit::choosePicture()
{
    // open() returns at once, so the chooser can't live on the stack. It deletes itself when it
    // closes, or goes with its parent.
    auto* const chooser = new QFileDialog(this, {}, ".", "*.png *.jpg *.jpeg");
    chooser->setAttribute(Qt::WA_DeleteOnClose);
    chooser->setFileMode(QFileDialog::ExistingFiles);
    chooser->setViewMode(QFileDialog::Detail);
    // Several files can be chosen, but the first one counts: {a, b} gives a. An empty list keeps
    // the earlier path.
    connect(chooser, &QFileDialog::filesSelected, this,
            [this](const QStringList& files) { m_picturePath = files.value(0, m_picturePath); });
    chooser->open();
}
