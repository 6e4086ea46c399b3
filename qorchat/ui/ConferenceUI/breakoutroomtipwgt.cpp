/*
 * Draws a frameless card with an icon above two lines of text, held in the middle by a stretch on
 * either side. The constructor leaves the three labels empty, so setStatus() has to be called for
 * anything to be read.
 */
#include "ui/ConferenceUI/breakoutroomtipwgt.h"

#include "ui/CommonUI/form.h"
#include "ui/CustomUI/wqcustomstyle.h"

#include <QBoxLayout>
#include <QIcon>
#include <QLabel>

using namespace Form;

namespace {

constexpr int CORNER = 10; // as in the skin
constexpr int ICON = 60;

} // namespace

BreakoutRoomTipWgt::BreakoutRoomTipWgt(QWidget* parent)
    : MoveWidget(parent)
    , m_icon(label("iconLbl"))
    , m_mainTip(label("mainTipLbl"))
    , m_subTip(label("subTipLbl"))
{
    setWindowFlags(Qt::FramelessWindowHint);
    setFixedSize(380, 243);
    // Without this the window would fill its whole rectangle, and the area around the rounded
    // frame would show.
    setAttribute(Qt::WA_TranslucentBackground);
    WqCustomStyle::cutCorners(this, CORNER);
    auto* frame = named<QFrame>("mainFrame");
    setLayout(rowLayout({frame}));
    QBoxLayout* layout = pageLayout(frame, 12);
    layout->addStretch();
    for (QLabel* line : {m_icon, m_mainTip, m_subTip}) {
        line->setAlignment(Qt::AlignCenter);
        layout->addWidget(line);
    }
    layout->addStretch();
}

void BreakoutRoomTipWgt::setStatus(int status)
{
    if (status != Joining && status != Returning) {
        return;
    }
    // Other values have returned above, so whatever isn't Joining is Returning here.
    const bool joins = status == Joining;
    const QIcon icon(joins ? ":/Icon/QrcFile/Icon/icon_breakoutroom_jion.svg"
                           : ":/Icon/QrcFile/Icon/icon_breakoutroom_back.svg");
    m_icon->setPixmap(icon.pixmap(ICON));
    m_mainTip->setText(joins ? tr("Joining the break-out room......") : tr("Returning to main venue......"));
    m_subTip->setText(tr("Just a few seconds, please"));
}
