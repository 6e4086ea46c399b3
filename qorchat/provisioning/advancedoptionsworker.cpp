/*
 * Keeps the options as nested maps, as they came from JSON, and looks them up anew at each
 * question. Platform and interface kind choose the branch, so they have to be set before the
 * getters are asked; changing them later needs no new parsing.
 */
#include "provisioning/advancedoptionsworker.h"

#include <QDebug>
#include <QJsonDocument>

AdvancedOptionsWorker::AdvancedOptionsWorker(QObject* parent)
    : QObject(parent)
{
}

AdvancedOptionsWorker::AdvancedOptionsWorker(const std::string& json, QObject* parent)
    : QObject(parent)
{
    parseOptJson(json);
}

// QObject can't be copied, so its part is built afresh and only the three fields are taken over;
// connections aren't.
AdvancedOptionsWorker::AdvancedOptionsWorker(const AdvancedOptionsWorker& other)
    : QObject()
    , m_options(other.m_options)
    , m_platform(other.m_platform)
    , m_isMtgSdkBig(other.m_isMtgSdkBig)
{
}

AdvancedOptionsWorker& AdvancedOptionsWorker::operator=(const AdvancedOptionsWorker& other)
{
    m_options = other.m_options;
    m_platform = other.m_platform;
    m_isMtgSdkBig = other.m_isMtgSdkBig;
    return *this;
}

bool AdvancedOptionsWorker::operator==(const AdvancedOptionsWorker& other) const
{
    return m_options == other.m_options && m_platform == other.m_platform && m_isMtgSdkBig == other.m_isMtgSdkBig;
}

void AdvancedOptionsWorker::parseOptJson(const std::string& json)
{
    const QJsonObject options = stringToJson(QString::fromStdString(json));
    // Text that can't be parsed, JSON that isn't an object and "{}" all end here, and the earlier
    // options stay.
    if (options.isEmpty()) {
        qCritical() << "parse opt json failed, json is" << json.size() << "bytes";
        return;
    }
    m_options = options.toVariantMap();
}

QJsonObject AdvancedOptionsWorker::stringToJson(const QString& text)
{
    return QJsonDocument::fromJson(text.toUtf8()).object();
}

QMap<QString, QVariant> AdvancedOptionsWorker::optionsOf(OptType type) const
{
    // Goes down by platform, interface kind and type. A level that is missing or no map turns into
    // an empty map, so an unknown platform simply has no options.
    return m_options.value(m_platform)
        .toMap()
        .value(m_isMtgSdkBig ? "standard" : "customerization")
        .toMap()
        .value(type == Conference ? "conference" : "meetingroom")
        .toMap();
}

int AdvancedOptionsWorker::getEditable(const QString& name, OptType type) const
{
    const QVariant option = optionsOf(type).value(name);
    // A missing option gives a null variant, hence -1; one that is there without "editable" gives
    // 0, and {"editable": true} gives 1.
    return option.isNull() ? -1 : option.toMap().value("editable").toInt();
}

QStringList AdvancedOptionsWorker::getOptions(OptType type) const
{
    return optionsOf(type).keys();
}
