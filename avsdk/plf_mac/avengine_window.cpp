#include "avengine_meetingsdk_macos.h"
#include "meetinginfobutton.h"
#include "qorjson.h"
#include "sdkaccess.h"

namespace QORCLOUD {

namespace {

int show(MeetingSdkMeetingComponent component, bool inPanel, const MeetingSdkRect& frame)
{
    auto* controller = Sdk::uiController();
    return controller ? controller->showMeetingComponent(component, nullptr, true, inPanel, frame) : -1;
}

std::string getHostName()
{
    for (const std::uint32_t id :
         ask(Sdk::actionController(), &MeetingSdkMeetingActionController::getParticipantsList)) {
        if (const auto user = Sdk::user(id); user && user->isHost()) {
            return user->getUserName();
        }
    }
    return {};
}

/// Counted from the bottom of the first screen, as the program's user expects it.
MeetingSdkPoint mouseFromBottom()
{
    const MeetingSdk* sdk = MeetingSdk::sharedSDK();
    MeetingSdkPoint point = sdk->getMouseLocation();
    for (const MeetingSdkScreen& screen : sdk->getScreens()) {
        if (screen.frame.x == 0 && screen.frame.y == 0) {
            point.y = screen.frame.height - point.y;
        }
    }
    return point;
}

} // namespace

int AVEngine_MeetingSdk_Macos::setCustomUIOption(CustomUIType type, bool visible)
{
    _ui_option[type] = visible;
    return 0;
}

int AVEngine_MeetingSdk_Macos::showSettingDlg(const QorRECT& rect)
{
    const auto x = static_cast<double>(rect.left);
    const auto y = static_cast<double>(rect.top);
    return show(MeetingSdkMeetingComponent_Settings, true, {x, y, 800, 500});
}

int AVEngine_MeetingSdk_Macos::backToConference()
{
    return show(MeetingSdkMeetingComponent_Window, false, {});
}

void AVEngine_MeetingSdk_Macos::setVideoContainerHandle(void* view, int index)
{
    ask(Sdk::uiController(), &MeetingSdkMeetingUIController::setVideoContainer, index, view);
}

void* AVEngine_MeetingSdk_Macos::getVideoContainerHandle(int index)
{
    return ask(Sdk::uiController(), &MeetingSdkMeetingUIController::getVideoContainer, index);
}

void AVEngine_MeetingSdk_Macos::noticeVideoContainerVisible(bool visible, int index)
{
    ask(Sdk::uiController(), &MeetingSdkMeetingUIController::setVideoContainerVisible, index, visible);
}

/// The user id "-2" stands for whoever speaks.
int AVEngine_MeetingSdk_Macos::setLayout(const std::vector<QorUserLayout>& tiles, int index)
{
    std::vector<MeetingSdkTile> shown;
    for (const QorUserLayout& tile : tiles) {
        const auto user = tile.userid == "-2" ? MeetingSdkTile::ACTIVE_SPEAKER : Sdk::userId(tile.userid);
        const QorRECT& rect = tile.rect;
        if (user && tile.visible) {
            shown.push_back({*user,
                             {double(rect.left), double(rect.top), double(rect.right - rect.left),
                              double(rect.bottom - rect.top)}});
        }
    }
    auto* controller = Sdk::uiController();
    return controller ? controller->setVideoTiles(index, shown) : -1;
}

void AVEngine_MeetingSdk_Macos::setShareContainerHandle(void* view, int index)
{
    ask(Sdk::uiController(), &MeetingSdkMeetingUIController::setShareContainer, index, view);
}

void* AVEngine_MeetingSdk_Macos::getShareContainerHandle(int index)
{
    return ask(Sdk::uiController(), &MeetingSdkMeetingUIController::getShareContainer, index);
}

void AVEngine_MeetingSdk_Macos::addMeetinginfoButton()
{
    _info_button = MeetingInfoButton::add(
        [link = _link] { link->reach([](AVEngine_MeetingSdk_Macos& engine) { engine.onMeetinginfoButtonClick(); }); });
}

void AVEngine_MeetingSdk_Macos::removeMeetinginfoButton()
{
    _info_button.reset();
}

void AVEngine_MeetingSdk_Macos::onMeetinginfoButtonClick()
{
    if (!isShown(CustomUI_MeetingPanel)) {
        return;
    }
    const MeetingSdkPoint mouse = mouseFromBottom();
    const nlohmann::json data{
        {"hostName", getHostName()}, {"xpos", static_cast<int>(mouse.x)}, {"ypos", static_cast<int>(mouse.y)}};
    sendNotify("MeetingUIControllerEvent", "onMeetinginfoButtonClick", Qor::Json::dump(data));
}

} // namespace QORCLOUD
