#pragma once

#include "dataDef/wqaddressbook.h"

#include <QObject>
#include <QTimer>

/// Has the service search the enterprise's people, after a pause in the typing. A search that failed is made again when
/// the connection is back.
class DirectorySearch : public QObject
{
    Q_OBJECT

public:
    explicit DirectorySearch(QObject* parent);

    /// Ends the search before. Nothing is searched for an empty text.
    void start(const QString& text);
    /// Waits for no pause. False if there is nothing to wait for.
    bool hurry();
    bool wasHurried() const { return m_wasHurried; }

signals:
    void sig_found(WqAddressBookOutMap people);
    /// What was hurried is found after the next search has begun.
    void sig_foundLate(WqAddressBookOutMap people);
    void sig_failed();

private:
    void search();

    QTimer m_pause;
    QString m_text; ///< Empty once it is answered.
    bool m_wasHurried = false;
    QStringList m_overtaken; ///< Hurried, and then left before the answer.
};
