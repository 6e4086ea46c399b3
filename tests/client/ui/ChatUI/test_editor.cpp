/*
 * Drives the chat input box through the real clipboard and reads back what its document then
 * holds. The fixture's paste() fills a QMimeData, hands it to the application's clipboard and lets
 * the editor fetch it, so a test passes through the same steps as a user. Results come back as
 * pieces (pictures, cards, mentions) through piecesOf() and as plain characters through textOf().
 * The tests at the end need no editor: they check the mention filter, the link finder and the
 * summary line on their own.
 */
#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "dataDef/chatkinds.h"
#include "support/widgets.h"
#include "ui/ChatUI/atperonlistmodel.h"
#include "ui/ChatUI/chatpeer.h"
#include "ui/ChatUI/chattext.h"
#include "ui/ChatUI/chattextedit.h"

#include <QClipboard>
#include <QDir>
#include <QMimeData>

using ChatText::Piece;

namespace {

class Editor : public InSession
{
protected:
    void paste(const std::function<void(QMimeData&)>& fill)
    {
        // The clipboard takes ownership in setMimeData(), so nothing here deletes the object. It
        // has to be filled before that call.
        auto* data = new QMimeData;
        fill(*data);
        QApplication::clipboard()->setMimeData(data);
        editor.paste();
    }

    // Static, so that lambdas without a capture can call it.
    static QImage picture()
    {
        QImage image(400, 100, QImage::Format_RGB32);
        image.fill(Qt::red);
        return image;
    }

    QList<Piece> pieces() const { return ChatText::piecesOf(*editor.document()); }
    QString text() const { return ChatText::textOf(*editor.document()); }

    // Declared before the editor and therefore destroyed after it: files that the document refers
    // to outlast the document.
    const QTemporaryDir folder;
    ChatTextEdit editor;
};

} // namespace

TEST_F(Editor, plainTextIsPastedAsTextAndMarkupNamesNoFile)
{
    const QString path = folder.filePath("secret.png");
    picture().save(path);
    // The picture really exists at this path, yet a path that arrives as text has to stay text.
    // The second paste offers text and HTML together, and the text has to win.
    paste([&](QMimeData& data) { data.setText(path); });
    paste([&](QMimeData& data) {
        data.setText(" <b>😄😄\nend");
        data.setHtml("<img src='" + path + "'>");
    });
    // Feeds the HTML reader directly. It must add neither text nor a piece; /dev/zero has no end,
    // so an attempt to read it whole would not return.
    editor.analysisHtml("<img src='" + path + "'><img src='/dev/zero'>");
    EXPECT_EQ(text(), path + " <b>😄😄\nend");
    for (const Piece& piece : pieces()) {
        EXPECT_FALSE(piece.isAttachment());
    }
}

TEST_F(Editor, droppedFilesBecomePicturesAndCardsAndSurviveCutAndPaste)
{
    // The capital suffix is part of the test: the file must still be taken for a picture.
    picture().save(folder.filePath("a.PNG"), "PNG");
    writeFile(folder.filePath("b.txt"), "words");
    const QUrl card = QUrl::fromLocalFile(folder.filePath("b.txt"));
    // The same card is dropped twice but counted once: picture, card and the mention added below
    // make the three pieces expected.
    paste([&](QMimeData& data) { data.setUrls({QUrl::fromLocalFile(folder.filePath("a.PNG")), card, card}); });
    editor.insertMention("A/B", "u-ab");
    editor.selectAll();
    editor.cut();
    editor.paste();

    ASSERT_EQ(pieces().size(), 3);
    EXPECT_EQ(pieces()[0].kind, Piece::Picture);
    EXPECT_EQ(pieces()[1].path, card.toLocalFile());
    EXPECT_EQ(pieces()[2].account, QString("u-ab"));
    // Attachments leave no characters in the text. The mention gives its name, slash included, and
    // a space after it.
    EXPECT_EQ(text(), QString("@A/B "));
}

TEST_F(Editor, pastedPicturesHaveFilesOfTheirOwnUntilNoDraftHoldsThem)
{
    for (int i = 0; i < 2; ++i) {
        paste([](QMimeData& data) { data.setImageData(picture()); });
    }
    const QDir pasted(appContext()->myPath() + "/tempImage");
    // The clone refers to the same two files as the editor. Once the editor is cleared, the draft
    // alone keeps them from being deleted, which the next two calls of discardUnused() tell apart.
    // A clone without a parent belongs to the caller, hence the unique_ptr.
    const std::unique_ptr<QTextDocument> draft(editor.document()->clone());
    editor.clear();
    editor.discardUnused({draft.get()});
    EXPECT_EQ(pasted.entryList(QDir::Files).size(), 2);
    editor.discardUnused({});
    EXPECT_EQ(pasted.entryList(QDir::Files).size(), 0);
}

TEST_F(Editor, whatWasCutIsStillThereForAnotherConversation)
{
    paste([](QMimeData& data) { data.setImageData(picture()); });
    const QString path = pieces().value(0).path;
    editor.selectAll();
    editor.cut();
    // Neither the editor nor a draft holds the picture now, only the clipboard does. Its file has
    // to survive, or the paste below would bring back a piece without a picture.
    editor.discardUnused({});
    editor.paste();
    EXPECT_EQ(pieces().value(0).path, path);
    EXPECT_TRUE(QFile::exists(path));
}

TEST_F(Editor, picturesAreShownSmall)
{
    // The results fit a box of 123 by 78 with the proportions kept and fractions cut off: 400x100
    // shrinks by 123/400 to 123x30, and 100x400 by 78/400 to 19x78. What fits already stays as it
    // is. A height of 0 gives 78x78, and 10x4000, whose width would come to 0, keeps 1.
    const std::pair<QSize, QSize> cases[] = {{{400, 100}, {123, 30}},
                                             {{100, 400}, {19, 78}},
                                             {{60, 70}, {60, 70}},
                                             {{5, 0}, {78, 78}},
                                             {{10, 4000}, {1, 78}}};
    for (auto [size, shown] : cases) {
        // The function changes its arguments in place. The loop variable is a copy, so the table
        // can stay const.
        ChatTextEdit::calcuPicShowSize(size.rwidth(), size.rheight());
        EXPECT_EQ(size, shown);
    }
}

TEST_F(Editor, takesAWebViewsHtmlAndFlattensItsOwn)
{
    editor.processData("<p class=\"name\" style=\"padding: 0px\"><span>Ben</span><span>ab</span>"
                       "<img src=\"qrc:/QrcFile/TwEmoji/1f604.png\"></p>");
    editor.insertText("\n\nc");
    QString images;
    // A break parts the two spans, each newline becomes a break, and the emoji leaves \a in the
    // text while its path goes to the second argument.
    EXPECT_EQ(ChatTextEdit::ChangeQrcToCharter(editor.toHtml(), images), QString("Ben<br/>ab\a<br/><br/>c"));
    EXPECT_EQ(images, QString(":/QrcFile/TwEmoji/1f604.png"));
}

TEST(MentionList, findsWhoHasOnlyAnAccountsName)
{
    const auto person = WqUserPointer::create();
    // The person has an account name but no display name, so the filter has to look at the account
    // name too.
    person->parseFromReq({{"_id", "u-lin"}, {"username", "lin.c"}});
    AtPeronListModel list;
    list.setPersons({person}, {});
    list.dataFilter("lin");
    EXPECT_EQ(list.rowCount(), 1);
}

TEST(ChatText, linksAreFoundInThePlainText)
{
    const std::pair<QString, QString> cases[] = {
        {"see https://a.example/x?a=1&b=2 now", "https://a.example/x?a=1&amp;b=2"},
        {"www.a.example/x.\nnext", "http://www.a.example/x"},
        {"http://a.example/\"onclick", "http://a.example/"},
        {"FTP://a.example/pub/, then", "FTP://a.example/pub/"},
        {"is it http://10.0.0.7:8080?id=4?", "http://10.0.0.7:8080?id=4"},
        {"http://10.0.0.7.", "http://10.0.0.7"},
        {"http://10.0.0.1234 http://10.0.0.1.5 sftp://a.example", ""},
        {"file:///etc/passwd <a href=\"x\">", ""},
        {"http://srv.dc1/job;v=1/7", "http://srv.dc1/job;v=1/7"},
        {"https://xn--fiq228c5hs.xn--fiqs8s", "https://xn--fiq228c5hs.xn--fiqs8s"},
        {"http://wiki/view.action?id=12", "http://wiki/view.action?id=12"},
        {"http://wiki http://a.my_host http://a.m\u00FCnchen.example", ""},
    };
    for (const auto& [text, link] : cases) {
        EXPECT_EQ(QRegularExpression("href=\"([^\"]*)\"").match(ChatText::toBubbleHtml(text)).captured(1), link);
    }
}

TEST(ChatSummary, namesAKindInTheUsersLanguageNotInTheSenders)
{
    // The sender's label for a picture gives way to the reader's language. A card keeps the text
    // it came with, and so does a text message that merely looks like such a label.
    EXPECT_EQ(summaryOf(MsgKind::Picture, "[图片]"), "[Picture]");
    EXPECT_EQ(summaryOf(MsgKind::Card, "[whiteboard]"), "[whiteboard]");
    EXPECT_EQ(summaryOf(MsgKind::Text, "[图片]"), "[图片]");
}
