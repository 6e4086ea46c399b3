#pragma once

#include <QIcon>
#include <QSystemTrayIcon>

class QTimer;
class WqPopUpMenu;

/// The client's icon in the desktop's tray, with its menu. It flickers while chat messages are unread. On a desktop
/// without a tray it simply isn't seen.
class WqSystemTrayIcon : public QSystemTrayIcon
{
    Q_OBJECT

public:
    explicit WqSystemTrayIcon(QObject* parent = nullptr);

    /// Opens the menu at the mouse, and returns when it has closed.
    void showMenu();

public slots:
    void activeTray(QSystemTrayIcon::ActivationReason reason);
    void slot_setTrayIconFlicker(bool state);
    void slot_onFlickerTimerOut();
    void slot_onOEMInfoChange();

private:
    void initWidget();
    void initConnects();
    void addLanguages(WqPopUpMenu* menu);

    QTimer* m_flickerTimer;
    bool m_alternateShown = false;
    QIcon m_normalIcon;
};
