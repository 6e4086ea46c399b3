/*
 * Draws a label's text on one line and ends it with an ellipsis when it is wider than the contents
 * rectangle. The label itself keeps the uncut text. Painting and the tool tip both ask
 * shownText(), which measures anew each time, so a resize leaves nothing to update.
 */
#include "ui/CustomUI/elidedlabel.h"

#include "tools/plaintext.h"

#include <QHelpEvent>
#include <QStylePainter>
#include <QToolTip>

ElidedLabel::ElidedLabel(QWidget* parent)
    : QLabel(parent)
{
    setTextFormat(Qt::PlainText);
}

void ElidedLabel::setFullText(const QString& text)
{
    setText(text.simplified());
}

QSize ElidedLabel::minimumSizeHint() const
{
    // Lets a layout make the label narrower than its text.
    return {0, QLabel::minimumSizeHint().height()};
}

QString ElidedLabel::shownText() const
{
    const bool fits = fontMetrics().horizontalAdvance(text()) <= contentsRect().width();
    return fits ? text() : fontMetrics().elidedText(text(), Qt::ElideRight, contentsRect().width());
}

bool ElidedLabel::event(QEvent* event)
{
    if (event->type() == QEvent::ToolTip && shownText() != text()) {
        QToolTip::showText(static_cast<QHelpEvent*>(event)->globalPos(), asPlainText(text()), this);
        return true;
    }
    return QLabel::event(event);
}

void ElidedLabel::paintEvent(QPaintEvent*)
{
    QStylePainter(this).drawItemText(contentsRect(), static_cast<int>(alignment()), palette(), isEnabled(), shownText(),
                                     foregroundRole());
}
