#pragma once

#include <QList>
#include <QString>

#include <climits>

class QTextDocument;

/// Between plain message texts and the documents and HTML in which the chat shows and edits them.
namespace ChatText {

/// What the editor notes on the images of its document.
enum ImageProperty { MentionNameProperty = 1, MentionAccountProperty = 2, SourcePathProperty = 10 };

/// A run of text, or one image of a document.
struct Piece
{
    enum Kind { Text, Emoji, Mention, Picture, File };

    Kind kind = Text;
    QString text;    ///< As a message carries it; nothing for a picture or file.
    QString image;   ///< The image's name in the document.
    QString account; ///< Who is mentioned.
    QString path;    ///< The picture or file to send.

    bool isAttachment() const { return kind == Picture || kind == File; }
};

/// In the document's order; lines and paragraphs end with "\n".
QList<Piece> piecesOf(const QTextDocument& document, int from = 0, int to = INT_MAX);
/// The words, emoji and mentions of a part of a document.
QString textOf(const QTextDocument& document, int from = 0, int to = INT_MAX);

/// Anybody's words as HTML for QML: never markup, emoji as pictures, web addresses as links. Of a text that would take
/// seconds to lay out, the beginning.
QString toBubbleHtml(const QString& text);
/// The same for QML's styled text, which can be elided, and without links.
QString toStyledText(const QString& text);

} // namespace ChatText
