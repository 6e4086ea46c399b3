#pragma once

#include <QWidget>

class DrawLabel;
class QBoxLayout;
class QButtonGroup;
class QStackedWidget;

/// The buttons beside a screenshot's region, and the row of sizes and colours that comes with a tool. It sets the
/// canvas's tool and pen.
class ShotActionBar : public QWidget
{
    Q_OBJECT

public:
    ShotActionBar(DrawLabel* canvas, QWidget* parent);

    /// Below the region, else above it, else inside it; always within its parent.
    void placeBeside(const QRect& region);
    /// No tool is chosen. Sizes and colour stay.
    void reset();

signals:
    void sig_save();
    void sig_exit();
    void sig_ok();

private:
    QWidget* makeTools();
    QWidget* makeWidths();
    QWidget* makeTextSizes();
    QWidget* makeColours();

    DrawLabel* const m_canvas;
    QBoxLayout* const m_rows;
    QButtonGroup* const m_tools;
    QStackedWidget* const m_sizes;
    QWidget* const m_palette;
};
