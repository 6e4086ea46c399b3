#pragma once

#include <QStringList>
#include <QWidget>

class QLabel;

/// The invitation's page that brings a room system into the meeting, and copies the meeting's link or invitation.
class RoomInvitePage : public QWidget
{
    Q_OBJECT

public:
    /// The meeting's addresses and its number for room systems. Without an address there is no dialling in.
    RoomInvitePage(const QStringList& addresses, const QString& meetingNumber, QWidget* parent = nullptr);

signals:
    void sig_called();

private:
    QWidget* makeDialOut();
    QWidget* makeDialIn();
    QWidget* makeAddressChoice(QLabel* shown);
    QWidget* makeCopyLinks();

    const QStringList m_addresses;
    const QString m_meetingNumber;
};
