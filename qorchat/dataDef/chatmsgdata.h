#pragma once

#include <QJsonObject>
#include <QList>
#include <QMetaType>
#include <QString>

/// The step that asks the store to add or change a message; it decides what follows once the store has done so.
enum ChatMsgState {
    MsgState_None = 0,
    MsgState_PreSend,
    MsgState_UploadEnd,
    MsgState_SendEnd,
    MsgState_Received,
    MsgState_DownloadEnd,
    MsgState_Withdrawn,
    MsgState_Forwarded,
    MsgState_Offline,

    MsgState_UploadDone = MsgState_UploadEnd,
    MsgState_SendDone = MsgState_SendEnd,
    MsgState_DownloadDone = MsgState_DownloadEnd
};

/// One chat message. Each thread works on its own copy.
class ChatMsgData
{
public:
    /// The form of an element of a merged chat record.
    QJsonObject toJson() const;
    void setData(const QJsonObject& json);

    /// A group's room id, or both users' ids, the smaller one first.
    QString getSessionId() const { return m_sessionId; }
    void setSessionId(const QString& value) { m_sessionId = value; }
    /// 0 one-to-one, 1 group.
    int getSessionType() const { return m_sessionType; }
    void setSessionType(int value) { m_sessionType = value; }
    QString getSenderId() const { return m_senderId; }
    void setSenderId(const QString& value) { m_senderId = value; }
    QString getSenderName() const { return m_senderName; }
    void setSenderName(const QString& value) { m_senderName = value; }
    QString getSenderHeadUrl() const { return m_senderHeadUrl; }
    void setSenderHeadUrl(const QString& value) { m_senderHeadUrl = value; }
    QString getReceiverId() const { return m_receiverId; }
    void setReceiverId(const QString& value) { m_receiverId = value; }
    QString getMsgId() const { return m_msgId; }
    void setMsgId(const QString& value) { m_msgId = value; }
    /// 1 text, 2 voice, 3 video, 4 picture, 6 and 7 file, 11 text with mentions, 25 withdrawn, 245 merged record ...
    int getMsgType() const { return m_msgType; }
    void setMsgType(int value) { m_msgType = value; }
    /// Milliseconds since the epoch, as decimal text.
    QString getMsgTime() const { return m_msgTime; }
    void setMsgTime(const QString& value) { m_msgTime = value; }
    QString getMsgContent() const { return m_msgContent; }
    void setMsgContent(const QString& value) { m_msgContent = value; }
    /// JSON text with what belongs to this kind of message.
    QString getUserData() const { return m_userData; }
    void setUserData(const QString& value) { m_userData = value; }
    qint64 getMsgSeq() const { return m_msgSeq; }
    void setMsgSeq(qint64 value) { m_msgSeq = value; }
    QString getFileUuid() const { return m_fileUuid; }
    void setFileUuid(const QString& value) { m_fileUuid = value; }
    QString getFileName() const { return m_fileName; }
    void setFileName(const QString& value) { m_fileName = value; }
    quint64 getFileSize() const { return m_fileSize; }
    void setFileSize(quint64 value) { m_fileSize = value; }
    QString getFilePreviewUrl() const { return m_filePreviewUrl; }
    void setFilePreviewUrl(const QString& value) { m_filePreviewUrl = value; }
    QString getFileDownloadUrl() const { return m_fileDownloadUrl; }
    void setFileDownloadUrl(const QString& value) { m_fileDownloadUrl = value; }
    QString getFileLocalPath() const { return m_fileLocalPath; }
    void setFileLocalPath(const QString& value) { m_fileLocalPath = value; }
    QString getFileEncryptKey() const { return m_fileEncryptKey; }
    void setFileEncryptKey(const QString& value) { m_fileEncryptKey = value; }
    /// 0 under way, 1 done, 2 failed.
    int getIsSuccess() const { return m_isSuccess; }
    void setIsSuccess(int value) { m_isSuccess = value; }
    bool getIsEncryped() const { return m_isEncryped; }
    void setIsEncryped(bool value) { m_isEncryped = value; }
    ChatMsgState getMsgStatus() const { return m_msgStatus; }
    void setMsgStatus(ChatMsgState value) { m_msgStatus = value; }
    /// The conversation's unread count, in its last message as the store returns it.
    int getLastMsgUnreadCount() const { return m_lastMsgUnreadCount; }
    void setLastMsgUnreadCount(int value) { m_lastMsgUnreadCount = value; }
    quint64 getOffset() const { return m_offset; }
    void setOffset(quint64 value) { m_offset = value; }
    int getIsAt() const { return m_isAt; }
    void setIsAt(int value) { m_isAt = value; }
    int getType() const { return m_type; }
    void setType(int value) { m_type = value; }
    int getIsSave() const { return m_isSave; }
    void setIsSave(int value) { m_isSave = value; }
    int getIsOfflinePush() const { return m_isOfflinePush; }
    void setIsOfflinePush(int value) { m_isOfflinePush = value; }
    int getIsHint() const { return m_isHint; }
    void setIsHint(int value) { m_isHint = value; }
    int getIsSyncMsg() const { return m_isSyncMsg; }
    void setIsSyncMsg(int value) { m_isSyncMsg = value; }
    int getIsReceiveOfflineMsg() const { return m_isReceiveOfflineMsg; }
    void setIsReceiveOfflineMsg(int value) { m_isReceiveOfflineMsg = value; }
    /// 0 unread, 1 read.
    int getReadStatus() const { return m_readStatus; }
    void setReadStatus(int value) { m_readStatus = value; }
    int getProgress() const { return m_progress; }
    void setProgress(int value) { m_progress = value; }

    // Not used by the client itself.
    /// For the log: what the message is, not what it says.
    QString printInfo() const;

private:
    struct TextMember;
    static const TextMember textMembers[];

    // Empty, not null: the store binds them as texts.
    QString m_sessionId = "";
    int m_sessionType = 0;
    QString m_senderId = "";
    QString m_senderName = "";
    QString m_senderHeadUrl = "";
    QString m_receiverId = "";
    QString m_msgId = "";
    int m_msgType = 0;
    QString m_msgTime = "";
    QString m_msgContent = "";
    QString m_userData = "";
    qint64 m_msgSeq = 0;
    QString m_fileUuid = "";
    QString m_fileName = "";
    quint64 m_fileSize = 0;
    QString m_filePreviewUrl = "";
    QString m_fileDownloadUrl = "";
    QString m_fileLocalPath = "";
    QString m_fileEncryptKey;
    int m_isSuccess = 0;
    bool m_isEncryped = false;
    ChatMsgState m_msgStatus = MsgState_None;
    int m_lastMsgUnreadCount = 0;
    quint64 m_offset = 0;
    int m_isAt = 0;
    int m_type = 0;
    int m_isSave = 0;
    int m_isOfflinePush = 0;
    int m_isHint = 0;
    int m_isSyncMsg = 0;
    int m_isReceiveOfflineMsg = 0;
    int m_readStatus = 0;
    int m_progress = 0;
};

Q_DECLARE_METATYPE(ChatMsgData)
