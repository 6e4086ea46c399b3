#include "ui/MainUI/conferencelistwidget.h"

#include "common/wqconnectmanager.h"
#include "ui/CustomUI/wqcustomstyle.h"
#include "ui/CustomUI/wqtoolbtn.h"

#include <QBoxLayout>

ConferenceListWidget::ConferenceListWidget(QWidget* parent)
    : EmptyList(":/Icon/QrcFile/Icon/empty_conferences.svg", tr("Conferences"),
                tr("Your scheduled conferences will appear here."), parent)
{
    auto* join = new WqToolBtn(this);
    join->setFixedSize(66, 90);
    WqCustomStyle::setFont(join, FontSize12);
    join->setBtnType(ToolBtn_JoinConf);
    join->setObjectName("joinConfBtn");
    static_cast<QBoxLayout*>(layout())->insertWidget(0, join, 0, Qt::AlignHCenter);
    connect(join, &QAbstractButton::clicked, WqConnectManager::Instance(),
            &WqConnectManager::sig_showJoinConferenceWgt);
}
