#pragma once

#include "dataDef/lastmsgmodeldata.h"
#include "tools/paced.h"

#include <QAbstractListModel>
#include <QSortFilterProxyModel>

/// The newest first.
inline bool sortByTime(const LastMsgModelData& a, const LastMsgModelData& b)
{
    return a.msgTime > b.msgTime;
}

/// The conversations, each with its last message. Names, pictures and unread counts are looked up when they are asked
/// for. Every change of the rows is one reset, and so are many that come together.
class LastMsgListModel : public QAbstractListModel
{
    Q_OBJECT

public:
    explicit LastMsgListModel(QObject* parent = nullptr);

    /// Takes the place of the same conversation's row, if there is one.
    void addData(const LastMsgModelData& row);
    /// Adds no row.
    void updateData(const LastMsgModelData& row);
    /// The conversation may have been pinned, or renamed.
    void updateData(const QString& sessionId);
    /// Replaces all rows.
    void addDataList(const QList<LastMsgModelData>& rows);
    void delData(const QString& sessionId);
    /// Shows the rows whose name, or its pinyin, holds the text.
    void dataFilter(const QString& text);
    /// HTML; empty for none. It outlasts the row.
    void setDraft(const QString& sessionId, const QString& text);

    /// With an empty session id if there is none.
    LastMsgModelData getData(const QString& sessionId) const;
    /// Invalid also while the filter hides the row.
    QModelIndex getModelIndex(const QString& sessionId) const;

    Q_INVOKABLE void qml_addData(const LastMsgModelData& msgData) { addData(msgData); }
    Q_INVOKABLE void qml_delData(const QString& sessionId) { delData(sessionId); }
    Q_INVOKABLE void qml_updateData(const LastMsgModelData& msgData) { updateData(msgData); }
    Q_INVOKABLE LastMsgModelData qml_getData(const QString& sessionId) const { return getData(sessionId); }

    int rowCount(const QModelIndex& parent = {}) const override;
    QVariant data(const QModelIndex& index, int role) const override;
    QHash<int, QByteArray> roleNames() const override { return LastMsgModelData::roleNames(); }

    // Not used by the client itself.
    void clearData() { addDataList({}); }

private:
    QList<LastMsgModelData> m_allRows;
    QList<LastMsgModelData> m_shownRows;
    QHash<QString, QString> m_drafts;
    QString m_filterText;
    Paced m_renewal;
};

/// Orders conversations by their keys: descending, the pinned ones come first, then the later last message.
class LastMsgSortFilter : public QSortFilterProxyModel
{
public:
    explicit LastMsgSortFilter(QObject* parent = nullptr)
        : QSortFilterProxyModel(parent)
    {
        setSortRole(LastMsgModelData::Role_SortKey);
    }
};
