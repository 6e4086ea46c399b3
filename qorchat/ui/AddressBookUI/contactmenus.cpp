/*
 * Builds the menu entries for filing a person under classifications and for deleting him. The
 * entries hold his id and, when chosen, emit a signal of WqConnectManager. addClassifications()
 * makes the submenu for friends and colleagues alike; the signal handed to it is both the request
 * to send and the sign whether he is being added or moved. Deleting a friend takes a detour
 * through a question.
 */
#include "ui/AddressBookUI/contactmenus.h"

#include "common/wqappcontext.h"
#include "common/wqconnectmanager.h"
#include "common/wqdatatmanager.h"
#include "logic/directorytree.h"
#include "tools/plaintext.h"
#include "ui/AddressBookUI/treeitem.h"
#include "ui/CommonUI/wqdialogmanager.h"
#include "ui/CustomUI/wqpopupmenu.h"

#include <QCoreApplication>

namespace {

struct Texts
{
    // The texts are translated in the context of this class name; with another name the lookup
    // would no longer find them.
    Q_DECLARE_TR_FUNCTIONS(AddressBookPersonTreeView)
};
using Filing = void (WqConnectManager::*)(QString userId, QString classificationId);

constexpr int MAX_ENTRY_WIDTH = 240;

/// A submenu of the classifications, in the tree's order; a move leaves out the one that has him.
void addClassifications(QMenu* menu, const QString& title, const QString& userId, Filing request)
{
    QList<WqAddressBookPtr> ordered;
    for (const WqAddressBookPtr& classification : inTheirOrder(appContext()->getCacheClassification())) {
        // With classifications A, B and C and the person in B, a move offers A and C, while adding
        // a favourite offers all three.
        if (request == &WqConnectManager::sig_addFavorite || !classification->getChildMap().contains(userId)) {
            ordered.append(classification);
        }
    }
    // Without this, a person whose only classification is the one he is in would get a submenu
    // that opens to nothing.
    if (ordered.isEmpty()) {
        return;
    }
    auto* const choices = new WqPopUpMenu(menu);
    choices->setMenuType(NoArrow);
    choices->setTitle(title);
    for (const WqAddressBookPtr& classification : std::as_const(ordered)) {
        // The default favourites have no row but their section's.
        const QString name = isDefaultClassification(classification) && appContext()->getIsEnterprise()
                                 ? Texts::tr("Favorite Contacts")
                                 : classification->getName().simplified();
        // A single & in a menu marks a shortcut, so "R&D" has to become "R&&D" to be shown as
        // typed. It is doubled after the cut: done before, the extra characters would count
        // towards the width, and the cut could split a pair.
        choices->addAction(choices->fontMetrics().elidedText(name, Qt::ElideRight, MAX_ENTRY_WIDTH).replace('&', "&&"),
                           [=, id = classification->getId()] { (WqConnectManager::Instance()->*request)(userId, id); });
    }
    menu->addMenu(choices);
}

void deleteFriend(const QString& id, QObject* asker)
{
    const WqUserPointer known = appContext()->getPersonByID(id);
    // An id that is no longer known gives a default person, so the question can still be asked
    // without a null pointer.
    const WqPerson person = known ? *known : WqPerson();
    // Both names go into one arg() call; with two calls, a "%2" inside the first name would be
    // replaced by the second.
    const QString question = Texts::tr("Selected friend %1(%2) will be deleted,and the user's related resources and "
                                       "relationships will also be released at the same time,you make sure?")
                                 .arg(person.getDisplayName(), person.getName());
    WqDialogManager::Instance()->ask(asker, Texts::tr("Make sure delete friend?"), asPlainText(question),
                                     [id](int answer) {
                                         if (answer == BoxAnswer::Yes) {
                                             emit WqConnectManager::Instance()->sig_delFriends(id);
                                         }
                                     });
}

} // namespace

void ContactMenus::addForFriend(QMenu* menu, const QString& id, QObject* asker)
{
    // With the asker as context, the entry does nothing once the asker is gone.
    menu->addAction(Texts::tr("Delete Friend"), asker, [id, asker] { deleteFriend(id, asker); });
    addClassifications(menu, Texts::tr("Move Friend To"), id, &WqConnectManager::sig_addressClassfication_move);
}

void ContactMenus::addForColleague(QMenu* menu, const QString& id)
{
    // Who is no favourite yet can only be added. If there are no classifications, the menu stays
    // empty, which the caller has to expect.
    if (!appContext()->isFavorite(id)) {
        addClassifications(menu, Texts::tr("Add Favorite"), id, &WqConnectManager::sig_addFavorite);
        return;
    }
    menu->addAction(Texts::tr("Delete Favorite"), [id] { emit WqConnectManager::Instance()->sig_delFavorite(id); });
    addClassifications(menu, Texts::tr("Move Favorite To"), id, &WqConnectManager::sig_addressClassfication_move);
}
