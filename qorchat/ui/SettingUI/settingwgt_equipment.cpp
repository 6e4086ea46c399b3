// The equipment page.
#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "ui/CustomUI/wqmsgtip.h"
#include "ui/SettingUI/settingwgt.h"
#include "ui/SettingUI/settingworkflow.h"
#include "ui_settingwgt.h"

namespace {

using Devices = QList<QORCLOUD::DeviceInfo>;

/// A calm text stands in for devices where there are none.
void fill(QComboBox* box, const Devices& devices, const QString& selected, const QString& none)
{
    for (const auto& device : devices) {
        box->addItem(QString::fromStdString(device.name), QString::fromStdString(device.id));
        if (device.selected) {
            box->setCurrentIndex(box->count() - 1);
        }
    }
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
    if (start && result != 0) {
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
    bar->setValue(0);
    bar->setVisible(show);
}

void stop(QPushButton* button)
{
    button->setChecked(false);
}

} // namespace

void SettingWgt::initMicrophone()
{
    ui->micWgt->setVisible(m_hasDevices);
    const QString selected = m_settingWorkflow->getSelectedMicphone();
    const Devices devices = m_settingWorkflow->getMicphoneList();
    fill(ui->microphoneCbb, devices, selected, tr("No microphone found"));
    for (QWidget* control : QList<QWidget*>{ui->microphoneTestBtn, ui->microphonePlayBtn, ui->microphoneSlider}) {
        control->setDisabled(devices.isEmpty());
    }
    showLevel(ui->microphoneValueBar, false);
    float volume = 0;
    m_settingWorkflow->getMicVolume(volume);
    ui->microphoneSlider->setValue(qRound(volume));

    connect(ui->microphoneCbb, QOverload<int>::of(&QComboBox::activated), this, [this] {
        stop(ui->microphoneTestBtn);
        stop(ui->microphonePlayBtn);
        m_settingWorkflow->setMicphoneDevice(ui->microphoneCbb->currentData().toString(),
                                             ui->microphoneCbb->currentText());
    });
    connect(ui->microphoneTestBtn, &QPushButton::toggled, this, [this](bool start) {
        stop(ui->microphonePlayBtn);
        showLevel(ui->microphoneValueBar, start);
        tryOut(ui->microphoneTestBtn, start, m_settingWorkflow->micphoneTest(start),
               tr("The microphone can't be used right now."));
    });
    connect(ui->microphonePlayBtn, &QPushButton::toggled, this, [this](bool start) {
        tryOut(ui->microphonePlayBtn, start, m_settingWorkflow->micphonePlay(start),
               tr("Press Test and say something first."));
    });
    connect(ui->microphoneSlider, &QSlider::valueChanged, m_settingWorkflow, &SettingWorkflow::setMicVolume);
    connect(m_settingWorkflow, &SettingWorkflow::sig_onMicSpkVolumeChange, this, [this](int microphone, int speaker) {
        ui->microphoneValueBar->setValue(microphone);
        ui->speakerValueBar->setValue(speaker);
    });
}

void SettingWgt::initSpeaker()
{
    ui->speakerWgt->setVisible(m_hasDevices);
    const QString selected = m_settingWorkflow->getSelectedSpeaker();
    const Devices devices = m_settingWorkflow->getSpeakerList();
    fill(ui->speakerCbb, devices, selected, tr("No speaker found"));
    ui->speakerTestBtn->setDisabled(devices.isEmpty());
    ui->speakerSlider->setDisabled(devices.isEmpty());
    showLevel(ui->speakerValueBar, false);
    float volume = 0;
    m_settingWorkflow->getSpeakerVolume(volume);
    ui->speakerSlider->setValue(qRound(volume));

    connect(ui->speakerCbb, QOverload<int>::of(&QComboBox::activated), this, [this] {
        stop(ui->speakerTestBtn);
        m_settingWorkflow->setSpeakerDevice(ui->speakerCbb->currentData().toString(), ui->speakerCbb->currentText());
    });
    connect(ui->speakerTestBtn, &QPushButton::toggled, this, [this](bool start) {
        showLevel(ui->speakerValueBar, start);
        tryOut(ui->speakerTestBtn, start, m_settingWorkflow->speakerTest(start),
               tr("The speaker can't be used right now."));
    });
    connect(ui->speakerSlider, &QSlider::valueChanged, m_settingWorkflow, &SettingWorkflow::setSpeakerVolume);
}

void SettingWgt::initCamera()
{
    ui->cameraWgt->setVisible(m_hasDevices);
    const QString selected = m_settingWorkflow->getSelectedCamera();
    const Devices devices = m_settingWorkflow->getCameraList();
    fill(ui->cameraCbb, devices, selected, tr("No camera found"));
    ui->cameraPreviewWgt->setHidden(devices.isEmpty());
    connect(ui->cameraCbb, QOverload<int>::of(&QComboBox::activated), this, [this] {
        stopPreview();
        m_settingWorkflow->setCameraDevice(ui->cameraCbb->currentData().toString(), ui->cameraCbb->currentText());
        startPreview();
    });
}

void SettingWgt::startPreview()
{
    if (m_previewRuns || !ui->cameraPreviewWgt->isVisible()) {
        return;
    }
    // The engine draws into a window of its own.
    ui->cameraPreviewWgt->setAttribute(Qt::WA_DontCreateNativeAncestors);
    ui->cameraPreviewWgt->setAttribute(Qt::WA_NativeWindow);
    m_settingWorkflow->setVideoPreviewParentWnd(reinterpret_cast<void*>(ui->cameraPreviewWgt->winId()), {});
    m_previewRuns = m_settingWorkflow->cameraTest(true) == 0;
    ui->cameraTipLbl->setText(m_previewRuns ? QString() : tr("The camera can't be used right now."));
}

void SettingWgt::stopPreview()
{
    if (m_previewRuns) {
        m_settingWorkflow->cameraTest(false);
        m_previewRuns = false;
    }
}

void SettingWgt::stopTests()
{
    stop(ui->microphoneTestBtn);
    stop(ui->microphonePlayBtn);
    stop(ui->speakerTestBtn);
    stopPreview();
}

void SettingWgt::initOptions()
{
    using Get = bool (SettingWorkflow::*)();
    using Set = void (SettingWorkflow::*)(bool);
    const struct
    {
        QCheckBox* box;
        Get get;
        Set set;
    } OPTIONS[] = {
        {ui->enableAutoAdjustMicCbx, &SettingWorkflow::getEnableAutoAdjustMic,
         &SettingWorkflow::setEnableAutoAdjustMic},
        {ui->enableHDVideoCbx, &SettingWorkflow::getEnableHDVideo, &SettingWorkflow::setEnableHDVideo},
        {ui->enableHardwareEncodeCbx, &SettingWorkflow::getEnableHardwareEncode,
         &SettingWorkflow::setEnableHardwareEncode},
        {ui->confMuteMicCheckBox, &SettingWorkflow::getConfMuteMic, &SettingWorkflow::setConfMuteMic},
        {ui->confMuteCameraCheckBox, &SettingWorkflow::getConfMuteCamera, &SettingWorkflow::setConfMuteCamera},
    };
    for (const auto& option : OPTIONS) {
        option.box->setChecked((m_settingWorkflow->*option.get)());
        connect(option.box, &QCheckBox::clicked, m_settingWorkflow, option.set);
    }
    // Without the engine there is nothing to set.
    ui->equipmentPage->setEnabled(WqDatatManager::Instance()->getContext()->getSdkInitRet() == 0);
}
