#pragma once

#include <memory>
#include <QImage>
#include <QObject>
#include <QString>

/// Puts a picture for a person, group or owner where the caller wants it: downloaded, or drawn from the name. The hub's
/// sig_onDownloadAvatar tells when it is there. May be called from any thread; the work is done on one of its own.
class WqAvatarManager : public QObject
{
    Q_OBJECT

public:
    /// It lives until the process ends, and works until the application object does.
    static WqAvatarManager* Instance();

    /// Without fetch, a picture that is there stays, and a missing one is drawn. Addresses other than of http and https
    /// aren't fetched.
    void getAvatar(const QString& userId, const QString& url, const QString& name, const QString& localPath,
                   bool fetch);
    /// Draws the first character of the name into a PNG file at once. The result is always true; whether the file
    /// exists tells.
    static bool nameToPng(const QString& name, const QString& path);
    /// The same picture in memory; null for a blank name.
    static QImage nameToImage(const QString& name);

private:
    struct Request;

    explicit WqAvatarManager(QObject* parent = nullptr);
    ~WqAvatarManager() override;

    // On the manager's own thread.
    void handle(const Request& request);
    void startDownload();
    void slot_downloadFinised(const QString& userId, const QString& localPath);
    void slot_downloadError(const QString& userId, const QString& localPath);

    struct Private;
    std::unique_ptr<Private> d;
};
