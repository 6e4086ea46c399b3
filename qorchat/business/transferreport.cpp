#include "business/transferreport.h"

#include "filemanager/wqfilemanager.h"
#include "tools/jsonreader.h"

#include <algorithm>
#include <QDebug>

namespace {

enum Status { Finished, Progress, Failed };

/// Only uploads name the kind of their error.
constexpr char UNKNOWN_ERROR[] = "UNKNOWN";

struct Report
{
    explicit Report(const QString& data)
        : json(JsonReader::fromText(data))
        , msgId(json.text("msgID"))
    {
    }

    /// Whether it has this status, and these texts.
    bool is(Status status, std::initializer_list<const char*> texts = {}) const
    {
        return json.integer("status", -1) == status && json.isText("msgID") &&
               std::all_of(texts.begin(), texts.end(), [this](const char* name) { return json.isText(name); });
    }
    bool isProgress() const { return is(Progress) && now() >= 0 && json.toObject().value("total").isDouble(); }
    qint64 now() const { return json.integer64("now", -1); }
    qint64 total() const { return json.integer64("total"); }

    void drop() const { qWarning() << "a file report can't be read, status" << json.integer("status", -1); }

    const JsonReader json;
    const QString msgId;
};

} // namespace

void reportDownload(const QString& data)
{
    const Report report(data);
    auto* files = WqFileManager::Instance();
    if (report.is(Finished, {"localpath"})) {
        emit files->sig_downloadFinished(report.msgId, report.json.text("localpath"));
    } else if (report.isProgress()) {
        emit files->sig_downloadProgress(report.msgId, report.now(), report.total());
    } else if (report.is(Failed)) {
        emit files->sig_downloadError(report.msgId, UNKNOWN_ERROR, report.json.text("msg"));
    } else {
        report.drop();
    }
}

void reportThumbnail(const QString& data)
{
    const Report report(data);
    auto* files = WqFileManager::Instance();
    if (report.is(Finished, {"localpath"})) {
        emit files->sig_downloadThumbnailPicFinished(report.msgId, report.json.text("localpath"));
    } else if (report.is(Failed)) {
        emit files->sig_downloadThumbNailPicError(report.msgId, UNKNOWN_ERROR, report.json.text("msg"));
    } else if (!report.is(Progress)) {
        report.drop();
    }
}

void reportUpload(const QString& data, const QString& server)
{
    const Report report(data);
    auto* files = WqFileManager::Instance();
    if (report.is(Finished, {"fileID"})) {
        emit files->sig_uploadFinished(report.msgId, server + '/' + report.json.text("fileID"),
                                       report.json.text("filekey"));
    } else if (report.isProgress()) {
        emit files->sig_uploadProgress(report.msgId, report.now(), report.total());
    } else if (report.is(Failed)) {
        emit files->sig_uploadError(report.msgId, report.json.text("errorType"), report.json.text("msg"));
    } else {
        report.drop();
    }
}
