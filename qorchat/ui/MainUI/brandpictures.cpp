#include "ui/MainUI/brandpictures.h"

#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "provisioning/wqprovision.h"
#include "ui/CustomUI/wqcustomstyle.h"

#include <QDir>
#include <QTimer>

namespace {
const int PATIENCE_MS = 20'000; ///< For both pictures.
} // namespace

BrandPictures::BrandPictures(QObject* parent)
    : QObject(parent)
{
    WqAppContext* const context = WqDatatManager::Instance()->getContext();
    const WqProvision provision = context->getProvision();
    if (!provision.isValid()) {
        return;
    }
    m_folder = context->myPath() + QDir::separator() + "Skin";
    QDir().mkpath(m_folder);
    m_waiting = {{provision.getValue("device.terminalLogo").toString(), "OEM_logo.png"},
                 {provision.getValue("device.welcomePicture").toString(), "OEM_welcome.png"}};
    for (const auto& picture : qAsConst(m_waiting)) {
        QFile::remove(QDir(m_folder).filePath(picture.second));
    }
    WqCustomStyle::instance()->setAppWelcomeWords(provision.getValue("device.welcomeWords").toString());

    connect(&m_downloader, &WqFileDownloader::signal_downloadFinished, this, &BrandPictures::next,
            Qt::QueuedConnection);
    QTimer::singleShot(PATIENCE_MS, this, [this] {
        m_waiting.clear();
        m_downloader.cancelDownload();
    });
    QTimer::singleShot(0, this, &BrandPictures::next); // The main frame comes first.
}

void BrandPictures::next()
{
    while (!m_waiting.isEmpty()) {
        const auto [address, name] = m_waiting.takeFirst();
        if (!address.isEmpty()) {
            m_downloader.downloadFile(address, m_folder, name);
            return;
        }
    }
    emit WqCustomStyle::instance()->sig_onOEMInfoChange();
    deleteLater();
}
