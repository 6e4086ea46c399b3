/*
 * Adapts Qt strings and byte arrays to CAesHelper, always with Base64 on the encrypted side, and
 * keeps no state between calls.
 */
#include "tools/aes/aestool.h"

#include "tools/aes/caeshelper.h"

#include <algorithm>

QString AESTool::AesEncrypt(const QString& text, const QString& key, int)
{
    return QString::fromStdString(AesEncrypt(text.toUtf8(), key));
}

std::string AESTool::AesEncrypt(const QByteArray& data, const QString& key, int)
{
    int unused = 0;
    return CAesHelper().Encrypt(data.constData(), static_cast<unsigned long>(data.size()), key.toStdString(), unused,
                                true);
}

QString AESTool::AesDecrypt(const QString& encrypted, const QString& key)
{
    int length = 0;
    const auto bytes = AesDecryptFile(encrypted.toUtf8(), key, length);
    // On failure the pointer is null and the length 0, so the range is empty. Otherwise the text
    // ends at the first zero byte, even if more content follows.
    const auto* end = std::find(bytes.get(), bytes.get() + length, 0);
    return QString::fromUtf8(reinterpret_cast<const char*>(bytes.get()), static_cast<int>(end - bytes.get()));
}

std::unique_ptr<unsigned char[]> AESTool::AesDecryptFile(const QByteArray& encrypted, const QString& key, int& length)
{
    return CAesHelper().Decrypt(encrypted.toStdString(), encrypted.size(), key.toStdString(), length, true);
}
