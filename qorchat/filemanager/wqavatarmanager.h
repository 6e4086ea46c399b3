#pragma once

#include <memory>
#include <QObject>
#include <QString>

/// Puts a picture for a person, group or owner where the caller wants it: downloaded, or drawn from the name. The hub's
/// sig_onDownloadAvatar tells when it is there. May be called from any thread.
class WqAvatarManager : public QObject
{
    Q_OBJECT

public:
    static WqAvatarManager* Instance();

    /// Without fetch, a picture that is there stays, and a missing one is drawn.
    void getAvatar(const QString& userId, const QString& url, const QString& name, const QString& localPath,
                   bool fetch);
    /// Draws the first character of the name into a PNG file. The result is always true; whether the file exists tells.
    bool nameToPng(const QString& name, const QString& path);

public:
    // What the hub's signals of the same meaning call.
    void slot_downloadFinised(const QString& userId, const QString& localPath);
    void slot_downloadError(const QString& userId, const QString& localPath);

private:
    explicit WqAvatarManager(QObject* parent = nullptr);
    ~WqAvatarManager() override;

    void startDownload();

    struct Private;
    std::unique_ptr<Private> d;
};
