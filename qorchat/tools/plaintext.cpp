/*
 * Prepares text from other people for display. Names and file names are first brought onto one
 * line and rid of hidden marks, then shortened; long texts are only shortened. Lengths count
 * UTF-16 units.
 */
#include "tools/plaintext.h"

#include "tools/limits.h"

#include <algorithm>
#include <QTextDocument>

namespace {

const QChar ELLIPSIS(0x2026);

bool breaksLine(QChar character)
{
    const QChar::Category category = character.category();
    return category == QChar::Other_Control || category == QChar::Separator_Line ||
           category == QChar::Separator_Paragraph;
}

/// Direction marks and other characters that nobody sees, but for the two that join and part letters.
bool isHidden(QChar character)
{
    return character.category() == QChar::Other_Format && character != QChar(0x200c) && character != QChar(0x200d);
}

QString onOneLine(QString text)
{
    // Looks through const iterators first, so that a text which needs no change isn't detached and
    // copied.
    if (std::any_of(text.cbegin(), text.cend(), [](QChar c) { return breaksLine(c) || isHidden(c); })) {
        std::replace_if(text.begin(), text.end(), breaksLine, QChar(' '));
        text.resize(static_cast<int>(std::remove_if(text.begin(), text.end(), isHidden) - text.begin()));
    }
    return text;
}

} // namespace

QString asPlainText(const QString& text)
{
    return Qt::mightBeRichText(text) ? Qt::convertFromPlainText(text, Qt::WhiteSpaceNormal) : text;
}

QString isolated(const QString& text)
{
    const bool turns = std::any_of(text.begin(), text.end(), [](QChar letter) {
        return letter.direction() == QChar::DirR || letter.direction() == QChar::DirAL;
    });
    // The marks are the first strong isolate and its end; text without letters from right to left
    // goes without them.
    return turns ? QChar(0x2068) + text + QChar(0x2069) : text;
}

QString asName(const QString& text)
{
    return beginningOf(onOneLine(text), Limits::NAME);
}

QString asFileName(const QString& text)
{
    const QString name = onOneLine(text);
    const int half = Limits::NAME / 2;
    // A name of 300 units keeps its first 100 and last 100 around the ellipsis.
    return name.size() > Limits::NAME ? beginningOf(name, half) + name.right(half) : name;
}

QString asLongText(const QString& text)
{
    return beginningOf(text, Limits::FIELD);
}

QString beginningOf(const QString& text, int longest)
{
    if (text.size() <= longest) {
        return text;
    }
    // Cutting between the halves of a surrogate pair would leave a broken character, so the cut
    // moves back by one. The ellipsis comes on top of the length, which must be at least 1 here.
    const bool partsCharacter = text.at(longest - 1).isHighSurrogate();
    return text.left(longest - (partsCharacter ? 1 : 0)) + ELLIPSIS;
}
