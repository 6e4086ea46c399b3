#pragma once

#include "common/wqfiledownloader.h"

/// Fetches the tenant's logo and welcome picture, one after the other, and announces the brand when they are there. A
/// server that doesn't answer only leaves the built-in ones.
class BrandPictures : public QObject
{
    Q_OBJECT

public:
    explicit BrandPictures(QObject* parent = nullptr);

private:
    void next();

    WqFileDownloader m_downloader;
    QList<QPair<QString, QString>> m_waiting; ///< Addresses and file names.
    QString m_folder;
};
