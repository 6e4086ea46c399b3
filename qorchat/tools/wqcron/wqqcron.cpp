#include "tools/wqcron/wqqcron.h"

#include <algorithm>
#include <QTimer>

namespace {

/// Far more than any sensible expression has; what a text can nest grows with its length.
constexpr int MAX_LENGTH = 512;

constexpr qint64 MINUTE_MS = 60'000;
constexpr qint64 DAY_MS = 24 * 60 * MINUTE_MS;

/// The wall clock at a moment, in a form that knows no changes of the clock.
CronMoment wallClock(const QDateTime& moment)
{
    const QDateTime local = moment.toLocalTime();
    return {QDateTime(local.date(), local.time(), Qt::UTC)};
}

/// The moment after `from` at which the clock shows this time. Invalid when the clock skips it.
QDateTime localMoment(const QDateTime& wallClock, const QDateTime& from)
{
    const QDateTime moment(wallClock.date(), wallClock.time());
    if (moment.isValid() && moment <= from) {
        // An hour that comes twice: `from` lies in the second one.
        return QDateTime(wallClock.date(), wallClock.time(), Qt::OffsetFromUTC, from.toLocalTime().offsetFromUtc())
            .toLocalTime();
    }
    return moment;
}

} // namespace

WqQCron::WqQCron()
    : m_fields{QCronField(MINUTE), QCronField(HOUR), QCronField(DOM),
               QCronField(MONTH),  QCronField(DOW),  QCronField(YEAR)}
{
    m_valid = false;
}

WqQCron::WqQCron(const QString& pattern)
    : WqQCron()
{
    m_pattern = pattern;
    _parsePattern(pattern);
    if (m_valid) {
        _checkState();
    }
}

void WqQCron::_parsePattern(const QString& pattern)
{
    if (pattern.contains('\n')) {
        return _setError("'\n' is an invalid field separator.");
    }
    if (pattern.size() > MAX_LENGTH) {
        return _setError("The expression is too long");
    }
    const QStringList parts = pattern.simplified().split(' ', Qt::SkipEmptyParts);
    if (parts.size() != static_cast<int>(m_fields.size())) {
        return _setError(QString("Wrong number of fields: expected 6, got %1").arg(parts.size()));
    }
    try {
        for (std::size_t field = 0; field < m_fields.size(); ++field) {
            m_fields[field].parse(parts.at(static_cast<int>(field)));
        }
        m_valid = true;
    } catch (const QCronFieldException& exception) {
        _setError(exception.message());
    }
}

void WqQCron::_setError(const QString& error)
{
    m_valid = false;
    m_error = error;
}

bool WqQCron::match(const QDateTime& moment) const
{
    const CronMoment wall = wallClock(moment);
    return m_valid && wall.isValid() &&
           std::all_of(m_fields.begin(), m_fields.end(), [&](const QCronField& field) { return field.match(wall); });
}

QDateTime WqQCron::next(const QDateTime& from) const
{
    if (!m_valid) {
        return {};
    }
    CronMoment moment = wallClock(from.addMSecs(MINUTE_MS));
    while (moment.isValid()) {
        if (std::all_of(m_fields.begin(), m_fields.end(),
                        [&](const QCronField& field) { return field.match(moment); })) {
            const QDateTime found = localMoment(moment.time, from);
            if (found.isValid()) {
                return found;
            }
            moment.set(moment.time.addMSecs(MINUTE_MS));
        }
        for (const EField field : {YEAR, DOW, MONTH, DOM, HOUR, MINUTE}) {
            if (moment.isValid()) {
                m_fields[field].advance(moment);
            }
        }
    }
    return {};
}

void WqQCron::_checkState()
{
    const QDateTime now = QDateTime::currentDateTime();
    qint64 delay = MINUTE_MS;
    if (match(now)) {
        emit activated();
        m_active = true;
    } else {
        if (m_active) {
            emit deactivated();
            m_active = false;
        }
        const QDateTime moment = next(now);
        if (!moment.isValid()) {
            return;
        }
        // A day at most: the clock may be set meanwhile.
        delay = qBound<qint64>(1000, now.secsTo(moment) * 1000, DAY_MS);
    }
    QTimer::singleShot(static_cast<int>(delay), Qt::VeryCoarseTimer, this, &WqQCron::_checkState);
}
