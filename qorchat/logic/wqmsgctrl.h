#pragma once

#include "dataDef/chatkinds.h"
#include "dataDef/chatmsgmodeldata.h"
#include "dataDef/chatmsgquery.h"
#include "dataDef/lastmsgdata.h"
#include "dataDef/lastmsgmodeldata.h"
#include "dataDef/wqperson.h"
#include "dataDef/wqroom.h"

#include <memory>
#include <QObject>

class QTextDocument;
class WqQorUIInterface;

/// Whether the messages of a kind carry a file.
namespace SendWay {
enum : int { Unknown = -1, Plain = 0, WithFile = 1 };
} // namespace SendWay

/// Through it the windows send, receive, withdraw, forward, download and page chat messages. It lives on the GUI
/// thread. Every result comes in a later turn of the event loop than its request.
///
/// A message is stored before it leaves or is shown. Messages leave a conversation in the order of their composing,
/// except that texts pass a file whose upload takes long.
class WqMsgCtrl : public QObject
{
    Q_OBJECT

public:
    static constexpr int BURN_SECONDS = 30;

    static WqMsgCtrl* Instance();
    /// Makes the connections; a second call with the same facade changes nothing.
    void setPWqQorUIInterface(WqQorUIInterface* facade);
    static QString newTaskId();

    // The conversation of sig_setCurChatInfo().
    QString curSessionId() const;
    /// Whether its page is shown in the active window; true until told otherwise. Only then its messages are read.
    void setChatSeen(bool isSeen);

    // Composing. The receiver is a person or a group, by the session type. Each call tells whether it took the message;
    // if not, the user was told why.
    /// The user data of a group text lists who is mentioned, a bar after each id; 0 is everybody.
    bool sendText(int sessionType, const QString& receiverId, const QString& content, const QString& userData = {});
    bool sendLongText(int sessionType, const QString& receiverId, const QString& text);
    /// The file is copied in the background, but may be removed as soon as the call returns.
    bool sendFile(int sessionType, const QString& receiverId, const QString& filePath);
    bool sendPersonCard(int sessionType, const QString& receiverId, const QSharedPointer<WqPerson>& person);
    bool sendWhiteboardCard(int sessionType, const QString& receiverId, const QString& whiteboardId);
    bool forwardMsgsOneByOne(int sessionType, const QString& receiverId, const QList<ChatMsgData>& msgs);
    bool forwardMsgsMerge(int sessionType, const QString& receiverId, const QList<ChatMsgData>& msgs);
    /// A failed message keeps its id and its row, and changes by sig_onUpdateData().
    bool reSendMessage(const ChatMsgData& msg);

    // Files.
    /// Ends with sig_onUpdateData(); a failure is told in a tip.
    void downloadMessage(const ChatMsgData& msg);
    /// A thumbnail that is missing, for a picture that comes into view. A failure isn't told.
    void downloadThumbnail(const ChatMsgData& msg);
    void openFileMessage(const ChatMsgData& msg);
    void showImageViewer(const QString& sessionId, const QString& msgId, const QString& picPath);

    // Merged chat records.
    /// Emits sig_onShowMergeMsgWgt() with a message whose file is there: fetched first if need be, else a tip.
    void showMergeMsgWgt(const ChatMsgData& msg);
    /// The path of the written file; empty when it can't be written.
    static QString generateMergeMsgsFile(const QString& msgId, const QList<ChatMsgData>& msgs);
    /// Each record with a file has the place for it, below the folder of the merged record, as its local path.
    static QList<ChatMsgData> praseMergeMsgsFile(const QString& path);
    /// Fetches the files that are missing. WqFileManager reports them under the ids of their records.
    static void downloadMergeMsgsFile(const QString& path);

    // Burn after reading.
    /// The click on such a message. sig_onDelDataByMsgId() follows when its time is over, also after a restart.
    void startBurning(const QString& sessionId, const QString& msgId, int seconds = BURN_SECONDS);
    /// -1 before the click.
    int burnSecondsLeft(const QString& msgId) const;

    // Rules and conversions.
    /// Leaves the session id as it is for an unknown type.
    static void getSessionId(const QString& receiverId, int sessionType, QString& sessionId);
    /// A SendWay.
    static int getMsgSendWay(int msgType);
    /// The file's place in a sub-folder of that name, which is made.
    static QString createFilePath(const QString& folderName, const QString& filePath);
    /// The path itself, or a numbered one beside it at which no file is.
    static QString checkFilePath(const QString& path);
    static void generateUserData(ChatMsgData& msg);
    static void praseUserData(ChatMsgData& msg);
    /// Whether a text with mentions names the signed-in user, or everybody.
    static bool mentionsMe(const QString& userData);
    void transferMsgData(const ChatMsgData& msg, ChatMsgModelData& item) const;
    static void transferMsgData(const ChatMsgModelData& item, ChatMsgData& msg);
    /// Of a message that burns, the item only tells that it does.
    static void transferLastMsgData(const ChatMsgData& msg, LastMsgModelData& item);
    /// For the session list.
    static QString getMsgTime(qint64 msecs);
    /// For a conversation.
    static QString getFullMsgTime(qint64 msecs);
    static QString getFileSize(quint64 bytes);

    /// The time from which the next offline batch is asked for.
    qint64 getLastMsgTime() const;
    /// Only ever forward.
    void setLastMsgTime(qint64 time);

    // The own messages that wait for the service, one record for each id.
    void addTaskInfo(const ChatMsgData& msg);
    /// An empty record when there is none.
    ChatMsgData getTaskInfo(const QString& msgId) const;
    /// Adds none.
    void updateTaskInfo(const ChatMsgData& msg);
    /// A message that hasn't left stays here, and lets those behind it go.
    void deleteTaskInfo(const QString& msgId);

    // Not used by the client itself.
    bool forwardMsg(int sessionType, const QString& receiverId, const ChatMsgData& msg);
    static void updateMergeMsgsFile(const QString& path, const QList<ChatMsgData>& msgs);
    static bool copyFileToPath(const QString& source, QString target, bool overwrite);

signals:
    // Requests.
    void sig_setCurChatInfo(WqAddressBookPtr info, int nType);
    void sig_preSendMessage(ChatMsgData msg);
    void sig_withdrawMessage(ChatMsgData msg);
    void sig_getRoomList();
    void sig_clickedPerson(QString name);
    void sig_setRoomProfile(QString sessionId, QString key, bool value);
    void sig_sendMessage(ChatMsgData msg);

    // Requests to the store. A result carries its request's task id.
    void sig_createAndOpenTable(QString fileName);
    void sig_closeDb();
    void sig_addDataList(QString sessionId, QList<ChatMsgData> chatmsgList, QString taskId = newTaskId());
    void sig_delDataByMsgId(QString sessionId, QString msgId, QString taskId = newTaskId());
    void sig_delDataBySessionId(QString sessionId, QString taskId = newTaskId());
    void sig_delAllData(QString taskId = newTaskId());
    void sig_updateData(QString sessionId, ChatMsgData chatmsg, QString taskId = newTaskId());
    void sig_updateWithdrawData(QString sessionId, ChatMsgData chatmsg, QString taskId = newTaskId());
    /// A page comes newest first, with one message more than its count where there are more. With a message id, a
    /// direction below 0 gives those before it, and one above 0 that message and those that follow it.
    void sig_getDataList(ChatMsgQuery query, QString taskId = newTaskId());
    /// Pages in the same way, for every query type. Messages that burn are left out.
    void sig_getHistoryDataList(ChatMsgQuery query, QString taskId = newTaskId());
    void sig_getPictureDataList(ChatMsgQuery query, QString taskId = newTaskId());
    void sig_addLastMsg(LastMsgData data, QString taskId = newTaskId());
    void sig_delLastMsg(QString sessionId, QString taskId = newTaskId());
    void sig_updateLastMsg(LastMsgData data, QString taskId = newTaskId());
    void sig_getLastMsg(LastMsgData data, QString taskId = newTaskId());
    void sig_getLastMsgList(QString taskId = newTaskId());

    // Results about messages. The return code is 1 for success.
    /// Each message comes once, oldest first in a list. Missed ones come late: they belong where their time says.
    void sig_onAddDataList(QString sessionId, QList<ChatMsgData> chatmsgList, QString taskId, int retCode);
    void sig_onDelDataByMsgId(QString sessionId, QString msgId, QString taskId, int retCode);
    void sig_onDelDataBySessionId(QString sessionId, QString taskId, int retCode);
    void sig_onDelAllData(QString taskId, int retCode);
    /// The whole message as it is stored now: sent (with the service's time), failed, withdrawn or downloaded.
    void sig_onUpdateData(QString sessionId, ChatMsgData chatmsg, QString taskId, int retCode);
    /// Follows it when the file was uploaded, or the file or its thumbnail has come.
    void sig_onUpdateFileInfo(QString sessionId, ChatMsgData chatmsg, QString taskId, int retCode);
    void sig_onUpdateFileProgress(QString sessionId, QString msgId, int nPercentage, QString taskId, int retCode);
    /// With 0, for a message that was marked read: the service doesn't count a message's readers.
    void sig_onUpdateUnReadCount(QString sessionId, QString msgId, int unReadCount);
    void sig_onUpdateReadStatus(QString sessionId, QString msgId, int nStatus, QString taskId, int retCode);
    /// Follows sig_onUpdateData() when a sending has ended. The status is 1 for a message that has left, else 0.
    void sig_onUpdateIsSuccess(QString sessionId, QString msgId, int nStatus, QString taskId, int retCode);
    void sig_onGetDataList(QList<ChatMsgData> dataList, ChatMsgQuery query, QString taskId);
    void sig_onGetHistoryDataList(QList<ChatMsgData> dataList, ChatMsgQuery query, QString taskId);

    // Results about the session list. The data is always the conversation's newest message; its unread count stands in
    // the context's room.
    /// The row is made if there is none.
    void sig_onAddLastMsg(ChatMsgData data, QString taskId, int retCode);
    void sig_onDelLastMsg(QString sessionId, QString taskId, int retCode);
    void sig_onUpdateLastMsg(ChatMsgData data, QString taskId, int retCode);
    void sig_onGetLastMsg(ChatMsgData data, QString taskId, int retCode);
    /// After each sign-in and reconnection, too.
    void sig_onGetLastMsgList(QList<ChatMsgData> dataList, QString taskId);
    /// The sum over the rooms that aren't muted, with each session list. Changes come by sig_onRoomProfileChanged().
    void sig_updateUnreadCount(int count);

    // Notices.
    void sig_onClickedPerson(QString curRid);
    void sig_onSetRoomProfile(QString sessionId, QString key, bool value);
    void sig_onRoomProfileChange(QString sessionId);
    void sig_onRoomProfileChanged(WqRoom before, WqRoom after);
    /// Somebody else's new message has come live. The room id is that of the conversation being seen, or empty. Of a
    /// message that burns, it only tells that it does.
    void sig_onMsgTip(QString curRid, ChatMsgData msg);
    /// The document stays the conversation page's; null ends the draft.
    void sig_saveDraftDoc(QString roomId, QTextDocument* doc);
    /// The pictures come oldest first.
    void sig_onShowImageViewer(QList<ChatMsgData> pics, QString msgId, QString picPath, bool bIsHistory);
    void sig_onShowMergeMsgWgt(ChatMsgData msg);
    void sig_forwardByImageViewer(QString msgId);

    // Not emitted by the client itself.
    void sig_onGetPictureDataList(QList<ChatMsgData> dataList, ChatMsgQuery query, QString taskId);

private:
    WqMsgCtrl();
    ~WqMsgCtrl() override;

    struct Private;
    std::unique_ptr<Private> d;
};
