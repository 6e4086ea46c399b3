#include "logic/msgpaths.h"

#include "common/safefilename.h"
#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "dataDef/chatkinds.h"
#include "tools/plaintext.h"
#include "tools/savefile.h"

#include <QDateTime>
#include <QDir>
#include <QRegularExpression>

QString msgFolderName(const QString& msgId)
{
    static const QRegularExpression braced("\\A\\{[0-9A-Fa-f-]{36}\\}\\z");
    if (msgId.isEmpty()) {
        return "_";
    }
    return braced.match(msgId).hasMatch() ? msgId : safeFileName(msgId);
}

QString msgFileName(const QString& name)
{
    // Leaves room for a thumbnail's prefix and a partial file's suffix. The end is kept: it tells the file's type.
    constexpr int longest = 240;
    static const QRegularExpression forbidden("[/\\\\\\x00-\\x1f]");
    QString plain = asFileName(QString(name).replace(forbidden, "_"));
    while (plain.toUtf8().size() > longest) {
        plain.remove(0, 1);
    }
    return plain.isEmpty() || plain == "." || plain == ".." ? "_" : plain;
}

QString msgFolderAbove(const QString& filePath)
{
    if (!appContext()) {
        return {};
    }
    const QString path = QDir::cleanPath(filePath);
    for (const QString& folder : {appContext()->mySendFilePath(), appContext()->myRecvFilePath()}) {
        const int end = path.startsWith(folder + '/') ? path.indexOf('/', folder.size() + 1) : -1;
        if (end > 0) {
            return path.left(end);
        }
    }
    return {};
}

QString thumbnailPath(const QString& picturePath)
{
    const QFileInfo picture(picturePath);
    return picture.path() + '/' + THUMBNAIL_PREFIX + picture.fileName();
}

QString picturePath(const QString& thumbnailPath)
{
    const QFileInfo thumbnail(thumbnailPath);
    const QLatin1String prefix(THUMBNAIL_PREFIX);
    QString name = thumbnail.fileName();
    if (const int at = name.indexOf(prefix); at >= 0) {
        name.remove(at, prefix.size());
    }
    return thumbnail.path() + '/' + name;
}

void deleteUntouchedFiles(const ChatMsgData& msg)
{
    const QString path = msg.getFileLocalPath();
    const QString folder = msgFolderAbove(path);
    if (QFileInfo(folder).fileName() != msgFolderName(msg.getMsgId())) {
        return; // A forwarded message can name the file of another.
    }
    // What an earlier version fetched for a message that burns has the message's time, in whole seconds.
    constexpr qint64 second = 1000;
    const auto earlierMark = QDateTime::fromSecsSinceEpoch(msg.getMsgTime().toLongLong() / second);
    for (const QString& file : {path, thumbnailPath(path)}) {
        if (isUntouched(file) || QFileInfo(file).lastModified() == earlierMark) {
            QFile::remove(file);
        }
    }
    QDir().rmdir(folder); // Only when it is empty.
}
