#pragma once

#include "ui/ScheduleUI/confsidetrvw.h"

/// The conferences at hand, or the rooms, templates and places, that hold a text. The service isn't asked.
class ConfSearchTrvw : public ConfSideTrvw
{
    Q_OBJECT

public:
    explicit ConfSearchTrvw(QWidget* parent = nullptr);

    /// The empty text ends the search.
    void seachTextChanged(const QString& text, bool isConfListPage);
    void refreshSearchResult();

private:
    QString lastSearchText;
    bool lastSearchConfPage = false;
};
