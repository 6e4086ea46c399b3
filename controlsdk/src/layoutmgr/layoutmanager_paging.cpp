/*
 * Keeps the page of people that each gallery container shows up to date. ShowGalleryViewVideo() is
 * the one place where a page is chosen and its people are fetched from the agent; turning a page
 * and the agent's events lead to it. The list goes into the container's m_renderList, which a
 * layout pass, asked for with requestDoLayout(), can then use. Page numbers reach the application
 * through the gate.
 */
#include "layoutmanager.h"

#include "ccmanager_internal.h"
#include "qorconfsdkprivate.h"

#include <algorithm>

using CC_AGENT::EPStatus;

// Being 0 without an agent service, this also guards the callers: past a check for 0,
// ShowGalleryViewVideo() may use the service without testing it.
std::size_t LayoutManager::people() const
{
    const auto agent = confptr->getCCAgentService();
    return agent ? agent->endpointCount() : 0;
}

void LayoutManager::ShowGalleryViewVideo(WqVideoContainerInfo& container, GalleryViewSubscribeType wanted)
{
    if (!container.isGallery() || people() == 0) {
        return;
    }
    container.calculateTotalPages(people());
    auto& page = container.m_iGalleryCurrentPage;
    const int pagesOn = wanted == Page_Next ? 1 : wanted == Page_Previous ? -1 : 0;
    // There is at least one person here, so there is at least one page and the clamp has a valid
    // range. With 60 people and 25 tiles a page there are 3 pages; Page_Next on page 3 stays there
    // and fetches 25 from offset 50.
    page = std::clamp(page + pagesOn, 1, container.m_iGalleryPage);
    const auto perPage = std::size_t(container.calculateCountInOnePages());
    container.m_renderList = confptr->getCCAgentService()->getLayoutEPStatus((page - 1) * perPage, perPage);
    tellPage(container);
}

void LayoutManager::tellPage(const WqVideoContainerInfo& container)
{
    // The numbers are copied, since the container may have changed by the time the gate runs this.
    confptr->gate.afterwards(
        [this, page = container.m_iGalleryCurrentPage, pages = container.m_iGalleryPage, index = container.m_iIndex] {
            pageListener.call([&](auto& listener) { listener.onPageInfoChanged(page, pages, index); });
        });
}

void LayoutManager::turnPage(int index, GalleryViewSubscribeType page)
{
    if (const auto turned = container(index)) {
        ShowGalleryViewVideo(*turned, page);
        requestDoLayout(*turned);
    }
}

// The agent's events change the pages; the engine sees them with the next pass. In a layout of the application's own,
// who comes may be a device whose tile has waited for its engine id.

void LayoutManager::forShownGalleries(const std::function<void(WqVideoContainerInfo&)>& update)
{
    for (auto& [index, each] : containerMap) {
        if (each.isGallery() && each.m_bVisible) {
            each.ownLayout ? requestDoLayout(each) : update(each);
        }
    }
}

// A newcomer is the last, so a full page stays as it is.
void LayoutManager::OnEPJoin(const std::vector<EPStatus>&)
{
    forShownGalleries([this](WqVideoContainerInfo& gallery) {
        // Has to precede the comparison below: with 25 tiles a page, the 26th person raises the
        // total from 1 to 2, and only then does a full page 1 count as not the last.
        gallery.calculateTotalPages(people());
        const bool isFull = int(gallery.m_renderList.size()) == gallery.calculateCountInOnePages();
        if (isFull && gallery.m_iGalleryCurrentPage < gallery.m_iGalleryPage) {
            tellPage(gallery);
        } else {
            ShowGalleryViewVideo(gallery);
        }
    });
}

void LayoutManager::OnEPChanged(const std::vector<EPStatus>& endpoints)
{
    for (const auto& endpoint : endpoints) {
        if (!endpoint.changeMask[CC_AGENT::CHANGED_IDS]) {
            continue;
        }
        const auto isSame = [&endpoint](const EPStatus& shown) { return shown.externalId == endpoint.externalId; };
        for (auto& [index, each] : containerMap) {
            // The people are matched by externalId, because the other ids are what may have
            // changed. Hidden containers are updated too, so that no list keeps an old id.
            std::replace_if(each.m_renderList.begin(), each.m_renderList.end(), isSame, endpoint);
            if (each.ownLayout && each.m_bVisible) {
                requestDoLayout(each);
            }
        }
    }
}

void LayoutManager::OnEPLeave(const std::string&)
{
    // Who left doesn't matter: a departure on an earlier page moves everybody behind it up by one,
    // so the page is fetched again in any case.
    forShownGalleries([this](WqVideoContainerInfo& gallery) { ShowGalleryViewVideo(gallery); });
}

// Who is on the first page already keeps his place.
void LayoutManager::OnActiveSpeakerChanged(const std::string& avUserId)
{
    forShownGalleries([this, &avUserId](WqVideoContainerInfo& gallery) {
        if (!gallery.is_endpoint_exist_by_avuserid(avUserId) || gallery.m_iGalleryCurrentPage != 1) {
            ShowGalleryViewVideo(gallery);
        }
    });
}
