#pragma once

#include "dataDef/wqperson.h"

#include <QWidget>

class PersonDetails;
class QPushButton;

/// The page of a person or a conference device.
class PagePersonInfo : public QWidget
{
    Q_OBJECT

public:
    explicit PagePersonInfo(QWidget* parent = nullptr);

    /// Null empties the page.
    void setPersonInfo(const WqUserPointer& person);

private:
    void showButtons();
    /// He is a friend or a favourite no more.
    void slot_onDeleteFriend(const QString& userid);

    PersonDetails* const m_details;
    QPushButton* const m_shareCard;
    QPushButton* const m_sendMsg;
    QPushButton* const m_video;
};
