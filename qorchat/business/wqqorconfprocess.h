#pragma once

#include "business/reply.h"
#include "business/wqqorprocess.h"

#include <chrono>
#include <optional>
#include <QObject>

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
    bool beginCreation(const QJsonObject& request);
    /// The tunnelled request that hands a text to the others in a conference.
    static QJsonObject conf_externalnotification(const QString& idSuffix, const QString& payload);

signals:
    /// Follows the facade's signals, for whoever must tell his own request from others of its kind.
    void sig_answered(QString command, QJsonObject request, QJsonObject result);

private:
    struct Answer : Reply
    {
        unsigned int tag;
    };
    using Take = std::function<void(const Answer& answer)>;
    struct Tagged
    {
        QString request;
        unsigned int tag;
    };

    /// A refusal is told with sendErrorOut(), unless it has a handler of its own.
    void on(const char* command, const Take& succeeded, const Take& refused = {});
    unsigned int takeTag(const QString& command, const QString& request);
    void sendErrorOut(const Answer& answer) const;

    void takeQueries();
    void takeChanges();
    void handleReturn_confSearch(const Answer& answer);
    void handleReturn_confupdate(const Answer& answer);
    void handleReturn_confcreate(const Answer& answer);
    void onCreationRefused(const Answer& answer);

    void takeRooms();
    void takeFreeRooms();
    void takePlaces();
    void takeTemplates();

    void takeControls();
    void takeAttendance();
    void takeExtension();
    void takeEndpoints();

    QMap<QString, QList<Tagged>> m_tags; ///< By command, the oldest first.
    std::optional<std::chrono::steady_clock::time_point> m_lastCreation;
};
