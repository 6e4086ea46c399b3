/*
 * Paints a tool button in layers: the style's ground, then the picture, then the shortened text.
 * setPerson() stores what paintEvent() reads, and the picture is asked for at each paint, so a
 * plain update() is enough once an avatar has been downloaded.
 */
#include "ui/PopupUI/personbutton.h"

#include "common/appsignals.h"
#include "dataDef/wqperson.h"
#include "tools/plaintext.h"
#include "ui/CommonUI/rowpictures.h"

#include <QStyleOptionToolButton>
#include <QStylePainter>

namespace {

constexpr int PICTURE = 32;
constexpr int PADDING = 4;

} // namespace

PersonButton::PersonButton(QWidget* parent)
    : QToolButton(parent)
{
    // Ignored lets a layout make the button narrower than its text, which paintEvent() then
    // elides.
    setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Fixed);
    setFixedHeight(PICTURE + 2 * PADDING);
    connect(AppSignals::Instance(), &AppSignals::sig_onDownloadAvatar, this, qOverload<>(&QWidget::update));
}

void PersonButton::setPerson(const WqAddressBook& person, const QString& text)
{
    m_picture = person.getLocalPath();
    m_name = person.getName();
    setText(text.simplified());
    setToolTip(asPlainText(text));
    update();
}

void PersonButton::paintEvent(QPaintEvent*)
{
    QStyleOptionToolButton ground;
    initStyleOption(&ground);
    // Otherwise the style would draw the text too, beneath the one drawn below.
    ground.text.clear();
    QStylePainter painter(this);
    painter.drawComplexControl(QStyle::CC_ToolButton, ground);
    painter.drawPixmap(PADDING, PADDING, RowPictures::round(m_picture, m_name, PICTURE));
    // The text starts at 32 + 4 * 4 = 48, which is 12 after the picture's end at 36, and stops 4
    // before the right edge.
    const QRect place = rect().adjusted(PICTURE + 4 * PADDING, 0, -PADDING, 0);
    painter.drawText(place, Qt::AlignVCenter, fontMetrics().elidedText(text(), Qt::ElideRight, place.width()));
}
