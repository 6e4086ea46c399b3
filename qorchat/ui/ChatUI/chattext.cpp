/*
 * Reads an editor's document back into the pieces and the text of a message, and turns message
 * texts into HTML for display. In a document, emoji, mentions and attachments are all images, told
 * apart by name and properties; textOf() joins what piecesOf() finds. For display, toBubbleHtml()
 * and toStyledText() first cut the text to a limit and then escape it, so the cut can't split a
 * tag or an entity. The functions keep no state between calls.
 */
#include "ui/ChatUI/chattext.h"

#include "tools/limits.h"
#include "tools/plaintext.h"
#include "ui/EmojiUI/emojitranscode.h"

#include <QRegularExpression>
#include <QTextBlock>
#include <QTextDocument>

namespace ChatText {

namespace {

Piece pieceOf(const QTextImageFormat& format)
{
    Piece piece;
    piece.image = format.name();
    const QString code = EmojiTransCode::codeOf(piece.image);
    // The emoji's name is tested first, then the mention's property; whatever remains is an
    // attachment. A mention of Anna becomes "@Anna " with its blank.
    if (!code.isEmpty()) {
        piece.kind = Piece::Emoji;
        piece.text = EmojiTransCode::instance()->ChangeEmojiCodeToCharter(code);
    } else if (format.hasProperty(MentionAccountProperty)) {
        piece.kind = Piece::Mention;
        piece.text = '@' + format.stringProperty(MentionNameProperty) + ' ';
        piece.account = format.stringProperty(MentionAccountProperty);
    } else {
        piece.path = format.stringProperty(SourcePathProperty);
        // A picture is drawn from the very file that is sent, so both names agree; any other file
        // is represented by a different image.
        piece.kind = piece.path == piece.image ? Piece::Picture : Piece::File;
    }
    return piece;
}

Piece pieceOf(QString text)
{
    Piece piece;
    // A line break within a paragraph is a separator character in the document, but "\n" in a
    // message.
    piece.text = text.replace(QChar::LineSeparator, '\n');
    return piece;
}

// Counts rather too much than too little: a symbol followed by the selector 0xfe0f counts twice. A
// surrogate pair counts once, by its first half. Line and block characters are left out, so a
// drawn table isn't cut short as if it were full of emoji.
bool mayBeEmoji(QChar character)
{
    const bool drawsLines = character >= QChar(0x2500) && character < QChar(0x25a0);
    return character.isHighSurrogate() || (character.category() == QChar::Symbol_Other && !drawsLines) ||
           character == QChar(0x20e3) || character == QChar(0xfe0f);
}

/// As much of a text as a bubble can lay out and draw at once.
QString shownPart(const QString& text)
{
    int length = 0;
    // Whichever limit is reached first ends the text. The character that reaches the emoji limit
    // is still included.
    for (int emoji = 0; length < text.size() && length < Limits::TEXT_SHOWN && emoji < Limits::EMOJI_SHOWN; ++length) {
        emoji += mayBeEmoji(text[length]) ? 1 : 0;
    }
    return beginningOf(text, length);
}

/// Blanks stay blanks, so that lines break between words.
QString escaped(const QString& text)
{
    return EmojiTransCode::instance()->ChangeCharterToQrc(text, true).replace("&nbsp;", " ");
}

} // namespace

QList<Piece> piecesOf(const QTextDocument& document, int from, int to)
{
    QList<Piece> pieces;
    for (QTextBlock block = document.findBlock(from); block.isValid() && block.position() <= to; block = block.next()) {
        // The break before a block lies at its position minus one. With paragraphs "ab" and "cd",
        // the second begins at 3: a range from 0 to 3 gives "ab" and "\n", one from 0 to 2 only
        // "ab".
        if (block.position() > from) {
            pieces << pieceOf("\n");
        }
        for (auto part = block.begin(); !part.atEnd(); ++part) {
            const QTextFragment fragment = part.fragment();
            const int start = qMax(from, fragment.position());
            // Clips the fragment to the range, whose end is exclusive; nothing is left of a
            // fragment outside it.
            const int length = qMin(to, fragment.position() + fragment.length()) - start;
            if (length <= 0) {
                continue;
            }
            if (!fragment.charFormat().isImageFormat()) {
                pieces << pieceOf(fragment.text().mid(start - fragment.position(), length));
                continue;
            }
            for (int i = 0; i < length; ++i) { // Equal images in a row are one fragment.
                pieces << pieceOf(fragment.charFormat().toImageFormat());
            }
        }
    }
    return pieces;
}

QString textOf(const QTextDocument& document, int from, int to)
{
    QString text;
    for (const Piece& piece : piecesOf(document, from, to)) {
        text += piece.text;
    }
    return text;
}

QString toBubbleHtml(const QString& text)
{
    // The path doesn't end with the punctuation of the sentence around it. A part of a host would be another host, and
    // a part of "sftp" an unencrypted way there.
    static const QRegularExpression link(R"((?:(?:(?:https?|\bftp)://(?=[\d.]*[a-z-])|\bwww\.(?=[a-z0-9-]+\.\w)))"
                                         R"([a-z0-9]++(?:(?:\.|-++)[a-z0-9]++)*+(?![\w\x{C0}-\x{24F}]))"
                                         R"(|(?:https?|\bftp)://\d{1,3}(?:\.\d{1,3}){3}(?!\w|\.\d)))"
                                         R"((?::\d+)?(?:[/?#](?:[\w.~!@#$%^&*+?:/=-]|;(?=\w+=))*[\w~@#$%^&*+/=-]|/)?)",
                                         QRegularExpression::CaseInsensitiveOption);
    const QString plain = shownPart(text).replace("\r\n", "\n");
    QString html;
    int done = 0;
    for (auto links = link.globalMatch(plain); links.hasNext();) {
        const QRegularExpressionMatch found = links.next();
        const QString address = found.captured().toHtmlEscaped();
        // A host without a dot stays plain text. As done isn't moved, the words are escaped with
        // the next stretch.
        if (!address.contains('.')) {
            continue;
        }
        // Only the target gets the scheme; the reader sees the address as it was typed.
        const QString scheme = address.startsWith("www.", Qt::CaseInsensitive) ? "http://" : "";
        html += escaped(plain.mid(done, found.capturedStart() - done));
        html += "<a style=\"color:#0b62c4\" href=\"" + scheme + address + "\">" + address + "</a>";
        done = found.capturedEnd();
    }
    html += escaped(plain.mid(done));
    // pre-wrap keeps line breaks and repeated blanks. A typed "<img " is already escaped here, so
    // the replacement meets only emoji pictures.
    return "<span style=\"white-space:pre-wrap\">" + html.replace("<img ", "<img align='middle' ") + "</span>";
}

QString toStyledText(const QString& text)
{
    // Styled text knows only a few named entities, so these two numeric ones are turned back into
    // their characters.
    return escaped(beginningOf(text, Limits::SUMMARY_SHOWN)).replace("&#37;", "%").replace("&#92;", "\\");
}

} // namespace ChatText
