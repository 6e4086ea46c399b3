#pragma once

#include <QJsonObject>
#include <QObject>

/// Hears what a WqCentrifugoClient receives.
class CallBack
{
public:
    virtual void readyRead(const QString& message) = 0;
    virtual void onConnected() = 0;

protected:
    ~CallBack() = default;
};

/// Builds the commands of a real-time messaging server. It has no transport: what it sends goes to the log.
class WqCentrifugoClient : public QObject
{
    Q_OBJECT

public:
    static constexpr char PUBLIC_CHANNEL[] = "public";

    CallBack* pCallBack() const { return m_callBack; }
    void setPCallBack(CallBack* callBack) { m_callBack = callBack; }

    void sub(const QString& channel);
    void pub(const QString& channel, const QJsonValue& data);
    void write(const QString& text) { pub(PUBLIC_CHANNEL, text); }
    void sentTextMsg(const QString& text);

    static QString commonGen(int id, int method, const QJsonObject& params);

    // Not used by the client itself.
    void sendConnect();
    /// The HMAC-SHA256 of a token's header and payload, in Base64.
    static QString signatra(const QString& header, const QString& payload, const QString& secret);

public slots:
    // Not used by the client itself.
    void slot_onconnect();
    void slot_onMessage(const QString& msg);

private:
    CallBack* m_callBack = nullptr;
};
