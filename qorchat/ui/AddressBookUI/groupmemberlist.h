#pragma once

#include "dataDef/wqgroup.h"
#include "ui/SelectPersonUI/selectedpersonlistview.h"

/// The members of a group, the owner first and marked. A click opens a member's card.
class GroupMemberList : public SelectedPersonListView
{
    Q_OBJECT

public:
    explicit GroupMemberList(QWidget* parent = nullptr);

    /// The user keeps his place in the list.
    void showMembers(const WqGroup& group);

private:
    QStringList m_listed; ///< What the tiles say, to tell when they must be made anew.
    QString m_markedOwner;
};
