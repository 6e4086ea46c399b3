// The frame of every answer, and those that read and change scheduled conferences.

#include "business/wqqorconfprocess.h"

#include "business/wqqoruiinterface.h"
#include "common/requesttags.h"
#include "common/wqappcontext.h"
#include "confsdk_names.h"
#include "dataDef/conferencevalues.h"

#include <algorithm>
#include <QDebug>

namespace CONF = QORCLOUD::CONF;

namespace {

using Facade = WqQorUIInterface;
using Process = WqQorConfProcess;
using Askers = QMap<unsigned int, void (Facade::*)(WqConference)>;

// The gap has to be exceeded: a second attempt after exactly two seconds is still refused.
constexpr std::chrono::seconds CREATION_GAP(2);

// The tag given with the request picks the signal, so one command can serve several askers. A tag
// that isn't listed yields a null pointer from value(), and the handler then emits nothing.
const Askers DETAIL_ASKERS{
    {RequestTag::NONE, &Facade::sig_onConfInfo},
    {RequestTag::HISTORY_INFO, &Facade::sig_onHistConfInfo},
    {RequestTag::EDIT, &Facade::sig_onConfInfoToEdit},
    {RequestTag::EDIT_OCCURRENCE, &Facade::sig_onConfInfoToRecurEdit},
    {RequestTag::EDIT_SERIES, &Facade::sig_onConfInfoToRecurBatEdit},
};

// The same choice for the short details. The conflict and the three kinds of deletion each have a
// signal of their own, so a window isn't woken by another's question.
const Askers SHORT_DETAIL_ASKERS{
    {RequestTag::NONE, &Facade::sig_onShortConfInfo},
    {RequestTag::DELETE_CONFERENCE, &Facade::sig_onConfInfoToDel},
    {RequestTag::DELETE_OCCURRENCE, &Facade::sig_onConfInfoToRecurDel},
    {RequestTag::DELETE_SERIES, &Facade::sig_onConfInfoToRecurBatDel},
    {RequestTag::CONFLICT, &Facade::sig_onConfInfoForConflict},
};

WqConference conferenceOf(const JsonReader& json)
{
    return WqConference(json.toObject());
}

QMap<QString, WqConferenceList> conferencesByDay(const JsonReader& days)
{
    QMap<QString, WqConferenceList> preview;
    for (const QString& day : days.toObject().keys()) {
        // The keys of the object are the days, and each holds a list of conferences. The Latin-1
        // copy of the key lives until the end of this statement, long enough for the pointer
        // passed to list().
        preview.insert(day, days.list(day.toLatin1().constData(), conferenceOf));
    }
    return preview;
}

} // namespace

// Each call registers the handlers for one group of commands. A command must be registered here
// before its answer can reach this class.
WqQorConfProcess::WqQorConfProcess(QObject* parent)
    : QObject(parent)
{
    takeQueries();
    takeChanges();
    takeRooms();
    takeTemplates();
    takeControls();
    takeAttendance();
    takeExtension();
    takeEndpoints();
}

void WqQorConfProcess::on(const char* command, const Take& succeeded, const Take& refused)
{
    // The common path of an answer: find the tag, run the handler for success or refusal, then
    // close the request. The command is captured as a pointer, so it must point to text that lives
    // as long as this handler, as the CONF constants do.
    addDeal(command, [this, command, succeeded, refused](const QJsonObject& reply) {
        // The tag is found by the request text that the reply repeats in "reqdata". It is taken
        // for refusals too, so that it can't stay behind and be given to a later request with the
        // same text.
        const Answer answer{reply, takeTag(command, reply.value("reqdata").toString())};
        if (answer.succeeded()) {
            succeeded(answer);
        } else {
            const QString type = answer.result.text("type");
            qDebug() << command << "was refused:" << type;
            // An empty function counts as false, so a command registered without a refusal handler
            // falls back to sendErrorOut().
            refused ? refused(answer) : sendErrorOut(answer);
            emit pWqQorUIInterface()->sig_onConfRequestEnded(command, type, answer.result.toObject());
        }
        // These two come after the handlers, so the context and the facade's own signals are done
        // before the request is reported as ended.
        endRequest(answer.tag, answer.succeeded(), answer.result);
        emit sig_answered(command, answer.request.toObject(), answer.result.toObject());
    });
}

void WqQorConfProcess::on(const char* command, Handle succeeded, const Take& refused)
{
    on(command, [this, succeeded](const Answer& answer) { (this->*succeeded)(answer); }, refused);
}

void WqQorConfProcess::onEither(const char* command, Handle handle)
{
    // Giving a refusal handler also replaces the default sendErrorOut(), so the handler itself
    // decides whether the user sees the error.
    on(command, handle, [this, handle](const Answer& answer) { (this->*handle)(answer); });
}

void WqQorConfProcess::expect(const QString& command, const QString& request, unsigned int tag)
{
    // Equal requests may wait side by side; each keeps its own entry and tag.
    m_tags[command].append({request, tag});
}

unsigned int WqQorConfProcess::takeTag(const QString& command, const QString& request)
{
    QList<Tagged>& waiting = m_tags[command];
    // The search starts with the oldest entry. If the same text was sent with tag 3 and then with
    // tag 7, the first answer gets 3 and the second gets 7.
    const auto found =
        std::find_if(waiting.begin(), waiting.end(), [&](const Tagged& one) { return one.request == request; });
    if (found == waiting.end()) {
        // An answer that nobody announced with expect() is treated as one without a tag, which
        // several handlers still serve.
        return RequestTag::NONE;
    }
    // The tag is copied first, because erase() makes the iterator invalid.
    const unsigned int tag = found->tag;
    waiting.erase(found);
    return tag;
}

void WqQorConfProcess::sendErrorOut(const Answer& answer) const
{
    pWqQorUIInterface()->tellRefusal("WqQorConfProcess", answer.result.text("errMsg"));
}

void WqQorConfProcess::takeQueries()
{
    on(CONF::SEARCH, &Process::handleReturn_confSearch, [this](const Answer& answer) {
        emit pWqQorUIInterface()->sig_onConfSearchFailed();
        sendErrorOut(answer);
    });
    on(CONF::CALENDARPREVIEW, &Process::handleReturn_conf_calendarpreview);
    on(CONF::INFO, &Process::handleReturn_confInfo, [this](const Answer& answer) {
        // The flag is dropped when the refused question was about the current conference; a
        // refusal about another one leaves it as it is.
        if (answer.request.text("confid") == wqcontext()->getCurConf().getId()) {
            wqcontext()->setInviteAfterConfInfo(false);
        }
        sendErrorOut(answer);
    });
    on(CONF::SHORTINFO, &Process::handleReturn_confshortInfo, [this](const Answer& answer) {
        wqcontext()->takeJoinNowAfterConfInfo(answer.request.text("confid"));
        // The remembered instant conference is emptied here, as it is when a creation ends, so
        // that a later conflict isn't taken for this one.
        wqcontext()->setAdhocConfByCreate({});
        sendErrorOut(answer);
    });
    on(CONF::SHAREDLINK, &Process::handleReturn_conf_share);
}

void WqQorConfProcess::handleReturn_conf_calendarpreview(const Answer& answer)
{
    emit pWqQorUIInterface()->sig_onConfCalendarPreview(conferencesByDay(answer.data()));
}

void WqQorConfProcess::handleReturn_confInfo(const Answer& answer)
{
    if (const auto signal = DETAIL_ASKERS.value(answer.tag)) {
        emit(pWqQorUIInterface()->*signal)(conferenceOf(answer.data()));
    }
}

void WqQorConfProcess::handleReturn_confshortInfo(const Answer& answer)
{
    if (const auto signal = SHORT_DETAIL_ASKERS.value(answer.tag)) {
        emit(pWqQorUIInterface()->*signal)(conferenceOf(answer.data()));
    }
}

void WqQorConfProcess::handleReturn_conf_share(const Answer& answer)
{
    const QString content = answer.data().text("content");
    const QString link = answer.data().text("link");
    // The panel's signal has no room for the conference id or the tag, so the panel can't tell
    // from it which conference the link belongs to.
    if (answer.tag == RequestTag::LINK_FOR_PANEL) {
        emit pWqQorUIInterface()->sig_onSharingConfInfoForDisp(content, link);
    } else {
        emit pWqQorUIInterface()->sig_onSharingConfInfo(content, link, answer.request.text("conferenceid"), answer.tag);
    }
}

// The tag decides what a page means: a new list, a page of the history, or the continuation of the
// present list. Answers with other tags are dropped. The history goes out as it came and leaves
// the context's list alone.
void WqQorConfProcess::handleReturn_confSearch(const Answer& answer)
{
    const WqConferenceList page = answer.data().list("list", conferenceOf);
    Facade* facade = pWqQorUIInterface();
    if (answer.tag == RequestTag::NONE) {
        // The second argument is true for a full page: with a count of 20, a page of 20 gives true
        // and one of 13 gives false. If the last page happens to be full, the next request brings
        // an empty one, which the branch for an empty page below deals with.
        wqcontext()->setConfPage(page, page.size() >= answer.request.integer("count"));
        emit facade->sig_onConfSearch(wqcontext()->getWqconfList());
    } else if (answer.tag == RequestTag::HISTORY_LIST) {
        emit facade->sig_onReqConfHistList(page);
    } else if (answer.tag != RequestTag::NEXT_PAGE) {
        return;
    } else if (page.isEmpty() && !wqcontext()->getWqconfList().isEmpty()) {
        emit facade->sig_onConfSearchNoMore();
    } else {
        wqcontext()->addConfPage(page);
        emit facade->sig_onConfSearchMore(wqcontext()->getWqconfList());
    }
}

void WqQorConfProcess::takeChanges()
{
    on(CONF::UPDATE, &Process::handleReturn_confupdate);
    on(CONF::CREATE, &Process::handleReturn_confcreate, [this](const Answer& answer) { onCreationRefused(answer); });
    on(CONF::CONFDELETE, &Process::handleReturn_confdel);
}

void WqQorConfProcess::handleReturn_confdel(const Answer& answer)
{
    emit pWqQorUIInterface()->sig_onConfDel(answer.data().text("conferenceid"));
}

void WqQorConfProcess::handleReturn_confupdate(const Answer& answer)
{
    const WqConference updated = conferenceOf(answer.data());
    // The listed version has to be fetched before putConf() replaces it, because the deletion
    // notice below carries the old one.
    const WqConference listed = wqcontext()->getConfById(updated.getId());
    // An empty id means that the conference isn't listed. Then nothing is stored, and
    // sig_onConfUpdate() alone tells of the change.
    if (!listed.getId().isEmpty()) {
        wqcontext()->putConf(updated);
        emit pWqQorUIInterface()->sig_onConfDelNotify(listed);
    }
    emit pWqQorUIInterface()->sig_onConfUpdate(updated);
}

bool WqQorConfProcess::beginCreation(const QJsonObject& request, unsigned int tag)
{
    const auto now = std::chrono::steady_clock::now();
    // The first attempt passes because no time is stored yet. A refused attempt doesn't store its
    // time, so the wait isn't prolonged: after a creation at 0 s, one at 1.5 s is refused and one
    // at 2.1 s passes.
    if (!m_lastConfCreateTime || now - *m_lastConfCreateTime > CREATION_GAP) {
        m_lastConfCreateTime = now;
        return true;
    }
    // Nothing is sent in this case, so no answer will come to close the request. The steps of a
    // refused answer are therefore done here: the template is forgotten, the failure is told and
    // the request is ended with its tag.
    wqcontext()->setCreateTempMeanwhile(false, {});
    emit pWqQorUIInterface()->sig_onCommonResult("local_200002_confCreateTooMuch", {});
    emit pWqQorUIInterface()->sig_onConfCreateFailed("confCreateTooMuch");
    emit pWqQorUIInterface()->sig_onConfRequestEnded(CONF::CREATE, "confCreateTooMuch", {});
    const QJsonObject refusal{{"type", "confCreateTooMuch"}};
    endRequest(tag, false, refusal);
    emit sig_answered(CONF::CREATE, request, refusal);
    return false;
}

void WqQorConfProcess::handleReturn_confcreate(const Answer& answer)
{
    WqConference created;
    // The answer's "data" is just the new id, so the conference told to the facade has nothing
    // else filled in.
    created.setId(answer.result.text("data"));
    emit pWqQorUIInterface()->sig_onConfCreate(created);

    bool withTemplate = false;
    WqConference confTemplate;
    // Both arguments are filled in by the call. If a template was to be made along with the
    // conference, it is requested now, when the conference surely exists.
    wqcontext()->getCreateTempMeanwhile(withTemplate, confTemplate);
    if (withTemplate) {
        pWqQorUIInterface()->slot_confTemplateCreate(confTemplate);
    }
    wqcontext()->setAdhocConfByCreate({});
    emit pWqQorUIInterface()->sig_hideLoadingIndicator();
}

void WqQorConfProcess::onCreationRefused(const Answer& answer)
{
    m_lastConfCreateTime.reset(); // Nothing was booked, so the next attempt needn't wait.
    wqcontext()->setCreateTempMeanwhile(false, {});
    // An instant conference that meets a conflict gets its own signal in place of the general
    // error, and it stays remembered in the context. In the other cases it is forgotten.
    if (answer.result.text("type") == "CONFERENCE_ADHOC_CONFLICT" &&
        CallType::isInstant(wqcontext()->getAdhocConfByCreate().getCallType())) {
        emit pWqQorUIInterface()->sig_onConfCreateConflict(answer.result.text("errMsg"));
    } else {
        wqcontext()->setAdhocConfByCreate({}); // A later conflict is another conference's.
        sendErrorOut(answer);
    }
    emit pWqQorUIInterface()->sig_hideLoadingIndicator();
}
