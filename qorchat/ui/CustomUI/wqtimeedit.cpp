/*
 * Lays a time field over a combo box, so that a time can be typed or picked. The field holds the
 * value that time() returns. What is typed reaches the combo through setTime, and what is picked
 * reaches the field through slot_timeCbbTextChanged. An event filter on the field watches focus
 * and wheel, and reports the time when the field is left.
 */
#include "ui/CustomUI/wqtimeedit.h"

#include "ui/CustomUI/timeeditcbx.h"
#include "ui/CustomUI/typededit.h"

#include <QAbstractItemView>
#include <QEvent>
#include <QHBoxLayout>

namespace {

const char FORMAT[] = "hh:mm";
const int HALF_HOUR = 1800;
const int HALF_HOURS = 48;
const int ARROW_WIDTH = 36;

} // namespace

WqTimeEdit::WqTimeEdit(QWidget* parent)
    : QWidget(parent)
    , m_timeEdit(new TypedEdit<QTimeEdit>)
    , m_timeCombo(new TimeEditCbx)
{
    // Row 17 is 17 * 1800 = 30600 seconds after midnight, or 08:30; the last row, 47, is 23:30.
    for (int row = 0; row < HALF_HOURS; ++row) {
        m_timeCombo->addItem(QTime(0, 0).addSecs(row * HALF_HOUR).toString(FORMAT));
    }
    m_timeCombo->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Expanding);
    auto* column = new QVBoxLayout(this);
    column->setContentsMargins(0, 0, 0, 0);
    column->addWidget(m_timeCombo);

    m_timeEdit->setButtonSymbols(QAbstractSpinBox::NoButtons);
    m_timeEdit->setDisplayFormat(FORMAT);
    m_timeEdit->setWrapping(true);
    m_timeEdit->setFocusPolicy(Qt::StrongFocus);
    m_timeEdit->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Expanding);
    m_timeEdit->installEventFilter(this);
    // The field sits in a layout on the combo itself. The margin on the right leaves the arrow
    // free to be clicked.
    auto* row = new QHBoxLayout(m_timeCombo);
    row->setContentsMargins(0, 0, ARROW_WIDTH, 0);
    row->addWidget(m_timeEdit);
    m_timeCombo->setFocusProxy(m_timeEdit);
    setFocusProxy(m_timeEdit);
    setTime(QTime::currentTime());

    connect(m_timeCombo, &QComboBox::currentTextChanged, this, &WqTimeEdit::slot_timeCbbTextChanged);
    // Picking the row that is already current does not change the text, so currentTextChanged
    // stays silent and activated has to apply the time.
    connect(m_timeCombo, QOverload<int>::of(&QComboBox::activated), this, [this](int row) {
        slot_timeCbbTextChanged(m_timeCombo->itemText(row)); // What was typed may stand above the current entry.
        m_timeEdit->selectAll();                             // What is typed next takes its place.
        emit sig_activated(row);
    });
    connect(m_timeCombo, &TimeEditCbx::sig_popupHide, m_timeEdit, &QAbstractSpinBox::selectAll);
    // The list opens at the time that was typed.
    connect(m_timeEdit, &QTimeEdit::timeChanged, this, &WqTimeEdit::setTime);
    connect(m_timeCombo, &TimeEditCbx::sig_popupShow, this, [this] {
        // The division rounds down to the half hour before: 09:50 is 35400 seconds, which gives
        // row 19, or 09:30.
        const int row = QTime(0, 0).secsTo(time()) / HALF_HOUR;
        m_timeCombo->view()->scrollTo(m_timeCombo->model()->index(row, 0), QAbstractItemView::PositionAtCenter);
    });
}

void WqTimeEdit::setTime(const QTime& time)
{
    m_timeEdit->setTime(time);
    // Without the blocker the combo's new text would be written straight back into the field. The
    // call that comes from timeChanged ends here, because setting the same time again signals
    // nothing.
    const QSignalBlocker quiet(m_timeCombo);
    m_timeCombo->setCurrentText(time.toString(FORMAT));
}

QTime WqTimeEdit::time() const
{
    return m_timeEdit->time();
}

bool WqTimeEdit::popupIsShow() const
{
    return m_timeCombo->popupIsShow();
}

// This hides the slot of QWidget, which is not virtual. Only the combo is disabled; the field on
// top of it is hidden, so that the combo's own text can be seen.
void WqTimeEdit::setEnabled(bool enabled)
{
    m_timeCombo->setEnabled(enabled);
    m_timeEdit->setVisible(enabled);
}

void WqTimeEdit::slot_timeCbbTextChanged(const QString& text)
{
    const QTime time = QTime::fromString(text, FORMAT);
    // Text that does not read as hours and minutes leaves the field as it was.
    if (time.isValid()) {
        m_timeEdit->setTime(time);
    }
}

bool WqTimeEdit::eventFilter(QObject* object, QEvent* event)
{
    if (object == m_timeEdit && (event->type() == QEvent::FocusIn || event->type() == QEvent::FocusOut)) {
        // The frame around the field shows the focus.
        m_timeCombo->setProperty("fieldInFocus", event->type() == QEvent::FocusIn);
        // A style sheet rule that depends on the property takes effect only when the widget is
        // polished again.
        style()->unpolish(m_timeCombo);
        style()->polish(m_timeCombo);
    }
    // The filter runs before the field handles the event itself, so the typed text is interpreted
    // first and the signal carries the new time. A field that loses focus because it is being
    // hidden reports nothing.
    if (object == m_timeEdit && event->type() == QEvent::FocusOut && isVisible() && m_timeEdit->hasAcceptableInput()) {
        m_timeEdit->interpretText();
        emit sig_edittingFinished(m_timeEdit->time());
    }
    if (object == m_timeEdit && event->type() == QEvent::Wheel) {
        event->ignore(); // The page scrolls.
        // Returning true keeps the field from changing the time, while the ignored event goes on
        // to the parent.
        return true;
    }
    return QWidget::eventFilter(object, event);
}
