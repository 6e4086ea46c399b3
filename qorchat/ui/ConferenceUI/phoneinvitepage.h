#pragma once

#include <QWidget>

class QComboBox;
class QLineEdit;

/// The invitation's page that calls a telephone into the meeting.
class PhoneInvitePage : public QWidget
{
    Q_OBJECT

public:
    explicit PhoneInvitePage(QWidget* parent = nullptr);

signals:
    void sig_called();

private:
    void initCountryCode();
    void slot_phoneInvite();

    QLineEdit* const m_name;
    QComboBox* const m_areaCode;
    QLineEdit* const m_number;
};
