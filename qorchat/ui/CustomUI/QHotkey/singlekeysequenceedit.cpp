/*
 * Cuts the recorded sequence to its first combination after each key press, and emits it when
 * editing finishes or the focus leaves.
 */
#include "ui/CustomUI/QHotkey/singlekeysequenceedit.h"

#include <QDebug>

SingleKeySequenceEdit::SingleKeySequenceEdit(QWidget* parent)
    : QKeySequenceEdit(parent)
{
    connect(this, &QKeySequenceEdit::editingFinished, this, &SingleKeySequenceEdit::slot_editFinish);
}

void SingleKeySequenceEdit::keyPressEvent(QKeyEvent* event)
{
    QKeySequenceEdit::keyPressEvent(event);
    // This also ends the recording, so that the next press begins a new one.
    setKeySequence(QKeySequence(keySequence()[0]));
}

void SingleKeySequenceEdit::focusOutEvent(QFocusEvent* event)
{
    QKeySequenceEdit::focusOutEvent(event);
    slot_editFinish();
}

void SingleKeySequenceEdit::slot_editFinish()
{
    // An empty field has 0 as its first key, which gives an empty sequence. That is reported too,
    // as is an unchanged one.
    const QKeySequence sequence(keySequence()[0]);
    qDebug() << "QKeySequence Edit Finish = " << sequence.toString();
    emit sig_setKeySequence(sequence);
}
