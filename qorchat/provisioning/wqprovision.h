#pragma once

#include <map>
#include <QMap>
#include <QStringList>
#include <QVariant>
#include <string>

/// What values an item may take: a range or an enumeration.
struct Constrants
{
    int type = -1; ///< 0 once constraints were read.
    QString min;
    QString max;
    QStringList enumeration;
};

struct SchemaItem
{
    QString key; ///< For example "IM.enableIM".
    QString label;
    QString type;
    QString category; ///< The labels of the categories around the item, the outermost first.
    Constrants constrants;
    QVariant value;
};

/// What the platform and the tenant offer, by dotted key. Nothing but an assignment changes a set.
class WqProvision
{
public:
    WqProvision() = default;
    /// From one document.
    explicit WqProvision(const std::string& document);
    /// From several documents; a later one overrides an earlier one.
    explicit WqProvision(const QStringList& documents);

    /// Whether there is any item.
    bool isValid() const { return !m_items.isEmpty(); }
    /// An empty text for an unknown key.
    QVariant getValue(const QString& key) const;

    // Not used by the client itself.
    SchemaItem getSchemaItem(const QString& key) const { return m_items.value(key); }
    QString getLabel(const QString& key) const { return getSchemaItem(key).label; }
    QString getCategory(const QString& key) const { return getSchemaItem(key).category; }
    Constrants getConstrants(const QString& key) const { return getSchemaItem(key).constrants; }
    QMap<QString, SchemaItem> provisionMap() const { return m_items; }
    void printfKeys() const;

private:
    QMap<QString, SchemaItem> m_items;
};

/// Nothing in the client uses it.
class ProvisionHandler
{
public:
    /// Accepts every set as it is.
    WqProvision provisionVerify(const std::map<std::string, std::string>& values, const WqProvision& provision) const;
};
