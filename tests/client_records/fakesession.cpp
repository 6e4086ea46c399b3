/*
 * Gives the context, the data manager and the avatar manager fixed answers, in place of a real
 * session. The data manager hands out the single context that FakeSession keeps, and requests for
 * pictures load nothing but are noted in FakeSession::avatars(). That list lasts as long as the
 * process, so a test that counts requests has to start from an empty one.
 */
#include "fakesession.h"

#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "filemanager/wqavatarmanager.h"

struct WqAppContext::Private
{
};

WqAppContext::WqAppContext(QObject*) {}
WqAppContext::~WqAppContext() = default;

QString WqAppContext::currentUserID() const
{
    return "u-anna";
}

QString WqAppContext::getCompanyName() const
{
    return "Harbour Studio";
}

QString WqAppContext::remoteUserAvatar(const QString& id) const
{
    return "images/" + id + "_avatar";
}

// An unknown id gives a null pointer. A known one gives a new person on each call, with only the
// name set, so changes to it don't reach the next caller.
QSharedPointer<WqPerson> WqAppContext::getPersonByID(const QString& id) const
{
    static const QMap<QString, QString> names{{"u-anna", "Anna"}, {"u-ben", "Ben"}};
    if (!names.contains(id)) {
        return {};
    }
    auto person = QSharedPointer<WqPerson>::create();
    person->setName(names.value(id));
    return person;
}

WqDatatManager::WqDatatManager(QObject* parent)
    : QObject(parent)
{
}

WqDatatManager* WqDatatManager::Instance()
{
    static WqDatatManager manager;
    return &manager;
}

WqAppContext* WqDatatManager::getContext() const
{
    return FakeSession::context();
}

struct WqAvatarManager::Private
{
};

WqAvatarManager::WqAvatarManager(QObject* parent)
    : QObject(parent)
{
}
WqAvatarManager::~WqAvatarManager() = default;

WqAvatarManager* WqAvatarManager::Instance()
{
    static WqAvatarManager manager;
    return &manager;
}

void WqAvatarManager::getAvatar(const QString& userId, const QString&, const QString&, const QString& path, bool)
{
    FakeSession::avatars() += userId + ' ' + path;
}

WqAppContext* FakeSession::context()
{
    static WqAppContext context;
    return &context;
}

QStringList& FakeSession::avatars()
{
    static QStringList asked;
    return asked;
}
