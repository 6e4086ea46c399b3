// The enterprise's directory and favourites.

#include "business/reply.h"
#include "business/wqqoruiinterface.h"
#include "business/wqqoruserlistprocess.h"
#include "common/wqappcontext.h"
#include "dataDef/wqclassification.h"
#include "imsdk.h"

#include <QJsonArray>
#include <QUrl>

namespace USER = QORCLOUD::IM::USER;

namespace {

/// The company itself, as a department. An update time has a long id for it.
constexpr char COMPANY[] = "/";
constexpr char COMPANY_ID[] = "000000000000000000000000";

// An entry that names no department belongs directly to the company, so it gets "/" and not an
// empty id.
QString departmentIdOf(const JsonReader& json)
{
    const QString id = json.text("departmentId");
    return id.isEmpty() ? COMPANY : id;
}

/// A number or a text.
QString orderOf(const JsonReader& json)
{
    return json.toObject().value("order").toVariant().toString();
}

} // namespace

// Commands bound with plain expect have handlers that send a signal on failure too, so that
// whoever waits for the answer hears of it. For the others, expectGood deals with the refusal.
void WqQorUserListProcess::expectDirectory()
{
    using Process = WqQorUserListProcess;
    expectGood(USER::COMMPNYINFO, &Process::takeCompany);
    expect(USER::DEPARTMENT, &Process::takeDepartment);
    expect(USER::DEPARTMENTBULK, &Process::takeDepartmentTime);
    expectGood(USER::ADDEnterpriseContact, &Process::takeNewFavorite);
    expectGood(USER::DELETEEnterpriseContact, &Process::takeLostFavorite);
    expect(USER::COMMPNYUSERINFO, &Process::takeDirectorySearch);
    expect(USER::GETOPERATIONDATA, &Process::takeOperations);
}

void WqQorUserListProcess::takeCompany(const Reply& reply)
{
    const QString name = reply.data().text("companyName");
    wqcontext()->setCompanyName(name);
    // The own details may have come first.
    if (const auto self = wqcontext()->getMySelfInfo(); self->getDepartmentName() == COMPANY) {
        // Only the placeholder "/" is replaced by the company's name; somebody in a real
        // department keeps that department's name.
        self->setDepartmentName(name);
    }
    emit pWqQorUIInterface()->sig_onGetCompanyInfo(name);
}

/// A listing may be long: the pictures are left to those who show a row.
void WqQorUserListProcess::takeDepartment(const Reply& reply)
{
    // Read from the request, so that a refusal can also be matched to the department that was
    // asked for.
    const QString departmentId = reply.request.text("departmentid");
    if (!reply.succeeded()) {
        sendErrorOut(reply.result);
        // A failure sends only this signal, with an empty map. sig_onGetDepartment is left out, as
        // its listeners would take the empty map for a department without entries.
        emit pWqQorUIInterface()->sig_onDepartmentAnswered(departmentId, false, {});
        return;
    }
    WqAddressBookOutMap entries;
    for (const QJsonValue& element : reply.data().array("users")) {
        const JsonReader json(element.toObject());
        const auto person = WqUserPointer::create();
        person->setId(json.text("_id"));
        person->setName(json.text("name"));
        person->setDispUserName(json.text("username"));
        person->setPhoneNum(json.text("phone_number"));
        person->setEmail(json.text("email"));
        person->setHeadUrl(json.text("avatarUrl"));
        person->setPinyin(json.text("namePinYin"));
        person->setOrder(orderOf(json));
        person->setDepartmentId(departmentIdOf(json));
        person->setType(COLLEAGUE_TYPE);
        person->setLocalPath(wqcontext()->remoteUserAvatar(person->getId()));
        // Colleagues are also kept in the context, beyond the life of this listing; departments go
        // only into the map.
        wqcontext()->addColleague(person);
        // The key is worked out from the object, so it has to be complete by now. Persons and
        // departments share this one map.
        entries.insert(listingKey(*person), person);
    }
    for (const QJsonValue& element : reply.data().array("departments")) {
        const JsonReader json(element.toObject());
        const auto department = WqClassificationPtr::create();
        department->setId(json.text("_id"));
        department->setName(json.text("name"));
        department->setDepartmentId(departmentIdOf(json));
        department->setType(DEPARTMENT_TYPE);
        department->setOrder(orderOf(json));
        entries.insert(listingKey(*department), department);
    }
    emit pWqQorUIInterface()->sig_onGetDepartment(entries);
    emit pWqQorUIInterface()->sig_onDepartmentAnswered(departmentId, true, entries);
}

/// The client asks for one department at a time.
void WqQorUserListProcess::takeDepartmentTime(const Reply& reply)
{
    // After a failure, or with no department in the reply, the reader stays empty and the signal
    // goes out with an empty id. The check for emptiness also keeps begin() from being read where
    // there is no first entry.
    const QJsonObject departments = reply.succeeded() ? reply.data().toObject() : QJsonObject();
    const JsonReader department(departments.isEmpty() ? QJsonObject() : departments.begin()->toObject());
    const QString id = department.text("_id");
    // The long id is turned back into "/", the form in which departmentIdOf() and the listings
    // name the company.
    emit pWqQorUIInterface()->sig_onGetDepartmentUpdateTime(id == COMPANY_ID ? COMPANY : id,
                                                            department.looseInteger64("ts"));
}

// The person is built from the reply alone and stored before the signal. The set id goes along
// separately, although the person has it too.
void WqQorUserListProcess::takeNewFavorite(const Reply& reply)
{
    const JsonReader data = reply.data();
    const auto person = WqUserPointer::create();
    person->setId(data.text("userId"));
    person->setName(data.text("name"));
    person->setHeadUrl(data.text("headUrl"));
    person->setSetId(data.text("setId"));
    person->setOrder(person->getName());
    showPicture(*person, false);
    wqcontext()->addFavorite(person);
    emit pWqQorUIInterface()->sig_onAddFavorite(person, person->getSetId());
}

void WqQorUserListProcess::takeLostFavorite(const Reply& reply)
{
    const QString id = reply.data().text("userId");
    // Removed before the signal, so that a slot called directly by it no longer counts the
    // favourite.
    wqcontext()->delFavorte(id);
    emit pWqQorUIInterface()->sig_onDelFavorite(id);
}

void WqQorUserListProcess::takeDirectorySearch(const Reply& reply)
{
    if (!reply.succeeded()) {
        // The request holds the text percent-encoded. It is decoded so that the searcher gets back
        // what was typed: "J%C3%BCrgen" becomes "Jürgen".
        failSearch(reply, QUrl::fromPercentEncoding(reply.request.text("global").toUtf8()));
        return;
    }
    WqAddressBookOutMap found;
    for (const QJsonValue& element : reply.data().array("result")) {
        const JsonReader json(element.toObject());
        const auto person = WqUserPointer::create();
        person->setName(json.text("name"));
        person->setId(json.text("_id"));
        person->setHeadUrl(json.text("avatarUrl"));
        person->setType(COLLEAGUE_TYPE);
        person->setLocalPath(wqcontext()->remoteUserAvatar(person->getId()));
        // Keyed by the plain id and not by listingKey(), as no order is read for these entries.
        // Unlike in takeDepartment(), they aren't added to the context's colleagues.
        found.insert(person->getId(), person);
    }
    // On success the text searched for comes from the reply, not from the request; listeners can
    // use it to match the result to their search.
    emit pWqQorUIInterface()->sig_onSearchDepartment(reply.data().text("key"), found);
}

void WqQorUserListProcess::takeOperations(const Reply& reply)
{
    if (reply.succeeded()) {
        emit pWqQorUIInterface()->sig_onGetOperationData(true, reply.data().text("type"), reply.data().toObject());
    } else {
        // The signal goes out on failure too, with false, an empty type and no data, before the
        // user is told why.
        emit pWqQorUIInterface()->sig_onGetOperationData(false, {}, {});
        sendErrorOut(reply.result);
    }
}
