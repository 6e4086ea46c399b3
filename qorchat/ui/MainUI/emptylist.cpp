/*
 * Keeps the purpose text aside, so that a search can replace the hint and the empty text brings it
 * back.
 */
#include "ui/MainUI/emptylist.h"

EmptyList::EmptyList(const QString& picture, const QString& title, const QString& purpose, QWidget* parent)
    : EmptyState(parent)
    , m_purpose(purpose)
{
    setPicture(picture, 48);
    setTitle(title);
    setHint(purpose);
}

void EmptyList::searchTextChanged(const QString& text)
{
    setHint(text.isEmpty() ? m_purpose : tr("There is nothing to search here yet."));
}
