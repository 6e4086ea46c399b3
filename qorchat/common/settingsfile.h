#pragma once

#include <QObject>
#include <QString>
#include <QVariant>

/// Tells that settings can't be written: once, until it works again.
class SettingsTrouble : public QObject
{
    Q_OBJECT

public:
    static SettingsTrouble* instance();

signals:
    void sig_notSaved(QString text);
};

/// An INI file of the user's settings. Nothing is kept in it between calls, so that any number of these may stand for
/// one file, in any thread. A file is replaced whole, and only its owner can read it. One that is missing or broken
/// gives the fallbacks.
class SettingsFile
{
public:
    enum class Present { Replace, Keep };

    explicit SettingsFile(const QString& path, const char* codec = nullptr)
        : m_path(path)
        , m_codec(codec)
    {
    }
    /// In the user's configuration folder, or that folder.
    static QString pathOf(const QString& name);

    bool exists() const;
    /// What to tell the user when it can't be read or replaced, for example on a full disk; else empty.
    QString trouble() const;
    QVariant value(const QString& key, const QVariant& fallback = {}) const;
    QString text(const QString& key) const { return value(key).toString(); }
    /// All values in one go. What can't be written counts for this process alone; the user hears of it.
    bool write(const QVariantMap& values, Present present = Present::Replace) const;
    bool write(const QString& key, const QVariant& value) const { return write({{key, value}}); }

private:
    bool store(const QVariantMap& values) const;

    QString m_path;
    const char* m_codec;
};

// In "global.ini".
constexpr char DEVICE_TYPE_KEY[] = "/device/deviceType";
constexpr char DEVICE_MODEL_KEY[] = "/device/deviceModel";
