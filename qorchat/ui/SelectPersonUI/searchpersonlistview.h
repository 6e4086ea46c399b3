#pragma once

#include "ui/SelectPersonUI/checkabletreeview.h"

#include <optional>

class DirectorySearch;

/// The hits of the picker's search: among the entries that were handed over, or else in the directory.
class SearchPersonListView : public CheckableTreeView
{
    Q_OBJECT

public:
    explicit SearchPersonListView(QWidget* parent = nullptr);

    /// From now on only these entries, or those in these folders, are found, even if there are none. An empty map
    /// changes nothing.
    void setData(const WqAddressBookOutMap& folders);
    void setIsGroupSearch(bool search) { m_isGroupSearch = search; }
    void setIsDeviceSearch(bool search) { m_isDeviceSearch = search; }
    void seachTextChanged(const QString& text);
    /// Once the search has ended. Does nothing if there are several, or none.
    void checkOnlyHit();
    /// Whether somebody in sight can be checked, or may still be found.
    bool offersSomebody() const;

signals:
    /// By checkOnlyHit(), or before.
    void sig_onlyHitChecked();

private:
    WqAddressBookOutMap hitsUnderHeadings(const WqAddressBookOutMap& persons) const;
    void showRows(const WqAddressBookOutMap& rows);

    std::optional<WqAddressBookOutMap> m_candidates;
    DirectorySearch* const m_colleagues;
    QString m_searchText;
    bool m_isSearching = false; ///< The service hasn't answered yet.
    bool m_isGroupSearch = false;
    bool m_isDeviceSearch = false;
};
