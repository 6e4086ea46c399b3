/*
 * Keeps the list of conferences, which search pages and pushes fill together, and state that one
 * dialog leaves for the next. Two indexes stand beside the list: pagedConferences has the ids that
 * came with a page, plannedConferences the user's own conference per series. Together they decide
 * what a new first page may drop and where the next page begins. Fields are read and written under
 * d->mutex, while look-ups search copies taken by the getters. An answer to a queued request is
 * announced with the lock released, so that whoever asked can dequeue the id.
 */
#include "common/wqappcontext_p.h"

#include "common/constants.h"
#include "tools/wqfiletool.h"

#include <algorithm>
#include <iterator>
#include <QDebug>
#include <QDir>
#include <QStandardPaths>
#include <utility>

// Conferences at hand, what one dialog leaves for the next, the numbers joined last, and requests under way.

namespace {

constexpr int HISTORY_SIZE = 5;

// Searches a copy and returns a copy, so a change to the result doesn't reach the context until it
// is put back, for instance with putConf.
template<class T, class Text>
T firstWith(const QList<T>& records, Text (T::*field)() const, const QString& text)
{
    const auto found =
        std::find_if(records.begin(), records.end(), [&](const T& record) { return (record.*field)() == text; });
    return found == records.end() ? T() : *found;
}

// Replacing in place keeps the order of the list. Callers hold the lock.
void put(QList<WqConference>& conferences, const WqConference& conference)
{
    const auto found = std::find_if(conferences.begin(), conferences.end(),
                                    [id = conference.getId()](const WqConference& one) { return one.getId() == id; });
    if (found == conferences.end()) {
        conferences.append(conference);
    } else {
        *found = conference;
    }
}

// The key in plannedConferences. All dates of a series share it: if "a1" and then "a2" of series
// "s" are announced, "s" leads to "a2" alone.
QString seriesOrOwnId(const WqConference& conference)
{
    return conference.isRecurrConf() ? conference.getParentId() : conference.getId();
}

QString historyFile()
{
    const QDir cache(QStandardPaths::writableLocation(QStandardPaths::CacheLocation));
    // Creates the folder, with its parents, if it isn't there yet, so that the path returned can
    // be written to.
    cache.mkpath(COMPLETER_FOLDER);
    return QDir(cache.filePath(COMPLETER_FOLDER)).filePath(QUICK_JOIN_FILE);
}

} // namespace

// The pointer leads into the map, so callers hold the lock for as long as they use it. A name that
// isn't in the map is logged and not added; its ids are then not queued.
WqAppContext::Private::Requests* WqAppContext::Private::requestsOf(const QString& name)
{
    const auto found = requests.find(name);
    if (found == requests.end()) {
        qDebug() << "[ERROR]"
                 << "api is invalid!" << name;
        return nullptr;
    }
    return &*found;
}

void WqAppContext::changeCurConf(const std::function<void(WqConference&)>& change)
{
    const Private::Lock lock(d->mutex);
    change(d->conference);
}

void WqAppContext::setConfPage(const QList<WqConference>& page, bool mayMoreFollow)
{
    const Private::Lock lock(d->mutex);
    // The old list is kept aside, because the conferences that stay are picked out of it below.
    const QList<WqConference> before = std::exchange(d->conferences, page);
    d->pagedConferences.clear();
    for (const WqConference& conference : page) {
        d->pagedConferences.insert(conference.getId());
    }
    const auto stays = [&](const WqConference& one) {
        // Of a series, just the date announced last passes this test. The page must not list it
        // already, and no conference on the page may start later: with starts of 100 and 200 on
        // the page, one at 250 may still follow and stays, while one at 150 would have been listed
        // and goes. After an empty page the test of the times passes.
        return d->plannedConferences.value(seriesOrOwnId(one)) == one.getId() &&
               !d->pagedConferences.contains(one.getId()) &&
               std::all_of(page.begin(), page.end(), [start = one.getStartTime()](const WqConference& listed) {
                   return listed.getStartTime() <= start;
               });
    };
    if (mayMoreFollow) {
        // Those that stay are not in pagedConferences, so confPageOffset leaves them out until a
        // later page brings them.
        std::copy_if(before.begin(), before.end(), std::back_inserter(d->conferences), stays);
    }
}

void WqAppContext::addConfPage(const QList<WqConference>& page)
{
    const Private::Lock lock(d->mutex);
    for (const WqConference& conference : page) {
        // A conference that a push brought earlier is overwritten where it stands, and counts as
        // paged from here on.
        put(d->conferences, conference);
        d->pagedConferences.insert(conference.getId());
    }
}

uint WqAppContext::confPageOffset() const
{
    const Private::Lock lock(d->mutex);
    // Counts in the list rather than taking the size of the set, since removeConf leaves the id in
    // pagedConferences. With 20 paged conferences, two pushed ones and one paged one removed, the
    // offset is 19.
    return uint(std::count_if(d->conferences.cbegin(), d->conferences.cend(),
                              [this](const WqConference& one) { return d->pagedConferences.contains(one.getId()); }));
}

void WqAppContext::putConf(const WqConference& conference)
{
    const Private::Lock lock(d->mutex);
    put(d->conferences, conference);
}

void WqAppContext::putPlannedConf(const WqConference& conference)
{
    const Private::Lock lock(d->mutex);
    put(d->conferences, conference);
    // Conferences of other owners enter the list too, but the next first page drops them unless it
    // lists them itself.
    if (conference.getOwnerId() == d->userId) {
        d->plannedConferences.insert(seriesOrOwnId(conference), conference.getId());
    }
}

void WqAppContext::removeConf(const WqConference& conference)
{
    const auto goes = [id = conference.getId()](const WqConference& one) {
        // The id of a series matches its dates through their parent id. The id of a single date
        // matches that date alone.
        return one.getId() == id || (one.isRecurrConf() && one.getParentId() == id);
    };
    const Private::Lock lock(d->mutex);
    d->plannedConferences.remove(seriesOrOwnId(conference));
    d->conferences.erase(std::remove_if(d->conferences.begin(), d->conferences.end(), goes), d->conferences.end());
}

void WqAppContext::setJoinNowAfterConfInfo(const QString& conferenceId)
{
    const Private::Lock lock(d->mutex);
    d->joinAfterInfo = conferenceId;
}

bool WqAppContext::takeJoinNowAfterConfInfo(const QString& conferenceId)
{
    const Private::Lock lock(d->mutex);
    // An empty joinAfterInfo means that nothing is waiting, so an empty id must be refused before
    // the comparison, or it would match.
    if (conferenceId.isEmpty() || conferenceId != d->joinAfterInfo) {
        return false;
    }
    d->joinAfterInfo.clear();
    return true;
}

WqConference WqAppContext::getConfById(const QString& id) const
{
    return firstWith(getWqconfList(), &WqConference::getId, id);
}

WqConference WqAppContext::getConfTemplateByID(const QString& id) const
{
    return firstWith(getConfTempList(), &WqConference::getId, id);
}

WqConferenceRoom WqAppContext::getMyConfRoom() const
{
    return firstWith(getMyavalibleConfRoom(), &WqConferenceRoom::getOwnerId, currentUserID());
}

WqConferenceRoom WqAppContext::getConfRoomByID(const QString& id) const
{
    return firstWith(getMyavalibleConfRoom(), &WqConferenceRoom::getRoomId, id);
}

QString WqAppContext::getVideoDisplayName() const
{
    {
        // The inner block gives the lock back before getMySelfInfo takes the same one.
        const Private::Lock lock(d->mutex);
        if (!d->displayName.isEmpty()) {
            return d->displayName;
        }
    }
    return getMySelfInfo()->getDisplayName();
}

void WqAppContext::setVideoDisplayName(const QString& name)
{
    const Private::Lock lock(d->mutex);
    d->displayName = name;
}

WqConference WqAppContext::getCreateConfAfterEdit() const
{
    const Private::Lock lock(d->mutex);
    // The conference counts only while the flag is set. Unlike getCreateTempMeanwhile, reading
    // leaves both in place.
    return d->createAfterEdit ? d->toCreateAfterEdit : WqConference();
}

void WqAppContext::setCreateConfAfterEdit(bool create, const WqConference& conference)
{
    const Private::Lock lock(d->mutex);
    d->createAfterEdit = create;
    d->toCreateAfterEdit = conference;
}

void WqAppContext::getCreateTempMeanwhile(bool& create, WqConference& conference)
{
    const Private::Lock lock(d->mutex);
    // Flag and conference are taken and cleared under one lock, so that two callers can't both be
    // told to create the template.
    create = std::exchange(d->createTemplate, false);
    conference = d->templateToCreate;
    d->templateToCreate = {};
}

void WqAppContext::setCreateTempMeanwhile(bool create, const WqConference& conference)
{
    const Private::Lock lock(d->mutex);
    d->createTemplate = create;
    d->templateToCreate = conference;
}

WqConference WqAppContext::getAdhocConfByCreate() const
{
    const Private::Lock lock(d->mutex);
    qDebug() << "call type:" << d->adhocConference.getCallType();
    return d->adhocConference;
}

void WqAppContext::setAdhocConfByCreate(const WqConference& conference)
{
    const Private::Lock lock(d->mutex);
    d->adhocConference = conference;
}

QStringList WqAppContext::getQuickJoinHistory()
{
    const QString text = WqFileTool::Instance()->readFileByBin(historyFile());
    // Splitting an empty text would give one empty number, hence the check.
    QStringList numbers = text.isEmpty() ? QStringList() : text.split(',');
    numbers.removeDuplicates();
    numbers = numbers.mid(0, HISTORY_SIZE);
    // The file has the latest number at its end: "11,22,33" gives 33, 22, 11.
    std::reverse(numbers.begin(), numbers.end());
    return numbers;
}

void WqAppContext::clearQuickJoinHistory()
{
    WqFileTool::Instance()->writeFileByBin(historyFile(), "");
}

void WqAppContext::enqueueQuickJoinHistory(const QString& number)
{
    WqFileTool::Instance()->appendDataByBin(historyFile(), number, HISTORY_SIZE);
}

void WqAppContext::enqueueRequest(const QString& name, const QUuid& id)
{
    const Private::Lock lock(d->mutex);
    if (Private::Requests* requests = d->requestsOf(name)) {
        requests->waiting.append(id);
    }
}

QUuid WqAppContext::dequeueRequest(const QString& name, const QUuid& id)
{
    const Private::Lock lock(d->mutex);
    Private::Requests* requests = d->requestsOf(name);
    // Ids are handed out strictly in the order of asking. With A and B waiting, a handler that
    // holds B gets null and leaves the queue as it is, until A has been taken.
    if (!requests || requests->waiting.isEmpty() || requests->waiting.first() != id) {
        return {};
    }
    requests->takeFirst();
    return id;
}

void WqAppContext::removeFirstRequest(const QString& name)
{
    const Private::Lock lock(d->mutex);
    if (Private::Requests* requests = d->requestsOf(name)) {
        requests->takeFirst();
    }
}

void WqAppContext::announceAnswer(const QString& name, const std::function<void()>& announce)
{
    // Gives -1 for an unknown name or an empty queue, else the present value of answered.
    const auto firstWaiting = [&] {
        const Private::Lock lock(d->mutex);
        const Private::Requests* requests = d->requestsOf(name);
        return requests && !requests->waiting.isEmpty() ? requests->answered : -1;
    };
    const int answered = firstWaiting();
    // The lock is not held here, because the handlers call dequeueRequest, which takes it.
    announce();
    // Relies on takeFirst changing answered. If it was 3 before and is still 3 with an id waiting,
    // no handler took one, and the first is removed so that it doesn't block those behind it. If a
    // handler took the last id, the result is -1 and nothing more is removed.
    if (answered >= 0 && firstWaiting() == answered) {
        removeFirstRequest(name);
    }
}

void WqAppContext::insertSlotOperation(const QString& key, const QString& value)
{
    const Private::Lock lock(d->mutex);
    d->slotOperations.insert(key, value);
}

// An unknown key gives an empty string, just like a key stored with an empty value.
QString WqAppContext::getSlotOperationValue(const QString& key) const
{
    const Private::Lock lock(d->mutex);
    return d->slotOperations.value(key);
}
