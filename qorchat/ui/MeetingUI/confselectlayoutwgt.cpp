/*
 * Sorts the choices of LayoutMode into two grids of buttons, one for modes that show the speaker
 * and one for the rest, and focuses the button of the mode in use. A click asks for the dialog to
 * be closed and then reports the mode. The controls of the bottom row are built but hidden.
 */
#include "ui/MeetingUI/confselectlayoutwgt.h"

#include "ui/MeetingUI/meetingparts.h"
#include "ui/MeetingUI/tilelayout.h"

#include <QGridLayout>
#include <QLabel>

using namespace MeetingParts;

namespace {

constexpr int IN_A_ROW = 4;

QGridLayout* addSection(QBoxLayout* column, QLabel* title)
{
    title->setProperty("role", "heading");
    auto* grid = new QGridLayout;
    grid->setSpacing(8);
    column->addWidget(title);
    column->addLayout(grid);
    return grid;
}

} // namespace

ConfSelectLayoutWgt::ConfSelectLayoutWgt(QWidget* parent)
    : MoveWidget(parent)
{
    setObjectName("ConfSelectLayoutWgt");
    setWindowTitle(tr("Select Layout"));
    QBoxLayout* column = Form::pageLayout(this, 8);
    QGridLayout* speakers = addSection(column, label("speakerTitleLbl", tr("Speaker Mode")));
    column->addSpacing(16);
    QGridLayout* galleries = addSection(column, label("galleryTitleLbl", tr("Gallery Mode")));
    setFocus(); // Only the layout in use stands out.
    for (const LayoutMode::Choice& choice : LayoutMode::CHOICES) {
        QGridLayout* grid = LayoutMode::showsSpeaker(choice.mode) ? speakers : galleries;
        // The count before adding is the number of the next cell, so the fifth button has place 4
        // and goes to row 1, column 0. Each grid counts for itself, in the order of CHOICES.
        const int place = grid->count();
        QWidget* const button = createButton(choice.name, choice.mode);
        grid->addWidget(button, place / IN_A_ROW, place % IN_A_ROW);
        if (choice.mode == currentLayout().layoutMode) {
            button->setFocus();
        }
    }
    column->addWidget(createHiddenRow());
}

/// A click on a layout needs no confirmation.
QWidget* ConfSelectLayoutWgt::createHiddenRow()
{
    auto* cancel = named<QPushButton>("cancelBtn", tr("Cancel"));
    auto* ok = named<QPushButton>("okBtn", tr("OK"));
    for (const QPushButton* answer : {cancel, ok}) {
        connect(answer, &QPushButton::clicked, this, &MoveWidget::sig_closeDialog);
    }
    auto* row = named<QWidget>("btnWgt");
    row->setLayout(
        Form::rowLayout({named<QPushButton>("pushButton", tr("Go to web for Advance Mode >>")), cancel, ok}, 16));
    row->hide();
    return row;
}

QWidget* ConfSelectLayoutWgt::createButton(const QString& name, int type)
{
    auto* button = new QPushButton(meetingIcon("layout_" + name, "Layout"), ' ' + name);
    button->setObjectName("layout_" + name);
    button->setProperty("Name", name);
    button->setProperty("Type", type);
    button->setIconSize({56, 40});
    button->setFixedSize(120, 60);
    connect(button, &QPushButton::clicked, this, [this, type] {
        // The closing goes out first, and the next line still uses this object, so a directly
        // connected listener must not delete it on the spot; deleteLater is fine.
        emit sig_closeDialog();
        emit sig_selectLayoutType(type);
    });
    return button;
}
