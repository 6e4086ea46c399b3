// Which picture is shown, and how it gets here.

#include "ui/ImageViewerUI/imageviewer.h"

#include "filemanager/picturefile.h"
#include "filemanager/wqfilemanager.h"
#include "logic/wqmsgctrl.h"
#include "tools/background.h"
#include "ui/ChatUI/chatpictures.h"
#include "ui/CustomUI/wqmsgtip.h"
#include "ui/ImageViewerUI/imagelabel.h"
#include "ui/ImageViewerUI/imagetool.h"

#include <QFileInfo>
#include <QLabel>
#include <QPointer>
#include <QProgressBar>
#include <QPushButton>
#include <QScreen>
#include <QtMath>

// The parent counts only when the viewer is created. If the viewer is destroyed, the QPointer
// becomes null and the next call makes a new one.
ImageViewer* ImageViewer::getInstance(QWidget* parent)
{
    static QPointer<ImageViewer> viewer;
    if (!viewer) {
        viewer = new ImageViewer(parent);
    }
    return viewer;
}

ImageViewer::ImageViewer(QWidget* parent)
    : QWidget(parent, Qt::Window | Qt::FramelessWindowHint)
    , m_surface(new ImageLabel(this))
    , m_loading(new QWidget(this))
    , m_progress(new QProgressBar)
    , m_status(new QLabel)
    , m_tools(new ImageTool(this))
    , m_close(new QPushButton(this))
{
    initWidgets();
    initConnect();
    followMessages();
}

void ImageViewer::followMessages()
{
    const WqFileManager* files = WqFileManager::Instance();
    // Queued, so that even an answer given while downloadMessage() is still running is handled
    // after setShowImgInfo() has set its state.
    connect(files, &WqFileManager::sig_downloadProgress, this, &ImageViewer::slot_downloadProgress,
            Qt::QueuedConnection);
    connect(files, &WqFileManager::sig_downloadFinished, this, &ImageViewer::slot_downloadFinished,
            Qt::QueuedConnection);
    connect(files, &WqFileManager::sig_downloadError, this, &ImageViewer::slot_downloadError, Qt::QueuedConnection);

    // What has burnt, or was deleted or withdrawn, is gone from here as well.
    const WqMsgCtrl* messages = WqMsgCtrl::Instance();
    connect(messages, &WqMsgCtrl::sig_onDelDataByMsgId, this,
            [this](const QString&, const QString& msgId) { removePicture(msgId); });
    connect(messages, &WqMsgCtrl::sig_onUpdateData, this, [this](const QString&, const ChatMsgData& message) {
        if (message.getMsgType() == MsgKind::Withdrawn) {
            removePicture(message.getMsgId());
        }
    });
    connect(messages, &WqMsgCtrl::sig_onDelDataBySessionId, this, [this](const QString& sessionId) {
        // Looks at the first picture alone, so a list must come from a single session.
        if (!m_pictures.isEmpty() && m_pictures.first().getSessionId() == sessionId) {
            close();
        }
    });
}

// Returns -1 for a picture that isn't in the list. Such a one can be shown from its file, but
// neither fetched nor paged from.
int ImageViewer::indexOf(const QString& msgId) const
{
    const auto found = std::find_if(m_pictures.begin(), m_pictures.end(),
                                    [&](const ChatMsgData& picture) { return picture.getMsgId() == msgId; });
    return found == m_pictures.end() ? -1 : found - m_pictures.begin();
}

bool ImageViewer::burns() const
{
    return burnsAfterReading(message(m_msgId));
}

// Belongs before setShowImgInfo(), which looks the message up here to decide on downloading and
// paging. Closing empties the list, so it has to be set at each opening.
void ImageViewer::setPictureList(const QList<ChatMsgData>& pictures)
{
    m_pictures.clear();
    std::copy_if(pictures.begin(), pictures.end(), std::back_inserter(m_pictures),
                 [](const ChatMsgData& picture) { return isPictureName(picture.getFileName()); });
}

bool ImageViewer::setShowImgInfo(const QString& msgId, const QString& localPath)
{
    const QSize size = ChatPictures::sizeOf(localPath);
    const bool isHere = size.isValid();
    // Refuses a file that exists but can't be shown, if it isn't in the list or is too large, as
    // fetching it again wouldn't help. Nothing has changed by then, so the former picture stays
    // and page() can try the next. A missing file isn't refused: it is downloaded if it is in the
    // list, and otherwise reported as failed.
    if (!isHere && QFileInfo(localPath).isFile() &&
        (indexOf(msgId) < 0 || PictureReader(pictureBeginning(localPath)).isTooLarge())) {
        return false;
    }
    m_msgId = msgId;
    m_path = localPath;
    m_isDownloading = !isHere && indexOf(msgId) >= 0;
    updateButtonStyle();
    // Must come before decode(), since it raises m_decoding and decode() remembers the new number.
    showLoading(isHere || m_isDownloading ? QString() : tr("Image download failed"));
    if (isHere) {
        m_progress->hide();
        decode(ImageLabel::getAdjustPicSize(size, screen()->availableSize()));
    } else {
        resizeWnd({});
    }
    if (m_isDownloading) {
        fetch();
    }
    return true;
}

void ImageViewer::fetch()
{
    m_isDownloading = true;
    // Remembered so that decode() asks only once for a picture that turns out to be damaged.
    m_fetched = m_msgId;
    WqMsgCtrl::Instance()->downloadMessage(message(m_msgId));
}

void ImageViewer::decode(const QSize& size)
{
    resizeWnd(size);
    m_size = size;
    m_sharpness = 1;
    // Path and size are copied, because the members may change during the reading. The box is in
    // device pixels: 800 x 600 at a ratio of 1.5 is read as up to 1200 x 900.
    inBackground(
        this, [path = m_path, box = size * devicePixelRatioF()] { return ChatPictures::read(path, box); },
        [this, size, number = m_decoding](const QImage& picture) {
            // showLoading() has raised the number since, by paging or closing for instance, so
            // this result belongs to a picture that is no longer wanted.
            if (number != m_decoding) {
                return;
            }
            if (picture.isNull()) {
                // The size could be read but not the picture. If the message is in the list and
                // wasn't the last one fetched, it is downloaded once more; after that the failure
                // is shown, which prevents an endless round.
                const bool isDamaged = indexOf(m_msgId) >= 0 && m_fetched != m_msgId;
                showLoading(isDamaged ? QString() : tr("This picture can't be shown."));
                if (isDamaged) {
                    fetch();
                }
                return;
            }
            m_surface->setCenterImage(picture, size);
            m_surface->show();
            m_loading->hide();
            m_tools->setBtnsEnable(true);
            // After setBtnsEnable(), which would otherwise enable saving for a picture that burns.
            m_tools->setSaveBtnEnable(!burns());
            setScaleStep(0);
        });
}

// Reads the picture again with more pixels when it is enlarged. Up to 100 % the factor is 1, from
// 101 to 200 % it is 2, from 201 to 400 % it is 4.
void ImageViewer::sharpen(int percent)
{
    // In doublings: few readings, and never so many pixels that drawing them small looks rough.
    const int sharpness = percent > 100 ? qNextPowerOfTwo(uint(percent - 1) / 100) : 1;
    if (sharpness == std::exchange(m_sharpness, sharpness)) {
        return;
    }
    inBackground(
        this, [path = m_path, box = m_size * sharpness * devicePixelRatioF()] { return ChatPictures::read(path, box); },
        [this, sharpness, number = m_decoding](const QImage& picture) {
            // Dropped if another picture or another factor has been asked for meanwhile. If the
            // reading fails, the pixels already shown stay.
            if (number == m_decoding && sharpness == m_sharpness && !picture.isNull()) {
                m_surface->setPixels(picture);
            }
        });
}

// Puts the viewer into the state without a picture: an empty text means that it is loading, any
// other is shown in place of the progress bar. Raising m_decoding makes readings that are still
// under way worthless.
void ImageViewer::showLoading(const QString& failure)
{
    ++m_decoding;
    setFocus(); // It would jump from a button that is disabled to the next one.
    m_surface->hide();
    m_surface->setCenterImage({}, {});
    m_tools->setBtnsEnable(false);
    m_progress->setValue(0);
    m_progress->setVisible(failure.isEmpty());
    m_status->setText(failure);
    m_loading->show();
}

void ImageViewer::slot_downloadProgress(const QString& msgId, qint64 bytesSend, qint64 bytesTotal)
{
    if (m_isDownloading && msgId == m_msgId) {
        // 512 of 2048 bytes give 25. Without a known total the bar is full, and it never passes
        // 100.
        m_progress->setValue(bytesTotal > 0 ? static_cast<int>(qMin(100LL, bytesSend * 100 / bytesTotal)) : 100);
    }
}

void ImageViewer::slot_downloadFinished(const QString& msgId, const QString& localPath)
{
    // Kept even if another picture is shown by now, so that paging back finds the file.
    if (const int index = indexOf(msgId); index >= 0) {
        m_pictures[index].setFileLocalPath(localPath);
    }
    if (!m_isDownloading || msgId != m_msgId) {
        return;
    }
    // Checked here because setShowImgInfo() would start a new download for a listed file that
    // can't be read, and that could go on for ever.
    if (ChatPictures::sizeOf(localPath).isValid()) {
        setShowImgInfo(msgId, localPath);
    } else {
        m_isDownloading = false;
        showLoading(tr("This picture can't be shown."));
    }
}

void ImageViewer::slot_downloadError(const QString& msgId, const QString& msgType)
{
    if (m_isDownloading && msgId == m_msgId) {
        m_isDownloading = false;
        showLoading(msgType == "FILE_EXPIRED" ? tr("Image has expired") : tr("Image download failed"));
    }
}

void ImageViewer::page(int step)
{
    // Noted before the loop, since setShowImgInfo() changes m_msgId.
    const QString burning = burns() ? m_msgId : QString();
    const int end = step > 0 ? m_pictures.size() - 1 : 0;
    int index = indexOf(m_msgId);
    bool hasMoved = false;
    // Passes over pictures that setShowImgInfo() refuses. If all up to the end are refused, the
    // present one stays.
    while (!hasMoved && index >= 0 && index != end) {
        index += step;
        hasMoved = setShowImgInfo(m_pictures[index].getMsgId(), m_pictures[index].getFileLocalPath());
    }
    if (hasMoved) {
        // Only after moving: removePicture() closes the viewer if the message is still the one
        // shown.
        removePicture(burning);
    }
    // Both numbers count in the list as it was before the removal, so they can still be compared.
    // The button is disabled here as well, because updateButtonStyle() knows nothing of refused
    // pictures and would leave it enabled.
    if (index == end) {
        step > 0 ? m_tools->setRightBtnEnable(false) : m_tools->setLeftBtnEnable(false);
        WqMsgTip::instance()->addMsgTip(step > 0 ? tr("It's the last one") : tr("It's the first one"));
    }
}

void ImageViewer::updateButtonStyle()
{
    const int index = indexOf(m_msgId);
    // With an index of -1 both buttons are disabled.
    m_tools->setLeftBtnEnable(index > 0);
    m_tools->setRightBtnEnable(index >= 0 && index < m_pictures.size() - 1);
}

void ImageViewer::removePicture(const QString& msgId)
{
    const int index = indexOf(msgId);
    if (index < 0) {
        return;
    }
    m_pictures.removeAt(index);
    // The neighbours have changed even if another picture is shown: when the last of the list
    // goes, the one before it has no next.
    updateButtonStyle();
    if (msgId == m_msgId) {
        close();
    }
}

void ImageViewer::closeEvent(QCloseEvent*)
{
    m_isDownloading = m_isFullScreen = false;
    m_pictures.clear();
    m_tools->setFullScreenBtnChecked(false);
    // Frees the picture and makes late readings count for nothing, so that a viewer that is used
    // again doesn't start with the old one.
    showLoading();
    resize(minimumSize());
}
