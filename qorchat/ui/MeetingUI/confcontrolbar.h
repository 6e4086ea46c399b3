#pragma once

#include <QWidget>

class QComboBox;
class QPushButton;
class QSlider;

/// The buttons under the meeting's picture. They show what they are told, never what was clicked.
class ConfControlBar : public QWidget
{
    Q_OBJECT

public:
    explicit ConfControlBar(QWidget* parent = nullptr);

    /// All but those for recording and leaving.
    void setAllButtonEnabled(bool enabled);
    void showMicrophone(bool exists, bool isMuted);
    void showCamera(bool exists, bool isOff);
    void showSharing(bool isSharing);
    /// A LayoutMode.
    void showLayout(int mode);
    void showRecording(bool isRecording);
    /// A MeetingRole.
    void showRole(int role);

    QPushButton* const microphone;
    QPushButton* const camera;
    QPushButton* const share;
    QPushButton* const participants;
    QPushButton* const invite;
    QPushButton* const view;
    QPushButton* const viewMenu;
    QPushButton* const record;
    QPushButton* const settings;
    QPushButton* const terminate;
    QPushButton* const hangup;

    // These are hidden: the sound is the settings' business, and the number of tiles is for trying out layouts.
    QPushButton* const speaker;
    QSlider* const volume;
    QComboBox* const userCount;

protected:
    void paintEvent(QPaintEvent*) override;
};
