#pragma once

#include "tools/sharedvalue.h"

#include <QObject>
#include <QPoint>
#include <QSize>
#include <QTimeZone>
#include <QVector>

/// What the client knows of the computer and of itself. The positions are for the GUI thread, all else for any.
class WqSystemInfo : public QObject
{
    Q_OBJECT

public:
    static WqSystemInfo* Instance();

    // The system as the service knows it.
    QString currentSystemType() const { return "MAC"; }
    QString curPlatformVer() const { return getMacOSVersion(); }
    QString getMacOSVersion() const;

    QString getAppVersion() const;
    QString getSuffix() const { return ".dmg"; }
    /// The path of a downloaded installer. Its folder is there afterwards.
    QString getUpdateDirPath() const;

    QString getDeviceModel() const { return m_deviceModel; }
    void setDeviceModel(const QString& model) { m_deviceModel = model; }
    /// Stays the same for this computer.
    QString selectHostMacAddr() const;

    // Where a window of this size goes on the screen under the mouse.
    QPoint getMiddlePos(const QSize& window) const;
    QPoint getTopMiddlePos(const QSize& window) const;
    QPoint getRightMiddlePos(const QSize& window) const;
    QPoint getRightBottomPos(const QSize& window) const;
    QPoint getGlobalTipPos(const QSize& window) const;

    /// The time zones on offer, by their present offset. The computer's own is always there, and so is UTC.
    QList<QTimeZone> getSupportedTimeZonesList() const;
    /// The same as pairs of identifier and label, such as "(UTC+08:00) Asia/Shanghai".
    void getSupportedTimeZonesListMAC(QVector<QPair<QString, QString>>& zones) const;
    /// With the offset that the zone has at that moment.
    static QString labelOf(const QTimeZone& zone, const QDateTime& moment);
    static bool compareBarData(const QTimeZone& a, const QTimeZone& b);

    // Not used by the client itself.
    QString getWindowsVersion() const { return "DefaultSystem"; }
    QString getUOSVersion() const;
    /// How many network interfaces are connected.
    int connectedCardCounts() const;
    QMap<QString, QTimeZone> getSupportedTimeZonesMap() const;
    static bool compareUTC(int a, int b) { return a < b; }

private:
    explicit WqSystemInfo(QObject* parent = nullptr);
    void initDeviceInfo();

    SharedValue<QString> m_deviceModel;
};

/// Leaves the digits and the letters, in upper case.
void validateStr(QString& text);
