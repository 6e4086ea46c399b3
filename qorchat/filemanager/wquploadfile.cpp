/*
 * Sends one file in three requests, each later one started by the answer to the one before:
 * start() announces the file and gets an id, startUpload() streams the content under that id,
 * complete() closes it. m_stage decides how a failure is told: as an upload error while Running,
 * as a stop error while Stopping. stopUpload() breaks the chain wherever it stands and takes the
 * id, if there is one, to a shutdown request.
 */
#include "filemanager/wquploadfile.h"

#include "filemanager/wqfilemanager.h"

#include <QFileInfo>
#include <QHttpMultiPart>
#include <QJsonDocument>

namespace {

constexpr char UNKNOWN[] = "UNKNOWN";
constexpr char FAILED[] = "Upload failed";

// The body stays empty for the file's own part, where the device set afterwards takes its place.
QHttpPart formPart(const QByteArray& disposition, const QByteArray& body = {})
{
    QHttpPart part;
    part.setRawHeader("Content-Disposition", "form-data; " + disposition);
    part.setBody(body);
    return part;
}

/// As browsers write it: a quote or a line break would end the header.
QByteArray quotedName(const QString& name)
{
    // The name a"b.txt becomes "a%22b.txt", with the outer quotes included.
    return '"' + name.toUtf8().replace('"', "%22").replace('\r', "%0D").replace('\n', "%0A").replace('\\', "%5C") + '"';
}

} // namespace

WqUploadFile::WqUploadFile(const QString& filePath, const QString& roomId, const QString& msgId, QObject* parent)
    : StorageTask(parent)
    , m_filePath(filePath)
    , m_roomId(roomId)
    , m_msgId(msgId)
{
}

void WqUploadFile::start()
{
    const QFileInfo file(m_filePath);
    // This failure is signalled before start() returns, so listeners must be connected by then.
    if (m_isEncrypted || !file.isFile()) {
        fail({m_isEncrypted ? WqFileManager::ENCRYPTED : UNKNOWN, FAILED});
        return;
    }
    const QJsonObject form{{"name", file.fileName()}, {"partTotal", 1}, {"size", file.size()}, {"type", file.suffix()}};
    followAnswer(m_network.post(jsonRequest("room/%1/upload/ready", m_roomId),
                                QJsonDocument(form).toJson(QJsonDocument::Compact)),
                 {UNKNOWN, FAILED}, [this](const JsonReader& data) {
                     m_fileId = data.text("id");
                     startUpload(data.looseInteger64("size"));
                 });
}

void WqUploadFile::startUpload(qint64 size)
{
    auto form = std::make_unique<QHttpMultiPart>(QHttpMultiPart::FormDataType);
    auto* file = new QFile(m_filePath, form.get());
    // On this return the form goes, and the file with it as its child.
    if (m_fileId.isEmpty() || !file->open(QIODevice::ReadOnly)) {
        fail({UNKNOWN, FAILED});
        return;
    }
    QHttpPart content = formPart("name=\"partFile\"; filename=" + quotedName(QFileInfo(m_filePath).fileName()));
    content.setBodyDevice(file);
    form->append(formPart("name=\"partIndex\";", "1"));
    form->append(formPart("name=\"partSize\";", QByteArray::number(size)));
    form->append(content);

    const QNetworkRequest upload = request("upload/%1", m_fileId);
    QNetworkReply* reply = m_network.post(upload, form.get());
    // The form and its open file are read while the request runs, so they must live as long as the
    // reply and are deleted with it.
    form.release()->setParent(reply);
    connect(reply, &QNetworkReply::uploadProgress, this, [this](qint64 sent, qint64 total) {
        // Qt gives -1 for a total it doesn't know; listeners get only totals they can divide by.
        if (total > 0) {
            emit sig_uploadProgress(m_msgId, sent, total);
        }
    });
    followAnswer(reply, {UNKNOWN, FAILED},
                 [this, url = upload.url().toString(QUrl::FullyEncoded)](const JsonReader&) { complete(url); });
}

void WqUploadFile::complete(const QString& url)
{
    followAnswer(m_network.post(request("finish/%1", m_fileId), QByteArray()), {UNKNOWN, FAILED},
                 [this, url](const JsonReader&) {
                     // Set before the signal, so that a stopUpload() from a slot does nothing.
                     m_stage = Stage::Ended;
                     emit sig_uploadFinished(m_msgId, url);
                 });
}

void WqUploadFile::fail(const Error& error)
{
    if (std::exchange(m_stage, Stage::Ended) == Stage::Stopping) {
        emit sig_stopUploadError(m_msgId, error.type, error.text);
    } else {
        emit sig_uploadError(m_msgId, error.type, error.text);
    }
}

void WqUploadFile::stopUpload()
{
    if (m_stage != Stage::Running) {
        return;
    }
    abort();
    // Set before the signal, so that a slot sees isStopping(), and a failing shutdown request is
    // told as a stop error.
    m_stage = Stage::Stopping;
    emit sig_uploadError(m_msgId, UNKNOWN, FAILED);
    const auto stopped = [this](const JsonReader&) {
        m_stage = Stage::Ended;
        emit sig_onStopUpload(m_msgId);
    };
    // Without an id there is nothing to name in a shutdown request, so the stop is confirmed at
    // once.
    if (m_fileId.isEmpty()) {
        stopped(QJsonObject());
    } else {
        followAnswer(m_network.post(request("shutdown/%1", m_fileId), QByteArray()), {UNKNOWN, FAILED}, stopped);
    }
}
