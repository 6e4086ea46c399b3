#pragma once

#include <QString>

/// One text for an error that the server reports.
struct WqErrorInfo
{
    bool operator==(const WqErrorInfo& other) const;

    QString module;
    QString code;
    QString describe;  ///< An identifier such as "OPERATION_NOT_PERMIT".
    int language = -1; ///< 0 English, 1 Simplified Chinese, 2 Traditional Chinese.
    QString msgTip;    ///< What the user reads.

    // Not used by the client itself.
    void initData() { *this = {}; }
    /// Writes the record to the log.
    void printInfo() const;
};
