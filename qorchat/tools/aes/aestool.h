#pragma once

#include <memory>
#include <QByteArray>
#include <QString>
#include <string>

/// The text cipher for remembered passwords and tokens: AES-128 over the UTF-8 bytes, written as Base64. The key is the
/// key text's first 16 bytes, filled with zeros. The last argument of AesEncrypt makes no difference.
class AESTool
{
public:
    static QString AesEncrypt(const QString& text, const QString& key, int = 0);
    static std::string AesEncrypt(const QByteArray& data, const QString& key, int = 0);

    /// Empty when the text can't be decrypted. A wrong key isn't noticed: it gives a wrong text.
    static QString AesDecrypt(const QString& encrypted, const QString& key);
    /// The decrypted bytes, of which the first `length` are the content. Null on failure.
    static std::unique_ptr<unsigned char[]> AesDecryptFile(const QByteArray& encrypted, const QString& key,
                                                           int& length);
};
