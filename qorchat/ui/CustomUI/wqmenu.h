#pragma once

#include "ui/CustomUI/wqpopupmenu.h"

class WqRedDot;

/// The menu behind the own avatar: who is signed in, and what they can open. Made anew for each click; whoever
/// makes it deletes it.
class WqMenu : public WqPopUpMenu
{
    Q_OBJECT

public:
    explicit WqMenu(QWidget* parent = nullptr);

    /// Opens the service's help page in the browser, once its address has arrived. The menu may be gone by then.
    static void getHelpUrl();

protected:
    void paintEvent(QPaintEvent* event) override;
    void showEvent(QShowEvent* event) override;

private:
    void setInfo();
    void addHead();

    QAction* m_aboutAction = nullptr;
    WqRedDot* m_redDot = nullptr;
};
