#pragma once

#include <QKeySequenceEdit>

/// Records one key combination: the last one pressed. Leaving the field reports it.
class SingleKeySequenceEdit : public QKeySequenceEdit
{
    Q_OBJECT

public:
    explicit SingleKeySequenceEdit(QWidget* parent = nullptr);

signals:
    void sig_setKeySequence(QKeySequence sequence);

protected:
    void keyPressEvent(QKeyEvent* event) override;
    void focusOutEvent(QFocusEvent* event) override;

private slots:
    void slot_editFinish();
};
