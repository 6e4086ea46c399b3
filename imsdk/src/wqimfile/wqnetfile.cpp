#include "wqnetfile.h"

namespace QORCLOUD::IM {

void WqNETFile::report(std::int64_t now, std::int64_t total)
{
    const int percent = total > 0 ? int(double(now) / double(total) * 100) : 0;
    if (percent == lastPercent) {
        return;
    }
    lastPercent = percent;
    if (progress) {
        progress(msgId, now, total);
    }
}

} // namespace QORCLOUD::IM
