#pragma once

#include <QMetaType>
#include <QString>

/// How a new version is to be obtained. The address stands in the member of its mode.
struct WqUpdateInfo
{
    enum Mode : quint32 { WebPage, Ready, Downloading };

    quint32 mode = WebPage;
    QString mode2Url;
    QString mode1Url;
    QString mode0Url; ///< Opened in the system's browser.
};

Q_DECLARE_METATYPE(WqUpdateInfo)
