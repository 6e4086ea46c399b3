#pragma once

#include <QObject>
#include <QString>

/// The few requests that the client sends by itself. They wait for the answer, up to 30 seconds without a byte, so none
/// of them may be called on the GUI thread. Nothing else runs on the calling thread meanwhile; its
/// requestInterruption() ends the wait.
///
/// The result is the body, whatever the status; it is empty when no answer came.
class WqHttpClient : public QObject
{
    Q_OBJECT

public:
    // Not used by the client itself.
    static QString getByUID(const QString& url, const QString& userId, const QString& token);
    static QString postByUID(const QString& url, const QString& data, const QString& userId, const QString& token);
    static QString putByUID(const QString& url, const QString& data, const QString& userId, const QString& token);
    /// Uploads an avatar; no request is sent when the file can't be read.
    static QString postFileByQt(const QString& url, const QString& filePath, const QString& userId,
                                const QString& token);
    static QString postFileByQtHttpMultiPart(const QString& url, const QString& filePath, const QString& userId,
                                             const QString& token);
};
