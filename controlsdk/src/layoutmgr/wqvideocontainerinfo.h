#pragma once

#include "ccrecords.h"
#include "conflayout.h"

#include <optional>

/// A native video container of the application, with the page of the gallery that it shows.
struct WqVideoContainerInfo
{
    /// Tiles in the engine's pixels, and the rectangle that they divide.
    struct Layout
    {
        std::vector<QORCLOUD::CONF::UserLayout> cells;
        QORCLOUD::QorRECT rect;
    };

    bool isGallery() const { return m_eRenderType == QORCLOUD::CONF::Render_Participants; }
    /// As many as have room; at least 1.
    int calculateCountInOnePages() const;
    /// Stays on its page while there is one.
    void calculateTotalPages(std::size_t people);
    // Whether somebody is on the current page
    bool is_endpoint_exist_by_avuserid(const std::string& avUserId) const;
    bool is_endpoint_exist_by_deviceid(const std::string& deviceId) const;

    int m_iIndex = 0;
    void* m_pWindowHandle = nullptr; ///< the application's view; only the engine looks into it
    QORCLOUD::CONF::RenderType m_eRenderType = QORCLOUD::CONF::Render_Participants;
    QORCLOUD::CONF::LayoutModel m_eLayoutModel = QORCLOUD::CONF::Layout_Gallery_Auto;
    QORCLOUD::QorRECT m_rcWindow{0, 0, 1920, 1080}; ///< in window points
    float m_fWindowScaleFactor = 1;                 ///< from points to pixels
    bool m_bVisible = true;

    std::vector<CC_AGENT::EPStatus> m_renderList; ///< the people of the current page
    int m_iMaxElemCount = 25;
    int m_iGalleryPage = 1;
    int m_iGalleryCurrentPage = 1;

    std::optional<Layout> ownLayout;     ///< once the application lays it out by itself
    std::vector<std::string> signatures; ///< of the tiles that the engine has, sorted
};
