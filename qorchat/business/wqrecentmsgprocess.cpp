#include "business/wqrecentmsgprocess.h"

WqRecentMsgProcess::WqRecentMsgProcess(QObject* parent)
    : QObject(parent)
{
}
