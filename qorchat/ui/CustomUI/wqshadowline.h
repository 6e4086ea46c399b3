#pragma once

#include <QWidget>

/// A thin line between two areas, as long and as thick as its layout makes it. Nothing in the client uses it.
class WqShadowLine : public QWidget
{
    Q_OBJECT

public:
    explicit WqShadowLine(QWidget* parent = nullptr);

protected:
    void paintEvent(QPaintEvent* event) override;
};
