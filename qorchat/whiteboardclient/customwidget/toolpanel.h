#pragma once

#include <QWidget>

/// A panel that pops up beside a tool button, and is deleted when it closes.
class ToolPanel : public QWidget
{
    Q_OBJECT

public:
    void popUpBeside(const QWidget* button);

protected:
    explicit ToolPanel(QWidget* parent);

    /// Return chooses the button that has the focus.
    void keyPressEvent(QKeyEvent* event) override;
};
