/*
 * Fills a list with the conflicting conferences and keeps their ids for the delete button, whose
 * click sends them out and then asks for the window to be closed. Closing is left to the receiver
 * of sig_closeDialog.
 */
#include "ui/ConferenceUI/conferenceconflictwgt.h"

#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "ui/ScheduleUI/confrows.h"
#include "ui_conferenceconflictwgt.h"

ConferenceConflictWgt::ConferenceConflictWgt(QWidget* parent)
    : MoveWidget(parent)
    , ui(std::make_unique<Ui::ConferenceConflictWgt>())
{
    ui->setupUi(this);
    ui->cancelBtn->setBtnStyle(BtnStyle_Hollow);
    ui->deleteBtn->setBtnStyle(BtnStyle_Solid);
}

ConferenceConflictWgt::~ConferenceConflictWgt() = default;

void ConferenceConflictWgt::setConflictConfData(const QList<WqConference>& conferences)
{
    m_conferenceIds.clear();
    bool areAllMine = true;
    for (const WqConference& conference : conferences) {
        m_conferenceIds.append(conference.getId());
        // One conference of another owner is enough to hide the button, wherever it stands in the
        // list.
        areAllMine = areAllMine && conference.getOwnerId() == appContext()->currentUserID();
    }
    ui->ConfTreeView->insertConfs(ConfRow::byStart(conferences));
    ui->deleteBtn->setVisible(areAllMine);
}

void ConferenceConflictWgt::on_deleteBtn_clicked()
{
    emit sig_deleteAndExtend(m_conferenceIds);
    emit sig_closeDialog();
}

void ConferenceConflictWgt::on_cancelBtn_clicked()
{
    emit sig_closeDialog();
}
