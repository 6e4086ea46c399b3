#pragma once

#include "dataDef/chatmsgdata.h"

#include <optional>
#include <QWidget>

class ImageLabel;
class ImageTool;
class QLabel;
class QProgressBar;
class QPushButton;

/// The window in which the pictures of a conversation are looked at, one at a time. A picture that isn't on this
/// computer is downloaded first; all are decoded off the GUI thread.
class ImageViewer : public QWidget
{
    Q_OBJECT

public:
    /// The one viewer. It is made for the first caller, and ends with that one's parent.
    static ImageViewer* getInstance(QWidget* parent);
    explicit ImageViewer(QWidget* parent = nullptr);

    /// Oldest first.
    void setPictureList(const QList<ChatMsgData>& pictures);
    /// The id is empty for a picture that is no message. False, and nothing changes, for a file that is no picture,
    /// unless it can be fetched again.
    bool setShowImgInfo(const QString& msgId, const QString& localPath);
    /// Empty unless the list holds the id.
    ChatMsgData message(const QString& msgId) const { return m_pictures.value(indexOf(msgId)); }
    /// The percentage at which the picture is shown.
    int getCurrentTransferNumber() const;

    // Not used by the client itself.
    /// Tells whoever follows the viewer that the user is leaving it.
    void setFadeout() { emit sig_onQuitImageViewer(); }

signals:
    // Not emitted by the client itself.
    void sig_onQuitImageViewer();

protected:
    void closeEvent(QCloseEvent* event) override;
    void contextMenuEvent(QContextMenuEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;
    void paintEvent(QPaintEvent* event) override;
    void resizeEvent(QResizeEvent* event) override;
    void wheelEvent(QWheelEvent* event) override;

private:
    void initWidgets();
    void initConnect();
    void followMessages();

    int indexOf(const QString& msgId) const;
    bool burns() const;
    /// The picture's file anew. Not twice in a row: what the service has may be damaged, too.
    void fetch();
    /// Shows the file at this size.
    void decode(const QSize& size);
    /// Reads it anew with the pixels that a percentage needs.
    void sharpen(int percent);
    /// A progress bar, or with a text that text, in the place of the picture.
    void showLoading(const QString& failure = {});
    void slot_downloadProgress(const QString& msgId, qint64 bytesSend, qint64 bytesTotal);
    void slot_downloadFinished(const QString& msgId, const QString& localPath);
    void slot_downloadError(const QString& msgId, const QString& msgType);
    /// By -1 or 1, past the files that are no pictures.
    void page(int step);
    void updateButtonStyle();
    /// Closes the window if it shows that picture.
    void removePicture(const QString& msgId);

    /// In steps from the fitted size.
    void setScaleStep(int step);
    void zoom(int step);
    void resizeWnd(const QSize& picture);
    void slot_doImageToolScreenfull(bool isCheck);
    void slot_doImageToolSave();
    /// The whole picture, not only the pixels that fit the screen.
    void copy();

    ImageLabel* const m_surface;
    QWidget* const m_loading;
    QProgressBar* const m_progress;
    QLabel* const m_status;
    ImageTool* const m_tools;
    QPushButton* const m_close;

    QList<ChatMsgData> m_pictures;
    QString m_msgId; ///< Of the picture last asked for, also while it loads or has failed.
    QString m_path;
    bool m_isDownloading = false;
    QString m_fetched;   ///< The message whose file was last asked for.
    int m_decoding = 0;  ///< Only the result with this number is wanted.
    QSize m_size;        ///< At 100 %.
    int m_sharpness = 1; ///< How many times that size the picture was last read.
    int m_scaleStep = 0;
    bool m_isFullScreen = false;
    QRect m_normalGeometry;
    std::optional<QPoint> m_grip; ///< On the screen, while the left button is held.
};
