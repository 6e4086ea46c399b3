#pragma once

#include "dataDef/rolenames.h"

#include <QMetaType>
#include <QString>

/// One message as the list models of the chat views hold it; equal to another one with the same message id.
class ChatMsgModelData
{
    Q_GADGET

public:
    /// The names are what QML asks for, "Sende" included.
    enum ChatMsgRoles {
        Role_MsgId = Qt::UserRole + 1,
        Role_MsgType,
        Role_MsgContent,
        Role_MsgTimeInt,
        Role_MsgTimeStr,
        Role_MsgTimeShow,
        Role_MsgBtnShow,
        Role_Sender,
        Role_SenderNickName,
        Role_SendeHeadUrl,
        Role_Receiver,
        Role_MsgState,
        Role_MsgBurnState,
        Role_MsgBurnTime,
        Role_MsgReadState,
        Role_MsgUnReadCount,
        Role_MsgPlayDuration,
        Role_MsgPlayState,
        Role_FileName,
        Role_FileSize,
        Role_FileProgress,
        Role_FileUrl,
        Role_FileLocalPath,
        Role_ThumPicLocalPath,
        Role_CardTitle,
        Role_CardDesc,
        Role_CardImg,
        Role_CardTip,
        Role_SessionId,
        Role_SessionType,
        Role_UserData
    };
    Q_ENUM(ChatMsgRoles)

    static QHash<int, QByteArray> roleNames() { return roleNamesOf<ChatMsgRoles>(); }
    bool operator==(const ChatMsgModelData& other) const { return msgId == other.msgId; }

    QString msgId = "";
    QString fileUuid = "";
    int msgType = 0;
    QString msgContent = "";
    qint64 msgTimeInt = 0;    ///< Milliseconds since the epoch.
    bool msgTimeShow = false; ///< A line with the time stands above.
    bool msgBtnShow = false;  ///< The text that was withdrawn can be edited again.
    QString sender = "";
    QString senderName = "";     ///< As everybody knows him.
    QString senderNickName = ""; ///< As the user calls him, who alone may read it.
    QString senderHeadUrl = "";
    QString receiver = "";
    int msgState = 0; ///< 0 under way, 1 done, 2 failed.
    int msgBurnState = 0;
    int msgBurnTime = 0;
    int msgReadState = 0;
    int msgUnReadCount = 0; ///< Receivers who haven't read it.
    int msgPlayDuration = 0;
    int msgPlayState = 0; ///< 0 playing, 1 stopped.
    QString fileName = "";
    QString fileSize = "";   ///< Bytes, as decimal text.
    double fileProgress = 0; ///< From 0 to 1.
    QString fileUrl = "";
    QString fileLocalPath = "";
    QString cardTitle = "";
    QString cardDesc = "";
    QString cardImg = "";
    QString cardTip = "";
    QString sessionId = "";
    int sessionType = 0;
    QString userData = "";
    qint64 msgSeq = 0;

    // Not used by the client itself.
    void initData() { *this = {}; }
};

Q_DECLARE_METATYPE(ChatMsgModelData)
