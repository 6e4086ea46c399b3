/*
 * Answers the records' questions about the signed-in user, the company, pictures and room titles
 * from the application context and the avatar manager. The context is fetched anew for each
 * answer, as it may still be null.
 */
#include "dataDef/session.h"

#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "filemanager/wqavatarmanager.h"

namespace {

WqAppContext* context()
{
    return WqDatatManager::Instance()->getContext();
}

} // namespace

QString Session::currentUserID()
{
    return context() ? context()->currentUserID() : QString();
}

QString Session::companyName()
{
    return context() ? context()->getCompanyName() : QString();
}

QString Session::avatarPath(const QString& userId)
{
    return context() ? context()->remoteUserAvatar(userId) : QString();
}

void Session::provideAvatar(const WqPerson& person)
{
    // The path is taken from the person, so the caller has to set it beforehand.
    WqAvatarManager::Instance()->getAvatar(person.getId(), person.getHeadUrl(), person.getName(), person.getLocalPath(),
                                           false);
}

QString Session::roomTitle(const QString& ownerId, const QString& nickName, const QString& userName)
{
    // For an owner whom the context doesn't know, the nickname goes before the user name: no
    // nickname and "Ann" give "Ann's ConfRoom".
    QString owner = !nickName.isEmpty() ? nickName : userName;
    if (const auto person = context() ? context()->getPersonByID(ownerId) : nullptr) {
        if (ownerId == currentUserID()) {
            return QObject::tr("My ConfRoom");
        }
        owner = person->getDisplayName();
    } else if (owner.isEmpty()) {
        return {};
    }
    return owner + QObject::tr("'s ConfRoom");
}
