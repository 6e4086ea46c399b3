// Devices and media options. The engine gives and takes UTF-8.
#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "logic/settingworkflow.h"
#include "logic/wqconfctrl.h"

#include <algorithm>

using QORCLOUD::DeviceInfo;

namespace {

// The part of the settings file in which all keys used here lie. With another name the stored
// choices would no longer be found and their defaults would be stored instead.
const char GROUP[] = "Equipment";

WqConfCtrl* engine()
{
    return WqConfCtrl::Instance();
}

/// Whether the client's own windows are in use, and not those of the meeting engine.
bool hasOwnInterface()
{
    const WqAppContext* context = appContext();
    // Without a context the answer is false, so the mute choices are then taken from the engine
    // and given to it.
    return context && context->isCustomerization;
}

} // namespace

// The stored id is looked for first, then the device that the engine marks as selected. With "b"
// stored and the list a (selected), b, the engine is switched to b. With "x" stored and the same
// list, a is taken and replaces "x" in the file. So asking for a name can change both the engine
// and the file.
QString SettingWorkflow::selectedDevice(const char* key, const QList<DeviceInfo>& devices, SetDevice set)
{
    const std::string stored = getSettingValue(GROUP, key, "0").toString().toStdString();
    auto device = std::find_if(devices.begin(), devices.end(), [&](const auto& each) { return each.id == stored; });
    const bool isStored = device != devices.end();
    if (!isStored) {
        device = std::find_if(devices.begin(), devices.end(), [](const auto& each) { return each.selected; });
    }
    // Neither the stored device nor one in use, as with an empty list. Nothing is written, so the
    // stored id stays for a later call.
    if (device == devices.end()) {
        return {};
    }
    const QString name = QString::fromStdString(device->name);
    // Where the file and the engine already agree, the setter isn't called, and asking again and
    // again doesn't select the device anew.
    if (!isStored || !device->selected) {
        (this->*set)(QString::fromStdString(device->id), name);
    }
    return name;
}

// The engine has already been asked when this runs, since its answer is the last argument. Any
// result but 0 leaves the earlier choice in the file, and the caller gets the result unchanged.
int SettingWorkflow::storeDevice(const char* key, const QString& id, int result)
{
    if (result == 0) {
        setSettingValue(GROUP, key, id);
    }
    return result;
}

QList<DeviceInfo> SettingWorkflow::getMicphoneList() const
{
    return engine()->getMicphoneList();
}

QList<DeviceInfo> SettingWorkflow::getSpeakerList() const
{
    return engine()->getSpeakerList();
}

QList<DeviceInfo> SettingWorkflow::getCameraList() const
{
    return engine()->getCameraList();
}

// The key has to be the same here, in setMicphoneDevice() and in restoreDevices(), or a stored
// choice isn't found again. The same goes for the speaker and the camera.
QString SettingWorkflow::getSelectedMicphone()
{
    return selectedDevice("MicphoneDevice", getMicphoneList(), &SettingWorkflow::setMicphoneDevice);
}

QString SettingWorkflow::getSelectedSpeaker()
{
    return selectedDevice("SpeakerDevice", getSpeakerList(), &SettingWorkflow::setSpeakerDevice);
}

QString SettingWorkflow::getSelectedCamera()
{
    return selectedDevice("CameraDevice", getCameraList(), &SettingWorkflow::setCameraDevice);
}

// Only the id is stored. The name goes to the engine alone, and selectedDevice() takes it from the
// engine's list when it is needed.
int SettingWorkflow::setMicphoneDevice(const QString& id, const QString& name)
{
    return storeDevice("MicphoneDevice", id, engine()->selectMicphone(id.toStdString(), name.toStdString()));
}

int SettingWorkflow::setSpeakerDevice(const QString& id, const QString& name)
{
    return storeDevice("SpeakerDevice", id, engine()->selectSpeaker(id.toStdString(), name.toStdString()));
}

int SettingWorkflow::setCameraDevice(const QString& id, const QString& name)
{
    return storeDevice("CameraDevice", id, engine()->selectCamera(id.toStdString(), name.toStdString()));
}

int SettingWorkflow::micphoneTest(bool start)
{
    return engine()->testMicphoneRecording(start);
}

int SettingWorkflow::micphonePlay(bool start)
{
    return engine()->testMicphonePlaying(start);
}

int SettingWorkflow::speakerTest(bool start)
{
    return engine()->testSpeakerPlaying(start);
}

int SettingWorkflow::cameraTest(bool start)
{
    return engine()->testCameraPreview(start);
}

int SettingWorkflow::setVideoPreviewParentWnd(void* window, const QRect& area)
{
    return engine()->setVideoPreviewParentWnd(window, area);
}

// The volume comes back through the reference, and the return value only tells whether that
// worked.
int SettingWorkflow::getMicVolume(float& volume) const
{
    return engine()->getMicphoneVol(volume);
}

int SettingWorkflow::setMicVolume(float volume)
{
    return engine()->setMicphoneVol(volume);
}

int SettingWorkflow::getSpeakerVolume(float& volume) const
{
    return engine()->getSpeakerVol(volume);
}

int SettingWorkflow::setSpeakerVolume(float volume)
{
    return engine()->setSpeakerVol(volume);
}

// Unlike a device, the option is stored whatever the engine makes of it. The file is what
// getEnableAutoAdjustMic() reads and what applyMediaOptions() hands over later.
void SettingWorkflow::setEnableAutoAdjustMic(bool enable)
{
    engine()->setEnableAutoAdjustMic(enable);
    setSettingValue(GROUP, "EnableAutoAdjustMic", enable);
}

bool SettingWorkflow::getEnableAutoAdjustMic()
{
    return getSettingValue(GROUP, "EnableAutoAdjustMic", false).toBool();
}

void SettingWorkflow::setEnableHDVideo(bool enable)
{
    engine()->setEnableHDVideo(enable);
    setSettingValue(GROUP, "EnableHDVideo", enable);
}

bool SettingWorkflow::getEnableHDVideo()
{
    return getSettingValue(GROUP, "EnableHDVideo", false).toBool();
}

void SettingWorkflow::setEnableHardwareEncode(bool enable)
{
    engine()->setEnableHardwareEncode(enable);
    setSettingValue(GROUP, "EnableHardwareEncode", enable);
}

bool SettingWorkflow::getEnableHardwareEncode()
{
    return getSettingValue(GROUP, "EnableHardwareEncode", false).toBool();
}

// Reads through the getters, so an option that was never set is stored as false and given to the
// engine as false.
void SettingWorkflow::applyMediaOptions()
{
    engine()->setEnableAutoAdjustMic(getEnableAutoAdjustMic());
    engine()->setEnableHDVideo(getEnableHDVideo());
}

// The file gets the choice in either case. The engine is told at once only while its own interface
// is in use; otherwise syncAVconfig(1) brings it there.
void SettingWorkflow::setConfMuteMic(bool mute)
{
    setSettingValue(GROUP, "ConfMuteMic", mute);
    if (!hasOwnInterface()) {
        engine()->setMuteAudioOnEntry(mute);
    }
}

bool SettingWorkflow::getConfMuteMic()
{
    bool mute = false;
    if (hasOwnInterface()) {
        return getSettingValue(GROUP, "ConfMuteMic", mute).toBool();
    }
    // The engine fills in the reference. If it leaves it alone, the answer is false, which means
    // not muted.
    engine()->getMuteAudioOnEntry(mute);
    return mute;
}

void SettingWorkflow::setConfMuteCamera(bool mute)
{
    setSettingValue(GROUP, "ConfMuteCamera", mute);
    if (!hasOwnInterface()) {
        engine()->setMuteVideoOnEntry(mute);
    }
}

bool SettingWorkflow::getConfMuteCamera()
{
    bool mute = false;
    if (hasOwnInterface()) {
        return getSettingValue(GROUP, "ConfMuteCamera", mute).toBool();
    }
    engine()->getMuteVideoOnEntry(mute);
    return mute;
}

// A direction of 0 does nothing. Both values are read before either is written to the other side.
void SettingWorkflow::syncAVconfig(int direction)
{
    if (direction > 0) {
        bool audio = getSettingValue(GROUP, "ConfMuteMic", false).toBool();
        bool video = getSettingValue(GROUP, "ConfMuteCamera", false).toBool();
        engine()->setMuteAudioOnEntry(audio);
        engine()->setMuteVideoOnEntry(video);
    } else if (direction < 0) {
        bool audio = false;
        bool video = false;
        engine()->getMuteAudioOnEntry(audio);
        engine()->getMuteVideoOnEntry(video);
        setSettingValue(GROUP, "ConfMuteMic", audio);
        setSettingValue(GROUP, "ConfMuteCamera", video);
    }
}

void SettingWorkflow::restoreEquipment()
{
    restoreDevices();
    applyMediaOptions();
    // The direction matters: a negative one would overwrite the user's stored choices with those
    // of an engine that has just started.
    syncAVconfig(1);
}

// Unlike selectedDevice(), this never falls back on the device in use. With "usb" stored and only
// "builtin" in the list, nothing matches and the file still says "usb"; getSelectedMicphone()
// would store "builtin" at that moment.
void SettingWorkflow::restoreDevices()
{
    // A device that isn't plugged in today stays the user's choice.
    const auto restore = [this](const char* key, const QList<DeviceInfo>& devices, SetDevice set) {
        const QString stored = getSettingValue(GROUP, key, "0").toString();
        for (const DeviceInfo& device : devices) {
            // A device that the engine already uses is left alone. The others go through the
            // setter, which stores the same id once more if the engine takes it.
            if (device.id == stored.toStdString() && !device.selected) {
                (this->*set)(stored, QString::fromStdString(device.name));
            }
        }
    };
    restore("MicphoneDevice", getMicphoneList(), &SettingWorkflow::setMicphoneDevice);
    restore("SpeakerDevice", getSpeakerList(), &SettingWorkflow::setSpeakerDevice);
    restore("CameraDevice", getCameraList(), &SettingWorkflow::setCameraDevice);
}

int SettingWorkflow::choseEncoder(int encoder)
{
    return WqConfCtrl::Instance()->choseEncoder(encoder);
}
