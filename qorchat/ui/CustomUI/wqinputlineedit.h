#pragma once

#include <QLineEdit>

/// A line edit in which line breaks and tabs become blanks.
class WqInputLineEdit : public QLineEdit
{
    Q_OBJECT

public:
    explicit WqInputLineEdit(QWidget* parent = nullptr);

    QLineEdit* lineEdit() { return this; }

private slots:
    void slot_textChange(const QString& text);
};
