#!/usr/bin/env python3
"""Writes hanzitables.h, the Mandarin readings of the Chinese characters, from Unicode's Unihan database.

  make_hanzitables.py [Unihan_Readings.txt.bz2]

The file comes with Debian's package "unicode-data". What the tables hold beyond Unihan stands below: the order of the
syllables, which decides the order of a character's readings, and the characters whose readings are settled.
"""
import bz2
import collections
import pathlib
import re
import sys
import unicodedata

UNIHAN = "/usr/share/unicode/Unihan_Readings.txt.bz2"
HAN = range(0x4E00, 0x9FA6)

SYLLABLES = """
    a ao ang ai an
    bai ba ban bang bao ben bei beng bi bian biao bie bin bing bo bu
    ca cai can cang cao ce cen ceng cha chai chan chang che chao chen cheng chi chong chou chua chu chuan chuang
    chuai chui chun cong ci chuo cu cou cun cuan cui cuo
    da dang dan dai de dao dei deng den dia di die diao dian diu ding du dou dong dui duan duo dun
    e en ei eng er
    fa fang fan feng fen fei fou fo fu
    ga gai gang gan gao gei ge geng gen gu gou gong guai gua guan gui guang gun guo
    han hai ha hao hang hen hei he hong heng hu hua huan huai hou hun huang huo hui
    ji jiang jie jiao jian jia jiu ju jiong jing jin jun juan jue
    ka kai ken kao kan ke kang kua ku kou kong keng kuan kuai kui kuang kun kuo
    lan la lai lang lao leng le li lei lia lian liang liao lie lin liu ling long lou lu lv luan lue lve lun luo
    m mai ma man mang mao mei me men meng mi mian miao min mie ming miu mo mou mu
    na nai nan nao nang ne nei nen neng ng ni nian niang niao nie nin ning niu nou nong nu nv nuan nun nve nuo
    ou o
    pa pai pan pang pao pei pen pi peng pian piao pie ping pin po pou pu
    qi qia qian qing qie qin qiao qiang qiu qu que qiong quan qun
    rao rang ran re reng ren rong ri rou ru rui ruan run ruo
    sang san sai sa sao seng sen se sha shai shang shan she shao shei shen shou shi sheng shu shua shuang shuan shuai
    shui shun song shuo si sou su suan sui sun suo
    ta tan tai tao tang te teng tiao tian ti tie tou tu tong ting tuan tun tui tuo
    wa wai wei wang wen wan weng wo wu
    xi xia xian xiang xiao xing xin xie xiong xu xiu xue xuan xun
    ya yan yao yang ye yi yin ying yo yong you yue yuan yu yun
    za zan zao zang zai ze zeng zen zei zha zhai zhan zhao zhang zhe zhei zhong zheng zhi zhou zhua zhu zhen zhuai
    zhui zhuang zhuan zhun zhuo zou zong zi zu zun zui zuan zuo""".split()

# Characters without a reading.
UNREAD = set("""
    乊 乥 兙 兛 兝 兞 兣 兺 剋 尅 屗 徚 怾 曢 朑 毮 洂 浬 涜 烪 焑 燞 瓧 瓩 瓰 瓱 瓲 瓼 瘧 硸 稥 罖 聁 艈 蒅 蘰 虲 蝊
    覅 銰 鍂 鐢 闧 霻 鰚""")

# Syllables with exactly these characters.
FIXED_SYLLABLES = dict(entry.split(":") for entry in """
    a:吖阿呵啊腌锕錒嗄厑 chua:欻 dia:嗲 lia:俩 lue:寽畧稤鋝鋢 lve:掠略锊圙 m:呒呣姆 neng:能 ng:嗯唔 nun:黁 nve:疟虐
    shei:谁 zhei:这
""".split())

# Characters with exactly these readings.
FIXED_CHARACTERS = {c: readings.split(",") for c, readings in (entry.split(":") for entry in """
    行:hang,heng,xing 长:chang,zhang 单:chan,dan,shan 重:chong,zhong 褚:chu,zhe,zhu 万:mo,wan 俟:qi,si 女:nv 略:lve
    寽:lue 能:neng 孙:sun 张:zhang 三:san 庆:qing 银:yin 叭:ba 鎺:ba,ha 錞:chun,dui 隽:jun,juan 乜:mie,nie 钭:dou,tou 晟:sheng
""".split())}

# The usual reading, where it isn't the first in the order of the syllables.
USUAL = dict((c, entry.split(":")[0]) for entry in """
    bing:槟 bo:伯薄 bu:卜 chai:拆 chan:掺孱 chang:厂 cheng:噌称 chi:尺 chuo:绰啜 ci:閊 cuo:瘥 da:畓 dan:单惮 dang:铛
    di:坻地底 dou:都 dun:蹲敦 duo:度 e:厑 ei:欸 fan:蕃 fen:玢 fo:佛 fu:芾怫 geng:绠 gua:呱 guang:广 ha:鎺 han:犴 hang:夯
    he:呵合貉 heng:桁珩 hong:红 huan:还 hui:桧 jia:夹家贾价 jian:奸 jie:芥偈 jin:矜 jiong:炅 jiu:氿湫 ju:句 ka:咖
    kai:楷 kan:槛 kang:扛炕 ke:咳鯑 keng:吭 ku:鶎苦楛 lai:癞 lei:肋勒 li:魞鯐聢 liang:倞靓莨俩 liao:潦獠 liu:飂
    lu:陆碌露 lun:纶 luo:硌鮱落络漯捋 lv:绿 mei:羙 meng:尨 mi:泌秘欕椧糜谜 mian:俛 min:黾 ming:蓂 miu:缪 mo:陌抹摩匁
    mu:厼榁姆 na:魸 nan:南 nao:臑 ne:鼡丆 nei:内 niao:鸟 niu:杻 nong:弄 o:猠仒旕哦迲穒縇鳰 pa:杷耙 pai:箄派
    pan:坢柈袢 pang:旁彷胖 pao:炮刨袌麃 pi:吡辟睥 pin:拚娉 ping:屏 po:泊魄哛迫 pu:瀑埔脯朴 qi:奇其齐 qian:浅 qiang:强
    qiao:峤 qie:茄且趄砌慊 qin:亲 qing:綮 qu:趣蛆籧区 quan:圈踡 que:炔阙雀 qun:麇 ri:乮 ru:扖 ruo:婼若 sa:虄 sao:乺
    sha:嗄刹 shan:杉 shao:杓芍 she:奢 shen:葚糁 sheng:盛 shi:石乄酾拾籡 shu:熟 shuai:率 shui:谁 shuo:说
    si:偲伺鶍唜俟思似 song:楤 su:苆 suo:缩 ta:萙沓鱩 tai:汏 tan:弹覃 tang:倘樘汤 te:朰扨 ti:提揥啑 tiao:调 ting:铤
    tong:侗峒 tu:溌荼 tui:燵忒褪 tun:囤 tuo:驮拓侻 wa:袜 wan:蔓万 wei:炜隗亹崴 wen:汶 wo:涡 wu:鯲芴无唔
    xi:娭凩巪噺戏系莻巼喸茜裼 xia:呷虾吓厦 xian:嗛羬纤 xiang:巷 xiao:嚣校蛸 xie:猲絜 xing:行 xu:欻砉嘘 xuan:眩 xue:噱
    xun:郇 ya:吖軈鑓牙 yan:腌晻剡厌 yang:卬仰 yao:荛 ye:噎叶 yi:佁嗌噫斁仡嶷荑遗夞 yin:窨殷 ying:闏栍荥 yo:罀 yong:涌
    you:尢褎 yu:於吁育 yuan:圜芫 yue:哕乐约 yun:熨 za:乽 zan:攒酂拶 zang:臧 zao:燥 ze:硳 zha:喳楂咤轧扎 zhan:粘辗
    zhao:鼌 zhe:折褶 zhi:瘈螲峙 zhong:种重 zhou:粥啁 zhu:助褚芧祝 zhua:爪 zhuai:拽 zhuan:转 zhuang:幢 zhui:椎
    zhuo:着躅琢 zi:茈兹孖仔 zong:综 zou:菆 zu:卒乼 zuan:篹 zui:觜 zuo:嘬笮""".split() for c in entry.split(":")[1])

# The same for characters outside the range: two of private use, and a compatibility form.
USUAL_OUTSIDE = {"\uE83D": "pa", "\uE82A": "song", "\uFA0D": "gu"}


def toneless(syllable):
    letters = unicodedata.normalize("NFD", syllable.strip().lower()).replace("u\u0308", "v")
    return "".join(c for c in letters if "a" <= c <= "z")


def unihan(path):
    """Each character's readings: the customary one, then those of the general dictionary."""
    fields = collections.defaultdict(dict)
    with bz2.open(path, "rt", encoding="utf-8") as lines:
        for line in lines:
            if line.startswith("U+"):
                code, name, value = line.rstrip("\n").split("\t")
                fields[int(code[2:], 16)][name] = value
    found = {}
    for code in HAN:
        texts = fields[code].get("kMandarin", "").split()
        for name in ("kXHC1983", "kHanyuPinyin"):
            if name == "kXHC1983" or not texts:
                texts += [r for part in fields[code].get(name, "").split() for r in part.split(":")[1].split(",")]
        found[chr(code)] = [r for r in dict.fromkeys(map(toneless, texts)) if r in SYLLABLES]
    return found


def settled(character, readings):
    """The readings that the tables give a character."""
    if character in UNREAD:
        return []
    if character in FIXED_CHARACTERS:
        return FIXED_CHARACTERS[character]
    fixed = [s for s, characters in FIXED_SYLLABLES.items() if character in characters]
    readings = [r for r in readings if r not in FIXED_SYLLABLES]
    if character in USUAL:
        return list(dict.fromkeys(fixed + [USUAL[character]] + readings))
    # The first reading in the order of the syllables is the usual one, so nothing may stand before it.
    return fixed + [r for r in readings if SYLLABLES.index(r) >= SYLLABLES.index(readings[0])]


def rows(name, comment, entries):
    width = max(len(syllable) for syllable, _ in entries)
    lines = [f'    {{"{syllable}",{" " * (width - len(syllable))} u"{characters}"}},' for syllable, characters in entries]
    return ["", comment, f"inline constexpr PinyinRow {name}[] = {{", *lines, "};"]


def main():
    readings = {c: settled(c, found) for c, found in unihan(sys.argv[1] if len(sys.argv) > 1 else UNIHAN).items()}
    table = {syllable: "" for syllable in SYLLABLES}
    usual = collections.defaultdict(str)
    for character, found in readings.items():
        for syllable in found:
            table[syllable] += character
        if found and character in USUAL and USUAL[character] != min(found, key=SYLLABLES.index):
            usual[USUAL[character]] += character
    for character, syllable in USUAL_OUTSIDE.items():
        usual[syllable] += re.sub("[\uE000-\uF8FF]", lambda m: f"\\u{ord(m[0]):04X}", character)

    text = ["// Written by make_hanzitables.py. Change that, not this.", "#pragma once", "", "// clang-format off", "",
            '/// One syllable without its tone, ü written "v", and characters that are read so.', "struct PinyinRow", "{",
            "    const char* syllable;", "    const char16_t* characters;", "};"]
    text += rows("hanziTables", "// Each syllable with the characters that are read so.", list(table.items()))
    text += rows("multiToneWordTable", "// The usual reading, where it isn't the character's first one above.",
                 sorted(usual.items()))
    target = pathlib.Path(__file__).with_name("hanzitables.h")
    target.write_text("\n".join(text) + "\n", encoding="utf-8")
    several = sum(len(found) > 1 for found in readings.values())
    print(f"{target.name}: {sum(map(len, table.values()))} readings; {several} characters have more than one")


main()
