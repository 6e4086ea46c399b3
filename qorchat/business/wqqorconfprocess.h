#pragma once

#include "business/reply.h"
#include "business/wqqorprocess.h"

#include <chrono>
#include <optional>
#include <QObject>

class WqConferenceRoom;

/// Turns the answers about conferences, their templates, meeting rooms and the running meeting into the context's lists
/// and the facade's signals. Every refusal also leaves as WqQorUIInterface::sig_onConfRequestEnded(). For the business
/// thread.
class WqQorConfProcess : public QObject, public WqQorProcess
{
    Q_OBJECT

public:
    explicit WqQorConfProcess(QObject* parent = nullptr);

    QString sign() override { return "wqqorconf"; }

    /// Keeps a request's tag until the answer to that very request comes.
    void expect(const QString& command, const QString& request, unsigned int tag);
    /// Opens the two seconds in which no other conference is created; false, and told, within them.
    bool beginCreation(const QJsonObject& request, unsigned int tag);

    // Not used by the client itself.
    /// The tunnelled request that hands a text to the others in a conference.
    static QJsonObject conf_externalnotification(const QString& idSuffix, const QString& payload);
    /// The tunnelled form of a room's change.
    static QJsonObject room_update(const WqConferenceRoom& room);

signals:
    /// Follows the facade's signals, for whoever must tell his own request from others of its kind.
    void sig_answered(QString command, QJsonObject request, QJsonObject result);

private:
    struct Answer : Reply
    {
        unsigned int tag;
    };
    using Take = std::function<void(const Answer& answer)>;
    using Handle = void (WqQorConfProcess::*)(const Answer& answer);
    struct Tagged
    {
        QString request;
        unsigned int tag;
    };

    /// A refusal is told with sendErrorOut(), unless it has a handler of its own.
    void on(const char* command, const Take& succeeded, const Take& refused = {});
    void on(const char* command, Handle succeeded, const Take& refused = {});
    /// The handler takes the answer, good or bad.
    void onEither(const char* command, Handle handle);
    unsigned int takeTag(const QString& command, const QString& request);
    void sendErrorOut(const Answer& answer) const;

    void takeQueries();
    void takeChanges();
    void handleReturn_confSearch(const Answer& answer);
    void handleReturn_conf_calendarpreview(const Answer& answer);
    void handleReturn_confInfo(const Answer& answer);
    void handleReturn_confshortInfo(const Answer& answer);
    void handleReturn_conf_share(const Answer& answer);
    void handleReturn_confupdate(const Answer& answer);
    void handleReturn_confcreate(const Answer& answer);
    void onCreationRefused(const Answer& answer);
    void handleReturn_confdel(const Answer& answer);

    void takeRooms();
    void handleReturn_roomSearch(const Answer& answer);
    void handleReturn_roomAvaliable(const Answer& answer);
    void handleReturn_roomMyown(const Answer& answer);
    void handleReturn_roomInfo(const Answer& answer);
    void handleReturn_roomupdate(const Answer& answer);
    void handleReturn_confroom_share(const Answer& answer);
    void handle_localConfRoomDetail(const Answer& answer);
    void handle_localConfRoomeSearch(const Answer& answer);

    void takeTemplates();
    void handle_confTemplateDetail(const Answer& answer);
    void handle_confTemplateSearch(const Answer& answer);
    void handle_confTemplateCreate(const Answer& answer);
    void handle_confTemplateUpdate(const Answer& answer);
    void handle_confTemplateDelete(const Answer& answer);
    /// The lists follow the pushes; whoever changed a template hears here that it is done.
    void endTemplateChange(const char* command, const Answer& answer) const;

    void takeControls();
    void takeAttendance();
    void takeExtension();
    void takeEndpoints();
    void handle_confControlJoin(const Answer& answer);
    void handle_coinfControlTerminate(const Answer& answer);
    void handle_confControlTurnAsController(const Answer& answer);
    void handle_confControlAddParticipant(const Answer& answer);
    /// "ok" or "failed". A refusal is told to the user.
    QString outcomeOf(const Answer& answer) const;

    QMap<QString, QList<Tagged>> m_tags; ///< By command, the oldest first.
    std::optional<std::chrono::steady_clock::time_point> m_lastConfCreateTime;
};
