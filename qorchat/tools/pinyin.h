#pragma once

#include <QString>
#include <QStringList>

// Chinese text in Latin letters, for sorting and searching: syllables without tones, ü written "v", nothing between
// them. What isn't a Chinese character stays as it is. All of this may run on any thread.

/// The text in its usual reading and in lower case: the search and sort key of a name.
QString getChinese2Pinyin(const QString& text);

/// What a search finds a name by, in lower case with blanks between: its usual reading, that with the surname as it is
/// spoken ("zeng" for 曾), and that with the first reading of each character ("le" for 乐).
QString getSearchPinyin(const QString& name);

/// Every reading of one character, and the first letters of the readings; a character without one stands for itself.
/// -1 for a text of several characters, which changes nothing.
int getAllPingyinForWord(const QString& word, QStringList& initials, QStringList& readings);

/// The usual reading of one character. Any other text comes back as it is.
QString getNoRepeatPingyinForWord(const QString& word);

/// The text in its usual reading; when it is a surname, in that of the surname.
QString getNamePingyin(const QString& text, bool isSurname);

/// Every combination of the characters' readings, with a space between two: first letters and whole syllables. A text
/// with very many combinations gives the first 1024. -1 for an empty text.
int getComPingyinForStr(const QString& text, QString& initials, QString& readings);

/// Splits a Chinese name. The surname stays empty when the name is a single character or holds other letters.
void myNameSplit(const QString& name, QString& surname, QString& givenName);
