#pragma once

#include "ccmanagerinterface.h"
#include "confsdk.h"
#include "listenerslot.h"
#include "timermanager.h"
#include "wqconflayout.h"
#include "wqvideocontainerinfo.h"

#include <map>
#include <mutex>
#include <tuple>

/// The id in a tile that shows whoever speaks, or nobody.
constexpr char NOBODY[] = "-1";

enum GalleryViewSubscribeType { Page_Current = 0, Page_Previous = 1, Page_Next = 2 };

/// Where the videos of a conference go: the cells of the layout models, and the order in which people are shown.
/// It also fills the application's video containers, and that inside the core's gate.
class LayoutManager final : public CCManagerInterface::Listener
{
public:
    LayoutManager() { initLayoutConfig(); }

    /// The galleries that fit a number of videos, the preferred first.
    static std::vector<QORCLOUD::CONF::LayoutModel> getSelectModels(int count);

    /// Such as "Layout_Gallery_3x4". A number without cells of its own is the automatic gallery.
    std::string getModelStr(int model) const;

    void getAspectRatio(int model, int count, int& width, int& height) const;
    static QORCLOUD::QorRECT CalulateAspectRatioRect(const QORCLOUD::QorRECT& rect, int width, int height);
    QORCLOUD::QorRECT CalulateElementRect(const QORCLOUD::QorRECT& rect, int model, int count, int index) const;
    static QORCLOUD::QorRECT CalulateCustomRect(const QORCLOUD::CONF::CustomLayoutInfo& info);

    void saveSortIndexConfig(const std::string& key, std::vector<std::string> ids);
    std::vector<std::string> getSortIndexConfig(const std::string& key);
    std::vector<std::string> sortIndexByConfig(const std::string& key, const std::vector<std::string>& ids);

    /// The candidate that gives the videos the most room.
    QORCLOUD::CONF::LayoutModel calculateModel(const QORCLOUD::QorRECT& rect, int count) const;

    // Containers
    void setConfptr(QorConfSDKPrivate* core) { confptr = core; }
    void setVideoContainerHandle(void* view, int index, QORCLOUD::CONF::RenderType type, int maxCount);
    void ResizeVideoWindowSize(const QORCLOUD::QorRECT& rect, float scale, int index);
    void noticeVideoWindowVisible(bool visible, int index);
    /// For all galleries: the speaker view, or else the automatic gallery.
    void setLayoutModel(QORCLOUD::CONF::LayoutModel model);
    QORCLOUD::CONF::LayoutModel getRemoteWndModel() const { return remoteWndModel; }
    /// The application's tiles, which from now on replace those that would be computed for this container.
    void setOwnLayout(const std::vector<QORCLOUD::CONF::UserLayout>& cells, QORCLOUD::QorRECT* rect, int index);
    /// Takes a server's layout, or its end. With a conference's id, that of any other is ignored.
    void do_server_layout_logic(const std::string& data, const std::optional<std::string>& conferenceId = {});
    /// Lays the visible containers out every second, while there are any.
    void refreshLayout(bool start);
    /// At the end of a call: the engine, too, forgets the containers.
    void clear();

    // Pages
    /// Null, with a line in the log, for an unknown index.
    WqVideoContainerInfo* container(int index, const char* operation = __builtin_FUNCTION());
    std::size_t people() const;
    void turnPage(int index, GalleryViewSubscribeType page);

    void OnEPJoin(const std::vector<CC_AGENT::EPStatus>& endpoints) override;
    void OnEPChanged(const std::vector<CC_AGENT::EPStatus>& endpoints) override;
    void OnEPLeave(const std::string& avUserId) override;
    void OnActiveSpeakerChanged(const std::string& avUserId) override;

    // Called after the gate
    ListenerSlot<QORCLOUD::ConfSDK::LayoutPageService::Listener> pageListener;
    ListenerSlot<QORCLOUD::ConfSDK::LayoutManagerService::Listener> modelListener;

private:
    using Tiles = std::vector<QORCLOUD::CONF::UserLayout>;
    using Cell = QORCLOUD::CONF::CustomLayoutInfo;
    struct Gallery
    {
        int rows;
        int columns;
    };

    void initLayoutConfig();
    void addSpeakerView(int count, int thumbnails);
    /// Each video gets rowUnits x columnUnits of the grid; a last row that isn't full is centred.
    void calLayoutConfig(int model, int count, Gallery gallery, int videos, int rowUnits, int columnUnits);
    const Cell* getLayoutConfig(int model, int count, int index) const;
    /// In the largest part of the rectangle that has the model's ratio.
    QORCLOUD::QorRECT cellRect(const QORCLOUD::QorRECT& rect, int model, int count, int index) const;

    void giveToEngine(void* view, int index, QORCLOUD::CONF::RenderType type);
    Tiles withEngineIds(Tiles cells) const;
    void setRemoteWndModel(QORCLOUD::CONF::LayoutModel model);
    void tellModel(QORCLOUD::CONF::LayoutModel model);
    void reqDoLayout();
    void requestDoLayout(WqVideoContainerInfo& container);
    void activeVideoLogic(WqVideoContainerInfo& container);
    void localVideoLogic(WqVideoContainerInfo& container);
    void layOutGallery(WqVideoContainerInfo& container);
    Tiles galleryCells(const WqVideoContainerInfo& container) const;
    /// Sends nothing when the engine has these tiles already.
    void setLayout(WqVideoContainerInfo& container, Tiles cells, QORCLOUD::QorRECT rect, float scale);
    /// Counts the pages again, goes to the previous or next where there is one, and reads that page.
    void ShowGalleryViewVideo(WqVideoContainerInfo& container, GalleryViewSubscribeType page = Page_Current);
    void tellPage(const WqVideoContainerInfo& container);
    void forShownGalleries(const std::function<void(WqVideoContainerInfo&)>& update);

    /// By model, number of videos and index. The number 0 serves all that have no cells of their own.
    std::map<std::tuple<int, int, int>, Cell> layoutConfigMap;

    std::mutex m_mutex; // guards sortIndexConfigMap
    std::map<std::string, std::vector<std::string>> sortIndexConfigMap;

    QorConfSDKPrivate* confptr = nullptr;
    std::map<int, WqVideoContainerInfo> containerMap;
    QORCLOUD::WqConfLayout serverLayout;
    QORCLOUD::CONF::LayoutModel remoteWndModel{}; ///< as the listener knows it
    bool m_wantsRefresh = false;
    timer::Id refreshTimerId = timer::NONE;
};
