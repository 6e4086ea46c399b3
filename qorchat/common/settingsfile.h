#pragma once

#include <QString>
#include <QVariant>

/// An INI file of the user's settings. Nothing is kept between calls, so that any number of these may stand for one
/// file, in any thread. A file is replaced whole, and only its owner can read it. One that is missing or broken gives
/// the fallbacks.
class SettingsFile
{
public:
    enum class Present { Replace, Keep };

    explicit SettingsFile(const QString& path, const char* codec = nullptr)
        : m_path(path)
        , m_codec(codec)
    {
    }
    /// In the user's configuration folder.
    static QString pathOf(const QString& name);

    bool exists() const;
    QVariant value(const QString& key, const QVariant& fallback = {}) const;
    QString text(const QString& key) const { return value(key).toString(); }
    /// All values in one go.
    void write(const QVariantMap& values, Present present = Present::Replace) const;
    void write(const QString& key, const QVariant& value) const { write({{key, value}}); }

private:
    QString m_path;
    const char* m_codec;
};

// In "global.ini".
constexpr char DEVICE_TYPE_KEY[] = "/device/deviceType";
constexpr char DEVICE_MODEL_KEY[] = "/device/deviceModel";
