#include "common/wqsysteminfo.h"

#include "common/settingsfile.h"
#include "common/userslocale.h"
#include "common/wqconfigmgr.h"

#include <algorithm>
#include <QCursor>
#include <QDebug>
#include <QDir>
#include <QGuiApplication>
#include <QMutex>
#include <QNetworkInterface>
#include <QRegularExpression>
#include <QScreen>
#include <QSysInfo>
#include <QUuid>
#include <QVersionNumber>

namespace {

// The service tells products apart by these.
const char VERSION[] = "3.2.0.2442";
const char DEVICE_TYPE[] = "QCD";
const char DEVICE_MODEL[] = "MAC";

constexpr int TITLE_HEIGHT = 32; ///< Desktops differ. It needs room where a window is nearly as high as the screen.

/// Where windows may stand: the available area of the screen under the mouse. On the first screen it counts from the
/// screen's own corner.
QRect area()
{
    const QScreen* first = QGuiApplication::primaryScreen();
    const QScreen* screen = QGuiApplication::screenAt(QCursor::pos());
    if (!screen || screen == first) {
        return first ? QRect(first->geometry().topLeft(), first->availableGeometry().size()) : QRect();
    }
    return screen->availableGeometry();
}

bool isIPv4OfNetwork(const QNetworkAddressEntry& entry)
{
    const QHostAddress address = entry.ip();
    return address.protocol() == QAbstractSocket::IPv4Protocol && address != QHostAddress::LocalHost &&
           !address.toString().startsWith("169");
}

bool isConnected(const QNetworkInterface& card)
{
    static const QStringList LEFT_OUT{"bond0", "lo", "docker0"};
    const QList<QNetworkAddressEntry> addresses = card.addressEntries();
    return !LEFT_OUT.contains(card.name()) && !card.name().startsWith("vmnet") &&
           card.flags().testFlag(QNetworkInterface::IsRunning) &&
           std::any_of(addresses.begin(), addresses.end(), isIPv4OfNetwork);
}

/// Names take long to find, so they are kept.
QString nameOf(const QTimeZone& zone)
{
    static auto& mutex = *new QMutex;
    static auto& names = *new QHash<QByteArray, QString>;
    static const auto& locale = *new QLocale(usersLocale());
    const QMutexLocker lock(&mutex);
    QString& name = names[zone.id()];
    if (name.isEmpty()) {
        name = zone.displayName(QTimeZone::GenericTime, QTimeZone::DefaultName, locale);
    }
    return name;
}

int offsetOf(const QTimeZone& zone)
{
    return zone.offsetFromUtc(QDateTime::currentDateTimeUtc());
}

QString zoneLabel(const QTimeZone& zone, const QDateTime& moment, bool isEnglish)
{
    const int offset = zone.offsetFromUtc(moment);
    const QString time = QTime(0, 0).addSecs(qAbs(offset)).toString("hh:mm");
    return (offset > 0 ? "(UTC+" : "(UTC-") + time + ") " + (isEnglish ? QString::fromLatin1(zone.id()) : nameOf(zone));
}

} // namespace

WqSystemInfo::WqSystemInfo(QObject* parent)
    : QObject(parent)
{
    initDeviceInfo();
    qDebug() << "qorcloud_ep"
             << "APP_VERSION" << VERSION << QSysInfo::prettyProductName() << QSysInfo::kernelVersion();
}

WqSystemInfo* WqSystemInfo::Instance()
{
    static auto& info = *new WqSystemInfo; // Threads may use it to the very end.
    return &info;
}

void WqSystemInfo::initDeviceInfo()
{
    m_deviceModel = DEVICE_MODEL;
    SettingsFile global(SettingsFile::pathOf("global.ini"));
    global.write(DEVICE_TYPE_KEY, DEVICE_TYPE);
    global.write(DEVICE_MODEL_KEY, DEVICE_MODEL);
}

QString WqSystemInfo::getMacOSVersion() const
{
    const QVersionNumber version = QVersionNumber::fromString(QSysInfo::productVersion());
    return QString("macOS %1.%2.%3")
        .arg(version.majorVersion())
        .arg(version.minorVersion())
        .arg(version.microVersion());
}

QString WqSystemInfo::getUOSVersion() const
{
    return QSysInfo::productType() + ' ' + QSysInfo::productVersion();
}

QString WqSystemInfo::getAppVersion() const
{
    return VERSION;
}

QString WqSystemInfo::getUpdateDirPath() const
{
    const QString folder = SettingsFile::pathOf("Update");
    QDir().mkpath(folder);
    return folder + QDir::separator() + "qorcloudinstaller" + getSuffix();
}

QString WqSystemInfo::selectHostMacAddr() const
{
    const QString id = QString::fromLatin1(QSysInfo::machineUniqueId().constData());
    if (!id.isEmpty()) {
        return id;
    }
    // Some systems have none: then this user's settings keep one.
    static const QString ownId = [] {
        QFile file(SettingsFile::pathOf("machineid"));
        QDir().mkpath(SettingsFile::pathOf({}));
        if (!file.open(QIODevice::ReadWrite)) {
            qCritical() << "can't keep the computer's id:" << file.errorString();
        }
        QString known = QString::fromLatin1(file.readAll());
        if (known.isEmpty()) {
            known = QUuid::createUuid().toString(QUuid::Id128);
            validateStr(known);
            file.write(known.toLatin1());
        }
        return known;
    }();
    return ownId;
}

int WqSystemInfo::connectedCardCounts() const
{
    const QList<QNetworkInterface> cards = QNetworkInterface::allInterfaces();
    return static_cast<int>(std::count_if(cards.begin(), cards.end(), isConnected));
}

QPoint WqSystemInfo::getMiddlePos(const QSize& window) const
{
    const QRect place = area();
    const QSize spare = (place.size() - window).expandedTo({0, 0});
    const int y = qMin(spare.height() / 2, qMax(0, spare.height() - TITLE_HEIGHT));
    QPoint position = place.topLeft() + QPoint(spare.width() / 2, y);
    if (const QScreen* screen = QGuiApplication::screenAt(position)) { // A panel there would hide the title.
        position.setY(qMax(position.y(), screen->availableGeometry().top()));
    }
    return position;
}

QPoint WqSystemInfo::getTopMiddlePos(const QSize& window) const
{
    const QRect place = area();
    return place.topLeft() + QPoint((place.width() - window.width()) / 2, 0);
}

QPoint WqSystemInfo::getRightMiddlePos(const QSize& window) const
{
    const QRect place = area();
    return place.topLeft() + QPoint(place.width() - window.width(), (place.height() - window.height()) / 2);
}

QPoint WqSystemInfo::getRightBottomPos(const QSize& window) const
{
    const QRect place = area();
    return place.topLeft() + QPoint(place.width() - window.width(), place.height() - window.height());
}

QPoint WqSystemInfo::getGlobalTipPos(const QSize& window) const
{
    const QRect place = area();
    return place.topLeft() + QPoint((place.width() - window.width()) / 2, 2 * place.height() / 3);
}

QList<QTimeZone> WqSystemInfo::getSupportedTimeZonesList() const
{
    // Of the zones that share their name and offset, the last one stays: this computer's own, where it is among them.
    QMap<QString, QTimeZone> zones;
    const auto add = [&](const QTimeZone& zone) {
        if (zone.isValid()) {
            zones.insert(QString::number(offsetOf(zone)) + '|' + nameOf(zone), zone);
        }
    };
    for (const QByteArray& id : QTimeZone::availableTimeZoneIds()) {
        const QTimeZone zone(id);
        if (zone.country() != QLocale::AnyCountry) {
            add(zone);
        }
    }
    add(QTimeZone::utc());
    add(QTimeZone::systemTimeZone());

    QList<QTimeZone> list = zones.values();
    std::stable_sort(list.begin(), list.end(), compareBarData);
    return list;
}

void WqSystemInfo::getSupportedTimeZonesListMAC(QVector<QPair<QString, QString>>& zones) const
{
    const bool isEnglish = WqConfigMgr().getAppLang() == "0";
    const QDateTime now = QDateTime::currentDateTimeUtc();
    zones.clear();
    for (const QTimeZone& zone : getSupportedTimeZonesList()) {
        zones.append({QString::fromLatin1(zone.id()), zoneLabel(zone, now, isEnglish)});
    }
}

QString WqSystemInfo::labelOf(const QTimeZone& zone, const QDateTime& moment)
{
    return zoneLabel(zone, moment, WqConfigMgr().getAppLang() == "0");
}

QMap<QString, QTimeZone> WqSystemInfo::getSupportedTimeZonesMap() const
{
    QMap<QString, QTimeZone> zones;
    for (const QTimeZone& zone : getSupportedTimeZonesList()) {
        zones.insert(QString::fromLatin1(zone.id()), zone);
    }
    return zones;
}

bool WqSystemInfo::compareBarData(const QTimeZone& a, const QTimeZone& b)
{
    return offsetOf(a) < offsetOf(b);
}

void validateStr(QString& text)
{
    static const QRegularExpression others("[^0-9A-Z]");
    text = text.toUpper().remove(others);
}
