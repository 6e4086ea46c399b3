#pragma once

#include "dataDef/chatmsgdata.h"
#include "dataDef/chatmsgmodeldata.h"

#include <functional>
#include <QCoreApplication>

class QWidget;

/// What a user can do with a message, in whichever window he meets it.
class MessageActions
{
    Q_DECLARE_TR_FUNCTIONS(MessageActions)

public:
    enum Forwarding { OneByOne, Merged };

    static ChatMsgData messageOf(const ChatMsgModelData& row);
    static bool isText(const ChatMsgModelData& row);
    /// The row's kind, but for a picture message with a file that isn't shown as one.
    static int shownKind(const ChatMsgModelData& row);
    static bool isWhiteboardCard(const ChatMsgModelData& row);
    /// What a call or a whiteboard has left in the conversation.
    static bool isTrace(const ChatMsgModelData& row);
    /// A picture, video or file that is on this computer.
    static bool hasFile(const ChatMsgModelData& row);
    static bool canForward(const ChatMsgModelData& row);

    /// Shows the picture, file, person, whiteboard or merged record; nothing for other kinds.
    static void open(const ChatMsgModelData& row);
    static void showPerson(const QString& account);
    /// The selection if there is one, else the whole text or the file.
    static void copy(const ChatMsgModelData& row, const QString& selection = {});
    /// Asks where to, and tells a failure.
    static void saveAs(QWidget* parent, const QString& path);
    /// Asks to whom. Calls back once the messages are on their way to all of them.
    static void forward(const QList<ChatMsgData>& messages, Forwarding how = OneByOne,
                        const std::function<void()>& done = {});
};
