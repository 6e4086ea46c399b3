#include "business/wqqorchannelprocess.h"

WqQorChannelProcess::WqQorChannelProcess(QObject* parent)
    : QObject(parent)
{
}
