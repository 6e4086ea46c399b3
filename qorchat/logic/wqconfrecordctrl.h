#pragma once

#include "dataDef/wqconference.h"

/// The last five conferences that were joined by their number on this computer, kept apart by account and tenant, and
/// for guests. An object belongs to whoever was signed in when it was made. Its operations wait for the disk: copy it
/// to a background thread. They tell whether they succeeded, and log why not.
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

    /// A number that is there already becomes the newest.
    bool appendConf(const WqConference& conf) const;
    /// The newest first.
    QList<ConfDialRecord> readConfRecord() const;
    bool clearData() const;
    /// The newest stay.
    bool keepCount(unsigned keep) const;

    // What earlier versions may have left in the file. Each reading does both.
    /// Drops the tables that are no account's.
    bool removeOldTable() const;
    /// Of the rows with one title and number, the newest stays.
    bool duplicateRemoval() const;

private:
    QString m_table;
};
