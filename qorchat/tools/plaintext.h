#pragma once

#include <QTextDocument>

/// Other people's words for a label that takes markup as well: it shows them as they stand.
inline QString asPlainText(const QString& text)
{
    return Qt::mightBeRichText(text) ? Qt::convertFromPlainText(text) : text;
}
