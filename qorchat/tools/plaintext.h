#pragma once

#include <algorithm>
#include <QTextDocument>

/// Other people's words for a label that takes markup as well: it shows them as they stand, and can still wrap them.
inline QString asPlainText(const QString& text)
{
    return Qt::mightBeRichText(text) ? Qt::convertFromPlainText(text, Qt::WhiteSpaceNormal) : text;
}

/// A name or a message among other words: letters that run from right to left turn nothing round but themselves.
inline QString isolated(const QString& text)
{
    const bool turns = std::any_of(text.begin(), text.end(), [](QChar letter) {
        return letter.direction() == QChar::DirR || letter.direction() == QChar::DirAL;
    });
    return turns ? QChar(0x2068) + text + QChar(0x2069) : text;
}
