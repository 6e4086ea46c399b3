/*
 * Makes rows of chat data by hand, with no client or service behind them. textRow() fills a sent
 * text of a group, and everyKind() starts each of its rows from that, then overwrites the kind and
 * what this kind needs. Two picture files go into the caller's folder, and rows refer to them by
 * path, so the folder has to last as long as pictures are to be loaded from it.
 */
#pragma once

#include "dataDef/chatkinds.h"
#include "dataDef/chatmsgmodeldata.h"

#include <QDateTime>
#include <QDir>
#include <QLinearGradient>
#include <QPainter>

inline ChatMsgModelData textRow(const QString& id, qint64 time, const QString& sender = "u-ben",
                                const QString& text = "Hi")
{
    ChatMsgModelData row;
    row.msgId = id;
    row.msgTimeInt = time;
    row.msgType = MsgKind::Text;
    row.msgState = SendState::Sent;
    row.sender = sender;
    // Two senders are known by their id; any other gets the third name.
    row.senderNickName = sender == "u-anna" ? "Anna Lindqvist" : sender == "u-ben" ? "Ben Okafor" : "刘洋";
    row.sessionType = SessionType::Group;
    row.msgContent = text;
    return row;
}

/// A group's conversation with a bubble of every kind, oldest first. Its files are written into the folder.
inline QList<ChatMsgModelData> everyKind(const QDir& folder)
{
    QImage picture(900, 600, QImage::Format_RGB32);
    QLinearGradient sky(0, 0, 300, 600);
    sky.setStops({{0, QColor("#4f8fe0")}, {1, QColor("#f6c9a0")}});
    // The painter is a temporary that ends with this statement, so nothing paints on the picture
    // any more when it is saved.
    QPainter(&picture).fillRect(picture.rect(), sky);
    folder.mkpath(".");
    picture.save(folder.filePath("sky.png"));
    // A file with the name of a picture and bytes that are none. It is closed, and thereby written
    // out, when the function returns.
    QFile damaged(folder.filePath("damaged.png"));
    damaged.open(QIODevice::WriteOnly);
    damaged.write("no picture");

    QList<ChatMsgModelData> rows;
    const qint64 start = QDateTime::currentMSecsSinceEpoch() - 3'600'000;
    // The reference is good only until the next call, since a growing list may move its rows. Set
    // all fields of a row before adding another.
    const auto add = [&](const char* sender, int kind, const QString& text = {}) -> ChatMsgModelData& {
        // The row's index is its id. Rows are a second apart, and the whole division adds ten
        // minutes after each eighth: row 7 is at 7 s, row 8 at 608 s. The last, row 21, is at 1221
        // s, well within the hour that lies between start and now.
        rows << textRow(QString::number(rows.size()), start + rows.size() * 1000 + rows.size() / 8 * 600'000, sender,
                        text);
        rows.last().msgType = kind;
        rows.last().senderHeadUrl = "https://elsewhere.example/head.png";
        return rows.last();
    };
    add("u-ben", MsgKind::Notice).userData =
        R"({"GroupNoticeType":1,"sender":{"name":"Ben","account":"u-ben"},"accouts":[{"account":"u-liu","name":"<b>Liu</b>"}]})";
    // Emoji, a link with a query, a percent sign and a tag in one text: each would look different
    // if the bubble took it for markup or for a placeholder.
    add("u-ben", MsgKind::Text,
        "Morning! 😄 The colours are at https://harbour.example/colours?set=2&dark=1, 100% <b>new</b>. "
        "Tell me what you think of them before we meet at ten.");
    add("u-anna", MsgKind::Text, "Thanks 👍");
    add("u-liu", MsgKind::Mention, "@Anna 看到了，标题的颜色再深一点会更好。\n第二行 🎃🥳").userData = "u-anna|";
    add("u-anna", MsgKind::Picture).fileLocalPath = folder.filePath("sky.png");
    add("u-ben", MsgKind::Picture).fileLocalPath = folder.filePath("damaged.png");
    // No local file at all, after a good and a damaged one.
    add("u-ben", MsgKind::Picture);
    // Caught on its way, at 60 percent, so that a bubble in progress is among the rows.
    ChatMsgModelData& file = add("u-anna", MsgKind::File);
    file.fileName = "Quarterly report, final version (2).pdf";
    file.fileSize = "2400000";
    file.fileProgress = 0.6;
    file.msgState = SendState::Sending;
    add("u-anna", MsgKind::Text, "Did this one leave?").msgState = SendState::Failed;
    add("u-anna", MsgKind::Withdrawn).msgBtnShow = true;
    add("u-ben", MsgKind::Voice).msgPlayDuration = 12;
    add("u-ben", MsgKind::Video).fileSize = "91000000";
    ChatMsgModelData& card = add("u-ben", MsgKind::Card);
    card.cardTitle = "Sofia Rossi";
    card.cardTip = "[Person Card]";
    card.cardImg = "https://elsewhere.example/card.png";
    add("u-anna", MsgKind::Card).fileName = "whiteboard_test";
    ChatMsgModelData& record = add("u-liu", MsgKind::Merged);
    record.cardTitle = "Chat of Anna and Ben";
    record.cardDesc = "Anna: 50% are done\nBen: <i>Good</i>";
    record.cardTip = "[chat record]";
    add("u-ben", MsgKind::Location, "Pier 4, Harbour Street");
    add("u-ben", MsgKind::Link, "The harbour in autumn");
    add("u-anna", MsgKind::VoiceCall, "Call lasted 02:14");
    add("u-ben", MsgKind::VideoCall, "Cancelled");
    add("u-ben", MsgKind::Whiteboard, "[whiteboard]");
    add("u-ben", MsgKind::Encrypted, "q83vEjRWeJA=");
    add("u-ben", MsgKind::Text, "The code is 4711").msgBurnState = 1;
    return rows;
}
