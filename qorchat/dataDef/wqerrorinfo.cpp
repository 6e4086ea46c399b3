/*
 * Compares two error texts and logs one.
 */
#include "dataDef/wqerrorinfo.h"

#include <QDebug>
#include <tuple>

bool WqErrorInfo::operator==(const WqErrorInfo& other) const
{
    // Ties references, so no string is copied. A new field must be added here to count in the
    // comparison.
    const auto all = [](const WqErrorInfo& e) { return std::tie(e.module, e.code, e.describe, e.language, e.msgTip); };
    return all(*this) == all(other);
}

void WqErrorInfo::printInfo() const
{
    qDebug() << " Module = " << module << " Code = " << code << " Describe = " << describe << " Language = " << language
             << " MsgTip = " << msgTip;
}
