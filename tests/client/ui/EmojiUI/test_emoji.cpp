/*
 * Checks how emoji are translated between private-use characters, Unicode text and HTML image
 * tags, and how the picker window hands over a choice. The translation tests compare whole strings
 * from one shared translator, so a changed attribute or space in a tag fails them. The picker test
 * clicks through a visible window and reads the choice from its signal.
 */
#include "support/widgets.h"
#include "ui/EmojiUI/emojiselectwgt.h"
#include "ui/EmojiUI/emojitranscode.h"

#include <QAbstractButton>

namespace {

QString tag(const QString& code)
{
    return "<img src='qrc:/QrcFile/TwEmoji/" + code + ".png' height='20' width='20'/>";
}

} // namespace

TEST(Emoji, everyOneOfThePickerComesBackAsItsOwnPicture)
{
    const EmojiTransCode* emoji = EmojiTransCode::instance();
    ASSERT_EQ(emoji->GetLocalExp().size(), 171);
    for (const QString& code : emoji->GetLocalExp()) {
        EXPECT_EQ(emoji->ChangeCharterToQrc(emoji->ChangeEmojiCodeToCharter(code), true), tag(code));
    }
}

TEST(Emoji, aTextBecomesHtmlThatIsNeverMarkup)
{
    // Each pair is input and exact output. U+E415 becomes the picture 1f604, while U+E225 has no
    // picture and comes out as the plain text 0030.
    const std::pair<QString, QString> cases[] = {
        {"<a b=\"1%\">&\\\n", "&lt;a&nbsp;b=&quot;1&#37;&quot;&gt;&amp;&#92;<br>"},
        {"𝄞😄7", "𝄞" + tag("1f604") + "7"},
        {"\uE415\uE44B\uE225", tag("1f604") + tag("1f44b") + "0030"}, // As older clients write them.
        {"❤\uFE0F", tag("2764")},
        {"🚗🇨🇳👍🏽👨‍👩‍👧", "🚗🇨🇳👍🏽👨‍👩‍👧"}, // The font draws these.
    };
    for (const auto& [text, html] : cases) {
        EXPECT_EQ(EmojiTransCode::instance()->ChangeCharterToQrc(text, true), html);
    }
}

TEST(Emoji, privateUseCharactersComeOfTextsAndTags)
{
    QString text = "a😄🇨🇳";
    // The flag is two code points, yet it becomes the one character U+E513.
    EXPECT_EQ(EmojiTransCode::instance()->ReplaceSoftBankCode(text), QString("a\uE415\uE513"));
    // The first tag names an emoji and becomes its character, the second names none and vanishes,
    // and the unfinished third stays as text.
    EXPECT_EQ(EmojiTransCode::instance()->ChangeQrcToCharter("a<img src='emoji_1f604.png'>b<img src='x'>c<img src="),
              QString("a\uE415bc<img src="));
}

TEST(EmojiPicker, turnsItsPagesAndGoesWithThePointer)
{
    EmojiSelectWgt picker;
    QString chosen;
    QObject::connect(&picker, &EmojiSelectWgt::signal_Sendselectexp, [&](const QString& path) { chosen = path; });
    picker.show();
    shown<QAbstractButton>("btn_last")->click();
    ASSERT_TRUE(shown("emoji_274c"));
    mouse(shown("emoji_274c"), QEvent::MouseButtonPress, {});
    mouse(shown("emoji_274c"), QEvent::MouseButtonRelease, {});
    EXPECT_EQ(chosen, EmojiTransCode::pathOf("274c"));

    // The picker was left on its last page, so seeing 1f604 again proves the return to the first.
    picker.SetCurIndex();
    EXPECT_TRUE(shown("emoji_1f604"));
    QEvent leave(QEvent::Leave);
    QApplication::sendEvent(&picker, &leave);
    EXPECT_FALSE(picker.isVisible());
}
