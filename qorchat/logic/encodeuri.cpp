/*
 * Percent-encodes text by its GB2312 bytes, and first converts them back to find characters that
 * the set lacks.
 */
#include "logic/encodeuri.h"

#include <QTextCodec>

void encodeURI(const QString& text, QByteArray& out)
{
    const QTextCodec* codec = QTextCodec::codecForName("GB2312");
    const QByteArray bytes = codec ? codec->fromUnicode(text) : QByteArray();
    if (!codec || codec->toUnicode(bytes) != text) {
        return;
    }
    for (const char byte : bytes) {
        const QByteArray one(1, byte);
        // Bytes from 0x80 up are negative here: 0xC4 becomes %C4.
        out += static_cast<signed char>(byte) > 0 ? one : '%' + one.toHex().toUpper();
    }
}
