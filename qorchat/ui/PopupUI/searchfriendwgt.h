#pragma once

#include "dataDef/wqperson.h"
#include "ui/CustomUI/movewidget.h"

#include <QVariant>

class OwnRequest;
class PersonButton;
class QLabel;
class QLineEdit;
class QStackedWidget;

/// Finds one user of the service by his account, e-mail address or phone number, to ask him to be a friend.
class SearchFriendWgt : public MoveWidget
{
    Q_OBJECT

public:
    explicit SearchFriendWgt(QWidget* parent = nullptr);

    // Not used by the client itself.
    /// The opener's own value, which comes back with the signal.
    void setUserData(const QVariant& data) { m_userData = data; }
    QVariant getUserData() const { return m_userData; }

signals:
    void sig_Accept(QVariant userData);
    void sig_Reject(QVariant userData);

protected:
    void closeEvent(QCloseEvent* event) override;

private:
    QWidget* makeResult();
    void slot_onOkBtn();
    void slot_onCancelBtn();
    void search();
    void showTip(const QString& text);
    void slot_onSearchUserInfo(const WqPerson& person, unsigned int tag);
    void slot_onSearchFailed();
    void slot_textEdited();
    void askForFriendship();

    QLineEdit* const m_search;
    QStackedWidget* const m_pages;
    QLabel* const m_tip;
    PersonButton* const m_person;
    OwnRequest* const m_request;
    bool m_hasFailed = false; ///< It searches again when the connection is back.
    WqPerson m_found;
    QVariant m_userData;
};
