#pragma once

#include "common/wqconfigmgr.h"

#include <QLocale>

/// That of the language in which the client speaks, which needn't be the desktop's.
inline QLocale usersLocale()
{
    static const QHash<QString, QString> chinese{{"1", "zh_CN"}, {"2", "zh_TW"}};
    return QLocale(chinese.value(WqConfigMgr().getAppLang(), "en_US"));
}
