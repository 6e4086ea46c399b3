#pragma once

#include <QTextDocument>

/// Other people's words for a label that takes markup as well: it shows them as they stand, and can still wrap them.
inline QString asPlainText(const QString& text)
{
    return Qt::mightBeRichText(text) ? Qt::convertFromPlainText(text, Qt::WhiteSpaceNormal) : text;
}
