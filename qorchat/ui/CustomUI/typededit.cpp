#include "ui/CustomUI/typededit.h"

#include <QRegularExpression>

namespace {

/// The numbers that the pattern finds in the whole text; empty when it is another text. Digits may be those of any
/// keyboard, and they and the marks as wide as a Chinese input method makes them.
QList<int> numbersIn(const QString& text, const char* pattern)
{
    QString plain = text.normalized(QString::NormalizationForm_KC).trimmed();
    for (QChar& letter : plain) {
        letter = letter.isDigit() ? QChar('0' + letter.digitValue()) : letter;
    }
    const QRegularExpression whole(QRegularExpression::anchoredPattern(pattern));
    const QRegularExpressionMatch match = whole.match(plain);
    QList<int> numbers;
    for (int group = 1; group <= match.lastCapturedIndex(); ++group) {
        numbers.append(match.captured(group).toInt());
    }
    return numbers;
}

} // namespace

QDate TypedText::toDate(const QString& text)
{
    const QList<int> found = numbersIn(text, "(\\d{4})(?|(\\d\\d)(\\d\\d)|[-/.年](\\d\\d?)[-/.月](\\d\\d?)日?)");
    return found.isEmpty() ? QDate() : QDate(found[0], found[1], found[2]);
}

QTime TypedText::toTime(const QString& text)
{
    const QList<int> found = numbersIn(text, "(\\d\\d?)(?:[:.]?(\\d\\d))?");
    return found.isEmpty() ? QTime() : QTime(found[0], found.value(1));
}

int TypedText::partAt(const QString& text, int position)
{
    return text.left(position).count(QRegularExpression("\\D"));
}
