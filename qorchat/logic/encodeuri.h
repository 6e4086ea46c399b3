#pragma once

#include <QString>

/// Appends the text in GB2312, each byte outside ASCII with a percent sign; nothing if that set lacks a character.
void encodeURI(const QString& text, QByteArray& out);
