#include "ui/MeetingUI/confcontrolsidewgt.h"

#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "logic/wqconfctrl.h"
#include "ui/CommonUI/wqdialogmanager.h"
#include "ui/CustomUI/wqmsgbox.h"
#include "ui/MeetingUI/confcontrollistview.h"
#include "ui/MeetingUI/confmuteallwgt.h"
#include "ui/MeetingUI/meetingparts.h"

#include <QBoxLayout>
#include <QLabel>
#include <QLineEdit>
#include <QStackedWidget>

using namespace MeetingParts;
using Form::button;
using Form::rowLayout;

namespace {

using Model = ConfControlListModel;

constexpr int WIDTH = 400;
constexpr int LEAST_WIDTH = 320; // On a narrow screen
constexpr int BAR_HEIGHT = 56;
constexpr int MARGIN = 12;

QWidget* asBar(QWidget* bar, QLayout* contents, int height = BAR_HEIGHT)
{
    contents->setContentsMargins(4, 0, 4, 0); // In line with the rows.
    bar->setLayout(contents);
    bar->setFixedHeight(height);
    return bar;
}

QWidget* pageOf(const char* name, std::initializer_list<QWidget*> parts)
{
    auto* page = named<QWidget>(name);
    auto* layout = new QVBoxLayout(page);
    layout->setContentsMargins(MARGIN, 0, MARGIN, 6);
    layout->setSpacing(0);
    for (QWidget* part : parts) {
        layout->addWidget(part);
    }
    return page;
}

} // namespace

ConfControlSideWgt::ConfControlSideWgt(QWidget* parent)
    : QWidget(parent)
    , m_pages(named<QStackedWidget>("stackedWidget"))
    , m_list(named<ConfControlListView>("confControlListView"))
    , m_sortList(named<ConfControlListView>("confSortListView"))
    , m_count(label("endPointCountLbl"))
    , m_search(Form::field("confControlSearchLet", tr("Search")))
    , m_menuButton(iconButton("menuBtn", "icon_meeting_moremenu", tr("menu")))
    , m_hand(iconButton("handUpBtn", "icon_meeting_handup"))
    , m_muteAllSign(iconButton("muteAllBtn", "icon_meeting_unmuteall", tr("all audio")))
    , m_hostBar(named<QWidget>("confControlBtnWgt"))
{
    setAttribute(Qt::WA_StyledBackground);
    setMaximumWidth(WIDTH);
    setMinimumWidth(LEAST_WIDTH);
    m_pages->addWidget(createControlPage());
    m_pages->addWidget(createSortPage());
    auto* layout = new QVBoxLayout(this);
    layout->setContentsMargins(1, 0, 0, 0);
    layout->addWidget(m_pages);

    m_list->setDragDropEnable(false);
    m_sortList->setDragDropEnable(true);
    slot_countChanged(0);
    showHand(false);
    connectButtons();
    connectConference();
}

QSize ConfControlSideWgt::sizeHint() const
{
    return {WIDTH, QWidget::sizeHint().height()};
}

ConfControlSideWgt::~ConfControlSideWgt()
{
    delete m_muteAllQuestion;
    for (const auto& question : {m_audioQuestion, m_videoQuestion}) {
        if (question) {
            question->closeWidget();
        }
    }
}

QWidget* ConfControlSideWgt::createControlPage()
{
    m_count->setProperty("role", "heading");
    m_hand->setCheckable(true);
    m_hand->setHidden(appContext()->disableFeaturesAdapterMtgSdk());

    QPushButton* muteAll = button(tr("Mute all"), BtnStyle_Hollow);
    QPushButton* unmuteAll = button(tr("Unmute all"), BtnStyle_Hollow);
    muteAll->setObjectName("confMuteAllBtn");
    unmuteAll->setObjectName("confUnmuteAllBtn");
    connect(muteAll, &QPushButton::clicked, this, &ConfControlSideWgt::askToMuteAll);
    connect(unmuteAll, &QPushButton::clicked, this,
            [] { emit WqConfCtrl::Instance()->sig_confControlmuteAll(currentConference().getId(), false, true); });
    asBar(m_hostBar, rowLayout({muteAll, unmuteAll}, 16))->hide();

    return pageOf("confControlPage",
                  {asBar(new QWidget, rowLayout({m_count, createIndicators(), m_menuButton, m_hand})),
                   asBar(new QWidget, rowLayout({m_search}), 48), m_list, m_hostBar});
}

/// They follow the conference, but stay out of sight: the rows show the same.
QWidget* ConfControlSideWgt::createIndicators()
{
    QPushButton* cameras = iconButton("videoAllBtn", "icon_meeting_all cameras");
    cameras->setCheckable(true);
    m_muteAllSign->setCheckable(true);
    auto* indicators = named<QWidget>("disableBtnWgt");
    indicators->setLayout(rowLayout({m_muteAllSign, cameras}));
    indicators->setEnabled(false);
    indicators->hide();
    return indicators;
}

void ConfControlSideWgt::slot_updateMuteAllBtnState()
{
    const bool isMuted = currentConference().getMuteAll();
    m_muteAllSign->setChecked(isMuted);
    m_muteAllSign->setIcon(meetingIcon(isMuted ? "icon_meeting_muteall" : "icon_meeting_unmuteall"));
    explain(m_muteAllSign, isMuted ? tr("Unmute All") : tr("Mute All"));
}

QWidget* ConfControlSideWgt::createSortPage()
{
    QLabel* title = label("confSortTitleLbl", tr("Conference Member Sort"));
    title->setProperty("role", "heading");
    QPushButton* cancel = button(tr("Cancel"), BtnStyle_Hollow);
    QPushButton* ok = button(tr("OK"), BtnStyle_Solid);
    connect(cancel, &QPushButton::clicked, this, &ConfControlSideWgt::endSorting);
    connect(ok, &QPushButton::clicked, this, [this] {
        saveOrder(deviceIdsOf(m_sortList->getPersonList()));
        endSorting();
    });
    return pageOf("confSortPage", {asBar(new QWidget, rowLayout({title})), m_sortList,
                                   asBar(new QWidget, rowLayout({cancel, ok}, 16))});
}

void ConfControlSideWgt::connectButtons()
{
    using View = ConfControlListView;
    auto* meetings = WqConfCtrl::Instance();
    connect(m_list, &View::sig_countChanged, this, &ConfControlSideWgt::slot_countChanged);
    connect(m_list, &View::sig_updateMyState, this, &ConfControlSideWgt::slot_updateMyState);
    connect(m_list, &View::sig_reqHandUp, meetings, &WqConfCtrl::reqHandUp);
    connect(m_list, &View::sig_reqContentShare, this, &ConfControlSideWgt::reqContentShare);
    connect(m_list, &View::sig_reqLocalMute, this, &ConfControlSideWgt::reqLocalMute);
    connect(m_list, &View::sig_reqOperator, meetings, &WqConfCtrl::reqOperator);
    connect(m_list, &View::sig_reqAdminMute, meetings, &WqConfCtrl::reqAdminMute);
    connect(m_list, &View::sig_reqSetHost, meetings, &WqConfCtrl::reqSetHost);
    connect(m_list, &View::sig_reqSetCoHost, meetings, &WqConfCtrl::reqSetCoHost);
    connect(m_list, &View::sig_reqAudioMute, meetings, &WqConfCtrl::reqAudioMute);
    connect(m_list, &View::sig_reqVideoMute, meetings, &WqConfCtrl::reqVideoMute);
    connect(m_list, &View::sig_reqKick, meetings, &WqConfCtrl::reqKick);
    connect(m_search, &QLineEdit::textChanged, m_list, &View::filterPerson);
    connect(m_menuButton, &QPushButton::clicked, this, &ConfControlSideWgt::showMenu);
    connect(m_hand, &QPushButton::clicked, this, [this, meetings](bool raise) {
        m_hand->setChecked(!raise); // Until the service says so.
        meetings->reqHandUp(meetings->getDeviceId(), raise);
    });

    connect(meetings, &WqConfCtrl::sig_hostRequestStartAudio, this, &ConfControlSideWgt::slot_hostRequestStartAudio);
    connect(meetings, &WqConfCtrl::sig_hostRequestStartVideo, this, &ConfControlSideWgt::slot_hostRequestStartVideo);
}

void ConfControlSideWgt::slot_hostRequestStartAudio()
{
    askForConsent(m_audioQuestion, tr("Manager cancel mute audio"), tr("Make sure open your micphone?"),
                  [] { WqConfCtrl::Instance()->setEnableMic(true); });
}

void ConfControlSideWgt::slot_hostRequestStartVideo()
{
    askForConsent(m_videoQuestion, tr("Manager cancel mute video"), tr("Make sure open your camera?"),
                  [] { WqConfCtrl::Instance()->setEnableCamera(true); });
}

void ConfControlSideWgt::reqContentShare(bool open)
{
    WqConfCtrl::Instance()->reqContentShare(open);
}

void ConfControlSideWgt::reqLocalMute(bool mute)
{
    WqConfCtrl::Instance()->reqLocalMute(mute);
}

int ConfControlSideWgt::reqAudioMute(bool mute)
{
    return WqConfCtrl::Instance()->setEnableMic(!mute);
}

int ConfControlSideWgt::reqVideoMute(bool mute)
{
    return WqConfCtrl::Instance()->setEnableCamera(!mute);
}

void ConfControlSideWgt::clearSearch()
{
    m_search->clear();
}

void ConfControlSideWgt::slot_countChanged(int nCount)
{
    m_count->setText(tr("Conf member count : %1").arg(nCount));
}

void ConfControlSideWgt::slot_updateMyState(int nRole, int nFlag)
{
    using Panel = ConfControlSideWgt;
    static const QMap<int, void (Panel::*)(bool)> told{
        {Model::Role_AdminMuteAudio, &Panel::sig_onUpdateAdminMute},
        {Model::Role_LocalMuteAudio, &Panel::sig_onUpdateLocalMute},
        {Model::Role_AudioMute, &Panel::sig_onUpdateAudioMute},
        {Model::Role_VideoMute, &Panel::sig_onUpdateVideoMute},
        {Model::Role_HaveMicphone, &Panel::sig_onUpdateAudioEnable},
        {Model::Role_HaveCamera, &Panel::sig_onUpdateVideoEnable},
    };
    if (nRole == Model::Role_RoleInfo) {
        const int role = MeetingRole::of(nFlag);
        m_hostBar->setVisible(MeetingRole::leads(role));
        m_hand->setDisabled(MeetingRole::leads(role));
        emit sig_onUpdateMyRoleInfo(role);
    } else if (nRole == Model::Role_HandUp) {
        showHand(nFlag != 0);
    } else if (const auto signal = told.value(nRole)) {
        emit(this->*signal)(nFlag != 0);
    }
}

void ConfControlSideWgt::showHand(bool isRaised)
{
    m_hand->setChecked(isRaised);
    m_hand->setIcon(meetingIcon(isRaised ? "icon_meeting_handdown" : "icon_meeting_handup"));
    explain(m_hand, isRaised ? tr("Hand Down") : tr("Hand Up"));
}

void ConfControlSideWgt::askToMuteAll()
{
    const WqConference conference = currentConference();
    auto* question = new ConfMuteAllWgt(conference.getAllowUnmute());
    m_muteAllQuestion = question;
    connect(question, &ConfMuteAllWgt::sig_Accept, this, [id = conference.getId()](const QVariant& allowUnmute) {
        emit WqConfCtrl::Instance()->sig_confControlmuteAll(id, true, allowUnmute.toBool());
    });
    WqDialogManager::Instance()->createDialog(question, tr("Mute All Advanced Operations"), true);
}

void ConfControlSideWgt::askForConsent(QPointer<WqMsgBox>& box, const QString& title, const QString& text,
                                       const std::function<void()>& switchOn)
{
    const auto consent = [switchOn](int answer) {
        if (answer == BoxAnswer::Yes) {
            switchOn();
        }
    };
    if (WqMsgBox* question = WqDialogManager::Instance()->interrupt(this, title, text, consent)) {
        box = question;
    }
}
