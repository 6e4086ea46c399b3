#pragma once

#include "whiteboardclient/customwidget/toolpanel.h"

/// Offers the six shapes.
class DrawToolPanel : public ToolPanel
{
    Q_OBJECT

public:
    explicit DrawToolPanel(QWidget* parent = nullptr);

    /// The picture of a shape tool; null for any other FigureType.
    static QIcon iconOf(const QString& tool);

signals:
    void sig_drawLineAction();
    void sig_drawArrow();
    void sig_drawRectangleAction();
    void sig_drawOvalAction();
    void sig_drawTriangleAction();
    void sig_drawGraffitiAction();
    /// With each of the others.
    void sig_acceptFormat();
};
