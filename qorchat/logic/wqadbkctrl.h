#pragma once

#include "dataDef/wqaddressbook.h"
#include "logic/sqlstore.h"

#include <QDeadlineTimer>
#include <QHash>
#include <QObject>
#include <QTimer>

/// Knows name, kind and picture of every user and group that the client has heard of, also from earlier sessions. For
/// the GUI thread.
class WqAdbkCtrl : public QObject
{
    Q_OBJECT

public:
    /// It lives until the process ends.
    static WqAdbkCtrl* Instance();

    /// From now on it records what the application context announces.
    void followContext();
    /// A fresh entry, never null. An unknown id gives one of the type "0". The details of a user of whom this
    /// connection hasn't heard yet are asked for.
    WqAddressBookPtr getAddressBookByID(const QString& id);

signals:
    void sig_createAndOpenTable(QString fileName);
    void sig_closeDb();
    void sig_addAdbkInfo(WqAddressBook data, QString taskId = newTaskId());
    void sig_delAdbkInfo(QString id, QString taskId = newTaskId());
    void sig_updateAdbkInfo(WqAddressBook data, QString taskId = newTaskId());
    void sig_getAdbkInfo(QString id, QString taskId = newTaskId());
    void sig_setAdbkList(QList<WqAddressBook> dataList, QString taskId = newTaskId());
    void sig_getAdbkList(QList<QString> idList, QString taskId = newTaskId());

    /// Look-ups may give something else than before.
    void sig_entriesChanged();
    /// His details are wanted. Nobody is to be told when they can't be had.
    void sig_unknownUser(QString id);

private:
    WqAdbkCtrl();

    void slot_createAndOpenTable(const QString& filepath);
    void slot_closeDb();
    void slot_onAddressBookChange(const WqAddressBook& info);
    void slot_onDelAdbkInfo(const QString& id, const QString& taskId, int retCode);
    void takeEntry(const WqAddressBook& data, const QString& taskId, int retCode);
    void takeEntries(const QList<WqAddressBook>& dataList, const QString& taskId, int retCode);
    void storeAnnounced();

    QHash<QString, WqAddressBook> m_entries;
    QList<WqAddressBook> m_announced; ///< To be stored in one go.
    QTimer m_storeTimer;
    QHash<QString, QDeadlineTimer> m_asked; ///< When an id may be asked for again.
};
