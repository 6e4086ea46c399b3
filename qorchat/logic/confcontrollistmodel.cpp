/*
 * Keeps the participants of a conference as rows of a list model and tells the user's own state
 * apart from them. Rows are found by device id through rowOf(), while the persons themselves are
 * shared by pointer. Role infos lie in m_roleInfos, a table of their own by device id, so they can
 * arrive before a person and outlast the row. Changes go through the begin and end calls or
 * dataChanged, and those that concern the own device are also sent as sig_updateMyState. Dragged
 * rows travel as a stream of JSON strings, written by mimeData() and read by dropMimeData().
 */
#include "logic/confcontrollistmodel.h"

#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "logic/wqconfctrl.h"
#include "tools/pinyin.h"

#include <algorithm>
#include <QCryptographicHash>
#include <QDataStream>
#include <QMimeData>

namespace {

using Model = ConfControlListModel;

const char MIME_TYPE[] = "application/personData";

// Access to one yes-or-no property of a person, so that data(), updatePersonFlag() and
// reportIfMine() can handle such roles by table.
struct Flag
{
    bool (*get)(const WqPerson&);
    void (*set)(WqPerson&, bool);
};

template<auto Get, auto Set>
constexpr Flag flag()
{
    // The lambdas capture nothing, which lets them become plain function pointers; the members
    // come in as template arguments.
    return {[](const WqPerson& person) { return (person.*Get)(); },
            [](WqPerson& person, bool value) { (person.*Set)(value); }};
}

// Reading a role that isn't here gives a Flag with null pointers, so check with contains() before
// calling get or set on a role from outside.
const QMap<int, Flag> FLAGS{
    {Model::Role_HandUp, flag<&WqPerson::getIsHandUp, &WqPerson::setIsHandUp>()},
    {Model::Role_Host, flag<&WqPerson::getIsHost, &WqPerson::setIsHost>()},
    {Model::Role_Cohost, flag<&WqPerson::getIsCohost, &WqPerson::setIsCohost>()},
    {Model::Role_AdminMuteAudio, flag<&WqPerson::getAdminMuteAudio, &WqPerson::setAdminMuteAudio>()},
    {Model::Role_LocalMuteAudio, flag<&WqPerson::getLocalMuteAudio, &WqPerson::setLocalMuteAudio>()},
    {Model::Role_AudioMute, flag<&WqPerson::getAudioMute, &WqPerson::setAudioMute>()},
    {Model::Role_VideoMute, flag<&WqPerson::getVideoMute, &WqPerson::setVideoMute>()},
    {Model::Role_HaveMicphone, flag<&WqPerson::getHaveMicphone, &WqPerson::setHaveMicphone>()},
    {Model::Role_HaveCamera, flag<&WqPerson::getHaveCamera, &WqPerson::setHaveCamera>()},
};

bool isMine(const QString& deviceId)
{
    // Without the first test, a person without a device id would pass for the user as long as the
    // own id is empty too.
    return !deviceId.isEmpty() && deviceId == appContext()->myDeviceId.get();
}

/// No text of the participant's own choice becomes a file's name. A row without such a file shows the name's initial.
QString avatarOf(const WqPerson& person)
{
    if (const QString path = person.getLocalPath(); !path.isEmpty()) {
        return path;
    }
    // The hash in hex is 64 characters from 0-9 and a-f whatever the device id holds, so no
    // separator or dot can get into the path.
    const QByteArray key = QCryptographicHash::hash(person.getExternalDeviceid().toUtf8(), QCryptographicHash::Sha256);
    return appContext()->remoteUserAvatar(key.toHex());
}

} // namespace

int MeetingRole::infoOf(const WqPerson& person)
{
    // A person without an id must not count as the owner of a conference whose owner id is empty.
    const bool isOwner = !person.getId().isEmpty() && person.getId() == appContext()->getCurConf().getOwnerId();
    // Host wins if both flags are set: an owner with both gets OWNER + Host.
    return (isOwner ? OWNER : 0) + (person.getIsHost() ? Host : person.getIsCohost() ? Cohost : Attendee);
}

QStringList deviceIdsOf(const wqUserPtrList& persons)
{
    QStringList ids;
    for (const WqUserPointer& person : persons) {
        ids << person->getExternalDeviceid();
    }
    return ids;
}

void ConfControlListModel::addPerson(const WqUserPointer& person)
{
    // A device that is already listed keeps its row and gets the new data; sig_onAddPerson is not
    // sent again.
    if (rowOf(person->getExternalDeviceid()) >= 0) {
        updatePerson(person);
        return;
    }
    insert(m_persons.size(), person);
    reportIfMine(*person);
    emit sig_onAddPerson(person);
}

void ConfControlListModel::insert(int row, const WqUserPointer& person)
{
    // Views rely on being told before and after the change, so the list may change only between
    // these two calls. A row equal to the size appends.
    beginInsertRows({}, row, row);
    m_persons.insert(row, person);
    endInsertRows();
}

void ConfControlListModel::updatePerson(const WqUserPointer& person)
{
    // An unknown device gets no row here, but the own state below is reported all the same.
    if (const int row = rowOf(person->getExternalDeviceid()); row >= 0) {
        m_persons[row] = person;
        emit dataChanged(index(row), index(row));
    }
    reportIfMine(*person);
}

void ConfControlListModel::reportIfMine(const WqPerson& person)
{
    if (!isMine(person.getExternalDeviceid())) {
        return;
    }
    // Each role named here must have an entry in FLAGS, since get is called unchecked.
    for (const int role : {Role_AudioMute, Role_VideoMute, Role_HaveMicphone, Role_HaveCamera, Role_HandUp}) {
        emit sig_updateMyState(role, FLAGS[role].get(person));
    }
}

void ConfControlListModel::delPerson(const QString& externalDeviceid)
{
    // For an unknown device rowOf() gives -1, and removeRows(-1, 1) comes to an empty range and
    // removes nothing.
    removeRows(rowOf(externalDeviceid), 1);
}

void ConfControlListModel::updatePersonFlag(const QString& externalDeviceid, int role, bool flag)
{
    if (const int row = rowOf(externalDeviceid); row >= 0 && FLAGS.contains(role)) {
        // This changes the shared person, so whoever holds the same pointer sees the new flag too.
        FLAGS[role].set(*m_persons[row], flag);
        emit dataChanged(index(row), index(row));
        // From both flags: a co-host who becomes host loses the one after he has got the other.
        if (role == Role_Host || role == Role_Cohost) {
            setPersonRoleInfo(externalDeviceid, MeetingRole::infoOf(*m_persons[row]));
        }
    }
    // Sent even if the user has no row or the role isn't in FLAGS. After a change of host or
    // co-host on the own row, Role_RoleInfo has been sent before this.
    if (isMine(externalDeviceid)) {
        emit sig_updateMyState(role, flag);
    }
}

void ConfControlListModel::setPersonRoleInfo(const QString& externalDeviceid, int roleInfo)
{
    // The pair "Clear" and 0 is a command that empties the table. With another number, "Clear" is
    // stored like a device id.
    if (externalDeviceid == "Clear" && roleInfo == 0) {
        m_roleInfos.clear();
    } else if (!externalDeviceid.isEmpty()) {
        m_roleInfos.insert(externalDeviceid, roleInfo);
    }
    // All rows, not just one: each row answers Role_MyRoleInfo, which changes with the user's own
    // role.
    updateData();
    if (isMine(externalDeviceid)) {
        emit sig_updateMyState(Role_RoleInfo, roleInfo);
    }
}

void ConfControlListModel::updatePersonMuteAllFlag(bool flag)
{
    // qAsConst keeps the loop from detaching the list; the persons are changed through their
    // pointers.
    for (const WqUserPointer& person : qAsConst(m_persons)) {
        person->setLocalMuteAudio(flag);
    }
    updateData();
    emit sig_updateMyState(Role_AudioMute, flag);
}

void ConfControlListModel::setTopPerson(const QString& externalDeviceid)
{
    // Row 0 is on top already and -1 is unknown. Qt refuses a move of a row onto itself, and
    // endMoveRows must not follow a refused beginMoveRows.
    if (const int row = rowOf(externalDeviceid); row > 0) {
        beginMoveRows({}, row, row, {}, 0);
        // Of A, B, C, D with C chosen, row 2 goes to 0 and the list reads C, A, B, D.
        m_persons.move(row, 0);
        endMoveRows();
    }
}

void ConfControlListModel::sortPerson()
{
    // A reset costs views their selection and current row, so it is done only when the list really
    // differs.
    if (const wqUserPtrList sorted = WqConfCtrl::Instance()->sortIndexByConfig(m_persons); sorted != m_persons) {
        beginResetModel();
        m_persons = sorted;
        endResetModel();
    }
}

void ConfControlListModel::clearPerson()
{
    beginResetModel();
    // The role infos stay, and apply again to a device that comes back.
    m_persons.clear();
    endResetModel();
}

void ConfControlListModel::updateData()
{
    // An empty list has no first or last row to name in the signal.
    if (!m_persons.isEmpty()) {
        emit dataChanged(index(0), index(m_persons.size() - 1));
    }
}

int ConfControlListModel::rowOf(const QString& externalDeviceid) const
{
    const auto found = std::find_if(m_persons.begin(), m_persons.end(), [&](const WqUserPointer& person) {
        return person->getExternalDeviceid() == externalDeviceid;
    });
    return found == m_persons.end() ? -1 : int(found - m_persons.begin());
}

int ConfControlListModel::roleInfoOf(const QString& externalDeviceid) const
{
    return m_roleInfos.value(externalDeviceid, MeetingRole::Unknown);
}

WqUserPointer ConfControlListModel::getPersonByExternalDeviceid(const QString& externalDeviceid) const
{
    // For an unknown device the row is -1, for which value() gives a null pointer.
    return m_persons.value(rowOf(externalDeviceid));
}

WqUserPointer ConfControlListModel::getPersonById(const QString& userId) const
{
    // A user with several devices has several rows; the first one is returned.
    const auto found = std::find_if(m_persons.begin(), m_persons.end(),
                                    [&](const WqUserPointer& person) { return person->getId() == userId; });
    return found == m_persons.end() ? nullptr : *found;
}

WqUserPointer ConfControlListModel::getMyConfInfo() const
{
    // The user may be there with a second device, in another role.
    if (const WqUserPointer own = getPersonByExternalDeviceid(appContext()->myDeviceId.get())) {
        return own;
    }
    const QString me = appContext()->getMySelfInfo()->getId();
    // The search runs backwards, so the rows of this model are tried before the conference's own
    // participants, and later entries before earlier ones. If the user is last in both lists, the
    // one from m_persons is taken. Null if he is in neither.
    const wqUserPtrList known = appContext()->getCurConf().getParticipantsPtr() + m_persons;
    const auto found =
        std::find_if(known.rbegin(), known.rend(), [&](const WqUserPointer& person) { return person->getId() == me; });
    return found == known.rend() ? nullptr : *found;
}

int ConfControlListModel::rowCount(const QModelIndex& parent) const
{
    // Rows have no children; Qt asks for them with a valid parent and must get 0.
    return parent.isValid() ? 0 : m_persons.size();
}

QVariant ConfControlListModel::data(const QModelIndex& index, int role) const
{
    // An invalid index has row -1, and value() turns that, like a row past the end, into a null
    // pointer.
    const WqUserPointer person = m_persons.value(index.row());
    if (!person) {
        return {};
    }
    switch (role) {
    case Qt::AccessibleTextRole:
        return describe(*person);
    case Role_Id:
        return person->getId();
    case Role_Name:
        return person->getName();
    case Role_RoleInfo:
        return roleInfoOf(person->getExternalDeviceid());
    case Role_Avatar:
        return avatarOf(*person);
    case Role_EndpointType:
        return person->getEndpointType();
    case Role_RegUserType:
        return person->getRegUserType();
    case Role_ExternalDeviceid:
        return person->getExternalDeviceid();
    case Role_SearchKey:
        // Joined into one text, so that a single search finds a person by name or by pinyin.
        return QStringList{person->getDisplayName(), person->getPinyin(), getSearchPinyin(person->getDisplayName())}
            .join(' ');
    case Role_MyRoleInfo:
        return roleInfoOf(appContext()->myDeviceId.get());
    case Role_Person:
        return QVariant::fromValue(*person);
    default:
        return FLAGS.contains(role) ? FLAGS[role].get(*person) : QVariant();
    }
}

/// What the row's icons show, in words.
QString ConfControlListModel::describe(const WqPerson& person) const
{
    // Taken from the role table, not from the person's flags. A device without an entry is Unknown
    // and gets neither role word.
    const int role = MeetingRole::of(roleInfoOf(person.getExternalDeviceid()));
    // QT_TR_NOOP only marks the words for translation; tr() below looks them up. A muted co-host
    // named Ann gives "Ann, co-host, muted" when untranslated.
    const std::pair<bool, const char*> states[] = {{role == MeetingRole::Host, QT_TR_NOOP("host")},
                                                   {role == MeetingRole::Cohost, QT_TR_NOOP("co-host")},
                                                   {person.getIsHandUp(), QT_TR_NOOP("hand raised")},
                                                   {person.getAudioMute(), QT_TR_NOOP("muted")}};
    QStringList words{person.getName()};
    for (const auto& [holds, word] : states) {
        if (holds) {
            words << tr(word);
        }
    }
    return words.join(", ");
}

Qt::ItemFlags ConfControlListModel::flags(const QModelIndex& index) const
{
    const Qt::ItemFlags usual = QAbstractListModel::flags(index);
    return index.isValid() && m_isDraggable ? usual | Qt::ItemIsDragEnabled | Qt::ItemIsDropEnabled : usual;
}

QStringList ConfControlListModel::mimeTypes() const
{
    return {MIME_TYPE};
}

QMimeData* ConfControlListModel::mimeData(const QModelIndexList& indexes) const
{
    QByteArray bytes;
    QDataStream stream(&bytes, QIODevice::WriteOnly);
    for (const QModelIndex& index : indexes) {
        if (const WqUserPointer person = m_persons.value(index.row())) {
            stream << person->toMimeDataJson();
        }
    }
    auto* data = new QMimeData;
    data->setData(MIME_TYPE, bytes);
    return data;
}

bool ConfControlListModel::canDropMimeData(const QMimeData* data, Qt::DropAction, int, int, const QModelIndex&) const
{
    // Only the format counts here; dropMimeData() deals with the action and the position.
    return data->hasFormat(MIME_TYPE);
}

bool ConfControlListModel::dropMimeData(const QMimeData* data, Qt::DropAction action, int row, int column,
                                        const QModelIndex& parent)
{
    if (!canDropMimeData(data, action, row, column, parent)) {
        return false;
    }
    if (action == Qt::IgnoreAction || column > 0) {
        return action == Qt::IgnoreAction;
    }
    // A drop on a row goes before that row, one between rows goes to the given row, anything else
    // to the end. With five rows, a drop on row 2 gives 2, and row -1 or 5 gives 5.
    int place = parent.isValid() ? parent.row() : row >= 0 && row < rowCount() ? row : rowCount();
    QDataStream stream(data->data(MIME_TYPE));
    while (!stream.atEnd()) {
        QString json;
        // Damaged data ends the loop, which might otherwise never reach the end of the stream.
        // Persons read before it stay.
        if ((stream >> json).status() != QDataStream::Ok) {
            break;
        }
        const auto person = WqUserPointer::create();
        person->fromMimeDataJson(json);
        if (!person->getExternalDeviceid().isEmpty()) {
            // Not addPerson(): when a view moves its own rows, the old ones are still listed until
            // the drop is done, and addPerson() would merely update them before the view removes
            // them. Counting up keeps the order: two persons dropped at 2 become rows 2 and 3.
            insert(place++, person);
        }
    }
    return true;
}

bool ConfControlListModel::removeRows(int row, int count, const QModelIndex& parent)
{
    const int first = qMax(row, 0);
    // The range is cut to the rows that exist. Of five rows, row 3 with count 10 gives 3 to 4; row
    // -1 with count 1 gives 0 to -1, which is empty and refused.
    const int last = qMin(row + count, rowCount()) - 1;
    if (parent.isValid() || last < first) {
        return false;
    }
    beginRemoveRows({}, first, last);
    // beginRemoveRows takes the last row itself, erase the position after it, hence the + 1.
    m_persons.erase(m_persons.begin() + first, m_persons.begin() + last + 1);
    endRemoveRows();
    return true;
}
