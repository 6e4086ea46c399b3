/*
 * Packs what a round picture is drawn from into an image address for QML, and unpacks it when the
 * engine asks. Both ways end in RowPictures::round(), so urlOf() and requestPixmap() must agree on
 * the order of the fields.
 */
#include "ui/ChatUI/chatheads.h"

#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "ui/CommonUI/rowpictures.h"

#include <QUrl>

ChatHeads::ChatHeads()
    : QQuickImageProvider(Pixmap)
{
}

QString ChatHeads::urlOf(const QString& path, const QString& name, int side)
{
    const QByteArray file = path.startsWith('/') ? path.toUtf8() : QByteArray();
    // With the key, a picture that was replaced is read again.
    const qint64 key = RowPictures::round(QString::fromUtf8(file), name, side).cacheKey();
    // Hex keeps slashes in a path or name from splitting the fields: "/a", "Al" and 36 become
    // heads/2f61/416c/36 and the key, which requestPixmap() doesn't read.
    return QString("image://%1/%2/%3/%4/%5")
        .arg(NAME, QString::fromLatin1(file.toHex()), QString::fromLatin1(name.toUtf8().toHex()), QString::number(side),
             QString::number(key));
}

void ChatHeads::fetchPortraits(const QSet<QString>& userIds, const QString& sessionId)
{
    constexpr int SIDE = 36; // As the rows draw them.
    const WqGroupPtr group = appContext()->getGroupByID(sessionId);
    wqUserPtrList people = group ? group->getMembers() : wqUserPtrList();
    for (const QString& id : userIds) {
        people << appContext()->getPersonByID(id);
    }
    for (const WqUserPointer& person : qAsConst(people)) {
        if (person && userIds.contains(person->getId())) {
            // Called for its effect alone; the picture is dropped.
            RowPictures::round(*person, SIDE);
        }
    }
}

QPixmap ChatHeads::requestPixmap(const QString& id, QSize* size, const QSize&)
{
    const QStringList fields = id.split('/');
    const auto text = [&](int field) { return QString::fromUtf8(QByteArray::fromHex(fields.value(field).toLatin1())); };
    const QPixmap picture = RowPictures::round(text(0), text(1), fields.value(2).toInt());
    *size = picture.size();
    return picture;
}
