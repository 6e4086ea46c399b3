#include "business/wqqormessagerecive.h"

#include <QDebug>

WqQorMessageRecive::WqQorMessageRecive(QObject* parent)
    : QObject(parent)
{
}

void WqQorMessageRecive::dispath_Quivvel(const QString& type, const QString&)
{
    qDebug() << "nobody takes this event yet:" << type.section('/', -1);
}

void WqQorMessageRecive::setIsOfflineMsgFinish(bool finished)
{
    m_isOfflineMsgFinish = finished;
}
