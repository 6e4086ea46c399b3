// The kit's windows that the client has no entry for.

#include "client/show/show.h"

#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "ui/CalendarUI/frmlunarcalendarwidget.h"
#include "ui/CalendarUI/lunarcalendarwidget.h"
#include "ui/CommonUI/wqdownloaddialog.h"
#include "ui/CustomUI/wqdatetimewgt.h"
#include "ui/CustomUI/wqpopmenu.h"
#include "ui/PopupUI/notificationlistdelegate.h"
#include "ui/PopupUI/notificationlistview.h"
#include "ui/PopupUI/notificationlistwidget.h"
#include "ui/TrialUI/hottestwidget.h"
#include "ui/TrialUI/wqstyledemo.h"

#include <QTabWidget>

namespace {

constexpr char LOGO[] = ":/Common/QrcFile/Common/qorcloud.svg";

QWidget* month()
{
    auto* calendar = new LunarCalendarWidget;
    calendar->setSelectionMode(LunarCalendarWidget::MultipleSelection);
    calendar->switchView(false);
    // The cells below are positions in this list of child items, not days of the month.
    const auto days = calendar->findChildren<LunarCalendarItem*>();
    for (const int cell : {10, 18}) {
        // The item's own signal is emitted in place of a mouse click, with the date and the type
        // that the item holds. Multiple selection is set beforehand, so that the second cell can
        // join the first.
        emit days[cell]->clicked(days[cell]->getDate(), days[cell]->getDayType());
        // Two cells further on, so cells 12 and 20 are marked while 10 and 18 are clicked, and the
        // two looks can be compared side by side.
        calendar->slot_setDateMarked(days[cell + 2]->getDate(), true);
    }
    return calendar;
}

QWidget* download()
{
    auto* dialog = new WqDownloadDialog;
    dialog->setBanner(QIcon(LOGO).pixmap(96));
    dialog->slot_setProgress(40, 100);
    // Comes after the progress, so the dialog shows what a download looks like that has failed at
    // 40 of 100.
    dialog->slot_downloadError({}, {}, "Connection refused");
    return dialog;
}

QWidget* popMenu()
{
    const auto anna = WqUserPointer::create();
    anna->setId("u-anna");
    anna->setName("Anna Berg");
    anna->setDepartmentName("Design and Communication");
    anna->setRoles({"admin"});
    // The menu takes no arguments, so the user and the red dot must be in the shared context
    // before it is built.
    appContext()->setMyself(anna);
    appContext()->setShowRedDot(true);
    return new WqPopMenu;
}

QWidget* notifications()
{
    // Static, because the list is given the addresses of these entries and is still open when the
    // function has returned.
    static ListItemData entries[] = {{LOGO, "Design review"}, {LOGO, "海港厅的周会安排"}, {LOGO, "Regatta evening"}};
    auto* page = new NotificationListWidget;
    auto* list = page->findChild<NotificationListView*>();
    // A view doesn't own its delegate. With the list as its parent, it is deleted together with
    // the list.
    auto* delegate = new NotificationListDelegate(list);
    delegate->enableDelBtn(true);
    list->setItemDelegate(delegate);
    list->setGridSize({100, 72});
    for (ListItemData& entry : entries) {
        list->addItem(&entry);
    }
    return page;
}

// The tab is a template argument, so that atTab<WqStyleDemo, 1> is a plain function without
// parameters and can stand in the table as month does. Form must contain a QTabWidget with the
// object name "tabWidget".
template<class Form, int Tab>
QWidget* atTab()
{
    QWidget* form = new Form;
    form->findChild<QTabWidget*>("tabWidget")->setCurrentIndex(Tab);
    return form;
}

const Exhibits SPARE("spare", {
                                  {"calendar", [] { return new frmLunarCalendarWidget; }},
                                  {"month", month},
                                  {"download", download},
                                  {"datetime", [] { return new WqDateTimeWgt(WqDateTimeWgt::DateAndTime); }},
                                  {"popmenu", popMenu},
                                  {"notifications", notifications},
                                  {"styles_common", atTab<WqStyleDemo, 0>},
                                  {"styles_kit", atTab<WqStyleDemo, 1>},
                                  {"styles_all", atTab<WqStyleDemo, 2>},
                                  {"hotkeys_typed", atTab<HotTestWidget, 0>},
                                  {"hotkeys_fixed", atTab<HotTestWidget, 1>},
                                  {"hotkeys_threads", atTab<HotTestWidget, 2>},
                                  {"hotkeys_native", atTab<HotTestWidget, 3>},
                              });

} // namespace
