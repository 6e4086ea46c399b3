#pragma once

#include "ui/ChatUI/messageview.h"

/// A list of the history window: the stored messages that a query finds, a page at a time. Messages that come meanwhile
/// don't enter it, and none that burns is ever found.
class HistoryMsgQMLWgt : public MessageView
{
    Q_OBJECT

public:
    /// As a query has it.
    enum QueryType { AllMessages = 0, Files = 2, PicturesAndVideos = 3 };
    static constexpr int PAGE = 20;

    explicit HistoryMsgQMLWgt(QWidget* parent = nullptr);

    /// With a direction above 0 the list stands at the query's message, and grows to both sides.
    void setChatMsgDataFromDB(const ChatMsgQuery& query) { openQuery(query); }
    /// Centres the message in the list, and asks for its context.
    void jumpToSelectData(const QString& msgId);

public slots:
    // Several messages are forwarded from the conversation alone: here these only end the checking.
    void slot_forwardMsgOneByOne() { endChecking(); }
    void slot_forwardMsgMerge() { endChecking(); }

signals:
    /// The user wants to see the message among those around it.
    void sig_jumpToMessage(ChatMsgQuery query, QString msgId);

protected:
    HistoryMsgQMLWgt(const QString& qmlFile, QWidget* parent);

    void requestPage(const ChatMsgQuery& query, const QString& taskId) override;
    void fillMenu(QMenu& menu, const ChatMsgModelData& row, const QString& selection) override;

private slots:
    void slot_fetchNewerData();

private:
    void slot_onGetHistoryDataList(const QList<ChatMsgData>& page, ChatMsgQuery query, const QString& taskId);

    QString m_awaitedTask;
};

/// The pictures and videos, the newest at the top.
class HistoryPicVidQMLWgt : public HistoryMsgQMLWgt
{
public:
    explicit HistoryPicVidQMLWgt(QWidget* parent = nullptr)
        : HistoryMsgQMLWgt("HistoryPicAndVideoMsgListView.qml", parent)
    {
    }
};

/// The files, the newest at the top.
class HistoryFileQMLWgt : public HistoryMsgQMLWgt
{
public:
    explicit HistoryFileQMLWgt(QWidget* parent = nullptr)
        : HistoryMsgQMLWgt("HistoryFileMsgListView.qml", parent)
    {
    }
};
