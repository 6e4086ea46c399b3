/*
 * Writes messages to Qt's debug output. A WqLog object on the stack logs its name when created and
 * again when its scope ends, by whatever way.
 */
#include "common/wqlog.h"

#include <QDebug>

WqLog::WqLog(const QString& name)
    : m_name(name)
{
    qDebug() << QString("enters") << m_name;
}

WqLog::~WqLog()
{
    qDebug() << QString("leaves") << m_name;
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
