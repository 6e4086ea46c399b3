#include "business/wqqorconfprocess.h"

WqQorConfProcess::WqQorConfProcess(QObject* parent)
    : QObject(parent)
{
}
