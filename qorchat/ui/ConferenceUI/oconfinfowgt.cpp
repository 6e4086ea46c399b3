/*
 * Builds a popup of captioned rows and fills it from the meeting panel's JSON, which the SDK hands
 * out as text. The constructor lays out empty labels; setConfInfo then reads the panel, keeps the
 * full number and link for the copy buttons and shows shortened texts. showAt places the popup on
 * the screen.
 */
#include "ui/ConferenceUI/oconfinfowgt.h"

#include "common/appsignals.h"
#include "sdkmanager.h"
#include "tools/jsonreader.h"
#include "ui/CommonUI/form.h"
#include "ui/CustomUI/weblink.h"
#include "ui/CustomUI/wqcustomstyle.h"
#include "ui/CustomUI/wqmsgtip.h"

#include <QClipboard>
#include <QGridLayout>
#include <QGuiApplication>
#include <QLabel>
#include <QScreen>
#include <QToolButton>

using namespace Form;

namespace {

const QSize SIZE(466, 285);
constexpr int CORNER = 10; // as in the skin

JsonReader meetingPanel()
{
    return JsonReader::fromText(QString::fromStdString(QORCLOUD::SDKManager::getInstance()->getMeetingPanel()));
}

} // namespace

OConfInfoWgt::OConfInfoWgt(QWidget* parent)
    : QWidget(parent, Qt::Popup | Qt::FramelessWindowHint | Qt::WindowStaysOnTopHint | Qt::NoDropShadowWindowHint)
    , m_grid(new QGridLayout)
    , m_title(label("confroomTitleLbl"))
{
    setAttribute(Qt::WA_TranslucentBackground);
    setAttribute(Qt::WA_DeleteOnClose);
    setFixedSize(SIZE);
    WqCustomStyle::cutCorners(this, CORNER);

    m_grid->setHorizontalSpacing(12);
    m_grid->setColumnStretch(1, 1);
    m_numberLabel = addRow("confNumberVLbl", QObject::tr("Number"));
    // Follows its addRow directly, since the button goes into the last row. It gets the member's
    // address and reads it at the click, so it copies the full text set later, not the shortened
    // one on the label.
    addCopyButton("cpConfNumberSvwgt", &m_number);
    m_ownerLabel = addRow("hostVLbl", QObject::tr("Conference Owner"));
    m_passcodeLabel = addRow("passcodeVLbl", QObject::tr("Password"));
    m_linkLabel = addRow("inviteLinkVLbl", tr("Invitation link"));
    addCopyButton("cpLinkSvwgt", &m_link);

    auto* report = named<QPushButton>("reportLbl", QCoreApplication::translate("ConferenceHistoryWgt", "Report"));
    report->setCursor(Qt::PointingHandCursor);
    // Read at the click, so the address is the one that the panel has then.
    connect(report, &QPushButton::clicked, this, [] { WebLink::open(meetingPanel().text("reportUrl")); });

    auto* frame = named<QFrame>("frame");
    QBoxLayout* layout = pageLayout(frame, 12);
    layout->addWidget(m_title);
    layout->addLayout(m_grid, 1);
    layout->addWidget(report, 0, Qt::AlignLeft);
    setLayout(rowLayout({frame}));

    // A press on the popup itself must not close it, or its buttons would be gone before their
    // click.
    connect(AppSignals::Instance(), &AppSignals::sig_NSLeftMouseDown, this, [this] {
        if (!underMouse()) {
            close();
        }
    });
}

QLabel* OConfInfoWgt::addRow(const char* name, const QString& caption)
{
    // An empty QGridLayout already counts one row. Without the test the first line would be 1 and
    // row 0 would stay blank.
    const int line = m_grid->count() == 0 ? 0 : m_grid->rowCount();
    QLabel* value = label(name);
    m_grid->addWidget(label("captionLbl", caption + ':'), line, 0);
    m_grid->addWidget(value, line, 1);
    m_grid->setRowMinimumHeight(line, 32);
    return value;
}

void OConfInfoWgt::addCopyButton(const char* name, const QString* text)
{
    auto* copy = named<QToolButton>(name);
    copy->setIcon(QIcon(":/Icon/QrcFile/Icon/icon_copynum_light.svg"));
    copy->setIconSize({16, 16});
    copy->setCursor(Qt::PointingHandCursor);
    copy->setToolTip(tr("Copy"));
    copy->setAccessibleName(copy->toolTip());
    m_grid->addWidget(copy, m_grid->rowCount() - 1, 2);
    connect(copy, &QToolButton::clicked, this, [text] {
        if (!text->isEmpty()) {
            QGuiApplication::clipboard()->setText(*text);
            WqMsgTip::instance()->addMsgTip(tr("Copied to clipboard"));
        }
    });
}

void OConfInfoWgt::setConfInfo(const WqConference&)
{
    const JsonReader panel = meetingPanel();
    m_number = panel.text("conferenceDialNumber");
    m_link = panel.text("inviteLink");
    const QString passcode = panel.text("passcode");

    // The captions take what their language needs.
    ensurePolished();
    // Before the first show the labels have no real width. The outer layout gives the frame its
    // size, then the frame's own layout sizes the grid; in the other order the room would be
    // measured too early.
    layout()->activate();
    m_title->parentWidget()->layout()->activate();
    const int room = m_linkLabel->width();
    setElidedText(m_title, asName(panel.text("title")), SIZE.width() - 2 * MARGIN);
    setElidedText(m_numberLabel, m_number, room);
    setElidedText(m_ownerLabel, asName(panel.text("ownerName")), room);
    setElidedText(m_passcodeLabel, passcode.isEmpty() ? QObject::tr("Has not been set") : passcode, room);
    setElidedText(m_linkLabel, m_link, room);
}

void OConfInfoWgt::showAt(const QPoint& position)
{
    const QScreen* there = QGuiApplication::screenAt(position);
    // A point outside all screens has no screen, and the primary one is used.
    const QRect area = (there ? there : QGuiApplication::primaryScreen())->availableGeometry();
    // right() is the last pixel inside, hence the 1. On a screen from 0 to 1919, x = 1800 becomes
    // 1920 - 466 = 1454. The outer qMax wins on a screen that is too small, which keeps the top
    // left corner visible.
    move(qMax(area.left(), qMin(position.x(), area.right() + 1 - width())),
         qMax(area.top(), qMin(position.y(), area.bottom() + 1 - height())));
    show();
}
