#pragma once

#include "support/widgets.h"
#include "ui/AddressBookUI/treemodel.h"

#include <QPushButton>
#include <QTreeView>

// Using a window with a person picker.

/// The picker's tree, or its hits while a search text stands in the field.
inline QTreeView* pickerRows(const QWidget* window)
{
    auto* hits = window->findChild<QTreeView*>("searchListView");
    return hits->isVisible() ? hits : window->findChild<QTreeView*>("selectTreeView");
}

inline TreeItem* pickerRow(const QWidget* window, const QString& id)
{
    const auto* model = static_cast<TreeModel*>(pickerRows(window)->model());
    const QModelIndex row = model->findIndex(id);
    return row.isValid() ? model->getItem(row) : nullptr;
}

/// Waits for the row, and clicks its name or its check mark.
inline void clickRow(const QWidget* window, const QString& id, bool onMark = false)
{
    ASSERT_TRUE(waitFor([&] { return pickerRow(window, id); })) << id.toStdString();
    QTreeView* view = pickerRows(window);
    const QModelIndex row = static_cast<TreeModel*>(view->model())->indexOf(pickerRow(window, id));
    view->scrollTo(row);
    const QRect place = view->visualRect(row);
    const QPoint at = onMark ? QPoint(place.right() - 30, place.center().y()) : place.center();
    mouse(view->viewport(), QEvent::MouseButtonPress, at);
    mouse(view->viewport(), QEvent::MouseButtonRelease, at);
}

/// Whether this tip is in sight or waits its turn. It goes, and so do those before it.
inline bool takeToast(const QString& text)
{
    while (!toast().isEmpty() && toast() != text) {
        endToast();
    }
    const bool isThere = toast() == text;
    endToast();
    return isThere;
}

inline QPushButton* okButton(const QWidget* window)
{
    for (QPushButton* button : window->findChildren<QPushButton*>()) {
        if (button->text() == "OK" && button->window() == window) {
            return button;
        }
    }
    return nullptr;
}
