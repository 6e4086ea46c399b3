#pragma once

#include <QLabel>

/// The mark of something new, to be placed beside it.
class WqRedDot : public QLabel
{
public:
    explicit WqRedDot(QWidget* parent = nullptr);

    static constexpr char COLOR[] = "#F04038";

protected:
    void paintEvent(QPaintEvent* event) override;
};
