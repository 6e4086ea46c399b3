/*
 * Answers questions about the signed-in user and about other people by passing them on to the
 * application context and the avatar manager. As long as there is no context, the texts that come
 * from it are empty.
 */
#include "dataDef/session.h"

#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "filemanager/wqavatarmanager.h"

QString Session::currentUserID()
{
    return appContext() ? appContext()->currentUserID() : QString();
}

QString Session::companyName()
{
    return appContext() ? appContext()->getCompanyName() : QString();
}

QString Session::avatarPath(const QString& userId)
{
    return appContext() ? appContext()->remoteUserAvatar(userId) : QString();
}

void Session::provideAvatar(const WqPerson& person)
{
    WqAvatarManager::Instance()->getAvatar(person.getId(), person.getHeadUrl(), person.getName(), person.getLocalPath(),
                                           false);
}

// The given names are only the fallback, nickName before userName: a person whom the context knows
// goes by the name found there, unless that is empty. The user's own room is recognized only if
// the context knows him. With nobody known and both names empty, the title is empty rather than a
// bare suffix.
QString Session::roomTitle(const QString& ownerId, const QString& nickName, const QString& userName, bool isForOthers)
{
    QString owner = !nickName.isEmpty() ? nickName : userName;
    if (const auto person = appContext() ? appContext()->getPersonByID(ownerId) : nullptr) {
        if (ownerId == currentUserID()) {
            return QObject::tr("My ConfRoom");
        }
        const QString known = isForOthers ? person->getName() : person->getDisplayName();
        owner = known.isEmpty() ? owner : known;
    } else if (owner.isEmpty()) {
        return {};
    }
    return owner + QObject::tr("'s ConfRoom");
}
