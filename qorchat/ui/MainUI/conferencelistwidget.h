#pragma once

#include "ui/MainUI/emptylist.h"

/// The side list of the conferences.
class ConferenceListWidget : public EmptyList
{
    Q_OBJECT

public:
    explicit ConferenceListWidget(QWidget* parent = nullptr);

    // Choose an entry by its kind and id, and select it. There are none yet.
    void setToSelectId(const QString&, const QString&) {}
    void slot_toSelectId() {}
};
