#pragma once

#include "dataDef/wqconference.h"
#include "dataDef/wqconferenceroom.h"
#include "ui/SelectPersonUI/pickerdialog.h"

#include <optional>
#include <QUuid>

class ConferenceOptions;
class ConferencePlaces;
class ConferenceTimes;
class OwnRequest;
class QCheckBox;
class QLineEdit;
class QScrollArea;
class RoomChoice;
struct Complaint;

/// The form that plans a conference or a series, and edits one or a template. It shows itself when the details of its
/// room have come, and closes when the service has taken what it sent.
class CreateConferenceWgt : public PickerDialog
{
    Q_OBJECT

public:
    enum CreateMode { NormalCreate, GroupCreate, TemplateCreate, PlaceCreate };
    enum EditMode {
        NoEdit,
        GeneralEdit,
        MemberEdit, ///< Only adds participants.
        RecurrSingleEdit,
        RecurrBatchEdit,
        TemplateEdit
    };

    /// Asks which rooms are free from the next full hour on. The RequestTag tells who gets the answer.
    static void askForRooms(unsigned int tag);
    /// Opens a form on that answer, or tells the user why not. Null then, and while one is open. It is not in sight
    /// when this returns, and takes the presets below.
    static CreateConferenceWgt* schedule(CreateMode mode, const QString& groupId, const WqConferenceRoomList& free);
    /// Opens a form on the conference or template; in MemberEdit for whoever doesn't own the conference.
    static CreateConferenceWgt* edit(EditMode mode, const WqConference& conference);

    /// With a group the picker offers only its members.
    explicit CreateConferenceWgt(CreateMode mode = NormalCreate, const QString& associateGroupId = {},
                                 QWidget* parent = nullptr);
    CreateConferenceWgt(EditMode mode, const WqConference& conf, const QString& associateGroupId = {},
                        QWidget* parent = nullptr);

    /// Fills the form. A new conference takes no times from its template, and only the places of its devices.
    void setUIDataByConf(const WqConference& conf);
    void setUIConfPlaceData(const QList<WqLocalConfRoom>& rooms);
    /// The picker offers only these.
    void setContacts(const QList<WqUserPointer>& contacts);

    /// The room that the form is opened for: it stays in the list, and chosen.
    void setCurConfRoomData(const WqConferenceRoom& room);
    // Each chooses a room, after which the form shows itself.
    void setCurConfRoom(const QString& roomId);
    /// The template's room if the user may book it, else his first.
    void setFirstConfRoomToCur(const WqConferenceRoomList& free);

    // Not used by the client itself.
    void setAssociateGroupId(const QString& id) { associateGroupId = id; }
    QString getAssociateGroupId() const { return associateGroupId; }

protected:
    void showEvent(QShowEvent* event) override;
    void closeEvent(QCloseEvent* event) override;

private slots:
    void slot_changeStatusByConfroom(const WqConferenceRoom& room);
    void slot_confSubmit();
    /// Renews the invited devices, if the answer is to the form's own request.
    void slot_updateDevices1(const WqAddressBookOutMap& devices);

private:
    CreateConferenceWgt(CreateMode create, EditMode edit, const QString& groupId, QWidget* parent);

    bool isEdit() const { return editMode != NoEdit; }
    void initWidget();
    QWidget* makeMembers();
    QWidget* makeTemplateChoice();
    void initPicker();
    void initConnections();
    /// The user's details may come after the form has opened.
    void completeOwnName();
    void followRoom();
    void getAvaliableConfRooms(bool timeChanged);
    void startAtOnceIfAsked();
    int participantLimit() const;

    // createconferencewgt_submit.cpp
    Complaint complaint() const;
    void leadTo(QWidget* part);
    WqConference conferenceByUI() const;
    QList<WqPerson> participantsByUI() const;
    void send(const WqConference& record);
    void expectAnswer();
    /// Nobody has answered what was sent, and the service may have made the conference all the same, or do so yet.
    void lookForCreated(const std::optional<WqConference>& next = {});
    void takeSameTime(const QJsonObject& answer);
    WqConference templateByUI(const WqConference& record) const;
    void updateOkButton();

    const CreateMode createMode;
    const EditMode editMode;
    QString associateGroupId;
    WqConference conference; ///< As it was given.
    WqConference m_listed;   ///< As the list had it then.
    QUuid deviceRequestId;
    bool isShown = false;
    OwnRequest* const m_sending;
    OwnRequest* const m_lookUp;
    WqConference m_sent;
    bool m_isLost = false;              ///< Nobody knows whether that conference exists, or will.
    std::optional<WqConference> m_next; ///< What is sent next unless it does.

    QLineEdit* const m_templateName;
    QLineEdit* const m_name;
    ConferenceTimes* const m_times;
    RoomChoice* const m_rooms;
    ConferencePlaces* const m_places;
    ConferenceOptions* const m_options;
    QCheckBox* const m_savesTemplate;
    QLineEdit* const m_savedTemplateName;
    QScrollArea* const m_scrollArea;
};
