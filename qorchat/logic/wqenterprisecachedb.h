#pragma once

#include "dataDef/wqgroup.h"
#include "logic/directorytree.h"
#include "logic/sqlstore.h"

/// Stores the listings of departments, the user's persons and groups in their classifications, and how recent each is.
/// The persons are the favourites in an enterprise, else the friends. WqEnterpriseCacheCtrl is its front.
///
/// Once a statement has failed, the store is trusted no more: its times are 0 and its directories empty.
class WqEnterpriseCacheDB : public SqlStore
{
    Q_OBJECT

public:
    WqEnterpriseCacheDB();
    ~WqEnterpriseCacheDB() override;

signals:
    void sig_createDB(const QString& path);
    void sig_closeDB();

    // Departments.
    /// Answered with the listing if it is of this time, else with sig_onDepartmentOutdated.
    void sig_getDepartmentData(QString departmentId, qint64 updateTime);
    void sig_onGetDepartmentData(QString departmentId, WqAddressBookOutMap dataMap);
    void sig_onDepartmentOutdated(QString departmentId, qint64 updateTime);
    void sig_updateDepartmentData(WqAddressBookOutMap dataMap, QString departmentId, qint64 updateTime);

    // Persons. A whole directory is stored with its time, or not at all.
    void sig_getPersonUpdateTime();
    void sig_onGetPersonUpdateTime(qint64 time);
    void sig_updatePersonTime(qint64 time);
    void sig_updatePersonData(WqAddressBookOutMap dataMap, QString defaultSetId, qint64 time);
    void sig_getAllPersonData();
    void sig_onGetAllPersonData(WqAddressBookOutMap dataMap, QString defaultSetId);
    void sig_addPerson(WqUserPointer data);
    void sig_delPerson(QString id);
    void sig_updatePersonName(QString id, QString name, QString pinyin);
    void sig_updatePersonRemarkName(QString id, QString remarkName, QString pinyin);
    void sig_updateSetId(QString id, QString setId);
    void sig_moveToDefaultSet(QString setId, QString defaultSetId);
    void sig_addSet(WqClassificationPtr data);
    void sig_delSet(QString setId);
    void sig_updateSetName(QString setId, QString name);
    void sig_updateSetOrder(QString setId, QString order);

    // Groups.
    void sig_getGroupUpdateTime();
    void sig_onGetGroupUpdateTime(qint64 time);
    void sig_updateGroupTime(qint64 time);
    void sig_updateGroupData(WqAddressBookOutMap dataMap, QString defaultSetId, qint64 time);
    void sig_getAllGroupData();
    void sig_onGetAllGroupData(WqAddressBookOutMap dataMap, QString defaultSetId);
    void sig_addGroup(WqGroupPtr data);
    void sig_delGroup(QString id);
    void sig_updateGroupName(QString id, QString name);
    void sig_updateGroupSetId(QString id, QString setId);
    void sig_moveGroupToDefaultSet(QString setId, QString defaultSetId);
    void sig_addGroupSet(WqClassificationPtr data);
    void sig_delGroupSet(QString setId);
    void sig_updateGroupSetName(QString setId, QString name);
    void sig_updateGroupSetOrder(QString setId, QString order);

private:
    struct Tables;
    /// The tables of a directory, as they are at the moment.
    using TablesOf = Tables (*)();
    static Tables persons();
    static Tables groups();

    void connectPersons();
    void connectGroups();
    /// The request is one statement, in which "%1" is the directory's table. The first argument, which says what rows
    /// are meant, is bound last.
    template<class... Arguments>
    void connectStatement(void (WqEnterpriseCacheDB::*request)(Arguments...), TablesOf tables, const char* statement);

    void createDB(const QString& path);
    void slot_getDepartmentData(const QString& departmentId, qint64 updateTime);
    void slot_updateDepartmentData(const WqAddressBookOutMap& dataMap, const QString& departmentId, qint64 updateTime);

    qint64 readTime(const Tables& tables);
    bool storeTime(const Tables& tables, qint64 time);
    void advanceTime(const Tables& tables, qint64 time);
    void storeEntry(const Tables& tables, const WqAddressBookPtr& entry);
    void storeDirectory(const Tables& tables, const WqAddressBookOutMap& sets, const QString& defaultSetId,
                        qint64 time);
    WqAddressBookOutMap readDirectory(const Tables& tables, QString& defaultSetId);
};
