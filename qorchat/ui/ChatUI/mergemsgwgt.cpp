#include "ui/ChatUI/mergemsgwgt.h"

#include "filemanager/wqfilemanager.h"
#include "logic/wqmsgctrl.h"
#include "tools/limits.h"
#include "ui/ChatUI/chatmsglistmodel.h"
#include "ui/ChatUI/chatmsgqmlwgt.h"

#include <QLabel>
#include <QVBoxLayout>

/// Its pictures are in no store: the viewer pages through those of the record.
class RecordView : public ChatMsgQMLWgt
{
protected:
    void openMessage(const ChatMsgModelData& row) override
    {
        if (MessageActions::shownKind(row) != MsgKind::Picture) {
            MessageActions::open(row);
            return;
        }
        QList<ChatMsgData> pictures;
        for (const ChatMsgModelData& other : model()->getAll()) {
            if (MessageActions::shownKind(other) == MsgKind::Picture) {
                pictures.prepend(MessageActions::messageOf(other));
            }
        }
        emit WqMsgCtrl::Instance()->sig_onShowImageViewer(pictures, row.msgId, row.fileLocalPath, true);
    }
};

MergeMsgWgt::MergeMsgWgt(QWidget* parent)
    : MoveWidget(parent)
    , m_failure(new QLabel)
    , m_view(new RecordView)
{
    setObjectName("MergeMsgWgt");
    setFixedSize(600, 660);
    m_failure->setObjectName("recordFailureLbl");
    m_failure->setWordWrap(true);
    m_view->setObjectName("MergeMsgQMLWgt");
    m_view->setMsgShowType(HistoryMsgShow);
    auto* const column = new QVBoxLayout(this);
    column->setContentsMargins({});
    column->setSpacing(0);
    column->addWidget(m_failure);
    column->addWidget(m_view, 1);
    followDownloads();
}

void MergeMsgWgt::SetMergeMsgInfo(const QString& path)
{
    const QList<ChatMsgData> messages = WqMsgCtrl::praseMergeMsgsFile(path);
    m_view->setMergerChatMsgData(messages);
    if (messages.size() == Limits::RECORD_MESSAGES) {
        m_note = tr("Of this chat record, the first %1 messages are shown.").arg(Limits::RECORD_MESSAGES);
    }
    showFailure(messages.isEmpty() ? tr("This chat record can't be read.") : QString());
    WqMsgCtrl::downloadMergeMsgsFile(path);
}

void MergeMsgWgt::followDownloads()
{
    const WqFileManager* files = WqFileManager::Instance();
    ChatMsgListModel* const rows = m_view->model();
    const auto ended = [this, rows](const QString& msgId, bool hasFailed) {
        if (rows->getIndex(msgId) < 0) {
            return;
        }
        rows->updateFileProgress(msgId, hasFailed ? 0 : 100);
        m_failedIds.removeAll(msgId);
        if (hasFailed) {
            m_failedIds << msgId;
        }
        showFailure(m_failedIds.isEmpty()
                        ? QString()
                        : tr("Some files of this record could not be downloaded. Click one to try again."));
    };
    connect(files, &WqFileManager::sig_downloadFinished, this, [ended](const QString& id) { ended(id, false); });
    connect(files, &WqFileManager::sig_downloadError, this, [ended](const QString& id, const QString& type) {
        ended(id, type != WqFileManager::TOO_LARGE); // It comes when the user clicks it.
    });
    connect(files, &WqFileManager::sig_downloadProgress, this, [rows](const QString& id, qint64 bytes, qint64 total) {
        rows->updateFileProgress(id, total > 0 ? static_cast<int>(bytes * 100 / total) : 0);
    });
    connect(files, &WqFileManager::sig_downloadThumbnailPicFinished, this,
            [rows](const QString& id) { rows->updateFileInfo(rows->getData(id)); });
}

void MergeMsgWgt::showFailure(const QString& text)
{
    m_failure->setText(text.isEmpty() ? m_note : text);
    m_failure->setVisible(!m_failure->text().isEmpty());
}
