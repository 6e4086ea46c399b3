/*
 * Works out how many tiles fit on a page of the container and how many pages a number of people
 * needs, and finds people on the current page.
 */
#include "wqvideocontainerinfo.h"

#include <algorithm>

int WqVideoContainerInfo::calculateCountInOnePages() const
{
    constexpr long THUMBNAILS = 6; // below the speaker
    constexpr long CELLS = 25;     // of the largest gallery
    const long width = m_rcWindow.right - m_rcWindow.left;
    const long height = m_rcWindow.bottom - m_rcWindow.top;
    // A gallery of 1920 by 1080 has room for 8 * 8 = 64 and is cut to 25 below. A speaker view 600
    // wide gets 600 / 137 = 4 thumbnails.
    const long count = m_eLayoutModel == QORCLOUD::CONF::Layout_Speaker_Auto
                           ? std::min(THUMBNAILS, width / (width < 1000 ? 137 : 274))
                           : std::clamp(height / 135, 1L, CELLS) * std::clamp(width / 240, 1L, CELLS);
    // Never 0, as the callers divide by it.
    return int(std::max(1L, std::min({count, CELLS, long(m_iMaxElemCount)})));
}

void WqVideoContainerInfo::calculateTotalPages(std::size_t people)
{
    const auto perPage = std::size_t(calculateCountInOnePages());
    // Rounded up: 26 people at 25 a page make 2 pages.
    m_iGalleryPage = int((people + perPage - 1) / perPage);
    m_iGalleryCurrentPage = std::min(m_iGalleryCurrentPage, m_iGalleryPage);
}

bool WqVideoContainerInfo::is_endpoint_exist_by_avuserid(const std::string& avUserId) const
{
    return std::any_of(m_renderList.begin(), m_renderList.end(),
                       [&avUserId](const auto& shown) { return shown.externalId == avUserId; });
}

bool WqVideoContainerInfo::is_endpoint_exist_by_deviceid(const std::string& deviceId) const
{
    return std::any_of(m_renderList.begin(), m_renderList.end(),
                       [&deviceId](const auto& shown) { return shown.epId == deviceId; });
}
