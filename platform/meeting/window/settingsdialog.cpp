/*
 * Builds a dialog whose controls act on the SDK at once, so there is nothing to confirm. Choosing
 * a device, moving a slider or ticking an option calls the SDK's services directly. refresh() goes
 * the other way and copies the SDK's state into the controls, without that counting as a change by
 * the user. It needs all controls to exist, which is why the constructor calls it last.
 */
#include "settingsdialog.h"

#include <QGridLayout>
#include <QLabel>
#include <QPushButton>
#include <QSignalBlocker>

namespace {

constexpr int G = Look::GRID;

} // namespace

SettingsDialog::SettingsDialog(MeetingSdk& sdk, const Look::Style& style)
    : m_sdk(sdk)
    , m_style(style)
{
    // Otherwise Qt would count this dialog among the windows whose closing can end the
    // application.
    setAttribute(Qt::WA_QuitOnClose, false);
    setStyleSheet(m_style.sheet());
    setWindowTitle(m_style.say("Settings"));
    setMinimumSize(60 * G, 46 * G);

    auto* layout = new QVBoxLayout(this);
    layout->setContentsMargins(4 * G, 3 * G, 4 * G, 3 * G);
    layout->setSpacing(G);
    auto* rows = new QGridLayout;
    rows->setHorizontalSpacing(2 * G);
    rows->setVerticalSpacing(G);
    rows->setColumnStretch(1, 1);
    addDevice(rows, "Camera", MeetingSdkDeviceKind_Camera);
    addDevice(rows, "Microphone", MeetingSdkDeviceKind_Microphone);
    addDevice(rows, "Loudspeaker", MeetingSdkDeviceKind_Speaker);
    layout->addLayout(rows);

    layout->addSpacing(2 * G);
    auto* heading = new QLabel(m_style.say("When joining a meeting"));
    heading->setObjectName("title");
    layout->addWidget(heading);
    m_joinsAudio =
        addOption(layout, "Join with the computer's sound", [this](bool on) { audio().enableAutoJoinVoip(on); });
    m_mutesMicrophone = addOption(layout, "Mute my microphone", [this](bool on) { audio().enableMuteMicJoinVoip(on); });
    m_mutesVideo = addOption(layout, "Turn my camera off", [this](bool on) { video().disableVideoJoinMeeting(on); });
    layout->addStretch(1);

    auto* close = new QPushButton(m_style.say("Close"));
    close->setObjectName("primary");
    close->setDefault(true);
    connect(close, &QPushButton::clicked, this, &QDialog::close);
    layout->addWidget(close, 0, Qt::AlignRight);
    refresh();
}

void SettingsDialog::addDevice(QGridLayout* rows, const char* title, MeetingSdkDeviceKind kind)
{
    // The row after the last one, so the devices appear in the order of the calls.
    const int row = rows->rowCount();
    auto* box = new QComboBox;
    box->setAccessibleName(m_style.say(title));
    // Keeps a long device name from widening the dialog.
    box->setSizeAdjustPolicy(QComboBox::AdjustToMinimumContentsLengthWithIcon);
    rows->addWidget(new QLabel(m_style.say(title)), row, 0);
    rows->addWidget(box, row, 1);
    // activated comes only from a choice by the user, unlike currentIndexChanged, so showDevices()
    // can set the index without selecting a device in the SDK. The ID was put into the item's data
    // there.
    connect(box, qOverload<int>(&QComboBox::activated), this, [this, box, kind](int index) {
        m_sdk.getWindowService()->selectDevice(kind, box->itemData(index).toString().toStdString());
    });

    QSlider* volume = nullptr;
    if (kind != MeetingSdkDeviceKind_Camera) {
        volume = new QSlider(Qt::Horizontal);
        volume->setRange(0, 255);
        volume->setFixedWidth(20 * G);
        volume->setAccessibleName(m_style.say("Volume"));
        volume->setToolTip(m_style.say("Volume"));
        rows->addWidget(volume, row, 2);
        // Also comes when the program sets the value, hence the blocker in refresh().
        connect(volume, &QSlider::valueChanged, this,
                [this, kind](int value) { audio().setAudioDeviceVolume(kind, value); });
    }
    // Just pointers for refresh(); the widgets belong to their Qt parent.
    m_choices.push_back({kind, box, volume});
}

QCheckBox* SettingsDialog::addOption(QLayout* layout, const char* title, std::function<void(bool)> change)
{
    auto* box = new QCheckBox(m_style.say(title));
    // Like the slider's signal, this one also follows setChecked(), which refresh() has to block.
    connect(box, &QCheckBox::toggled, this, std::move(change));
    layout->addWidget(box);
    return box;
}

std::vector<MeetingSdkDeviceInfo> SettingsDialog::devices(MeetingSdkDeviceKind kind) const
{
    // The flag chooses between the two audio lists: true for microphones, false for loudspeakers.
    return kind == MeetingSdkDeviceKind_Camera ? video().getCameraList()
                                               : audio().getAudioDeviceList(kind == MeetingSdkDeviceKind_Microphone);
}

/// Touches the list only when it is another one, since it may be open.
void SettingsDialog::showDevices(QComboBox& box, const std::vector<MeetingSdkDeviceInfo>& devices) const
{
    QStringList names;
    QStringList ids;
    // The first entry is shown when no device says that it is selected.
    int selected = 0;
    for (const MeetingSdkDeviceInfo& device : devices) {
        if (device.isSelectedDevice()) {
            // The name is appended below, so the size is still this device's index.
            selected = names.size();
        }
        names << QString::fromStdString(device.getDeviceName());
        ids << QString::fromStdString(device.getDeviceID());
    }
    if (names.isEmpty()) {
        // Stands in the list without an ID; the box is disabled then, so it can't be chosen.
        names << m_style.say("None found");
    }
    QStringList shown;
    for (int i = 0; i < box.count(); ++i) {
        shown << box.itemText(i);
    }
    if (shown != names) {
        box.clear();
        box.addItems(names);
        // Counts the IDs and not the names, as the entry for an empty list has none.
        for (int i = 0; i < ids.size(); ++i) {
            box.setItemData(i, ids[i]);
        }
    }
    box.setCurrentIndex(selected);
    box.setEnabled(!devices.empty());
}

void SettingsDialog::refresh()
{
    for (const Choice& choice : m_choices) {
        // Without this-> the name would mean the variable that is being declared.
        const auto devices = this->devices(choice.kind);
        showDevices(*choice.box, devices);
        if (choice.volume) {
            choice.volume->setEnabled(!devices.empty());
            // Otherwise showing the volume would set it in the SDK again.
            const QSignalBlocker blocker(choice.volume);
            choice.volume->setValue(audio().getAudioDeviceVolume(choice.kind));
        }
    }
    const std::pair<QCheckBox*, bool> options[] = {{m_joinsAudio, audio().isJoinAudoWhenJoinMeetingOn()},
                                                   {m_mutesMicrophone, audio().isMuteMicWhenJoinMeetingOn()},
                                                   {m_mutesVideo, video().isMuteMyVideoWhenJoinMeetingOn()}};
    for (const auto& [box, isOn] : options) {
        // Lives for one turn of the loop, so the box reports the user's clicks again right after.
        const QSignalBlocker blocker(box);
        box->setChecked(isOn);
    }
}
