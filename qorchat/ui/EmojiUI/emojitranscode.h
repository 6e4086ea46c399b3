#pragma once

#include <QMap>
#include <QStringList>

#include <string>

/// Converts between the three forms of an emoji: the character that messages carry, the private-use character of older
/// clients, and the code that names its picture ("1f604"). For the GUI thread.
class EmojiTransCode
{
public:
    /// The edge of an emoji's picture inside a text.
    static constexpr int EDGE = 20;

    /// A run of text, or one emoji with a picture.
    struct Piece
    {
        QString text;
        QString code; ///< Empty for text.
    };

    /// Fills its tables at the first call.
    static EmojiTransCode* instance();

    static QString pathOf(const QString& code);
    /// Empty for a picture that is no emoji.
    static QString codeOf(const QString& path);

    /// The picker's codes, in its order.
    QStringList GetLocalExp() const { return m_localExpList; }
    /// The image tag, with "qrc:" for QML or ":" for a text document. Without a picture, the code itself.
    QString GetExpWebPath(const QString& code, bool asUrl) const;
    /// The emoji itself. Several code points are joined by "_".
    QString ChangeEmojiCodeToCharter(const QString& code) const;

    /// An emoji without a picture of its own, or one composed of several, stays text: the font draws it.
    QList<Piece> split(const QString& text) const;
    /// Plain text as HTML, its emoji as image tags.
    QString ChangeCharterToQrc(const QString& text, bool asUrl) const;

    // Not used by the client itself.
    /// Escapes only blanks and question marks: not for other people's words.
    QString ChangeCharterToQrcOld(const QString& text, bool asUrl) const;
    /// Escapes nothing.
    QString ChangeCharToQrc(const QString& text) const;
    /// Each image tag becomes the private-use character of the code between "emoji_" and ".png", or nothing.
    QString ChangeQrcToCharter(const QString& html) const;
    /// Replaces the emoji by their private-use characters, in the argument too.
    QString ReplaceSoftBankCode(QString& text) const;

private:
    EmojiTransCode();
    void InitExp();
    QString codeFor(uint point) const;
    QString withImageTags(const QString& html, bool asUrl) const;

    QStringList m_localExpList;
    QMap<QString, std::wstring> m_qrcToCharterMap;
    QMap<std::wstring, std::wstring> m_softBankMap;
    QMap<std::wstring, QString> m_charterToQrcMap;
};
