#pragma once

#include "business/wqqorprocess.h"

#include <functional>
#include <QMap>
#include <QObject>
#include <QPointer>

class WBMainWindow;

/// The entry to the whiteboards: it creates them on the service and opens their windows, when the hub asks for it.
/// For the GUI thread.
class WqWhiteBoardQor : public QObject, public WqQorProcess
{
    Q_OBJECT

public:
    using QObject::QObject;
    /// Ends the windows that are open.
    ~WqWhiteBoardQor() override;

    QString sign() override { return "whiteBoard"; }
    /// To be called once, when the facade is set.
    void initBase();
    /// Closes the windows, and goes on once their last changes are sent. A silent service holds that up only briefly.
    void closeAll(const std::function<void()>& goOn);

public slots:
    /// The hub's sig_prepareSendWhiteboardCard follows, or a tip.
    void slot_createOneWhiteboard(const QString& title, const QString& rid);
    /// A whiteboard has one window, which bears the name of its conversation.
    void slot_openOneWhiteboard(const QString& title, const QString& rid, const QString& wbid, const QString& msgId);

signals:
    void sig_sendCommand(const QString& cmd);

private slots:
    void slot_onOperationReturn(const QString& oprationID, const QString& msg);

private:
    bool hasWaitingChanges() const;
    void sendFirstCreation();
    WBMainWindow* createWindow(const QString& rid, const QString& wbid, const QString& msgId);

    /// Their answers have one name and don't tell the room, so only the first is under way.
    QList<QJsonObject> m_creations;
    QMap<QString, QPointer<WBMainWindow>> m_windows; ///< By whiteboard id.
};
