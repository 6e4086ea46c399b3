#pragma once

#include <QLabel>

/// The small tag of a conference under somebody's personal meeting id.
class WqPmiLabel : public QLabel
{
public:
    explicit WqPmiLabel(QWidget* parent = nullptr);

protected:
    void paintEvent(QPaintEvent* event) override;
};
