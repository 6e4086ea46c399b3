#pragma once

#include <QWidget>

class QLabel;
class QPushButton;

/// The bar at the top of the screen while the user shares it.
class ConfDesktopShareWgt : public QWidget
{
    Q_OBJECT

public:
    explicit ConfDesktopShareWgt(QWidget* parent = nullptr);

    void setSharerName(const QString& name);
    void showRecordStatus(bool isRecording);
    void showShareBtn(bool show);

public slots:
    void slot_onStopShareDesktop(bool hasStopped, const QString&);

signals:
    void sig_stopDesktopShare();

protected:
    void closeEvent(QCloseEvent* event) override;
    void resizeEvent(QResizeEvent*) override;

private:
    QLabel* const m_text;
    QLabel* const m_recording;
    QPushButton* const m_stop;
};
