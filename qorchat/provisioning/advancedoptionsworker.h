#pragma once

#include <QJsonObject>
#include <QMap>
#include <QObject>
#include <QStringList>
#include <QVariant>
#include <string>

/// Which advanced options of conferences and meeting rooms the tenant offers on a media platform, and whether the user
/// may change them.
class AdvancedOptionsWorker : public QObject
{
    Q_OBJECT

public:
    enum OptType { Conference = 0, MeetingRoom = 1 };

    explicit AdvancedOptionsWorker(QObject* parent = nullptr);
    explicit AdvancedOptionsWorker(const std::string& json, QObject* parent = nullptr);
    /// A copy has no parent.
    AdvancedOptionsWorker(const AdvancedOptionsWorker& other);
    AdvancedOptionsWorker& operator=(const AdvancedOptionsWorker& other);
    bool operator==(const AdvancedOptionsWorker& other) const;

    /// Replaces the options; a text that holds none changes nothing.
    void parseOptJson(const std::string& json);
    static QJsonObject stringToJson(const QString& text);

    /// -1 when the option isn't offered, 0 when it is fixed, else the user may change it.
    int getEditable(const QString& name, OptType type) const;
    int getConfEditable(const QString& name) const { return getEditable(name, Conference); }
    int getConfRoomEditable(const QString& name) const { return getEditable(name, MeetingRoom); }
    QStringList getOptions(OptType type) const;
    QStringList getConfRoomOpts() const { return getOptions(MeetingRoom); }

    QMap<QString, QVariant> getOptsMap() const { return m_options; }
    void setOptsMap(const QMap<QString, QVariant>& options) { m_options = options; }
    /// The media platform whose options apply.
    QString getPlatform() const { return m_platform; }
    void setPlatform(const QString& platform) { m_platform = platform; }
    /// Whether the meeting's standard user interface is in use, not the limited one.
    bool getIsMtgSdkBig() const { return m_isMtgSdkBig; }
    void setIsMtgSdkBig(bool standard) { m_isMtgSdkBig = standard; }

    // Not used by the client itself.
    QStringList getConfROpts() const { return getOptions(Conference); }

private:
    QMap<QString, QVariant> optionsOf(OptType type) const;

    QMap<QString, QVariant> m_options;
    QString m_platform;
    bool m_isMtgSdkBig = false;
};
