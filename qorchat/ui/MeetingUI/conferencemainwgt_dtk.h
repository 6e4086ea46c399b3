#pragma once

#include "ui/CustomUI/moveandresizewidget.h"

#include <QPointer>

class ConferenceMainWgt;
class WqTitleBar;

/// The frame around the client's own meeting window. It shows number and time in its title, goes to full screen and
/// back, and asks before it closes while the user is in the meeting.
class ConferenceMainWgt_dtk : public MoveAndResizeWidget
{
    Q_OBJECT

public:
    explicit ConferenceMainWgt_dtk(QWidget* parent = nullptr);
    ~ConferenceMainWgt_dtk() override;

    ConferenceMainWgt* getCenterWgt() const { return m_window; }

public slots:
    /// Qt::WindowNoState brings it to the front.
    void slot_reqConfWgtWindowState(Qt::WindowState eState);
    void slot_showMinimized() { showMinimized(); }
    void slot_showMaximized() { showMaximized(); }
    /// Only a maximised frame changes.
    void slot_showNormal();
    void slot_updateTime(const QString& sText);
    void slot_updateTitle(const QString& sText);
    void slot_updateMyRoleInfo(int nRole) { m_role = nRole; }

protected:
    bool event(QEvent* event) override;
    void closeEvent(QCloseEvent* event) override;

private:
    void createTitleBar();
    void setCentralWidget(QWidget* widget);
    void slot_onConfRenderDoubleClick(bool comesForward);
    void slot_updateTitleBarText();
    void bringToFront();
    void takeAnswer(int answer);

    WqTitleBar* m_titleBar = nullptr; ///< Hidden, since the desktop draws one.
    ConferenceMainWgt* m_window = nullptr;
    QPointer<QWidget> m_question;
    QString m_number;
    QString m_time = "00:00:00";
    int m_role = -1;
    bool m_isFullScreen = false;
    bool m_wasMaximized = false; ///< Before the full screen.
};
