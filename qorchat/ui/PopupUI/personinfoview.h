#pragma once

#include "dataDef/wqperson.h"
#include "ui/CustomUI/movewidget.h"

class PersonDetails;
class QPushButton;

/// The card of a person or a device. Whoever wants one emits the hub's sig_showPersonInfoView. Each of its actions
/// closes it.
class PersonInfoView : public MoveWidget
{
    Q_OBJECT

public:
    /// Who the opener takes the person for. What the card offers follows from who he is.
    enum PersonInfoType : int { Myself = 0, Friend = 1, Other = 2, Found = 3 };

    explicit PersonInfoView(PersonInfoType kind, QWidget* parent = nullptr);

    /// Shows what is known of him, and asks for his details.
    void setPersonInfo(const WqPerson& person);

private:
    QPushButton* closingWith(QPushButton* button, void (*action)(const WqPerson&));
    void showButtons();

    const PersonInfoType m_kind;
    PersonDetails* const m_details;
    QPushButton* m_editInfo = nullptr;
    QPushButton* m_logout = nullptr;
    QPushButton* m_addFriend = nullptr;
    QPushButton* m_shareCard = nullptr;
    QPushButton* m_sendMsg = nullptr;
    QPushButton* m_video = nullptr;
};
