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

    void setConfNumber(const QString& number) { m_confNumber = number; }
    QString confNumber() const { return m_confNumber; }
    void setSharerName(const QString& name);
    void showRecordStatus(bool isRecording);
    void showShareBtn(bool show);
    /// The row of launchers above the bar.
    void showTopWidget(bool show);

public slots:
    void slot_onStopShareDesktop(bool hasStopped, const QString&);

signals:
    // The switches at the left, which are hidden.
    void sig_changeSpeaker(bool bEnable);
    void sig_changeMicphone(bool bEnable);
    void sig_changeCamera(bool bEnable);

    void sig_stopDesktopShare();

protected:
    void closeEvent(QCloseEvent* event) override;
    void resizeEvent(QResizeEvent*) override;

private:
    QWidget* createSwitches();

    QWidget* const m_top;
    QLabel* const m_text;
    QLabel* const m_recording;
    QPushButton* const m_stop;
    QString m_confNumber;
};
