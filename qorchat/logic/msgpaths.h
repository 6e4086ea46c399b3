#pragma once

#include <QString>

class ChatMsgData;

// Where the files of chat messages lie. Ids and names are the sender's: neither leads out of a folder.

/// The folder for a message id; no two ids share one.
QString msgFolderName(const QString& msgId);
/// A file's name as one plain part of a path.
QString msgFileName(const QString& name);
/// The folder of the message to which a file belongs. Empty for a file that lies elsewhere: it is the user's own.
QString msgFolderAbove(const QString& filePath);
QString thumbnailPath(const QString& picturePath);
/// The other way round.
QString picturePath(const QString& thumbnailPath);

/// The message's file and thumbnail, if they lie in its own folder and nobody has changed them. Whatever else lies
/// beside them stays.
void deleteUntouchedFiles(const ChatMsgData& msg);
