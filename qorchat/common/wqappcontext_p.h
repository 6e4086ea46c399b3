#pragma once

#include "common/wqappcontext.h"
#include "common/wqconfigmgr.h"
#include "dataDef/quickjoindata.h"
#include "dataDef/wqconferenceroom.h"
#include "dataDef/wqerrorinfo.h"
#include "dataDef/wqreqfriend.h"
#include "provisioning/advancedoptionsworker.h"
#include "provisioning/wqprovision.h"

#include <confsdk_names.h>
#include <mutex>
#include <QSet>

/// What the context holds. The records inside are shared and guard themselves.
struct WqAppContext::Private
{
    using Lock = std::lock_guard<std::mutex>;
    using Persons = QMap<QString, QSharedPointer<WqPerson>>;
    using Groups = QMap<QString, QSharedPointer<WqGroup>>;

    /// The requests of one name that still wait for their answers.
    struct Requests
    {
        QList<QUuid> waiting; ///< The oldest first.
        int answered = 0;     ///< How many have left.

        void takeFirst()
        {
            if (!waiting.isEmpty()) {
                waiting.removeFirst();
                ++answered;
            }
        }
    };

    /// Guards all below but the configuration. Never held across a signal or a file.
    mutable std::mutex mutex;
    const QString storagePath;
    WqConfigMgr config;

    // The session.
    QString userId;
    QString tenantId;
    QString token;
    QString server = "";
    QString companyName = "";
    QString privacyUrl = "";
    int sdkInitRet = -1;
    bool serverConnected = false;
    bool networkConnected = false;

    // Joining as a guest or by a link.
    bool guestMic = false;
    bool guestCamera = false;
    QString guestDial = "";
    QString guestPassword = "";
    QString webUrl = "";
    QString zak = "";
    QString streamUrl = "";
    QString streamKey = "";
    QString pageUrl = "";
    QString extension = "";
    bool linkParamSet = false;
    QString mentionId;

    // What the tenant offers.
    bool imEncrypt = false;
    bool enterprise = false;
    bool enableIM = false;
    bool enableAV = false;
    bool confroomMode = false;
    WqProvision provision;
    AdvancedOptionsWorker options;

    // The user interface.
    bool redDot = false;
    bool firstRun = false;
    QString updatePackage;
    QString updateDigest;
    QString volumeBeforeConf = "";
    QMap<QString, WqErrorInfo> errorInfos;

    // The directory.
    QMap<QString, QSharedPointer<WqRoom>> rooms;
    Persons persons;
    Persons favorites;
    Groups groups;
    WqAddressBookOutMap devices;
    WqAddressBookOutMap personSets; ///< The classifications of persons and favourites.
    WqAddressBookOutMap groupSets;
    QString defaultPersonSet;
    QString defaultGroupSet;
    QString selectedSet;
    QSharedPointer<WqPerson> myself;
    QList<WqReqFriend> friendRequests;

    // Conferences.
    WqConference conference;
    QList<WqConference> conferences;
    QSet<QString> pagedConferences;            ///< Those that the pages of the last search have brought.
    QMap<QString, QString> plannedConferences; ///< Series or conference to the id that is kept in sight for it.
    QList<WqConference> templates;
    QList<WqConferenceRoom> confRooms;
    QList<WqLocalConfRoom> localRooms;
    WqAddressBookOutMap localRoomEntries;
    QMap<QString, WqLocalConfRoom> placesOfDevices;
    PeriodWithTimestamp searchRange;
    QString displayName = "";
    QString toTerminate = "";
    QString detailId;
    QString joinNumber;
    QorConfSDKWrapper::StartConfSetting startSetting;
    QuickJoinData quickJoin;

    // What one dialog leaves for the next.
    bool createAfterEdit = false;
    WqConference toCreateAfterEdit;
    bool createTemplate = false;
    WqConference templateToCreate;
    WqConference adhocConference;
    WqPerson p2pPerson;
    bool joinByGuest = false;
    QString joinAfterInfo;
    bool inviteAfterInfo = false;
    bool createWgtShown = false;
    bool createNow = false;

    // Requests under way.
    QMap<QString, Requests> requests{{QORCLOUD::CONF::DeviceList, {}},
                                     {"update_getsoftwareinfo", {}},
                                     {QORCLOUD::CONF::ROOMUPDATE, {}},
                                     {QORCLOUD::CONF::ROOMINFO, {}}};

    // What the client itself doesn't use.
    QString password;
    QString loginType = "deepin";
    QString credentialToken;
    QString credentialSecret;
    QString cryptoCode;
    QString appId;
    bool loginByToken = true;
    bool canReconnect = false;
    bool userListOk = false;
    bool canEncrypt = true;
    QString testdata;
    bool testdataOk = false;
    int connectedCard = -1;
    WqQuivvelProfile* profile = nullptr;
    float dpi = 1.0F;
    int checkedLimit = 0;
    int checkedCount = 0;
    bool showCreateDlg = false;
    OperationAfterGetUserinfo operation = NO_OPERATION;
    QMap<QString, QString> errorTexts;
    QMap<QString, QString> slotOperations;
    QMap<QString, QString> appCodes; ///< By server address.

    explicit Private(const QString& storage);

    /// Null for a name that isn't known.
    Requests* requestsOf(const QString& name);
};
