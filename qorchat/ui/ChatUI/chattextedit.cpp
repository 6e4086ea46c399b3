#include "ui/ChatUI/chattextedit.h"

#include "common/appsignals.h"
#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "logic/wqmsgctrl.h"
#include "tools/background.h"
#include "ui/ChatUI/chatpictures.h"
#include "ui/ChatUI/chattext.h"
#include "ui/CustomUI/wqcustomstyle.h"
#include "ui/CustomUI/wqmsgtip.h"
#include "ui/EmojiUI/emojitranscode.h"

#include <QAbstractTextDocumentLayout>
#include <QDateTime>
#include <QDir>
#include <QFileIconProvider>
#include <QMimeData>
#include <QPainter>
#include <QScrollBar>
#include <QTextBlock>
#include <QTextDocumentFragment>
#include <QUuid>

using namespace ChatText;

namespace {

constexpr QSize CARD_SIZE(270, 50);
constexpr QSize LARGEST_PICTURE(123, 78);
constexpr int QUICK_PNG = 80;
/// On what was copied out of an editor of this kind.
constexpr char OWN_MARK[] = "application/x-qorcloud-editor";

bool hasPictureSuffix(const QString& path)
{
    return QStringList{"png", "jpg", "jpeg", "bmp"}.contains(QFileInfo(path).suffix(), Qt::CaseInsensitive);
}

bool isSpreadsheetRange(const QString& html)
{
    return html.contains("urn:schemas-microsoft-com:office:office") &&
           html.contains("urn:schemas-microsoft-com:office:excel");
}

/// A name in the document for an image that is drawn here.
QString drawnName()
{
    return "drawn:" + QUuid::createUuid().toString(QUuid::Id128);
}

} // namespace

ChatTextEdit::ChatTextEdit(QWidget* parent)
    : QTextEdit(parent)
{
}

ChatTextEdit::~ChatTextEdit()
{
    for (const QString& path : qAsConst(m_ownFiles)) {
        QFile::remove(path);
    }
}

bool ChatTextEdit::isEmpty() const
{
    return toPlainText().trimmed().isEmpty();
}

bool ChatTextEdit::isComposing() const
{
    return !textCursor().block().layout()->preeditAreaText().isEmpty();
}

void ChatTextEdit::insertText(const QString& text)
{
    const QString plain = QString(text).remove(QChar::ObjectReplacementCharacter);
    QTextCursor cursor = textCursor();
    cursor.beginEditBlock();
    for (const EmojiTransCode::Piece& piece : EmojiTransCode::instance()->split(plain)) {
        if (piece.code.isEmpty()) {
            cursor.insertText(piece.text, {});
        } else {
            insertSourceImage(EmojiTransCode::pathOf(piece.code), true);
        }
    }
    cursor.endEditBlock();
    ensureCursorVisible();
}

void ChatTextEdit::insertSourceImage(const QString& path, bool isEmoji)
{
    const qreal ratio = devicePixelRatioF();
    if (isEmoji) {
        const QSize size = QSize(EmojiTransCode::EDGE, EmojiTransCode::EDGE) * ratio;
        QImage emoji = QImage(path).scaled(size, Qt::KeepAspectRatio, Qt::SmoothTransformation);
        emoji.setDevicePixelRatio(ratio);
        insertImage({}, path, emoji);
        return;
    }
    QSize size = ChatPictures::sizeOf(path);
    if (!size.isValid()) {
        return;
    }
    calcuPicShowSize(size.rwidth(), size.rheight());
    QTextImageFormat format;
    format.setProperty(SourcePathProperty, path);
    insertImage(format, path, blankImage(size));
    inBackground(
        this, [=] { return ChatPictures::read(path, size * ratio); },
        [this, name = QUrl(path)](const QImage& picture) {
            if (!picture.isNull() && m_images.contains(name)) {
                m_images[name].picture = picture;
                document()->addResource(QTextDocument::ImageResource, name, picture);
                viewport()->update();
            }
        });
}

void ChatTextEdit::insertFile(const QString& path)
{
    if (hasPictureSuffix(path) && ChatPictures::sizeOf(path).isValid()) {
        insertSourceImage(path, false);
        emit siganl_dragPicture(path);
    } else if (QFileInfo(path).isFile()) {
        insertFileCard(path);
        emit sig_drogFile(path);
    } else {
        WqMsgTip::instance()->addMsgTip(tr("Only files can be sent, not folders."));
    }
}

void ChatTextEdit::insertFileCard(const QString& path)
{
    const QList<Piece> pieces = piecesOf(*document());
    if (std::none_of(pieces.begin(), pieces.end(), [&](const Piece& piece) { return piece.path == path; })) {
        QTextImageFormat format;
        format.setProperty(SourcePathProperty, path);
        insertImage(format, drawnName(), FileToImage(path));
    }
}

void ChatTextEdit::insertMention(const QString& name, const QString& account)
{
    QTextImageFormat format;
    format.setProperty(MentionNameProperty, name);
    format.setProperty(MentionAccountProperty, account);
    insertImage(format, drawnName(), textToImage(name));
}

void ChatTextEdit::insertImage(QTextImageFormat format, const QString& name, const QImage& image)
{
    format.setName(name);
    format.setWidth(image.width() / image.devicePixelRatio());
    format.setHeight(image.height() / image.devicePixelRatio());
    format.setVerticalAlignment(QTextCharFormat::AlignMiddle); // Else Qt draws the cursor higher than its line.
    m_images.insert(QUrl(name), {format, image});
    document()->addResource(QTextDocument::ImageResource, QUrl(name), image);
    textCursor().insertImage(format);
    setCurrentCharFormat({});
    ensureCursorVisible();
}

QVariant ChatTextEdit::loadResource(int, const QUrl& name)
{
    return m_images.value(name).picture;
}

void ChatTextEdit::discardUnused(const QList<const QTextDocument*>& drafts)
{
    QHash<QUrl, Image> images;
    QSet<QString> unused = m_ownFiles;
    for (const QTextDocument* kept : drafts + QList<const QTextDocument*>{document()}) {
        for (const Piece& piece : piecesOf(*kept)) {
            if (piece.kind != Piece::Text) {
                images.insert(QUrl(piece.image), m_images.value(QUrl(piece.image)));
            }
            unused.remove(piece.path);
        }
    }
    for (const QUrl& name : qAsConst(m_copied)) {
        images.insert(name, m_images.value(name));
        unused.remove(m_images.value(name).format.stringProperty(SourcePathProperty));
    }
    m_images = images;
    m_ownFiles -= unused;
    for (const QString& path : qAsConst(unused)) {
        QFile::remove(path);
    }
}

void ChatTextEdit::calcuPicShowSize(int& width, int& height)
{
    if (height == 0) {
        width = height = LARGEST_PICTURE.height();
    } else if (width / height >= 2) {
        if (width > LARGEST_PICTURE.width()) {
            height = qMax(1, height * LARGEST_PICTURE.width() / width);
            width = LARGEST_PICTURE.width();
        }
    } else if (height > LARGEST_PICTURE.height()) {
        width = qMax(1, width * LARGEST_PICTURE.height() / height);
        height = LARGEST_PICTURE.height();
    }
}

QImage ChatTextEdit::blankImage(const QSize& size) const
{
    QImage image(size * devicePixelRatioF(), QImage::Format_ARGB32_Premultiplied);
    image.setDevicePixelRatio(devicePixelRatioF());
    image.fill(Qt::transparent);
    return image;
}

QImage ChatTextEdit::FileToImage(const QString& path) const
{
    const QFileInfo file(path);
    QImage card = blankImage(CARD_SIZE);
    QPainter painter(&card);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(QColor("#d3d7df"));
    painter.setBrush(QColor("#f7f8fa"));
    painter.drawRoundedRect(QRectF({}, CARD_SIZE).adjusted(2.5, 0.5, -2.5, -0.5), 5, 5);
    QFileIconProvider().icon(file).paint(&painter, {10, 11, 22, 28});
    painter.setPen(palette().color(QPalette::Text));
    painter.setFont(font());
    painter.drawText(QRect(42, 5, 218, 20), Qt::AlignVCenter | Qt::TextSingleLine,
                     fontMetrics().elidedText(file.fileName(), Qt::ElideMiddle, 218));
    painter.setFont(WqCustomStyle::getFont(FontSize12));
    painter.drawText(QRect(42, 26, 218, 18), Qt::AlignVCenter, WqMsgCtrl::getFileSize(file.size()));
    return card;
}

QImage ChatTextEdit::textToImage(const QString& name) const
{
    const QString text = fontMetrics().elidedText('@' + name, Qt::ElideRight, CARD_SIZE.width()) + ' ';
    const QSize size(fontMetrics().horizontalAdvance(text), fontMetrics().height());
    QImage chip = blankImage(size);
    QPainter painter(&chip);
    painter.setPen(WqCustomStyle::instance()->getAccentColor());
    painter.setFont(font());
    painter.drawText(0, fontMetrics().ascent(), text);
    return chip;
}

void ChatTextEdit::mouseDoubleClickEvent(QMouseEvent* event)
{
    const QPoint scrolled(horizontalScrollBar()->value(), verticalScrollBar()->value());
    const QTextFormat format = document()->documentLayout()->formatAt(event->pos() + scrolled);
    const QString path = format.stringProperty(SourcePathProperty);
    if (format.isImageFormat() && path == format.toImageFormat().name()) {
        emit sig_pictureDoubleClicked(path);
    } else {
        QTextEdit::mouseDoubleClickEvent(event);
    }
}

bool ChatTextEdit::canInsertFromMimeData(const QMimeData* source) const
{
    return source->hasImage() || source->hasUrls() || QTextEdit::canInsertFromMimeData(source);
}

void ChatTextEdit::insertFromMimeData(const QMimeData* source)
{
    if (!isActiveWindow()) { // Dropped from another program.
        emit AppSignals::Instance()->sig_showMainWgt(true);
    }
    if (source->hasImage()) {
        insertPastedImage(source);
    } else if (insertLocalFiles(source->urls())) {
        return;
    } else if (source->hasFormat(OWN_MARK)) {
        analysisHtml(source->html());
    } else {
        insertText(source->text());
    }
}

void ChatTextEdit::insertPastedImage(const QMimeData* source)
{
    if (!source->text().startsWith("file:///") && !isSpreadsheetRange(source->html())) {
        insertText(source->text());
    }
    const QDir folder(appContext()->myPath() + "/tempImage");
    const QString path = folder.filePath(QDateTime::currentDateTime().toString("yyyyMMddhhmmss_") +
                                         QUuid::createUuid().toString(QUuid::Id128).left(8) + ".png");
    if (folder.mkpath(".") && source->imageData().value<QImage>().save(path, "PNG", QUICK_PNG)) {
        adoptFile(path);
        insertFile(path);
    } else {
        WqMsgTip::instance()->addMsgTip(tr("The picture could not be pasted."));
    }
}

bool ChatTextEdit::insertLocalFiles(const QList<QUrl>& urls)
{
    bool hasFiles = false;
    for (const QUrl& url : urls) {
        if (url.isLocalFile()) {
            insertFile(url.toLocalFile());
            hasFiles = true;
        }
    }
    return hasFiles;
}

QMimeData* ChatTextEdit::createMimeDataFromSelection() const
{
    const QTextCursor cursor = textCursor();
    for (const Piece& piece : piecesOf(*document(), cursor.selectionStart(), cursor.selectionEnd())) {
        if (m_images.contains(QUrl(piece.image))) {
            m_copied.insert(QUrl(piece.image));
        }
    }
    auto* data = new QMimeData;
    data->setText(textOf(*document(), cursor.selectionStart(), cursor.selectionEnd()));
    data->setHtml(cursor.selection().toHtml());
    data->setData(OWN_MARK, "1");
    return data;
}
