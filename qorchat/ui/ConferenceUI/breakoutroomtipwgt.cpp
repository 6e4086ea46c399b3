#include "ui/ConferenceUI/breakoutroomtipwgt.h"

#include "ui/ConferenceUI/dialogparts.h"

#include <cmath>
#include <QBoxLayout>
#include <QIcon>
#include <QLabel>
#include <QPainter>

using namespace DialogParts;

namespace {

constexpr int SHADOW = 10;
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
    QVBoxLayout* layout = column(this, 12);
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
    const bool joins = status == Joining;
    const QIcon icon(joins ? ":/Icon/QrcFile/Icon/icon_breakoutroom_jion.svg"
                           : ":/Icon/QrcFile/Icon/icon_breakoutroom_back.svg");
    m_icon->setPixmap(icon.pixmap(ICON));
    m_mainTip->setText(joins ? tr("Joining the break-out room......") : tr("Returning to main venue......"));
    m_subTip->setText(tr("Just a few seconds, please"));
}

void BreakoutRoomTipWgt::paintEvent(QPaintEvent*)
{
    QPainter painter(this);
    painter.setRenderHint(QPainter::Antialiasing);
    const QRect card = rect().adjusted(SHADOW, SHADOW, -SHADOW, -SHADOW);
    painter.setPen(Qt::NoPen);
    painter.setBrush(Qt::white);
    painter.drawRoundedRect(card, 8, 8, Qt::RelativeSize);
    painter.setBrush(Qt::NoBrush);
    for (int ring = 0; ring < SHADOW; ++ring) {
        painter.setPen(QColor(0, 0, 0, int(150 - 50 * std::sqrt(ring))));
        painter.drawRect(card.adjusted(-ring, -ring, ring, ring));
    }
}
