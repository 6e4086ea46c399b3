#pragma once

#include <QString>

// The messaging library's reports on the file of a chat message become signals of the file manager. One that lacks what
// its status needs is logged and dropped.

void reportDownload(const QString& data);
void reportThumbnail(const QString& data);
/// The server's address begins that of the uploaded file.
void reportUpload(const QString& data, const QString& server);
