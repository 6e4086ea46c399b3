#pragma once

#include <ctime>
#include <QByteArray>

/// The computer stands in another time zone for a while.
class TimeZone
{
public:
    explicit TimeZone(const char* name) { set(name); }
    ~TimeZone() { set("UTC"); }
    TimeZone(const TimeZone&) = delete;
    TimeZone& operator=(const TimeZone&) = delete;

private:
    static void set(const char* name)
    {
        qputenv("TZ", name);
        tzset();
    }
};
