/*
 * Translates emoji between characters, picture codes and private-use characters, with tables that
 * are built once from the strings in EmojiTables. On the way to HTML, split() cuts a text into
 * runs and emoji, and withImageTags() joins them again with a tag for each emoji. Whatever is to
 * be escaped must be escaped before that. ChangeQrcToCharter() and ReplaceSoftBankCode() go by the
 * maps alone.
 */
#include "ui/EmojiUI/emojitranscode.h"

#include "ui/EmojiUI/emojitables.h"

#include <QFile>
#include <QRegularExpression>

namespace {

const QLatin1String FOLDER(":/QrcFile/TwEmoji/");
const QLatin1String SUFFIX(".png");
constexpr uint JOINER = 0x200d;
constexpr uint AS_EMOJI = 0xfe0f;

QStringList entriesOf(const char* table)
{
    return QString(table).split(' ', Qt::SkipEmptyParts);
}

// Reads hexadecimal numbers between separators: "1f468_200d" with '_' gives the two points 1f468
// and 200d. A part that can't be read counts as 0.
std::wstring pointsOf(const QString& codes, char separator = '+')
{
    std::wstring points;
    for (const QString& code : codes.split(separator)) {
        points += static_cast<wchar_t>(code.toUInt(nullptr, 16));
    }
    return points;
}

/// Whether the code point makes one emoji with the one before it.
bool composes(uint point)
{
    const bool isSkinTone = point >= 0x1f3fb && point <= 0x1f3ff;
    return point == JOINER || isSkinTone;
}

} // namespace

EmojiTransCode* EmojiTransCode::instance()
{
    static EmojiTransCode tables;
    return &tables;
}

EmojiTransCode::EmojiTransCode()
{
    InitExp();
}

void EmojiTransCode::InitExp()
{
    const QStringList withoutCharacter{"2934", "2935", "1f309", "1f314", "1f330"};
    for (const QString& entry :
         entriesOf(EmojiTables::CODES)) { // In ascending order: the last code of a character wins.
        const QString code = entry.section('=', 0, 0);
        const std::wstring character = pointsOf(entry.section('=', 1));
        m_qrcToCharterMap.insert(code, character);
        m_charterToQrcMap.insert(character, code);
        // Four digits that begin with "00" name a character below U+0100. With such a key,
        // ReplaceSoftBankCode() would change ordinary text.
        if (!code.startsWith("00") && !withoutCharacter.contains(code)) {
            m_softBankMap.insert(pointsOf(code), character);
        }
    }
    // These come after the loop because insert() overwrites: for a character that is in both, this
    // value holds.
    for (const QString& entry : entriesOf(EmojiTables::FURTHER) + QStringList{"1f471=E515", "1f478=E51C"}) {
        m_softBankMap.insert(pointsOf(entry.section('=', 0, 0)), pointsOf(entry.section('=', 1)));
    }
    m_localExpList = entriesOf(EmojiTables::PICKER);
}

QString EmojiTransCode::pathOf(const QString& code)
{
    return FOLDER + code + SUFFIX;
}

QString EmojiTransCode::codeOf(const QString& path)
{
    // Takes both forms that GetExpWebPath() writes, with "qrc" in front and without. If nothing
    // matches, captured() is empty.
    static const QRegularExpression emoji("^(?:qrc)?:/QrcFile/TwEmoji/([0-9a-f_]+)\\.png$");
    return emoji.match(path).captured(1);
}

QString EmojiTransCode::GetExpWebPath(const QString& code, bool asUrl) const
{
    const QString path = pathOf(code);
    if (!QFile::exists(path)) {
        return code;
    }
    return QString("<img src='%1' height='%2' width='%2'/>").arg(asUrl ? "qrc" + path : path).arg(EDGE);
}

QString EmojiTransCode::ChangeEmojiCodeToCharter(const QString& code) const
{
    return QString::fromStdWString(pointsOf(code, '_'));
}

QString EmojiTransCode::codeFor(uint point) const
{
    // In these ranges the point's own hexadecimal number is the code: 0x1f604 gives "1f604". As
    // split() asks only from U+2600 on, the map is left with U+329A to U+1EFFF, where the
    // private-use characters lie.
    const bool mayBeEmoji = (point >= 0x2600 && point <= 0x3299) || point >= 0x1f000;
    if (!mayBeEmoji) {
        return m_charterToQrcMap.value(std::wstring(1, static_cast<wchar_t>(point)));
    }
    // Not by way of the private-use character, which several emoji share.
    const QString code = QString::number(point, 16);
    return QFile::exists(pathOf(code)) ? code : QString();
}

QList<EmojiTransCode::Piece> EmojiTransCode::split(const QString& text) const
{
    // In whole code points, so that a surrogate pair is one element and its neighbours are real
    // characters.
    const QVector<uint> points = text.toUcs4();
    QList<Piece> pieces;
    for (int i = 0; i < points.size(); ++i) {
        // value() gives 0 outside the vector, so the first and the last point need no check of
        // their own.
        const int last = points.value(i + 1) == AS_EMOJI ? i + 1 : i;
        // In 1f468 200d 1f469 the first point is followed by a joiner and the last is preceded by
        // one, so both stay text. The joiner itself is below 0x2600, and all three end up in one
        // piece.
        const bool isComposed = points.value(i - 1) == JOINER || composes(points.value(last + 1));
        const QString code = isComposed || points[i] < 0x2600 ? QString() : codeFor(points[i]);
        if (!code.isEmpty()) {
            pieces.append({{}, code});
            // Skips the variation selector too; otherwise it would be left behind as a stray
            // character of text.
            i = last;
            continue;
        }
        // A new run starts only at the beginning or after an emoji, so two text pieces never
        // follow each other.
        if (pieces.isEmpty() || !pieces.last().code.isEmpty()) {
            pieces.append(Piece());
        }
        const uint point = points[i];
        pieces.last().text += QChar::requiresSurrogates(point) ? QString::fromUcs4(&point, 1) : QChar(point);
    }
    return pieces;
}

QString EmojiTransCode::withImageTags(const QString& html, bool asUrl) const
{
    QString result;
    for (const Piece& piece : split(html)) {
        result += piece.code.isEmpty() ? piece.text : GetExpWebPath(piece.code, asUrl);
    }
    return result;
}

QString EmojiTransCode::ChangeCharterToQrc(const QString& text, bool asUrl) const
{
    // The order matters. Escaping comes first, or the "&" of the entities below would be escaped
    // again. The tags come last, or the blanks inside them would turn into "&nbsp;".
    QString html = text.toHtmlEscaped();
    html.replace('\\', "&#92;")
        .replace('%', "&#37;")
        .replace('\r', "<br>")
        .replace('\n', "<br>")
        .replace(' ', "&nbsp;");
    return withImageTags(html, asUrl);
}

QString EmojiTransCode::ChangeCharterToQrcOld(const QString& text, bool asUrl) const
{
    return withImageTags(QString(text).replace(' ', "&nbsp;").replace('?', "&#63;"), asUrl);
}

QString EmojiTransCode::ChangeCharToQrc(const QString& text) const
{
    return withImageTags(text, false);
}

QString EmojiTransCode::ChangeQrcToCharter(const QString& html) const
{
    static const QRegularExpression tag("<img src=[^>]*>");
    static const QRegularExpression code("emoji_(.*?)\\.png");
    QString result;
    int done = 0;
    for (auto tags = tag.globalMatch(html); tags.hasNext();) {
        const QRegularExpressionMatch found = tags.next();
        // Copies what lies between the previous tag and this one; the rest after the last tag is
        // added at the end.
        result += html.mid(done, found.capturedStart() - done);
        result += QString::fromStdWString(m_qrcToCharterMap.value(code.match(found.captured()).captured(1)));
        done = found.capturedEnd();
    }
    return result + html.mid(done);
}

QString EmojiTransCode::ReplaceSoftBankCode(QString& text) const
{
    // Every entry searches the whole text, so the work grows with the table as well as with the
    // text.
    for (auto entry = m_softBankMap.begin(); entry != m_softBankMap.end(); ++entry) {
        text.replace(QString::fromStdWString(entry.key()), QString::fromStdWString(entry.value()));
    }
    return text;
}
