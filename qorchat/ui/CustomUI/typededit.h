#pragma once

#include <QDateEdit>
#include <QKeyEvent>
#include <QLineEdit>
#include <QLocale>
#include <QTimeEdit>

#include <type_traits>
#include <utility>

namespace TypedText {

// What people type, in digits alone or with the usual marks between them. Invalid for anything else.
QDate toDate(const QString& text);
QTime toTime(const QString& text);

/// The marks that stand before this place.
int partAt(const QString& text, int position);

} // namespace TypedText

/// A date or time whose text is typed as a whole. The toolkit's own fields take it part by part, and make another one
/// of it. The value follows when the typing ends: with Return, or when the field is left. A text that is no date or
/// time stays. Who reads the value asks hasAcceptableInput(), and calls interpretText(), which would bring the former
/// one back.
template<class Field>
class TypedEdit : public Field
{
public:
    TypedEdit()
    {
        this->setTimeSpec(Qt::UTC);    // Where clocks skip midnight, that day is a day all the same.
        this->setLocale(QLocale::c()); // Arabic digits would stand in another order.
        this->setKeyboardTracking(false);
        // The cursor no longer ends the part that it leaves.
        QObject::disconnect(this->lineEdit(), &QLineEdit::cursorPositionChanged, this, nullptr);
        this->lineEdit()->installEventFilter(this);
    }

    /// Changes the part in which the cursor stands; the day or the hour, when all is selected.
    void stepBy(int steps) override
    {
        const bool isWhole = this->lineEdit()->selectedText() == this->text();
        const int position = isWhole ? (IS_DATE ? this->text().size() : 0) : this->lineEdit()->cursorPosition();
        const int part = TypedText::partAt(this->text(), position);
        this->interpretText();
        if constexpr (IS_DATE) {
            const QDate date = this->date();
            this->setDate(part == 0 ? date.addYears(steps) : part == 1 ? date.addMonths(steps) : date.addDays(steps));
        } else {
            this->setTime(this->time().addSecs(steps * (part == 0 ? 3600 : 60)));
        }
        this->lineEdit()->setCursorPosition(position);
    }

    /// The first click and a double click take the whole text.
    bool eventFilter(QObject* object, QEvent* event) override
    {
        const bool isDouble = event->type() == QEvent::MouseButtonDblClick;
        const bool isFirst = event->type() == QEvent::MouseButtonRelease && std::exchange(m_isEntered, false);
        if (isDouble || (isFirst && !this->lineEdit()->hasSelectedText())) {
            this->selectAll();
        }
        return isDouble || Field::eventFilter(object, event);
    }

protected:
    QValidator::State validate(QString& text, int&) const override
    {
        const QDate date = dateTimeFromText(text).date();
        const bool isPossible = date.isValid() && date >= this->minimumDate() && date <= this->maximumDate();
        return isPossible ? QValidator::Acceptable : QValidator::Intermediate;
    }

    void fixup(QString&) const override {}

    QDateTime dateTimeFromText(const QString& text) const override
    {
        if constexpr (IS_DATE) {
            return {TypedText::toDate(text), this->time(), Qt::UTC};
        } else {
            const QTime time = TypedText::toTime(text);
            return time.isValid() ? QDateTime(this->date(), time, Qt::UTC) : QDateTime();
        }
    }

    QAbstractSpinBox::StepEnabled stepEnabled() const override
    {
        return QAbstractSpinBox::StepUpEnabled | QAbstractSpinBox::StepDownEnabled;
    }

    /// Return leaves a text that is no date or time to whoever takes the key.
    void keyPressEvent(QKeyEvent* event) override
    {
        const bool confirms = event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter;
        if (confirms && !this->hasAcceptableInput()) {
            event->ignore();
        } else {
            QAbstractSpinBox::keyPressEvent(event);
        }
    }

    void focusInEvent(QFocusEvent* event) override
    {
        m_isEntered = event->reason() == Qt::MouseFocusReason;
        QAbstractSpinBox::focusInEvent(event);
    }

    void focusOutEvent(QFocusEvent* event) override
    {
        if (this->hasAcceptableInput()) {
            QAbstractSpinBox::focusOutEvent(event);
        } else {
            this->lineEdit()->event(event);
            QWidget::focusOutEvent(event);
        }
    }

    bool focusNextPrevChild(bool next) override { return QWidget::focusNextPrevChild(next); }

private:
    static constexpr bool IS_DATE = std::is_same_v<Field, QDateEdit>;

    bool m_isEntered = false; ///< By a click that hasn't ended.
};
