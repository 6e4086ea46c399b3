#pragma once

#include "dataDef/wqconference.h"

/// The last five conferences that were joined by their number on this computer, kept apart for each account and for
/// guests. An object belongs to whoever was signed in when it was made. Its operations wait for the disk: copy it to a
/// background thread. They tell whether they succeeded, and log why not.
class WqConfRecordCtrl
{
public:
    struct ConfDialRecord
    {
        QString confId;
        int type = -1;
        WqConference conference;
    };

    WqConfRecordCtrl();

    /// A number that is there already keeps its place, and the answer is false.
    bool appendConf(const WqConference& conf) const;
    /// The newest first.
    QList<ConfDialRecord> readConfRecord() const;
    bool clearData() const;

private:
    QString m_table;
};
