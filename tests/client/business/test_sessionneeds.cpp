#include "business/sessionneeds.h"

#include "dataDef/wqclassification.h"
#include "dataDef/wqgroup.h"
#include "provisioning/advancedoptionsworker.h"
#include "support/signedinclient.h"

#include <QDebug>

using namespace std::chrono_literals;

namespace {

QStringList entriesOf(const WqAddressBookOutMap& sets)
{
    QStringList all;
    for (const WqAddressBookPtr& set : sets) {
        all << set->getName() + ": " + set->getChildMap().keys().join(' ');
    }
    return all;
}

template<class Record, class Getter>
QString idsOf(const QList<Record>& records, Getter idOf)
{
    QStringList ids;
    for (const Record& record : records) {
        ids << (record.*idOf)();
    }
    ids.sort();
    return ids.join(' ');
}

/// All that the service has given for the session.
QStringList belongings()
{
    const WqAppContext& context = *appContext();
    const auto self = context.getMySelfInfo();
    QStringList all{
        self->getName(),
        self->getRoles().join(' '),
        context.getCompanyName(),
        context.getOptWorker().getConfROpts().join(' '),
        idsOf(context.getWqconfList(), &WqConference::getId),
        idsOf(context.getConfTempList(), &WqConference::getId),
        idsOf(context.getMyavalibleConfRoom(), &WqConferenceRoom::getRoomId),
        idsOf(context.getLocalConfRoomList(), &WqLocalConfRoom::getId),
        QStringList(context.getDevices().keys()).join(' '),
        QStringList(context.allRoomMap().keys()).join(' '),
    };
    for (const WqGroupPtr& group : context.getAllGroup()) {
        all << group->getName() + " of " + group->getOwner();
    }
    return all + entriesOf(context.getCacheClassification()) + entriesOf(context.getGroupCacheClassification());
}

TEST_F(SignedInClient, hasEverythingWhicheverRequestFailsOnce)
{
    SessionNeeds::pauses = {50ms, 1s, 500ms};
    ASSERT_TRUE(signIn());
    const QStringList all = belongings();
    qInfo().noquote() << all.join('\n');
    QStringList requests;
    for (const auto& request : service.received()) {
        const QString name = QString::fromStdString(request.name).section('?', 0, 0);
        if (!request.userId.empty() && !requests.contains(name)) {
            requests << name;
        }
    }
    qInfo().noquote() << requests.size() << requests.join('\n');
    for (const QString& request : qAsConst(requests)) {
        client.reset();
        QDir(home.path()).removeRecursively();
        QDir().mkpath(home.path());
        service.refuseNext(request.toStdString());
        EXPECT_TRUE(signIn()) << request.toStdString();
        EXPECT_TRUE(waitFor([&] { return belongings() == all; }))
            << request.toStdString() << "\n" << belongings().join("\n").toStdString();
    }
}

} // namespace
