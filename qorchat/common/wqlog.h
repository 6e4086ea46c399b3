#pragma once

#include <QString>

/// Logs that a scope is entered and left.
class WqLog
{
public:
    explicit WqLog(const QString& name);
    ~WqLog();
    WqLog(const WqLog&) = delete;
    WqLog& operator=(const WqLog&) = delete;

    // All of them are debug messages; the kind stands in the text.
    void info(const QString& text);

    // Not used by the client itself.
    void critical(const QString& text);
    void debug(const QString& text);

private:
    QString m_name;
};

void logWrap(const QString& text);
