#pragma once

#include <QTime>
#include <QWidget>

class QTimeEdit;
class TimeEditCbx;

/// A time of day, typed or picked from the half hours in a list.
class WqTimeEdit : public QWidget
{
    Q_OBJECT

public:
    explicit WqTimeEdit(QWidget* parent = nullptr);

    void setTime(const QTime& time);
    QTime time() const;
    bool popupIsShow() const;

    bool eventFilter(QObject* object, QEvent* event) override;

public slots:
    // Not used by the client itself.
    void setEnabled(bool enabled);

signals:
    /// The field was left.
    void sig_edittingFinished(QTime time);
    /// The time of this row was picked.
    void sig_activated(int index);

private slots:
    void slot_timeCbbTextChanged(const QString& text);

private:
    QTimeEdit* m_timeEdit;
    TimeEditCbx* m_timeCombo;
};
