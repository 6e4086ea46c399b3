#include "common/safefilename.h"

#include <QCryptographicHash>
#include <QRegularExpression>

QString safeFileName(const QString& id)
{
    // A leading dot would hide the file, or lead up.
    static const QRegularExpression plain("\\A(?!\\.)[A-Za-z0-9_@.-]{0,100}\\z");
    if (plain.match(id).hasMatch()) {
        return id;
    }
    return QCryptographicHash::hash(id.toUtf8(), QCryptographicHash::Sha256).toHex();
}
