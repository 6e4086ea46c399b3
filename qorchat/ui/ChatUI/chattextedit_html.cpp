// HTML into the editor, and out of it.

#include "ui/ChatUI/chattext.h"
#include "ui/ChatUI/chattextedit.h"

#include <QRegularExpression>

namespace {

const QChar IMAGE_MARK(7);

/// Reads markup without touching anything that it names.
class ScratchDocument : public QTextDocument
{
protected:
    QVariant loadResource(int, const QUrl&) override { return {}; }
};

QRegularExpression pattern(const QString& text)
{
    return QRegularExpression(text, QRegularExpression::CaseInsensitiveOption |
                                        QRegularExpression::DotMatchesEverythingOption);
}

} // namespace

void ChatTextEdit::analysisHtml(const QString& html)
{
    ScratchDocument scratch;
    scratch.setHtml(html);
    QTextCursor cursor = textCursor();
    cursor.beginEditBlock();
    for (const ChatText::Piece& piece : ChatText::piecesOf(scratch)) {
        const QUrl name(piece.image);
        if (m_images.contains(name)) {
            const Image image = m_images.value(name);
            insertImage(image.format, piece.image, image.picture);
        } else {
            insertText(piece.text);
        }
    }
    cursor.endEditBlock();
}

void ChatTextEdit::processData(QString html)
{
    analysisHtml(html.replace(pattern("(<p class=\"name\".*?</span>)(?!\\s*</p>)"), "\\1<br>"));
}

QString ChatTextEdit::ChangeQrcToCharter(const QString& html, QString& images)
{
    const QRegularExpression image = pattern("<img src=\"([^\"]*)\"[^>]*/>");
    QStringList sources;
    for (auto tags = image.globalMatch(html); tags.hasNext();) {
        sources << tags.next().captured(1);
    }
    images += sources.join(IMAGE_MARK);

    QString body = pattern("<body[^>]*>(.*)</body>").match(html).captured(1).remove('\n');
    body.replace(image, IMAGE_MARK);
    body.replace(pattern("<p style=\"-qt-paragraph-type:empty;[^>]*><br /></p>"), "<br/>");
    body.replace(pattern("<p [^>]*>(.*?)</p>"), "\\1<br/>");
    body.replace("<br />", "<br/>");
    return body.remove(pattern("<br/>$"));
}
