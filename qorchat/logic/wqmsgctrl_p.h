#pragma once

#include "dataDef/msgdelivery.h"
#include "logic/msgcatchup.h"
#include "logic/wqmsgctrl.h"

#include <functional>
#include <QHash>
#include <QPointer>
#include <QSet>
#include <QThreadPool>

class WqQorUIInterface;

/// The controller's state and its slots. All of it belongs to the GUI thread.
struct WqMsgCtrl::Private : QObject
{
    /// A composed message. It waits for the copy of its file, and for those composed before it in its conversation.
    struct HandOver
    {
        ChatMsgData msg;
        bool isReady = false;
    };
    struct Download
    {
        ChatMsgData msg;
        bool isAsked = false;     ///< by the user, who is told of a failure
        bool showsRecord = false; ///< a merged record that opens when it is there
    };

    struct SizeLimit
    {
        quint64 bytes = 0;
        QString refusal;
    };

    // The store's return codes.
    static constexpr int NOT_STORED = 0;
    static constexpr int STORED = 1;
    // Task ids of the controller's own updates, which tell their results what has changed.
    static constexpr char FILE_TASK[] = "file";
    static constexpr char FAILURE_TASK[] = "failure";

    explicit Private(WqMsgCtrl* controller);
    ~Private() override;

    static void tell(const QString& text);
    /// A message that burns as a session row or a notice may show it.
    static ChatMsgData withoutSecret(ChatMsgData msg);

    // wqmsgctrl.cpp: the wiring and the store.
    void connectFacade();
    void connectStore();
    void connectFiles();
    void slot_createAndOpenTable(const QString& filepath);
    void slot_closeDb();
    void slot_onStoreReplaced(const QString& keptAs);
    void slot_onAddDataList(const QString& sessionId, const QList<ChatMsgData>& dataList, const QString& taskId,
                            int retCode);
    void slot_onDelDataByMsgId(const QString& sessionId, const QString& msgId, const QString& taskId, int retCode);
    void slot_onUpdateData(const QString& sessionId, const ChatMsgData& data, const QString& taskId, int retCode);
    void slot_onUpdateReadStatus(const QString& sessionId, const QString& msgId, int nStatus, const QString& taskId,
                                 int retCode);
    void announceOutcome(const ChatMsgData& msg, const QString& taskId, int retCode);
    void slot_onUpdateLastMsgD(const ChatMsgData& data, const QString& taskId, int retCode);
    void slot_onDelLastMsg(const QString& sessionId, const QString& taskId, int retCode);
    void slot_onGetLastMsgList(const QList<ChatMsgData>& dataList, const QString& taskId);
    void slot_onSetRoomProfile(const QString& sessionId, const QString& key, bool value);
    void slot_onChatRefused(const QString& command, const QString& msgId, bool isFinal);
    static void setUnreadCount(const QString& sessionId, int count);

    // wqmsgctrl_composing.cpp
    /// Whether this client can write there. If not, the user is told why.
    bool mayWriteTo(int sessionType, const QString& receiverId) const;
    /// Whether the service has told if the receiver is an encrypted group. Until then nothing leaves.
    static bool isEncryptionKnown(int sessionType, const QString& receiverId);
    void askForGroup(const QString& groupId) const;
    ChatMsgData newMessage(int sessionType, const QString& receiverId, int kind, const QString& content) const;
    /// Names a file of this computer as the message's own.
    static void attach(ChatMsgData& msg, const QString& path, qint64 size);
    /// The name of the file in which a long text travels.
    static QString longTextName();
    /// Gives a message that has been handed over a copy of a file on this computer, if nobody has changed that.
    void copyUntouched(const QString& path, ChatMsgData msg);

    // wqmsgctrl_forwarding.cpp
    bool mayForward(int sessionType, const QString& receiverId, bool burns) const;

    // wqmsgctrl_sending.cpp: from the hand-over to the service's answer.
    void slot_preSendMessage(const ChatMsgData& msg);
    /// The work runs in the background, and gives the path of the message's file.
    void handOverAfter(const ChatMsgData& msg, const std::function<QString()>& work);
    void storeHandOvers();
    void endCopies();
    void enqueue(ChatMsgData& msg);
    /// The message is stored: its file is uploaded, or it takes its turn.
    void depart(const QString& msgId, int earlierLooks = 0);
    void waitForGroup(const ChatMsgData& msg, int earlierLooks);
    /// A long one is sent as a file.
    static bool isText(const ChatMsgData& msg);
    void letTextsPass(const QString& msgId);
    void sendWhatIsReady();
    /// The message won't leave, or not now.
    void dequeue(const QString& msgId);
    void forgetSession(const QString& sessionId);
    void slot_uploadProgress(const QString& msgId, qlonglong bytesSend, qlonglong bytesTotal);
    void slot_uploadFinished(const QString& msgId, const QString& url, const QString& filekey);
    void slot_uploadError(const QString& msgId, const QString& errorType, const QString& text);
    void slot_onSendMessage(const ChatMsgData& accepted);
    void slot_onSendMessageFaild(const QString& msgId);
    void slot_withdrawMessage(const ChatMsgData& msg);
    void slot_onWithdrawMessage(const QString& msgId, const QString& sessionId);
    void slot_onReceiveWithdrawMessage(ChatMsgData msg);
    static void turnIntoWithdrawal(ChatMsgData& msg, const QString& actorId);

    // wqmsgctrl_receiving.cpp: what the service delivers, and what the user has read.
    void slot_setCurChatInfo(const WqAddressBookPtr& info, int nType);
    QString seenSession() const;
    void readSeenSession();
    void slot_onGetRoomList();
    void slot_getOfflineMessage(qlonglong lsMsgTs);
    void slot_loadMissedMessage(const QString& roomId, qlonglong beginSeq, qlonglong endSeq);
    void slot_onReceiveMessage(const ChatMsgData& msgInfo);
    void slot_onGetOfflineMessage(const QList<ChatMsgData>& dataList);
    void slot_onLoadMissedMessage(const QList<ChatMsgData>& dataList);
    /// Only what the service isn't known to have.
    void slot_confirmMessage(qlonglong lsMsgTs, qlonglong lsMsgSeq, const QString& roomId);
    void slot_onConfirmMessage(const QString& lsMsgSeq, const QString& roomId);
    void deliver(MsgDelivery::Source source, QList<ChatMsgData> messages, QStringList rooms = {},
                 const SeqRange& answered = {});
    void slot_onTakeDelivery(const MsgDelivery& delivery, const MsgIntake& intake);
    void announce(const MsgDelivery& delivery, const MsgIntake& intake);
    void readLastMsgTime();

    // wqmsgctrl_files.cpp
    static QString localPathOf(const ChatMsgData& msg);
    void download(const Download& wanted);
    /// Fetches what shows a message that has come.
    void downloadOnArrival(const ChatMsgData& msg);
    void tellProgress(const ChatMsgData& msg, qlonglong bytes, qlonglong total);
    void slot_downloadProgress(const QString& msgId, qlonglong bytesSend, qlonglong bytesTotal);
    void slot_downloadFinished(const QString& msgId, const QString& localPath);
    void slot_downloadError(const QString& msgId, const QString& errorType);
    void slot_downloadThumbnailPicFinished(const QString& msgId, const QString& localPath);
    void slot_downloadThumbNailPicError(const QString& msgId);

    // wqmsgctrl_burning.cpp
    void slot_onBurning(const BurningMsg& msg);
    void burnWhatIsDue();

    WqMsgCtrl* const q;
    QPointer<WqQorUIInterface> pWqQorUIInterface;
    QString storePath; ///< empty while no store is open

    QString curRid;
    bool isChatSeen = true;
    qint64 lastMsgTime = 0;
    qint64 batchSince = 0; ///< the time from which the latest offline batch was asked for
    MsgCatchUp catchUp;
    QHash<QString, qint64> newestTimes; ///< of each conversation's newest message

    QList<HandOver> handOvers;
    /// Own messages by id, until the service has accepted them or their withdrawal. A failed one stays: its acceptance
    /// may come late.
    QHash<QString, ChatMsgData> taskInfoList;
    QStringList outbox; ///< those that haven't left, in their order
    QSet<QString> readyToLeave;
    QSet<QString> longUploads; ///< those that the texts after them pass

    QHash<QString, Download> downloads;
    QHash<QString, ChatMsgData> thumbnails;

    QHash<QString, BurningMsg> burning;
    QTimer burnTimer;

    QHash<int, SizeLimit> sizeLimits; ///< by the kind of message, as far as a refusal has told them
    std::atomic<bool> breaksOffCopies{false};
    QThreadPool copies;
    QThreadPool markWriter; ///< one thread: the marks are written in their order
};
