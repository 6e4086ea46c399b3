#pragma once

#include "dataDef/wqperson.h"
#include "ui/CustomUI/wqbackgroundwgt.h"

#include <functional>
#include <optional>

class NeedHint;
class QLineEdit;
class SearchPersonListView;
class SelectedPersonListView;
class SelectPersonTreeView;

/// The left side of every window in which people are picked: a search field over the tree or the hits. It keeps the
/// marks of both in step with the window's list of those who are chosen.
class PersonPicker : public WqBackgroundWgt
{
    Q_OBJECT

public:
    enum Extra { NoExtra, WithGroups, WithDevices };

    explicit PersonPicker(QWidget* parent = nullptr);

    /// The rest of the name follows.
    void beginSearch(const QString& text);
    /// To be called before anybody is checked.
    void setSelectedList(SelectedPersonListView* list);
    /// Asked before an entry that the user has checked goes into the list; on false its mark goes again.
    void setAdmission(std::function<bool(const WqAddressBookPtr&)> admits) { m_admits = std::move(admits); }
    /// See CheckableTreeView.
    void setCheckLimit(int limit);
    /// A check replaces the one before.
    void setIsSingleSelected(bool single);

    /// Offers the directory with the favourites, or the friends. What is still missing comes later.
    void offerContacts(Extra extra = NoExtra);
    /// Offers only these folders with their entries.
    void offer(const WqAddressBookOutMap& folders);
    /// One folder for offer() or SelectPersonWgt::setPersonData.
    static WqAddressBookOutMap folderOf(const QString& name, const QList<WqAddressBookPtr>& entries);

    /// Checks the entry and lists it once, whatever the limit. A fixed one can't be removed by the user.
    void add(const WqAddressBookPtr& entry, bool fixed = false);
    void remove(const WqAddressBookPtr& entry);
    /// Checks the ids without listing them.
    void setCheckedPerson(const QStringList& ids, bool canEdit);

    SelectPersonTreeView* treeView() const { return m_tree; }
    SearchPersonListView* searchView() const { return m_hits; }

signals:
    /// The user has checked the entry, and it is in the list.
    void sig_checkedPerson(WqAddressBookPtr entry);

protected:
    void keyPressEvent(QKeyEvent* event) override;

private:
    void check(const WqAddressBookPtr& entry);

    QLineEdit* const m_search;
    SelectPersonTreeView* const m_tree;
    SearchPersonListView* const m_hits;
    NeedHint* const m_hint;
    SelectedPersonListView* m_list = nullptr;
    std::optional<Extra> m_extra; ///< While it offers the contacts.
    std::function<bool(const WqAddressBookPtr&)> m_admits;
    bool m_isSingleSelected = false;
};
