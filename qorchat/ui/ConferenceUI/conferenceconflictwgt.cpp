#include "ui/ConferenceUI/conferenceconflictwgt.h"

#include "common/constants.h"
#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "dataDef/calltitle.h"
#include "tools/jsonreader.h"
#include "ui/CommonUI/roundheadlabel.h"
#include "ui_conferenceconflictwgt.h"

#include <algorithm>
#include <QDateTime>

namespace {

/// A call between two people has no room, and no title.
QString nameOf(const WqConference& conference)
{
    return conference.getRoomId().isEmpty() ? callTitle(conference) : conference.getTitle();
}

QString startOf(const WqConference& conference)
{
    return QDateTime::fromMSecsSinceEpoch(JsonReader::whole(conference.getStartTime())).toString(MINUTE_FORMAT);
}

bool startsEarlier(const WqConference& one, const WqConference& other)
{
    return std::pair(one.getStartTime(), one.getId()) < std::pair(other.getStartTime(), other.getId());
}

} // namespace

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
    const WqAppContext* context = appContext();
    QList<WqConference> byStart = conferences;
    std::sort(byStart.begin(), byStart.end(), startsEarlier);

    m_conferenceIds.clear();
    ui->ConfTreeView->clear();
    bool areAllMine = true;
    for (const WqConference& conference : byStart) {
        m_conferenceIds.append(conference.getId());
        areAllMine = areAllMine && conference.getOwnerId() == context->currentUserID();
        const auto owner = context->getPersonByID(conference.getOwnerId());
        const QPixmap avatar = RoundHeadLabel::pictureIn(owner ? owner->getLocalPath() : conference.getLocalPath(),
                                                         ui->ConfTreeView->iconSize().width());
        new QListWidgetItem(avatar, nameOf(conference) + '\n' + startOf(conference), ui->ConfTreeView);
    }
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
