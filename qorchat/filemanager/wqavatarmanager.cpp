#include "filemanager/wqavatarmanager.h"

#include "common/appsignals.h"
#include "filemanager/picturefile.h"
#include "filemanager/wqavatardownload.h"

#include <QBuffer>
#include <QCoreApplication>
#include <QDebug>
#include <QFile>
#include <QMap>
#include <QNetworkAccessManager>
#include <QPainter>
#include <QTextBoundaryFinder>
#include <QThread>
#include <QUrl>

struct WqAvatarManager::Request
{
    QString userId;
    QString url;
    QString name;
    QString localPath;
    bool fetch;
};

/// Touched only on the manager's own thread.
struct WqAvatarManager::Private
{
    QNetworkAccessManager* network = nullptr;
    QMap<QString, Request> waiting; ///< By user: a newer request takes the place of an older one.
    QMap<QString, Request> running; ///< By user.
};

namespace {

constexpr int MAX_DOWNLOADS = 21;

bool isWebAddress(const QString& url)
{
    const QString scheme = QUrl(url).scheme();
    return scheme == "http" || scheme == "https";
}

/// The same name has the same colour everywhere: from its Latin-1 characters, read as signed bytes.
QColor colorOf(const QString& name)
{
    int sum = 0;
    for (const QChar character : name) {
        sum += character.unicode() <= 0xFF ? static_cast<qint8>(character.unicode()) : 0;
    }
    const int red = (sum % 255 + 255) % 255;
    const int green = (red + 50) % 255;
    return {red, green, (green + 30) % 255};
}

QString firstCharacter(const QString& text)
{
    QTextBoundaryFinder finder(QTextBoundaryFinder::Grapheme, text); // A flag is two signs, and some letters are more.
    return text.left(finder.toNextBoundary());
}

void announce(const QString& userId, const QString& localPath)
{
    if (QFile::exists(localPath)) {
        emit AppSignals::Instance()->sig_onDownloadAvatar(userId, localPath);
    }
}

} // namespace

WqAvatarManager* WqAvatarManager::Instance()
{
    // Never destroyed: other threads may still ask while the process ends. Its thread ends with the application object.
    static QThread* thread = nullptr;
    static auto* const instance = [] {
        auto* const manager = new WqAvatarManager;
        thread = new QThread;
        thread->setObjectName("avatars");
        manager->moveToThread(thread);
        connect(thread, &QThread::finished, manager, [manager] { delete manager->d->network; });
        thread->start();
        qAddPostRoutine([] {
            thread->requestInterruption();
            thread->quit();
            thread->wait();
        });
        return manager;
    }();
    return instance;
}

WqAvatarManager::WqAvatarManager(QObject* parent)
    : QObject(parent)
    , d(std::make_unique<Private>())
{
}

WqAvatarManager::~WqAvatarManager() = default;

void WqAvatarManager::getAvatar(const QString& userId, const QString& url, const QString& name,
                                const QString& localPath, bool fetch)
{
    if (userId.isEmpty() || localPath.isEmpty()) {
        qDebug() << "getAvatar----userId is empty" << userId << localPath;
        return;
    }
    const Request request{userId, url, name, localPath, fetch};
    QMetaObject::invokeMethod(this, [this, request] { handle(request); }, Qt::QueuedConnection);
}

void WqAvatarManager::handle(const Request& request)
{
    if (QThread::currentThread()->isInterruptionRequested()) {
        return;
    }
    if (request.fetch && isWebAddress(request.url)) {
        d->waiting.insert(request.userId, request);
        startDownload();
        return;
    }
    const bool isThere = d->running.contains(request.userId) || isPictureFile(request.localPath);
    if (request.fetch || !isThere) {
        nameToPng(request.name, request.localPath);
        announce(request.userId, request.localPath);
    }
}

void WqAvatarManager::startDownload()
{
    for (auto next = d->waiting.begin(); next != d->waiting.end() && d->running.size() < MAX_DOWNLOADS;) {
        if (d->running.contains(next.key())) {
            ++next;
            continue;
        }
        const Request request = *next;
        next = d->waiting.erase(next);
        d->running.insert(request.userId, request);
        if (!d->network) {
            d->network = new QNetworkAccessManager;
        }
        auto* const download = new WqAvatarDownload(d->network);
        connect(download, &WqAvatarDownload::sig_downloadAvatarFinished, this, &WqAvatarManager::slot_downloadFinised);
        connect(download, &WqAvatarDownload::sig_downloadAvatarError, this, &WqAvatarManager::slot_downloadError);
        download->download(request.userId, request.localPath, request.url);
    }
}

void WqAvatarManager::slot_downloadFinised(const QString& userId, const QString& localPath)
{
    d->running.remove(userId);
    announce(userId, localPath);
    startDownload();
}

void WqAvatarManager::slot_downloadError(const QString& userId, const QString& localPath)
{
    const Request request = d->running.value(userId);
    emit AppSignals::Instance()->sig_onDownloadAvatarError(userId, localPath);
    if (!isPictureFile(localPath)) {
        nameToPng(request.name, localPath);
    }
    slot_downloadFinised(userId, localPath);
}

QImage WqAvatarManager::nameToImage(const QString& name)
{
    const QString text = name.trimmed();
    if (text.isEmpty()) {
        return {};
    }
    // An image, not a pixmap: this runs on any thread.
    QImage picture(58, 62, QImage::Format_RGB32);
    picture.fill(colorOf(text));
    QPainter painter(&picture);
    QFont font("Microsoft Yahei");
    font.setPixelSize(42);
    painter.setFont(font);
    painter.setPen(Qt::white);
    painter.drawText(picture.rect(), Qt::AlignCenter, firstCharacter(text));
    painter.end();
    return picture;
}

bool WqAvatarManager::nameToPng(const QString& name, const QString& path)
{
    const QImage picture = nameToImage(name);
    if (picture.isNull()) {
        qDebug() << "nameToPng--------name is empty";
        return true;
    }
    QByteArray png;
    QBuffer buffer(&png);
    picture.save(&buffer, "png");
    if (!writePictureFile(path, png)) {
        qDebug() << "nameToPng save ret" << false << path;
    }
    return true;
}
