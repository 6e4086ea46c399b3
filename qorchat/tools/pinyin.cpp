/*
 * Spells Chinese characters in Latin letters by looking each one up in tables, and copies what has
 * no reading. One index holds the preferred readings, another all of them; spell() takes either
 * through the function that it is given. The search key joins several such spellings, with the
 * surname that myNameSplit() cuts off read from a table of its own. The indexes and the list of
 * compound surnames are built on first use, once even if several threads arrive together, and are
 * only read afterwards.
 */
#include "tools/pinyin.h"

#include "tools/hanzitables.h"

#include <algorithm>
#include <iterator>
#include <tuple>
#include <vector>

namespace {

// Combinations multiply: eleven characters with two readings each would already give 2048.
constexpr int mostCombinations = 1024;

/// Surnames that read otherwise than the same characters in a text.
constexpr struct
{
    const char16_t* surname;
    const char* reading;
} lastNameTable[] = {
    {u"褚", "chu"},         {u"缪", "miao"},    {u"解", "xie"},      {u"单", "shan"},      {u"隗", "kui"},
    {u"仇", "qiu"},         {u"钭", "tou"},     {u"能", "nai"},      {u"翟", "zhai"},      {u"都", "du"},
    {u"句", "gou"},         {u"曾", "zeng"},    {u"乜", "nie"},      {u"查", "zha"},       {u"万俟", "moqi"},
    {u"皇甫", "huangpu"},   {u"尉迟", "yuchi"}, {u"澹台", "tantai"}, {u"单于", "chanyu"},  {u"长孙", "zhangsun"},
    {u"闾丘", "luqiu"},     {u"子车", "ziju"},  {u"佴", "nai"},      {u"黑", "he"},        {u"区", "ou"},
    {u"朴", "piao"},        {u"繁", "po"},      {u"员", "yun"},      {u"蕃", "pi"},        {u"种", "chong"},
    {u"秘", "bi"},          {u"啜", "chuai"},   {u"晟", "cheng"},    {u"隽", "juan"},      {u"逢", "pang"},
    {u"召", "shao"},        {u"折", "she"},     {u"洗", "xian"},     {u"羊角", "yangjue"}, {u"祭", "zhai"},
    {u"中行", "zhonghang"}, {u"覃", "qin"},
};

// Split at the blanks, so each piece of the literal but the last must end with one; otherwise two
// surnames would merge into a single entry.
const char16_t compoundSurnames[] =
    u"欧阳 太史 端木 上官 司马 东方 独孤 南宫 万俟 闻人 夏侯 诸葛 尉迟 公羊 赫连 澹台 皇甫 宗政 濮阳 公冶 太叔 申屠 "
    u"公孙 "
    u"慕容 仲孙 钟离 长孙 宇文 司徒 鲜于 司空 闾丘 子车 亓官 司寇 巫马 公西 颛孙 壤驷 公良 漆雕 乐正 宰父 谷梁 拓跋 "
    u"夹谷 "
    u"轩辕 令狐 段干 百里 呼延 东郭 南门 羊舌 微生 公户 公玉 公仪 梁丘 公仲 公上 公门 公山 公坚 左丘 公伯 西门 公祖 "
    u"第五 "
    u"公乘 贯丘 公皙 南荣 东里 东宫 仲长 子书 子桑 即墨 达奚 褚师 吴铭 纳兰 归海 东皇 泽翁 阿扎 泽朗 索朗 邓真";

// A name with a rarer character outside this block, such as one from 0x3400 on, counts as not
// Chinese and isn't split.
bool isHan(QChar c)
{
    return c >= QChar(0x4E00) && c <= QChar(0x9FA5);
}

/// The rows of a table, found by character.
class CharacterIndex
{
public:
    struct Entry
    {
        char16_t character;
        // Points into the table, which therefore has to outlive the index.
        const PinyinRow* row;
    };

    template<std::size_t Size>
    explicit CharacterIndex(const PinyinRow (&table)[Size])
    {
        for (const PinyinRow& row : table) {
            for (const char16_t* c = row.characters; *c; ++c) {
                m_entries.push_back({*c, &row});
            }
        }
        // Stable, because rows that share a character must stay in the order of the table: the
        // first of them is what firstReading() returns.
        std::stable_sort(m_entries.begin(), m_entries.end(), before);
    }

    /// In the order of the table.
    auto rowsOf(QChar c) const
    {
        // The entry to look for needs no row, since before() compares characters alone. A
        // character that isn't in the table gives two equal iterators.
        return std::equal_range(m_entries.begin(), m_entries.end(), Entry{c.unicode(), nullptr}, before);
    }

private:
    static bool before(const Entry& a, const Entry& b) { return a.character < b.character; }

    std::vector<Entry> m_entries;
};

auto allReadings(QChar c)
{
    static const CharacterIndex index(hanziTables);
    return index.rowsOf(c);
}

/// Null for a character without a reading.
const char* usualReading(QChar c)
{
    static const CharacterIndex index(multiToneWordTable);
    if (c < QChar(0x4E00)) {
        return nullptr;
    }
    auto [found, end] = index.rowsOf(c);
    // The table of preferred readings wins; a character that it lacks gets its first row in the
    // full tables.
    if (found == end) {
        std::tie(found, end) = allReadings(c);
    }
    return found == end ? nullptr : found->row->syllable;
}

bool isAscii(QChar c)
{
    return c < QChar(0x80);
}

// Unlike usualReading(), this passes over the preferred readings, so the order of the full tables
// decides.
const char* firstReading(QChar c)
{
    if (isAscii(c)) {
        return nullptr;
    }
    const auto [found, end] = allReadings(c);
    return found == end ? nullptr : found->row->syllable;
}

QString spell(const QString& text, const char* (*readingOf)(QChar))
{
    QString result;
    result.reserve(text.size() * 4);
    for (const QChar c : text) {
        if (const char* reading = readingOf(c)) {
            result += QLatin1String(reading);
        } else {
            result += c;
        }
    }
    return result;
}

QString inUsualReading(const QString& text)
{
    return spell(text, usualReading);
}

QString inFirstReading(const QString& text)
{
    return spell(text, firstReading);
}

} // namespace

QString getChinese2Pinyin(const QString& text)
{
    return inUsualReading(text).toLower();
}

QString getSearchPinyin(const QString& name)
{
    // All four spellings of such a name would be the same. An empty name leaves here too.
    if (std::all_of(name.begin(), name.end(), isAscii)) {
        return name.toLower();
    }
    QString surname;
    QString givenName;
    myNameSplit(name, surname, givenName);
    const QString spoken = getNamePingyin(surname, true);
    // Without a surname the spoken part is empty and the given name is the whole name, so the
    // second key equals the first and the third equals the fourth. Removing duplicates then leaves
    // two at most.
    QStringList keys{inUsualReading(name), spoken + inUsualReading(givenName), spoken + inFirstReading(givenName),
                     inFirstReading(name)};
    keys.removeDuplicates();
    return keys.join(' ').toLower();
}

int getAllPingyinForWord(const QString& word, QStringList& initials, QStringList& readings)
{
    if (word.size() > 1) {
        return -1;
    }
    initials.clear();
    readings.clear();
    if (!word.isEmpty()) {
        const auto [begin, end] = allReadings(word.front());
        for (auto entry = begin; entry != end; ++entry) {
            // Both lists grow together, and initials may repeat: getComPingyinForStr() uses one
            // index for the two.
            initials += QString(QLatin1Char(entry->row->syllable[0]));
            readings += QLatin1String(entry->row->syllable);
        }
    }
    // An empty word comes here as well and gives one empty entry, so both lists hold at least one
    // element whenever the result is 0.
    if (readings.isEmpty()) {
        initials += word;
        readings += word;
    }
    return 0;
}

QString getNoRepeatPingyinForWord(const QString& word)
{
    return word.size() == 1 ? inUsualReading(word) : word;
}

QString getNamePingyin(const QString& text, bool isSurname)
{
    if (isSurname) {
        for (const auto& row : lastNameTable) {
            // The whole surname has to match, so a compound one is found as a unit; one without an
            // entry gets its usual reading below.
            if (QStringView(row.surname) == text) {
                return QLatin1String(row.reading);
            }
        }
    }
    return inUsualReading(text);
}

int getComPingyinForStr(const QString& text, QString& initials, QString& readings)
{
    initials.clear();
    readings.clear();
    if (text.isEmpty()) {
        return -1;
    }
    std::vector<QStringList> initialsOf(text.size());
    std::vector<QStringList> readingsOf(text.size());
    for (int i = 0; i < text.size(); ++i) {
        getAllPingyinForWord(text.at(i), initialsOf[i], readingsOf[i]);
    }

    // Counts like an odometer whose fastest wheel is the first character.
    std::vector<int> chosen(text.size());
    for (int written = 0; written < mostCombinations; ++written) {
        if (written > 0) {
            initials += ' ';
            readings += ' ';
        }
        for (std::size_t i = 0; i < chosen.size(); ++i) {
            initials += initialsOf[i].at(chosen[i]);
            readings += readingsOf[i].at(chosen[i]);
        }
        // Moves on to the next combination. With readings a, b for the first character and c, d
        // for the second, the order is ac, bc, ad, bd: a wheel that has run through returns to 0
        // and moves the next one.
        std::size_t wheel = 0;
        while (wheel < chosen.size() && ++chosen[wheel] == readingsOf[wheel].size()) {
            chosen[wheel++] = 0;
        }
        // The last wheel has turned over too, so each combination has been written once.
        if (wheel == chosen.size()) {
            break;
        }
    }
    return 0;
}

void myNameSplit(const QString& name, QString& surname, QString& givenName)
{
    static const QStringList compound = QString::fromUtf16(compoundSurnames).split(' ');
    // One character is the normal length. Two are taken from any Chinese name of four characters,
    // listed or not, and from one of three or more that begins with a listed compound. So 欧阳 with
    // one more character keeps 欧阳 as surname, while 欧阳 alone splits into 欧 and 阳.
    int length = name.size() > 1 ? 1 : 0;
    if (!std::all_of(name.begin(), name.end(), isHan)) {
        length = 0;
    } else if (name.size() == 4 || (name.size() > 2 && compound.contains(name.left(2)))) {
        length = 2;
    }
    // Written before the name is read again, so the surname mustn't be the same object as the
    // name.
    surname = name.left(length);
    givenName = name.mid(length);
}
