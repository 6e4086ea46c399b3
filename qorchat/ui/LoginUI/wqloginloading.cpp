#include "ui/LoginUI/wqloginloading.h"

#include <QLabel>
#include <QMovie>
#include <QVBoxLayout>

WqLoginLoading::WqLoginLoading(QWidget* parent)
    : QWidget(parent)
    , m_movie(new QMovie(":/Icon/QrcFile/Icon/loading.gif", {}, this))
{
    auto* picture = new QLabel;
    picture->setFixedSize(102, 50);
    picture->setScaledContents(true);
    picture->setMovie(m_movie);
    auto* text = new QLabel(tr("Loading....."));
    text->setAlignment(Qt::AlignCenter);

    auto* column = new QVBoxLayout(this);
    column->setSpacing(8);
    column->setMargin(0);
    column->addStretch();
    column->addWidget(picture, 0, Qt::AlignHCenter);
    column->addWidget(text);
    column->addStretch();
}

void WqLoginLoading::showEvent(QShowEvent* event)
{
    m_movie->start();
    QWidget::showEvent(event);
}

void WqLoginLoading::hideEvent(QHideEvent* event)
{
    m_movie->stop();
    QWidget::hideEvent(event);
}
