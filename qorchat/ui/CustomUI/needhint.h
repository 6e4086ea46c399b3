#pragma once

#include "business/sessionneeds.h"

#include <QLabel>

/// A line that tells that something of a page is still on its way, or couldn't be had so far. It shows only then.
class NeedHint : public QLabel
{
    Q_OBJECT

public:
    explicit NeedHint(QWidget* parent = nullptr);

    /// What the page shows.
    void setNeeds(const QList<Need>& needs);

private:
    void follow();
    void tell(const QString& text);

    QList<Need> m_needs;
    QTimer m_pause; ///< What comes at once isn't worth a word.
};
