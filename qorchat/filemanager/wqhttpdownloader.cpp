/*
 * Loads files into folders along two paths that share their steps: start() clears an old partial
 * file and loads a new one, place() renames it to the target. The list runs from startListDownLoad
 * through continueDownLoad, startDownLoad and endEntry back to continueDownLoad, one entry at a
 * time, driven by the downloader's finished signal. The waiting calls go through fetch(), which
 * uses a downloader and an event loop of its own and touches neither m_queue nor m_isBusy.
 */
#include "filemanager/wqhttpdownloader.h"

#include "common/waitaside.h"
#include "common/wqfiledownloader.h"
#include "filemanager/wqavatarmanager.h"

#include <cstdio>
#include <QDebug>
#include <QDir>
#include <QEventLoop>

namespace {

/// A failed download removes the file of its name, so it never has the target's.
constexpr char PARTIAL[] = ".tmp";

} // namespace

bool isSVG(const QString& path)
{
    // The size leaves out the closing zero, so four bytes are read; a shorter file yields fewer
    // and doesn't match.
    const QByteArray start = "<svg";
    QFile file(path);
    return file.open(QIODevice::ReadOnly) && file.read(start.size()) == start;
}

bool nameToPng(const QString& name, const QString& path)
{
    return WqAvatarManager::nameToPng(name, path);
}

WqHttpDownloader::WqHttpDownloader(QObject* parent)
    : QObject(parent)
{
}

void WqHttpDownloader::addFile(const QString& url, const QString& path, const QString& fileName,
                               const QString& paintName)
{
    m_queue.append({url, path, fileName, paintName});
}

bool WqHttpDownloader::startListDownLoad()
{
    if (m_isBusy) {
        return false;
    }
    // An empty list gives true as well, but no signal follows, since there is nothing to start.
    continueDownLoad();
    return true;
}

void WqHttpDownloader::continueDownLoad()
{
    m_isBusy = !m_queue.isEmpty();
    if (m_isBusy) {
        startDownLoad(m_queue.takeFirst());
    }
}

void WqHttpDownloader::startDownLoad(const Entry& entry)
{
    if (!entry.isComplete()) {
        qCritical() << "no file or no address";
        endEntry(entry, false);
        return;
    }
    m_running = new WqFileDownloader(this);
    connect(m_running, &WqFileDownloader::downloadProgress, this, &WqHttpDownloader::sig_downloadProgress);
    connect(m_running, &WqFileDownloader::signal_downloadFinished, this, [this, entry] {
        // Cleared before endEntry, which may start the next file and set m_running anew. The
        // downloader is still emitting this signal, so its deletion has to wait.
        std::exchange(m_running, nullptr)->deleteLater();
        endEntry(entry, place(entry));
    });
    start(*m_running, entry);
}

void WqHttpDownloader::endEntry(const Entry& entry, bool ok)
{
    const bool isLast = m_queue.isEmpty();
    // Set before the signal: a slot that hears of the last file may add more and start the list
    // again at once. While entries still wait, the same call is refused, so no second transfer
    // begins.
    m_isBusy = !isLast;
    // Of A, B and C with only B failing, listeners hear (false, B) and then (true, C).
    if (!ok || isLast) {
        emit sig_downloadFinished(ok, entry.fileName);
    }
    if (!isLast) {
        continueDownLoad();
    }
}

void WqHttpDownloader::cancelDownload()
{
    if (m_running) {
        m_running->cancelDownload();
    }
}

void WqHttpDownloader::start(WqFileDownloader& downloader, const Entry& entry)
{
    QDir().mkpath(entry.path);
    // place() judges success by the partial file alone, so one left from an earlier try would pass
    // for the result of this one.
    QFile::remove(entry.target() + PARTIAL);
    downloader.downloadFile(entry.url, entry.path, entry.fileName + PARTIAL);
}

bool WqHttpDownloader::place(const Entry& entry)
{
    const QByteArray target = QFile::encodeName(entry.target());
    // For the path "/a" and the name "b.png" this moves "/a/b.png.tmp" to "/a/b.png". It fails if
    // no partial file has come.
    if (std::rename((target + PARTIAL).constData(), target.constData()) != 0) {
        return false;
    }
    if (!entry.paintName.isEmpty() && isSVG(entry.target())) {
        nameToPng(entry.paintName, entry.target());
    }
    return true;
}

bool WqHttpDownloader::fetch(const Entry& entry, bool force, bool isExternal)
{
    if (!entry.isComplete()) {
        return false;
    }
    if (!force && QFile::exists(entry.target())) {
        qDebug() << "the file is there already";
        return true;
    }
    if (isExternal) {
        m_isExternalFinished = false;
    }
    waitAside([&] {
        WqFileDownloader downloader;
        QEventLoop loop;
        connect(&downloader, &WqFileDownloader::signal_downloadFinished, &loop, &QEventLoop::quit);
        if (isExternal) { // Directly, since this object's thread waits.
            connect(&downloader, &WqFileDownloader::downloadProgress, this, &WqHttpDownloader::sig_downloadProgress,
                    Qt::DirectConnection);
        }
        start(downloader, entry);
        loop.exec();
    });
    const bool isThere = place(entry);
    if (isExternal) {
        // Set before the signal, so that a slot asking isDownloadExternalFinish() gets true.
        m_isExternalFinished = true;
        emit sig_downloadExternalFinished();
    }
    return isThere;
}

bool WqHttpDownloader::syncDownload(const QString& url, const QString& path, const QString& fileName,
                                    const QString& paintName, bool force)
{
    const Entry entry{url, path, fileName, paintName};
    const bool isThere = fetch(entry, force, false);
    // A forced fetch that fails leaves an older file in place, and then nothing is painted over
    // it. The result stays that of the fetch, even when a picture was painted.
    if (entry.isComplete() && !paintName.isEmpty() && !QFile::exists(entry.target())) {
        nameToPng(paintName, entry.target());
    }
    return isThere;
}

bool WqHttpDownloader::syncDownloadDirect(const QString& url, const QString& path, const QString& fileName,
                                          const QString& paintName, bool force)
{
    return fetch({url, path, fileName, paintName}, force, false);
}

bool WqHttpDownloader::slot_syncDownloadExternal(const QString& url, const QString& path, const QString& fileName,
                                                 const QString&, bool forecDown)
{
    return fetch({url, path, fileName, {}}, forecDown, true);
}
