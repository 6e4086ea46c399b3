#pragma once

#include "dataDef/wqperson.h"
#include "dataDef/wqreqfriend.h"
#include "ui/CustomUI/movewidget.h"

#include <QVariant>

class OwnRequest;
class QComboBox;
class QPlainTextEdit;
class QPushButton;

/// Asks for a few words and a classification, and sends the friend request. It closes once the service has taken it.
class AddFriendReqWgt : public MoveWidget
{
    Q_OBJECT

public:
    /// The context's classification, else the default one, is chosen at first.
    explicit AddFriendReqWgt(const WqReqFriend& request, QWidget* parent = nullptr);

    static WqReqFriend requestTo(const WqPerson& person);
    /// Not the user himself, and not a friend: a toast tells which.
    static bool mayAsk(const QString& userId);

signals:
    // Each with the WqReqFriend.
    void sig_Accept(QVariant request);
    void sig_Reject(QVariant request);

protected:
    void closeEvent(QCloseEvent* event) override;

private:
    void listClassifications();
    void slot_onOkBtn();
    void slot_onCancelBtn();
    void slot_onAddFriends(const QJsonObject& answer);

    WqReqFriend m_request;
    OwnRequest* const m_sending;
    QComboBox* const m_classifications;
    QPlainTextEdit* const m_text;
    QPushButton* const m_send;
};
