/*
 * Reads one field of a cron expression into nodes and moves a moment forward until the field
 * matches. parse() comes first: it takes nodes from the front of m_text, hands each on as the left
 * operand of a following operator, and keeps the last as root. advance() then lets the root move
 * the moment and goes on unit by unit. An invalid time in the moment means that the search has
 * ended without a match.
 */
#include "tools/wqcron/qcronfield.h"

#include <algorithm>

namespace {

// Both the highest year that a text can name and the end of the search in CronMoment::set().
constexpr int LAST_YEAR = 2099;

struct Range
{
    int min;
    int max;
};
/// Numbered by EField.
const Range RANGES[] = {{0, 59}, {0, 23}, {1, 31}, {1, 12}, {1, 7}, {1, LAST_YEAR}};

/// The lower fields that begin anew when a field moves on.
QVector<EField> getPreviousFields(EField field)
{
    switch (field) {
    case MINUTE:
        return {};
    case HOUR:
        return {MINUTE};
    case MONTH:
        return {DOM, HOUR, MINUTE};
    case YEAR:
        // The month is reset while the old day still stands, which works because January has 31
        // days.
        return {MONTH, DOM, HOUR, MINUTE};
    default:
        return {HOUR, MINUTE};
    }
}

} // namespace

void set(QDateTime& moment, EField field, int value)
{
    const QTime time = moment.time();
    const QDate date = moment.date();
    switch (field) {
    case MINUTE:
        // Seconds become 0 as well.
        return moment.setTime(QTime(time.hour(), value));
    case HOUR:
        return moment.setTime(QTime(value, time.minute()));
    case MONTH:
        // The day has to exist in the new month, or the date becomes invalid.
        return moment.setDate(QDate(date.year(), value, date.day()));
    case YEAR:
        return moment.setDate(QDate(value, date.month(), date.day()));
    default:
        return moment.setDate(QDate(date.year(), date.month(), value));
    }
}

int CronMoment::section(EField field) const
{
    switch (field) {
    case MINUTE:
        return time.time().minute();
    case HOUR:
        return time.time().hour();
    case DOM:
        return time.date().day();
    case MONTH:
        return time.date().month();
    case DOW:
        // Monday is 1 and Sunday 7, as in RANGES.
        return time.date().dayOfWeek();
    default:
        return time.date().year();
    }
}

void CronMoment::set(const QDateTime& moved)
{
    // Each move uses up one of movesLeft, so a search for 30 February ends as well. With 3 left,
    // two moves succeed and the third makes the time invalid.
    const bool goesOn = --movesLeft > 0 && moved.isValid() && moved.date().year() <= LAST_YEAR;
    time = goesOn ? moved : QDateTime();
}

QCronField::QCronField(EField field)
    : m_field(field)
    , m_min(RANGES[field].min)
    , m_max(RANGES[field].max)
{
}

void QCronField::advance(CronMoment& moment) const
{
    // Needs a root, so parse() must have read a text that wasn't empty.
    m_root->process(moment);
    while (moment.isValid() && !match(moment)) {
        applyOffset(moment, 1);
    }
}

void QCronField::applyOffset(CronMoment& moment, int units) const
{
    const QDateTime& time = moment.time;
    switch (m_field) {
    case MINUTE:
        return moment.set(time.addSecs(60 * units));
    case HOUR:
        return moment.set(time.addSecs(3600 * units));
    case MONTH:
        // Qt shortens the day if need be: 31 January plus one month is the last of February.
        return moment.set(time.addMonths(units));
    case YEAR:
        return moment.set(time.addYears(units));
    default:
        return moment.set(time.addDays(units));
    }
}

void QCronField::add(CronMoment& moment, int units) const
{
    applyOffset(moment, units);
    if (moment.isValid()) {
        // Without this reset, earlier matches in the new unit would be passed over: 10:45 plus one
        // hour becomes 11:00. These writes cost no move.
        for (const EField lower : getPreviousFields(m_field)) {
            set(moment.time, lower, RANGES[lower].min);
        }
    }
}

void QCronField::catchUp(CronMoment& moment, int value) const
{
    const int distance = value - this->value(moment);
    if (distance > 0) {
        add(moment, distance);
    } else if (distance < 0) {
        switch (m_field) {
        case MINUTE: // Whoever asks goes on minute by minute.
            break;
        case HOUR:
            // One less than 24: from 22 to 3 it adds 4 hours and stops at 2, which leaves a step
            // to advance(). In a night when the clocks skip an hour, 24 would jump past the
            // target.
            return add(moment, distance + 23);
        case MONTH:
            return add(moment, distance + 12);
        case DOW:
            return add(moment, distance + 7);
        case DOM:
            // From 30 January to day 5 it is -25 + 31 = 6 days, which gives 5 February.
            return add(moment, distance + moment.time.date().daysInMonth());
        case YEAR:
            // A year that has passed doesn't come again.
            moment.time = QDateTime();
        }
    }
}

// Reading the text.

void QCronField::parse(const QString& text)
{
    m_text = text;
    while (!m_text.isEmpty()) {
        // Takes at least one character or throws, so the loop ends. For "1-5" the root is first
        // the 1, then the range that has read it.
        m_root = _parseNode();
        m_lastNode = m_root;
    }
}

// The parser creates its nodes here, so that each is entered in m_nodes and knows its field.
template<class Node, class... Arguments>
Node* QCronField::make(Arguments... arguments)
{
    auto* node = new Node(arguments...);
    m_nodes.emplace_back(node);
    node->setField(this);
    return node;
}

bool QCronField::take(char character)
{
    if (peek() != character) {
        return false;
    }
    m_text.remove(0, 1);
    return true;
}

QCronNode* QCronField::_parseNode()
{
    if (peek().isDigit()) {
        return _parseInt();
    }
    if (take('*')) {
        return make<QCronAllNode>();
    }
    if (m_field == DOM && take('F')) {
        return make<QCronHolidayNode>();
    }
    if (m_field == DOM && take('f')) {
        return make<QCronNotHolidayNode>();
    }
    // A range without a beginning gets its own message in _parseRange(); a list or step without a
    // left operand falls through to the exception below.
    if (peek() == '-') {
        return _parseRange();
    }
    if (peek() == ',' && m_lastNode) {
        return _parseList();
    }
    if (peek() == '/' && m_lastNode) {
        return _parseEvery();
    }
    throw QCronFieldException(QString("Unexpected character %1").arg(peek()));
}

QCronIntNode* QCronField::_parseInt()
{
    if (!peek().isDigit()) {
        throw QCronFieldException(QString("%1 contains an invalid integer").arg(m_text));
    }
    qint64 value = 0;
    while (peek().isDigit()) {
        // Held at the largest int, so that a long row of digits can't overflow and still fails the
        // range check.
        value = std::min<qint64>(value * 10 + peek().digitValue(), std::numeric_limits<int>::max());
        m_text.remove(0, 1);
    }
    if (value < m_min || value > m_max) {
        throw QCronFieldException(QString("Value %1 out of range [%2;%3]").arg(value).arg(m_min).arg(m_max));
    }
    return make<QCronIntNode>(static_cast<int>(value));
}

QCronNode* QCronField::_parseEvery()
{
    const QCronNode* operand = m_lastNode;
    take('/');
    const int step = _parseInt()->value();
    // The step has passed the field's range check as well, so 0 gets this far only for minutes and
    // hours.
    if (step == 0) {
        throw QCronFieldException("A step can't be 0");
    }
    return make<QCronEveryNode>(operand, step);
}

QCronNode* QCronField::_parseRange()
{
    if (!m_lastNode) {
        throw QCronFieldException(QString("Syntax error at %1: range has no beginning").arg(m_text));
    }
    // Only a single number can begin a range: in "1-5-7" the second dash follows a range and is
    // refused.
    const auto* begin = dynamic_cast<const QCronIntNode*>(m_lastNode);
    if (!begin) {
        throw QCronFieldException(QString("Syntax error: expected an interger at %1").arg(m_text));
    }
    take('-');
    const int end = _parseInt()->value();
    // A range doesn't wrap round: 22-3 is refused for hours, while 5-5 is accepted.
    if (begin->value() > end) {
        throw QCronFieldException(QString("Invalid range: end is before start at %1").arg(m_text));
    }
    return make<QCronRangeNode>(begin->value(), end);
}

QCronNode* QCronField::_parseList()
{
    auto* list = make<QCronListNode>();
    list->nodes().append(m_lastNode);
    // A dash right after the comma finds the list as its left side, which is no number, and is
    // refused.
    m_lastNode = list;
    while (!m_text.isEmpty()) {
        // An element that began with an operator would hold the list that holds it.
        if (take(',') && (peek() == ',' || peek() == '/')) {
            throw QCronFieldException(QString("Unexpected character %1").arg(peek()));
        }
        m_lastNode = _parseNode();
        list->nodes().append(m_lastNode);
    }
    return list;
}
