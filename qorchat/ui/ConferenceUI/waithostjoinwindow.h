#pragma once

#include <QWidget>

/// Stands on the screen while the meeting waits for its host. The user can't close it.
class WaitHostJoinWindow : public QWidget
{
    Q_OBJECT

public:
    explicit WaitHostJoinWindow(QWidget* parent = nullptr);

signals:
    /// He has tried to.
    void sig_closeConfMainWindow();

protected:
    void closeEvent(QCloseEvent* event) override;
};
