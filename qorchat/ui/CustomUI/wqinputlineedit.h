#pragma once

#include <QLineEdit>

/// A line edit in which line breaks and tabs become blanks. At the end, they go.
class WqInputLineEdit : public QLineEdit
{
    Q_OBJECT

public:
    explicit WqInputLineEdit(QWidget* parent = nullptr);

    QLineEdit* lineEdit() { return this; }

signals:
    /// Something else in the window has the focus now. Who looks into another window comes back to go on.
    void sig_left();

protected:
    void focusOutEvent(QFocusEvent* event) override;

private slots:
    void slot_textChange(const QString& text);
};
