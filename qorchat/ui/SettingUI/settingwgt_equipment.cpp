// The equipment page.
#include "logic/settingworkflow.h"
#include "ui/CustomUI/wqmsgtip.h"
#include "ui/SettingUI/settingwgt.h"
#include "ui_settingwgt.h"

namespace {

using Devices = QList<QORCLOUD::DeviceInfo>;

/// A calm text stands in for devices where there are none.
void fill(QComboBox* box, const Devices& devices, const QString& selected, const QString& none)
{
    for (const auto& device : devices) {
        // The id travels as the item's data, for the slots that pass it to the workflow. The first
        // item added to an empty box becomes current and emits the change signals; the slots act
        // on them only once m_settingLoaded is set.
        box->addItem(QString::fromStdString(device.name), QString::fromStdString(device.id));
        if (device.selected) {
            // The item just added is the last one, so the third device is selected as index 2.
            box->setCurrentIndex(box->count() - 1);
        }
    }
    // The name kept in the settings wins over the device marked as selected. If the box isn't
    // editable, a name that is no longer in the list changes nothing, and the marked device stays.
    if (devices.isEmpty()) {
        box->addItem(none);
    } else if (box->currentText() != selected) {
        box->setCurrentText(selected);
    }
    box->setDisabled(devices.isEmpty());
}

/// A test that doesn't start lets its button go, and says why.
void tryOut(QPushButton* button, bool start, int result, const QString& fault)
{
    // Zero means success. A failed stop is passed over, as the button is already up by then.
    if (start && result != 0) {
        // setChecked doesn't emit clicked, so the slot that called this isn't entered again.
        button->setChecked(false);
        WqMsgTip::instance()->addMsgTip(fault);
    }
}

/// The level is there while the test runs, and leaves its place free otherwise.
void showLevel(QProgressBar* bar, bool show)
{
    QSizePolicy policy = bar->sizePolicy();
    policy.setRetainSizeWhenHidden(true);
    bar->setSizePolicy(policy);
    // A new test doesn't begin with the last level of the one before.
    bar->setValue(0);
    bar->setVisible(show);
}

/// Starts or stops the test behind a button, as a click does.
void setRunning(QPushButton* button, bool running)
{
    // A button that is already in the wanted state emits nothing, so stopping a test that doesn't
    // run never reaches the workflow.
    if (button->isChecked() != running) {
        button->setChecked(running);
        // setChecked alone only changes the look. The slot behind clicked does the work, and it
        // runs before this function returns.
        emit button->clicked(running);
    }
}

} // namespace

void SettingWgt::initMicrophone()
{
    const QString selected = m_settingWorkflow->getSelectedMicphone();
    const Devices devices = m_settingWorkflow->getMicphoneList();
    fill(ui->microphoneCbb, devices, selected, tr("No microphone found"));
    for (QWidget* control : QList<QWidget*>{ui->microphoneTestBtn, ui->microphonePlayBtn, ui->microphoneSlider,
                                            ui->enableAutoAdjustMicCbx}) {
        control->setDisabled(devices.isEmpty());
    }
    showLevel(ui->microphoneValueBar, false);
    // Stays 0 if the call doesn't fill it in. Rounding keeps the slider at the nearest step: 49.6
    // is shown as 50, where a plain conversion to int would give 49.
    float volume = 0;
    m_settingWorkflow->getMicVolume(volume);
    ui->microphoneSlider->setValue(qRound(volume));
    ui->enableAutoAdjustMicCbx->setChecked(m_settingWorkflow->getEnableAutoAdjustMic());
}

void SettingWgt::on_microphoneCbb_currentTextChanged(const QString& name)
{
    if (m_settingLoaded) {
        // Both tests end before the device changes, so that the stop still meets the device they
        // were started on. The name comes from the signal, the id from the item's data.
        setRunning(ui->microphoneTestBtn, false);
        setRunning(ui->microphonePlayBtn, false);
        m_settingWorkflow->setMicphoneDevice(ui->microphoneCbb->currentData().toString(), name);
    }
}

void SettingWgt::on_microphoneTestBtn_clicked(bool checked)
{
    // Playing ends before a test starts or stops, through the play button's own slot, so that its
    // button comes up too.
    setRunning(ui->microphonePlayBtn, false);
    tryOut(ui->microphoneTestBtn, checked, m_settingWorkflow->micphoneTest(checked),
           tr("The microphone can't be used right now."));
    // Asks the button and not the argument: when a start fails, checked is still true, but tryOut
    // has let the button go and the bar must stay hidden.
    showLevel(ui->microphoneValueBar, ui->microphoneTestBtn->isChecked());
}

void SettingWgt::on_microphonePlayBtn_clicked(bool checked)
{
    tryOut(ui->microphonePlayBtn, checked, m_settingWorkflow->micphonePlay(checked),
           tr("Press Test and say something first."));
}

void SettingWgt::slot_microphoneValueChanged(int value)
{
    // Values that are put into the slider while the page is being loaded come from the workflow
    // and aren't sent back to it.
    if (m_settingLoaded) {
        m_settingWorkflow->setMicVolume(float(value));
    }
}

void SettingWgt::on_enableAutoAdjustMicCbx_clicked(bool checked)
{
    m_settingWorkflow->setEnableAutoAdjustMic(checked);
}

void SettingWgt::initSpeaker()
{
    const QString selected = m_settingWorkflow->getSelectedSpeaker();
    const Devices devices = m_settingWorkflow->getSpeakerList();
    fill(ui->speakerCbb, devices, selected, tr("No speaker found"));
    ui->speakerTestBtn->setDisabled(devices.isEmpty());
    ui->speakerSlider->setDisabled(devices.isEmpty());
    showLevel(ui->speakerValueBar, false);
    float volume = 0;
    m_settingWorkflow->getSpeakerVolume(volume);
    ui->speakerSlider->setValue(qRound(volume));
}

void SettingWgt::on_speakerCbb_currentTextChanged(const QString& name)
{
    if (m_settingLoaded) {
        // As with the microphone, the test ends on the old device before the new one is set.
        setRunning(ui->speakerTestBtn, false);
        m_settingWorkflow->setSpeakerDevice(ui->speakerCbb->currentData().toString(), name);
    }
}

void SettingWgt::on_speakerTestBtn_clicked(bool checked)
{
    tryOut(ui->speakerTestBtn, checked, m_settingWorkflow->speakerTest(checked),
           tr("The speaker can't be used right now."));
    // The button's state tells whether the test really started, as tryOut may have let it go.
    showLevel(ui->speakerValueBar, ui->speakerTestBtn->isChecked());
}

void SettingWgt::slot_speakerValueChanged(int value)
{
    if (m_settingLoaded) {
        m_settingWorkflow->setSpeakerVolume(float(value));
    }
}

void SettingWgt::slot_onMicSpkVolumeChange(int micVolume, int spkVolume)
{
    // Both levels arrive together, even if one test runs. The other bar is hidden, and showLevel
    // sets it back to 0 before it appears.
    ui->microphoneValueBar->setValue(micVolume);
    ui->speakerValueBar->setValue(spkVolume);
}

void SettingWgt::initCamera()
{
    const QString selected = m_settingWorkflow->getSelectedCamera();
    const Devices devices = m_settingWorkflow->getCameraList();
    fill(ui->cameraCbb, devices, selected, tr("No camera found"));
    // A hidden preview also keeps startPreview from starting a camera that isn't there.
    ui->cameraPreviewWgt->setHidden(devices.isEmpty());
    ui->enableHDVideoCbx->setDisabled(devices.isEmpty());
    ui->enableHDVideoCbx->setChecked(m_settingWorkflow->getEnableHDVideo());
}

void SettingWgt::on_cameraCbb_currentIndexChanged(int)
{
    if (m_settingLoaded) {
        // The old camera stops first, then the new one is set and started. The preview starts even
        // if it was off before, as long as its place is visible.
        setRunning(ui->cameraPreviewBtn, false);
        m_settingWorkflow->setCameraDevice(ui->cameraCbb->currentData().toString(), ui->cameraCbb->currentText());
        startPreview();
    }
}

void SettingWgt::on_cameraPreviewBtn_clicked(bool checked)
{
    if (!checked) {
        m_settingWorkflow->cameraTest(false);
        ui->cameraTipLbl->clear();
        return;
    }
    // The engine draws into a native window. It scrolls and is cut off with the page only if its ancestors are native
    // too.
    m_settingWorkflow->setVideoPreviewParentWnd(reinterpret_cast<void*>(ui->cameraPreviewWgt->winId()), {});
    // The window has to be known before the camera starts. Any result but 0 lets the button go,
    // and setChecked doesn't emit clicked, so the failure doesn't run the branch for stopping.
    ui->cameraPreviewBtn->setChecked(m_settingWorkflow->cameraTest(true) == 0);
    ui->cameraTipLbl->setText(tr("The camera can't be used right now.")); // The picture covers it.
}

void SettingWgt::on_enableHDVideoCbx_clicked(bool checked)
{
    m_settingWorkflow->setEnableHDVideo(checked);
}

void SettingWgt::on_confMuteMicCheckBox_clicked(bool checked)
{
    m_settingWorkflow->setConfMuteMic(checked);
}

void SettingWgt::on_confMuteCameraCheckBox_clicked(bool checked)
{
    m_settingWorkflow->setConfMuteCamera(checked);
}

void SettingWgt::startPreview()
{
    // isVisible() is also false when a parent is hidden, so the camera isn't switched on behind
    // another page or in a closed dialog.
    if (ui->cameraPreviewWgt->isVisible()) {
        setRunning(ui->cameraPreviewBtn, true);
    }
}

void SettingWgt::stopTests()
{
    // The order does no harm where both microphone tests run: the slot of the first button already
    // stops the playing, and setRunning then finds the second button up and skips it.
    for (QPushButton* button :
         {ui->microphoneTestBtn, ui->microphonePlayBtn, ui->speakerTestBtn, ui->cameraPreviewBtn}) {
        setRunning(button, false);
    }
}
