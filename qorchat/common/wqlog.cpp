#include "common/wqlog.h"

#include <QDebug>

WqLog::WqLog(const QString& name)
    : m_name(name)
{
    qDebug() << QString("进入函数:") << m_name;
}

WqLog::~WqLog()
{
    qDebug() << QString("离开函数:") << m_name;
}

void WqLog::critical(const QString& text)
{
    qDebug() << "critical:" << text;
}

void WqLog::info(const QString& text)
{
    qDebug() << "info:" << text;
}

void WqLog::debug(const QString& text)
{
    qDebug() << "debug:" << text;
}

void logWrap(const QString& text)
{
    qDebug() << text;
}
