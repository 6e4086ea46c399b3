#pragma once

#include <QString>

// Other people's words.

/// For a label that takes markup as well: it shows them as they stand, and can still wrap them.
QString asPlainText(const QString& text);
/// A name or a message among other words: letters that run from right to left turn nothing round but themselves.
QString isolated(const QString& text);

/// What somebody or something is called: on one line, not longer than anybody reads, and without marks that turn the
/// text around it.
QString asName(const QString& text);
/// The same for a file's name. Of a long one the end stays, which tells its type.
QString asFileName(const QString& text);
/// An announcement, a remark or a description, which can have several lines.
QString asLongText(const QString& text);
/// The beginning of a long text, which ends with an ellipsis then.
QString beginningOf(const QString& text, int longest);
