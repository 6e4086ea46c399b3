/*
 * Shows an optional picture beside a flat button, centred by a stretch at either end. Only the
 * button reacts to clicks; each one emits sig_onClicked with the caller's stored text, then
 * clicked.
 */
#include "ui/CustomUI/wqclickedwidget.h"

#include <QHBoxLayout>
#include <QIcon>
#include <QLabel>
#include <QToolButton>

namespace {

const QSize ICON_SIZE(24, 24);
const int GAP = 10;

} // namespace

WqClickedWidget::WqClickedWidget(QWidget* parent)
    : QWidget(parent)
    , m_button(new QToolButton(this))
    , m_iconLabel(new QLabel(this))
{
    // Hidden until setICon() gets a picture, so that the layout leaves no gap for it.
    m_iconLabel->hide();
    m_button->setStyleSheet("border:none");
    m_button->setCursor(Qt::PointingHandCursor);
    setCursor(Qt::ArrowCursor);

    auto* row = new QHBoxLayout(this);
    row->setSpacing(GAP);
    row->setContentsMargins(0, 0, 0, 0);
    row->addStretch();
    row->addWidget(m_iconLabel);
    row->addWidget(m_button);
    row->addStretch();

    connect(m_button, &QToolButton::clicked, this, [this] {
        emit sig_onClicked(m_userdata);
        emit clicked(true);
    });
}

void WqClickedWidget::setICon(const QString& path)
{
    const QPixmap picture = QIcon(path).pixmap(ICON_SIZE);
    // An empty path removes the picture, while a path that yields none leaves the earlier one in
    // place.
    if (path.isEmpty()) {
        m_iconLabel->hide();
    } else if (!picture.isNull()) {
        m_iconLabel->setPixmap(picture);
        m_iconLabel->show();
    }
}

void WqClickedWidget::setText(const QString& text)
{
    m_button->setText(text);
}

void WqClickedWidget::setIconAndText(const QString& path, const QString& text)
{
    setICon(path);
    setText(text);
}
