/*
 * Checks how Chinese text is spelled in Latin letters, both as plain text and as a surname. The
 * tests walk tables of examples through getNamePingyin, whose second argument chooses between the
 * readings: false gives the usual one, true the one that a surname has.
 */
#include "support/json.h"

#include "tools/pinyin.h"

namespace {

TEST(Pinyin, readsEveryCharacterInItsUsualWay)
{
    // Latin letters and spaces pass through with their case kept, and a character without a
    // reading stays as it is, so the result may still hold Chinese.
    const char16_t* const cases[][2] = {
        {u"张三", u"zhangsan"},
        {u"A张 三", u"Azhang san"},
        {u"红家强南", u"hongjiaqiangnan"}, // Each has a rarer reading that the tables list first.
        {u"行的长", u"xingdechang"},
        {u"女略虐寽", u"nvlvenvelue"},
        {u"\uE83D\uFA0D", u"pagu"},
        {u"\u4E4A", u"\u4E4A"}, // No reading.
        {u"", u""},
    };
    for (const auto& [text, pinyin] : cases) {
        EXPECT_EQ(getNamePingyin(QString::fromUtf16(text), false), QString::fromUtf16(pinyin));
    }
    // Unlike getNamePingyin, this function also lowers the Latin letters: "Li" becomes "li".
    EXPECT_EQ(getChinese2Pinyin("Li 李"), "li li");
}

TEST(Pinyin, readsSurnamesInTheirOwnWay)
{
    // The columns are the text, its reading as a surname and its reading as text. The surname's
    // reading needs the whole text to match: 万俟 gives "moqi", but 万俟明 gives "wansiming" either
    // way.
    const char* const cases[][3] = {
        {"褚", "chu", "zhu"},
        {"缪", "miao", "miu"},
        {"解", "xie", "jie"},
        {"单", "shan", "dan"},
        {"隗", "kui", "wei"},
        {"仇", "qiu", "chou"},
        {"钭", "tou", "dou"},
        {"能", "nai", "neng"},
        {"翟", "zhai", "di"},
        {"都", "du", "dou"},
        {"句", "gou", "ju"},
        {"曾", "zeng", "ceng"},
        {"乜", "nie", "mie"},
        {"查", "zha", "cha"},
        {"万俟", "moqi", "wansi"},
        {"皇甫", "huangpu", "huangfu"},
        {"尉迟", "yuchi", "weichi"},
        {"澹台", "tantai", "dantai"},
        {"单于", "chanyu", "danyu"},
        {"长孙", "zhangsun", "changsun"},
        {"闾丘", "luqiu", "lvqiu"},
        {"子车", "ziju", "ziche"},
        {"佴", "nai", "er"},
        {"黑", "he", "hei"},
        {"区", "ou", "qu"},
        {"朴", "piao", "pu"},
        {"繁", "po", "fan"},
        {"员", "yun", "yuan"},
        {"蕃", "pi", "fan"},
        {"种", "chong", "zhong"},
        {"秘", "bi", "mi"},
        {"啜", "chuai", "chuo"},
        {"晟", "cheng", "sheng"},
        {"隽", "juan", "jun"},
        {"逢", "pang", "feng"},
        {"召", "shao", "zhao"},
        {"折", "she", "zhe"},
        {"洗", "xian", "xi"},
        {"羊角", "yangjue", "yangjiao"},
        {"祭", "zhai", "ji"},
        {"中行", "zhonghang", "zhongxing"},
        {"覃", "qin", "tan"},
        {"诸葛", "zhuge", "zhuge"},
        {"万俟明", "wansiming", "wansiming"},
    };
    for (const auto& [surname, asSurname, asText] : cases) {
        EXPECT_EQ(getNamePingyin(surname, true), asSurname);
        EXPECT_EQ(getNamePingyin(surname, false), asText);
    }
}

} // namespace
