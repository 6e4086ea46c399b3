/*
 * Builds icon buttons and gives short access to the current conference. A layout is changed on a
 * local object that is then written back, all inside one call of changeConference.
 */
#include "ui/MeetingUI/meetingparts.h"

#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"

namespace MeetingParts {

QIcon meetingIcon(const QString& name, const QString& folder)
{
    // Without a theme icon, "icon_conf_stop" in the folder "Icon" is read from
    // ":/Icon/QrcFile/Icon/icon_conf_stop.svg".
    return QIcon::fromTheme(name, QIcon(QString(":/%1/QrcFile/%1/%2.svg").arg(folder, name)));
}

QPushButton* iconButton(const char* name, const QString& icon, const QString& meaning)
{
    auto* button = named<QPushButton>(name);
    button->setProperty("role", "meetingIcon");
    button->setFixedSize(36, 36);
    button->setIconSize({18, 18});
    button->setIcon(meetingIcon(icon));
    explain(button, meaning);
    // Tab reaches the button, but a click doesn't take the focus from elsewhere.
    button->setFocusPolicy(Qt::TabFocus);
    return button;
}

void explain(QPushButton* button, const QString& meaning)
{
    button->setToolTip(meaning);
    button->setAccessibleName(meaning);
}

WqConference currentConference()
{
    return appContext()->getCurConf();
}

WqConfLayout currentLayout()
{
    return currentConference().getConfLayout();
}

void changeConference(const std::function<void(WqConference&)>& change)
{
    appContext()->changeCurConf(change);
}

void changeLayout(const std::function<void(WqConfLayout&)>& change)
{
    changeConference([&change](WqConference& conference) {
        // The callback works on this local layout, so its changes count only once setConfLayout
        // has stored them.
        WqConfLayout layout = conference.getConfLayout();
        change(layout);
        conference.setConfLayout(layout);
    });
}

bool isSetByServer(const WqConfLayout& layout)
{
    return !layout.conferenceId.isEmpty() && !layout.windowMap.isEmpty();
}

} // namespace MeetingParts
