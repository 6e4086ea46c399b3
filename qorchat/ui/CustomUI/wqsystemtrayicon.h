#pragma once

#include <QIcon>
#include <QSystemTrayIcon>

#include <memory>

class QTimer;
class WqPopUpMenu;

/// The client's icon in the desktop's tray, with its menu. It flickers while chat messages are unread. On a desktop
/// without a tray it simply isn't seen.
class WqSystemTrayIcon : public QSystemTrayIcon
{
    Q_OBJECT

public:
    explicit WqSystemTrayIcon(QObject* parent = nullptr);
    ~WqSystemTrayIcon() override;

public slots:
    void activeTray(QSystemTrayIcon::ActivationReason reason);
    void slot_setTrayIconFlicker(bool state);
    void slot_onFlickerTimerOut();
    void slot_onOEMInfoChange();

private:
    void initWidget();
    void initConnects();
    void fillMenu();
    void addLanguages();

    QTimer* m_flickerTimer;
    std::unique_ptr<WqPopUpMenu> m_menu;
    bool m_alternateShown = false;
    QIcon m_normalIcon;
};
