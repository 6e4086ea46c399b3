#pragma once

#include "dataDef/lastmsgmodeldata.h"

#include <QListView>

class LastMsgListModel;
class QSortFilterProxyModel;
class QTextDocument;

/// The list of conversations: the pinned ones first, then by their last message. A click opens one; its menu pins,
/// mutes and deletes it. The current row is that of the open conversation, whatever becomes of the rows.
class LastMsgListView : public QListView
{
    Q_OBJECT

public:
    explicit LastMsgListView(QWidget* parent = nullptr);

    LastMsgListModel* sessions() const { return m_model; }

    /// Marks the open conversation, now or as soon as it has a row; empty for none.
    void setCurIndex(const QString& sessionId);
    QString getCurSessionId() const { return m_curSessionId; }
    /// As a click does. Nothing happens with several rows.
    void openOnlyRow();
    /// A draft as the row shows it.
    static QString replaceDocumentToText(const QTextDocument* doc);

public slots:
    /// The document stays the caller's; null ends the draft.
    void slot_saveDraftDoc(const QString& sessionId, const QTextDocument* doc);
    void slot_changeCurSession(const QString& sessionId);
    void slot_showSessionMenu(const QString& sessionId);
    // The row changes once the service has agreed.
    void slot_top(const QString& sessionId) { askForProfile(sessionId, "top", true); }
    void slot_untop(const QString& sessionId) { askForProfile(sessionId, "top", false); }
    void slot_mute(const QString& sessionId) { askForProfile(sessionId, "mute", true); }
    void slot_unMute(const QString& sessionId) { askForProfile(sessionId, "mute", false); }
    /// Asks first.
    void slot_delete(const QString& sessionId);

protected:
    void mousePressEvent(QMouseEvent* event) override;
    void mouseDoubleClickEvent(QMouseEvent* event) override;
    // Neither dragging nor a restored current row opens anything or scrolls.
    void mouseMoveEvent(QMouseEvent*) override {}
    void currentChanged(const QModelIndex&, const QModelIndex&) override { viewport()->update(); }

private:
    void markCurrentRow();
    static void askForProfile(const QString& sessionId, const QString& key, bool value);

    LastMsgListModel* m_model;
    QSortFilterProxyModel* m_sorted;
    QString m_curSessionId;
    bool m_scrollsToCurrent = false;
    ulong m_pressedAt = 0; ///< By the desktop's clock, in milliseconds.
};
