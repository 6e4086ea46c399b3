#pragma once

#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "ui/CommonUI/wqdialogmanager.h"
#include "ui/CustomUI/movewidget.h"

#include <functional>
#include <QMap>
#include <QWidget>

/// Windows by the name GROUP.NAME, for the program "show" and for the test that goes through all of them. Each opens in
/// a process of its own, with the skin and a context in which "u-anna" is signed in.
class Exhibits
{
public:
    /// Gives the window, shown or not. Null where it is another one's popup.
    using Open = std::function<QWidget*()>;

    Exhibits(const QString& group, const std::vector<std::pair<QString, Open>>& windows, void (*prepare)() = [] {})
    {
        for (const auto& window : windows) {
            all().insert(group + '.' + window.first, [prepare, open = window.second] {
                prepare();
                return open();
            });
        }
    }

    static QMap<QString, Open>& all()
    {
        static QMap<QString, Open> exhibits;
        return exhibits;
    }
};

/// Signs "u-anna" in for good: the windows are open to the end.
inline void beginSession()
{
    auto* context = new WqAppContext;
    WqDatatManager::Instance()->setContext(context);
    context->setCurrentUserID("u-anna");
}

/// As the client shows its dialogs.
inline QWidget* framed(MoveWidget* dialog)
{
    return WqDialogManager::Instance()->createDialog(dialog, "Dialog", true);
}
