#include "ui/MainUI/pageconference.h"

#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "confsdk_names.h"
#include "dataDef/conferencevalues.h"
#include "logic/wqconfctrl.h"
#include "ui/AddressBookUI/pageparts.h"
#include "ui/CommonUI/form.h"
#include "ui/CustomUI/elidedlabel.h"
#include "ui/CustomUI/wqpmilabel.h"
#include "ui/CustomUI/wqpublicbtn.h"
#include "ui/MainUI/welcomepage.h"
#include "ui/ScheduleUI/conferenceview.h"
#include "ui/ScheduleUI/confrows.h"
#include "ui/ScheduleUI/roomview.h"

#include <QStackedWidget>

namespace CONF = QORCLOUD::CONF;

namespace {

constexpr int START_PAUSE_MS = 5000;
constexpr int LOADING_PAUSE_MS = 300;
constexpr char SCHEDULE_ICON[] = ":/Icon/QrcFile/Icon/icon_schedule_conference.svg";

enum Page { Welcome, Details };

QAbstractButton* mainButton(const char* name, const QString& text, const QString& icon = {})
{
    WqPublicBtn* button = Form::button(name, text, BtnStyle_Solid, icon);
    button->setFocusPolicy(Qt::TabFocus);
    button->setFixedSize(qMax(160, button->fontMetrics().horizontalAdvance(text) + 64), Form::FIELD_HEIGHT);
    return button;
}

QLabel* pictureLabel(const char* name, const QString& path, int side)
{
    auto* label = Form::named<QLabel>(name);
    label->setPixmap(QIcon(path).pixmap(side, side));
    return label;
}

} // namespace

PageConference::PageConference(QWidget* parent)
    : QWidget(parent)
    , m_pages(Form::named<QStackedWidget>("stackedWidget"))
    , m_views(Form::named<QStackedWidget>("optionsSwgt"))
    , m_notice(new EmptyState)
    , m_title(Form::named<ElidedLabel>("confTitleLbl"))
    , m_state(Form::named<QLabel>("confStateLbl"))
    , m_vipMark(pictureLabel("vipSvwgt", ":/Icon/QrcFile/Icon/icon_VIP_light.svg", 20))
    , m_pmiMark(Form::named<WqPmiLabel>("pmilbl"))
    , m_shareButton(
          DetailView::iconButton("btnCpyInvt", ":/Icon/QrcFile/Icon/icon_conf_shareInvitation.svg", tr("Share")))
    , m_editButton(DetailView::iconButton("btnEdit", ":/Icon/QrcFile/Icon/icon_basic_edit.svg", tr("Edit")))
    , m_deleteButton(DetailView::iconButton("btnDelete", ":/Icon/QrcFile/Icon/icon_basic_delete.svg", tr("Delete")))
    , m_createButton(mainButton("btnCreate", tr("Schedule Conference"), SCHEDULE_ICON))
    , m_startButton(mainButton("btnStart", tr("Join conf"), ":/Icon/QrcFile/Icon/icon_conf_begin.svg"))
    , m_terminateButton(mainButton("btnTerminate", tr("Terminate conf")))
{
    m_pages->addWidget(makeWelcome());
    m_pages->addWidget(makeDetails());
    m_views->addWidget(m_notice);
    Form::fill(this, {m_pages});
    initConnections();
    connectDetails();
    connectActions();
}

QWidget* PageConference::makeWelcome()
{
    auto* welcome = Form::named<WelcomePage>("pageEmptyTip");
    welcome->setButtonHint(tr("You can click the button \""), SCHEDULE_ICON, tr("\" to arrange a meeting."));
    return welcome;
}

QWidget* PageConference::makeDetails()
{
    m_title->setProperty("role", "pageTitle");
    m_state->setProperty("role", "caption");
    QWidget* head =
        Form::row({m_title, m_state, m_vipMark, m_pmiMark, nullptr, m_shareButton, m_editButton, m_deleteButton});
    head->layout()->setContentsMargins(24, 0, 16, 0);
    head->setFixedHeight(56);
    auto* rule = new QFrame;
    rule->setProperty("role", "rule");
    rule->setFixedHeight(1);
    m_bottomBar = Form::row({nullptr, m_createButton, m_startButton, m_terminateButton, nullptr});
    m_terminateButton->hide();
    m_bottomBar->layout()->setContentsMargins(24, 12, 24, 24);
    return Form::column({head, rule, m_views, m_bottomBar}, 0);
}

void PageConference::initConnections()
{
    using Self = PageConference;
    const WqConfCtrl* meetings = WqConfCtrl::Instance();
    connect(meetings, &WqConfCtrl::sig_ifConflistEmpty, this, &Self::slot_conflistIsEmpty);
    connect(meetings, qOverload<QString>(&WqConfCtrl::sig_conferenceChanged), this, &Self::slot_conferenceChanged);
    const auto releaseStart = [this] { slot_checkSet_StartBtnStatus(StartReleased); };
    connect(meetings, &WqConfCtrl::sig_joinConfSuccess, this, releaseStart, Qt::QueuedConnection);
    connect(meetings, &WqConfCtrl::sig_onCallEnd, this, releaseStart, Qt::QueuedConnection);
    connect(meetings, &WqConfCtrl::sig_onConfTerminate, this, releaseStart);
    connect(meetings, &WqConfCtrl::sig_onAdvanceOptionsOk, this, [this] {
        if (m_conferenceView) {
            m_conferenceView->showConference(m_curConf);
        }
        if (m_templateView) {
            m_templateView->showTemplate(m_curConfTemp);
        }
    });
}

void PageConference::connectDetails()
{
    const WqConfCtrl* meetings = WqConfCtrl::Instance();
    const auto showIfChosen = [this, meetings](auto answer, auto idOf, auto show) {
        connect(meetings, answer, this, [this, idOf, show](const auto& details) {
            if ((details.*idOf)() == appContext()->getCurShowDetailId()) {
                (this->*show)(details);
            }
        });
    };
    using Self = PageConference;
    showIfChosen(&WqConfCtrl::sig_onConfInfo, &WqConference::getId, &Self::slot_setConfData);
    showIfChosen(&WqConfCtrl::sig_setCurConfRoom, &WqConferenceRoom::getRoomId, &Self::slot_setMyConfRoomData);
    showIfChosen(&WqConfCtrl::sig_onConfTemplateDetail, &WqConference::getId, &Self::slot_onConfTemplateDetail);
    showIfChosen(&WqConfCtrl::sig_onlocalConfRoomDetail, &WqLocalConfRoom::getId, &Self::slot_onlocalConfRoomDetail);

    m_loadingPause.setSingleShot(true);
    m_loadingPause.setInterval(LOADING_PAUSE_MS);
    connect(&m_loadingPause, &QTimer::timeout, this, [this] { m_notice->setHint(tr("Loading...")); });
    // A refusal doesn't tell whose details it concerns. If they were another's, the awaited ones still come.
    connect(meetings, &WqConfCtrl::sig_onConfRequestEnded, this, [this](const QString& command) {
        static const QStringList QUESTIONS{CONF::INFO, CONF::ROOMINFO, CONF::TEMPLATEDETAIL, CONF::LOCALROOMDETAIL};
        if (QUESTIONS.contains(command)) {
            tellThatDetailsFailed();
        }
    });
}

void PageConference::slot_awaitDetails(const QString& id, const QString& name)
{
    WqAppContext* context = appContext();
    const bool isOnPage = m_pages->currentIndex() == Details && m_views->currentWidget() != m_notice;
    if (isOnPage && id == context->getCurShowDetailId()) {
        return; // They are only renewed.
    }
    context->setCurShowDetailId(id);
    showPart(m_notice, name);
    showButtons({});
    m_notice->setHint({});
    m_loadingPause.start();
    if (!context->getServerConnectedStatus()) {
        tellThatDetailsFailed();
    }
}

void PageConference::tellThatDetailsFailed()
{
    m_loadingPause.stop();
    m_notice->setHint(tr("The details can't be loaded."));
}

void PageConference::showConfPage(bool isEmbedded)
{
    m_isEmbedded = isEmbedded;
    if (isEmbedded) {
        WqConfCtrl::Instance()->disconnect(this);
        m_bottomBar->hide();
    }
    showButtons({});
    m_pages->setCurrentIndex(Details);
}

void PageConference::showPart(QWidget* part, const QString& title)
{
    m_title->setFullText(title);
    for (QLabel* mark : {m_state, m_vipMark, m_pmiMark}) {
        mark->hide();
    }
    m_editButton->setEnabled(true);
    m_views->setCurrentWidget(part);
    m_pages->setCurrentIndex(Details);
}

template<class View>
View* PageConference::showView(View*& view, Kind kind, const QString& title)
{
    if (!view) {
        view = new View;
        m_views->addWidget(view);
    }
    m_kind = kind;
    showPart(view, title);
    return view;
}

void PageConference::showButtons(const QList<QAbstractButton*>& shown)
{
    for (QAbstractButton* button : {m_shareButton, m_editButton, m_deleteButton, m_createButton, m_startButton}) {
        button->setVisible(!m_isEmbedded && shown.contains(button));
    }
}

void PageConference::slot_setConfData(const WqConference& data)
{
    m_curConf = data;
    showView(m_conferenceView, Conference, ConfRow::titleOf(data))->showConference(data);

    const QString state = ConfRow::statusName(data.getStatus());
    m_state->setText('(' + state + ')');
    m_state->setVisible(!state.isEmpty() && !data.getUsePmi());
    m_pmiMark->setVisible(data.getUsePmi());

    const bool isOwner = data.getOwnerId() == appContext()->currentUserID();
    const bool isFuture = data.getStatus() == ConfStatus::FUTURE;
    const bool isOver = data.getStatus() == ConfStatus::FINISHED;
    showButtons({
        !isOver && data.getInviteMode() == InviteMode::OPEN_TO_GUESTS ? m_shareButton : nullptr,
        isFuture ? m_editButton : nullptr,
        isFuture && isOwner ? m_deleteButton : nullptr,
        !isOver && !state.isEmpty() ? m_startButton : nullptr,
    });
    m_editButton->setEnabled(isOwner || data.getInviteMode() != InviteMode::OWNER_INVITES);
    slot_checkSet_StartBtnStatus(ConfShown);
}

void PageConference::slot_checkSet_StartBtnStatus(PageConfEvent e)
{
    if (e == StartPressed) {
        QTimer::singleShot(START_PAUSE_MS, this, [this] { slot_checkSet_StartBtnStatus(StartReleased); });
    }
    m_startButton->setEnabled(!WqConfCtrl::Instance()->getSdkIsRunning());
}

void PageConference::slot_setMyConfRoomData(const WqConferenceRoom& data)
{
    showView(m_roomView, Room, data.getDisplayName())->showRoom(data);
    m_vipMark->setVisible(data.getVip());
    showButtons({m_shareButton, m_createButton});
}

void PageConference::slot_onConfTemplateDetail(const WqConference& confTemplate)
{
    m_curConfTemp = confTemplate;
    showView(m_templateView, Template, confTemplate.getTemplateName())->showTemplate(confTemplate);
    if (confTemplate.getOwnerId() == appContext()->currentUserID()) {
        showButtons({m_editButton, m_deleteButton, m_createButton});
    } else {
        showButtons({m_createButton});
    }
}

void PageConference::slot_onlocalConfRoomDetail(const WqLocalConfRoom& localConfRoom)
{
    m_curLocalConfRoom = localConfRoom;
    showView(m_placeView, Place, localConfRoom.getName())->showPlace(localConfRoom);
    showButtons({m_createButton});
}

void PageConference::slot_conferenceChanged(const QString& inviteMode)
{
    if (m_pages->currentIndex() == Details && m_conferenceView && m_views->currentWidget() == m_conferenceView) {
        WqConference changed = m_curConf;
        changed.setInviteMode(inviteMode);
        slot_setConfData(changed);
        emit WqConfCtrl::Instance()->sig_conferenceChanged(changed);
    }
}

void PageConference::slot_conflistIsEmpty(bool empty)
{
    if (empty) {
        appContext()->setCurShowDetailId({});
        m_pages->setCurrentIndex(Welcome);
    }
}
