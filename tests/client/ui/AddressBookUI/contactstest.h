/*
 * Gives the tests of the contacts a signed-in client and short ways to use its windows as a person
 * would. open() comes first: it signs in, turns to the contacts and sets the tree that row(),
 * clickRow() and current() read. Helpers such as clickRow() and clickButton() wait for what they
 * need and return false when it doesn't come, so a test can wrap them in ASSERT_TRUE.
 */
#pragma once

#include "common/wqconnectmanager.h"
#include "directory.h"
#include "support/signedinclient.h"
#include "treerows.h"
#include "ui/AddressBookUI/addressbookpersontreeview.h"
#include "ui/CustomUI/wqmsgbox.h"

#include <QAbstractButton>
#include <QAbstractItemModelTester>
#include <QLineEdit>
#include <QMenu>
#include <QTest>

/// A whole client with its contacts in front.
class InContacts : public SignedInClient
{
protected:
    bool openAsAnna() { return open("anna@harbour.test", "t-harbour", {"g-dinner", "u-ben", "ENTERPRISE", "DEVICES"}); }
    bool openAsLuis() { return open("luis@lagoon.test", "t-lagoon", {"g-regatta", "u-ines"}); }

    /// Waits for the rows with these ids.
    bool open(const QString& account, const QString& tenant, const QStringList& ids)
    {
        if (!signIn(account, tenant)) {
            return false;
        }
        emit hub->sig_ctrlJumpPage(10, 11, 19);
        tree = shown<AddressBookPersonTreeView>();
        return tree && std::all_of(ids.begin(), ids.end(), [this](const QString& id) { return hasRow(id); });
    }

    // Looked up anew at each call, because an index doesn't outlive a change of the model.
    QModelIndex row(const QString& id) const { return tree->treeModel()->findIndex(id); }
    bool hasRow(const QString& id) const
    {
        return waitFor([&] { return row(id).isValid(); });
    }
    QString current() const { return tree->currentIndex().data(TreeModel::Role_Id).toString(); }

    static void click(QTreeView* view, const QModelIndex& index, Qt::MouseButton button = Qt::LeftButton)
    {
        // A row outside the viewport has no place to click, so it is brought into view first.
        view->scrollTo(index);
        QTest::mouseClick(view->viewport(), button, {}, view->visualRect(index).center());
    }

    bool clickRow(const QString& id, Qt::MouseButton button = Qt::LeftButton) const
    {
        // The comma turns the click, which returns nothing, into true; it happens only if the row
        // came.
        return hasRow(id) && (click(tree, row(id), button), true);
    }

    static bool clickButton(const QString& name)
    {
        // A disabled button counts as not ready, so a second click after a refusal waits until the
        // button is offered again.
        const auto isReady = [&] { return shown<QAbstractButton>(name) && shown<QAbstractButton>(name)->isEnabled(); };
        return waitFor(isReady) && (shown<QAbstractButton>(name)->click(), true);
    }

    static bool says(const QString& label, const QString& text)
    {
        return waitFor([&] { return shown<QLabel>(label) && shown<QLabel>(label)->text() == text; });
    }

    /// Waits until all that was asked of the service before is answered.
    bool catchUp() const
    {
        // The connection ends with this object, so the lambda can't write to isAnswered after the
        // return.
        QObject listener;
        bool isAnswered = false;
        QObject::connect(hub, &WqConnectManager::sig_onSearchUserInfo, &listener, [&] { isAnswered = true; });
        // This search is only a marker behind the earlier requests. Any sig_onSearchUserInfo ends
        // the wait, so a test's own search that is still open could end it early.
        emit hub->sig_userSearchByPhone("nobody");
        return waitFor([&] { return isAnswered; });
    }

    void edit(const std::function<void(DirectoryEditor)>& change)
    {
        // The editor works on the tenant t-harbour, so changes reach Anna's directory and not
        // Luis's.
        service.run([&](State& state) { change(DirectoryEditor(state, "t-harbour")); });
    }

    AddressBookPersonTreeView* tree = nullptr;
};
