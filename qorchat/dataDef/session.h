#pragma once

#include "dataDef/wqperson.h"

/// What the records take from the session. Before start-up has set it, the answers are empty.
/// They are given in common/session.cpp, since the context stands above the records.
namespace Session {

QString currentUserID();
QString companyName();
/// Where a user's picture lies.
QString avatarPath(const QString& userId);
/// Makes sure that a picture lies there.
void provideAvatar(const WqPerson& person);
/// "My ConfRoom", or that of the owner by the best name there is; empty without one. What others read doesn't have the
/// user's own remark about him.
QString roomTitle(const QString& ownerId, const QString& nickName, const QString& userName, bool isForOthers = false);

} // namespace Session
