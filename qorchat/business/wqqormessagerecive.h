#pragma once

#include "business/wqqorprocess.h"
#include "dataDef/chatmsgdata.h"

#include <atomic>
#include <QObject>

class JsonReader;
class QTimer;

/// Takes what the service reports by itself: chat messages, requests and changes of people, groups and conferences.
class WqQorMessageRecive : public QObject, public WqQorProcess
{
    Q_OBJECT

public:
    explicit WqQorMessageRecive(QObject* parent = nullptr);

    QString sign() override { return "WqQorMessageRecive"; }

    /// The type's second part, after a "/", is the family of the event; the data is the list of its elements.
    void dispath_Quivvel(const QString& type, const QString& data);
    /// Until the messages of the time offline are there, live ones are held back. May be called from any thread.
    void setIsOfflineMsgFinish(bool finished);

    // Not used by the client itself.
    /// Events in the chat server's stream form go to the handlers that addDeal() was given for them.
    void dispath_streamNotifyUser(const JsonReader& event) const;
    void dispath_streamRoomMessages(const JsonReader& event) const;
    /// Takes the record of a room that has changed.
    void fromServer_roomChanged(const JsonReader& room);

private:
    /// Takes one element of an event.
    using Take = void (WqQorMessageRecive::*)(const JsonReader& event);

    struct Held
    {
        ChatMsgData msg;
        bool isWithdrawal;
    };

    void iniQuivvelHandle();
    void slot_onDownLoadFinished(bool ok, const QString& path);

    // The families whose elements name an "event" of their own, and the whiteboard's.
    void onChatManagerChange(const JsonReader& event);
    void onConf(const JsonReader& event);
    void onDevice(const JsonReader& event);
    void onAuthmgrEvent(const JsonReader& event);
    void onTranProxyEvent(const JsonReader& event);
    void onQuivvel_whiteboard_event(const JsonReader& event);
    /// At once, or after a pause if something was told just before.
    void announceDirectory();
    /// Tells what is still untold, and asks for the people who have changed, as far as they are known here.
    void lookAfterDirectory();

    // Chat messages. Live ones wait at a gate until the offline batch has passed.
    void onReceiveMessage(const JsonReader& event);
    void onReceiveWithdrawMessage(const JsonReader& event);
    void onGetOfflineMessages(const JsonReader& event);
    void onLoadMissedMessages(const JsonReader& event);
    /// Lets what is held pass, if the gate is open.
    void processMsg();
    void openGate();

    // Rooms, and the answers to the user's own chat requests.
    void onGetRoomList(const JsonReader& event);
    /// Loads the user's groups anew when they lack this one.
    void askForMissingGroup(const QString& groupId);
    void onGetRoomInfo(const JsonReader& event);
    void onSetRoomProfile(const JsonReader& event);
    void onSendMessage(const JsonReader& event);
    void onWithdrawMessage(const JsonReader& event);
    void onConfirmMessage(const JsonReader& event);
    void onCreateDirectRoom(const JsonReader& event);
    void onReceiveCreateDirectRoom(const JsonReader& event);
    /// If the event refuses the command, the facade tells so.
    bool isRefused(const JsonReader& event, const char* command);

    // Friends.
    void onRequest(const JsonReader& event);
    void onAgree(const JsonReader& event);
    void onDel(const JsonReader& event);

    // Who is in a group.
    void onAddressbook_delgroup(const JsonReader& event);
    void onAddressbook_addgroup(const JsonReader& event);
    void onAddressbook_addgroup_me(const JsonReader& event);
    void onAddressbook_delgroup_me(const JsonReader& event);
    void onAddressbook_change_me(const JsonReader& event);
    void takeGroupPicture(const JsonReader& event);

    // A group's settings.
    void onGroupAnnouncementChanged(const JsonReader& event);
    void onGroupInvitationModeChanged(const JsonReader& event);
    void onGroupNameChanged(const JsonReader& event);
    void onGroupOwnerChanged(const JsonReader& event);
    void onGroupEncryptedChanged(const JsonReader& event);

    QMap<QString, Take> m_families;
    std::atomic<bool> m_isOfflineMsgFinish{false};
    QList<Held> m_heldMsgList;
    QTimer* const m_holdLimit;
    QSet<QString> m_missedGroups;
    QSet<QString> m_changedUsers;
    bool m_hasDirectoryChanged = false;
    QTimer* const m_directoryPause;
};
