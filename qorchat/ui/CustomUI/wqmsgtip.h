#pragma once

#include <QStringList>
#include <QWidget>

class QLabel;
class QTimer;

/// The toast: short texts, one after the other, each for two seconds, that take neither focus nor clicks. For the GUI
/// thread.
class WqMsgTip : public QWidget
{
    Q_OBJECT

public:
    /// Lives until the process ends.
    static WqMsgTip* instance();

    /// Shows the text, as text, when those before it have had their turn. Five can wait; a sixth drops the first.
    void addMsgTip(const QString& text, int unused = -1);
    /// Shows it at once.
    void showTip(const QString& text);
    /// What was said last. Empty when all that was said has gone.
    QString text() const { return m_waiting.isEmpty() ? QString() : m_waiting.last(); }

    // Not used by the client itself.
    bool getTimerIsActive() const;

private slots:
    void slot_onTimeOut();

private:
    explicit WqMsgTip(QWidget* parent = nullptr);
    void initWidgets();
    void initWidgetsStyle();
    void initConnect();

    QLabel* m_label;
    QStringList m_waiting;
    QTimer* m_timer;
};

/// Has the toast say it.
inline void tip(const QString& text)
{
    WqMsgTip::instance()->addMsgTip(text);
}
