#pragma once

#include "ui/MainUI/emptystate.h"

/// A side list without entries: it says what it is for, and that a search finds nothing in it.
class EmptyList : public EmptyState
{
    Q_OBJECT

public:
    EmptyList(const QString& picture, const QString& title, const QString& purpose, QWidget* parent);

    /// The empty text ends the search.
    void searchTextChanged(const QString& text);

private:
    const QString m_purpose;
};
