// The order of the participants and the places of their pictures, which the conference library keeps and computes.

#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "confsdk.h"
#include "logic/confcontrollistmodel.h"
#include "logic/wqconfctrl.h"

#include <algorithm>

using QORCLOUD::QorRECT;

namespace {

/// Null when the start has ended early.
QORCLOUD::ConfSDK::ConfControlService* controlService()
{
    auto* conference = QORCLOUD::QorConfSDK_Factory::getInstance();
    return conference ? conference->getConfControlService() : nullptr;
}

std::string currentConference()
{
    return appContext()->getCurConf().getId().toStdString();
}

} // namespace

QStringList WqConfCtrl::getDeviceIdListSort() const
{
    return m_people ? deviceIdsOf(m_people->getPersonList()) : QStringList();
}

// An id with no known person comes back unchanged, so the result alone doesn't show whether the
// lookup succeeded.
QString WqConfCtrl::getDeviceIdByUserId(const QString& userId) const
{
    const WqUserPointer person = m_people ? m_people->getPersonById(userId) : nullptr;
    return person ? person->getExternalDeviceid() : userId;
}

// Here an unknown id gives an empty name, not the id.
QString WqConfCtrl::getDisplayNameByDeviceId(const QString& deviceId) const
{
    const WqUserPointer person = m_people ? m_people->getPersonByExternalDeviceid(deviceId) : nullptr;
    return person ? person->getName() : QString();
}

void WqConfCtrl::saveSortIndexConfig(const QStringList& deviceIds)
{
    std::vector<std::string> ids;
    for (const QString& id : deviceIds) {
        ids.push_back(id.toStdString());
    }
    if (auto* service = controlService()) {
        service->saveSortIndexConfig(currentConference(), ids);
    }
}

// Persons in the saved order come first, and the others follow as they came. With saved ids c, a
// and persons a, b, c, d the places are 1, 2, 0, 2, which gives c, a, b, d. Without a service or a
// saved order nothing moves.
wqUserPtrList WqConfCtrl::sortIndexByConfig(const wqUserPtrList& persons) const
{
    auto* service = controlService();
    const auto order = service ? service->getSortIndexConfig(currentConference()) : std::vector<std::string>();
    QHash<QString, int> places;
    // Runs backwards so that the lowest index wins for an id saved twice: with a, b, a the last
    // insert puts a at 0.
    for (int i = int(order.size()) - 1; i >= 0; --i) {
        places.insert(QString::fromStdString(order[i]), i);
    }
    const auto place = [&](const WqUserPointer& person) {
        // One past the last saved index, so an unlisted person sorts behind the listed ones.
        return places.value(person->getExternalDeviceid(), int(order.size()));
    };
    wqUserPtrList sorted = persons;
    // Stable because all unlisted persons share one place; a plain sort would be free to shuffle
    // them.
    std::stable_sort(sorted.begin(), sorted.end(),
                     [&place](const WqUserPointer& a, const WqUserPointer& b) { return place(a) < place(b); });
    return sorted;
}

// Leaves width and height untouched when there is no service, so the caller should set them
// beforehand.
void WqConfCtrl::getAspectRatio(QorRECT rect, int layoutModel, int count, int& width, int& height) const
{
    if (auto* service = controlService()) {
        service->getAspectRatio(rect, layoutModel, count, width, height);
    }
}

QorRECT WqConfCtrl::CalulateAspectRatioRect(QorRECT rect, int width, int height) const
{
    auto* service = controlService();
    return service ? service->CalulateAspectRatioRect(rect, width, height) : QorRECT();
}

QorRECT WqConfCtrl::CalulateElementRect(QorRECT rect, int layoutModel, int count, int index) const
{
    auto* service = controlService();
    return service ? service->CalulateElementRect(rect, layoutModel, count, index) : QorRECT();
}

QorRECT WqConfCtrl::CalulateCustomRect(const QORCLOUD::CONF::CustomLayoutInfo& info) const
{
    auto* service = controlService();
    return service ? service->CalulateCustomRect(info) : QorRECT();
}

// Belongs before setLayout, which passes on the index kept here. The device list is emptied
// because no tiles have been laid out in the new container.
void WqConfCtrl::setVideoContainerHandle(void* handle, int index)
{
    constexpr int MOST_TILES = 25;
    m_videoContainer = index;
    m_devicesInLayout.clear();
    if (auto* service = controlService()) {
        service->getLayoutManagerService()->setVideoContainerHandle(handle, index, QORCLOUD::CONF::Render_Participants,
                                                                    MOST_TILES);
    }
}

// The tiles are a copy, so the caller's rectangles stay unscaled. The device list follows the
// order of the tiles and is renewed even when there is no service to take the layout.
void WqConfCtrl::setLayout(std::vector<QORCLOUD::CONF::UserLayout> tiles, QorRECT* area, double scale)
{
    const auto inPixels = [scale](const QorRECT& rect) {
        // The cast cuts the fraction off: an edge at 101 with scale 1.5 gives 151.5 and becomes
        // 151. Edges are scaled rather than sizes, so tiles that share an edge still share it
        // afterwards.
        return QorRECT(long(rect.left * scale), long(rect.top * scale), long(rect.right * scale),
                       long(rect.bottom * scale));
    };
    m_devicesInLayout.clear();
    for (auto& tile : tiles) {
        tile.rc = inPixels(tile.rc);
        m_devicesInLayout << QString::fromStdString(tile.deviceId);
    }
    QorRECT whole = area ? inPixels(*area) : QorRECT();
    if (auto* service = controlService()) {
        service->setLayout(tiles, &whole, m_videoContainer);
    }
}
