#pragma once

#include <QHash>
#include <QImage>
#include <QSet>
#include <QTextEdit>

/// Where a message is written: text with emoji, pictures, file cards and mentions, which are images of the document
/// (see ChatText). Everything goes in at the cursor.
class ChatTextEdit : public QTextEdit
{
    Q_OBJECT

public:
    explicit ChatTextEdit(QWidget* parent = nullptr);
    /// Removes the files of pasted pictures that were never sent.
    ~ChatTextEdit() override;

    /// Nothing but blanks and line breaks.
    bool isEmpty() const;
    /// An input method is putting a word together.
    bool isComposing() const;

    /// Plain text, its emoji as pictures.
    void insertText(const QString& text);
    /// An emoji's picture, or a picture file; nothing for a file that is no picture.
    void insertSourceImage(const QString& path, bool isEmoji);
    /// As a picture if it is one, otherwise as a card.
    void insertFile(const QString& path);
    /// Takes the place of the selection.
    void insertMention(const QString& name, const QString& account);

    /// The file is the editor's from now on, like that of a pasted picture.
    void adoptFile(const QString& path) { m_ownFiles << path; }
    /// Drops the images and own files that neither its document nor one of these drafts holds, unless they were copied.
    void discardUnused(const QList<const QTextDocument*>& drafts);

    /// Makes a picture's size fit for the editor.
    static void calcuPicShowSize(int& width, int& height);

    /// Inserts HTML as text, emoji and the images that this editor holds: markup from outside names no file.
    void analysisHtml(const QString& html);

    QVariant loadResource(int type, const QUrl& name) override;

    // Not used by the client itself.
    /// The same for a part of a conversation that was copied from a web view, where a sender's name is a line.
    void processData(QString html);
    /// The editor's HTML without its frame, each image as U+0007. Their sources are appended to "images".
    static QString ChangeQrcToCharter(const QString& html, QString& images);

signals:
    /// A file that is no picture was dropped or pasted.
    void sig_drogFile(QString fileName);
    void siganl_dragPicture(QString fileName);
    void sig_pictureDoubleClicked(QString path);

protected:
    void mouseDoubleClickEvent(QMouseEvent* event) override;
    bool canInsertFromMimeData(const QMimeData* source) const override;
    void insertFromMimeData(const QMimeData* source) override;
    QMimeData* createMimeDataFromSelection() const override;

private:
    struct Image
    {
        QTextImageFormat format;
        QImage picture;
    };

    void insertPastedImage(const QMimeData* source);
    bool insertLocalFiles(const QList<QUrl>& urls);
    void insertFileCard(const QString& path);
    void insertImage(QTextImageFormat format, const QString& name, const QImage& image);
    QImage blankImage(const QSize& size) const;
    QImage FileToImage(const QString& path) const;
    QImage textToImage(const QString& name) const;

    QHash<QUrl, Image> m_images; ///< By their names in the document, or in a draft.
    mutable QSet<QUrl> m_copied; ///< Those that can still be pasted.
    QSet<QString> m_ownFiles;
};
