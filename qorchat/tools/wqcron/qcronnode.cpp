#include "tools/wqcron/qcronnode.h"

#include "tools/wqcron/holiday.h"
#include "tools/wqcron/qcronfield.h"

#include <algorithm>

namespace {

QDateTime midnight(const QDate& date)
{
    return {date, QTime(0, 0), Qt::UTC};
}

} // namespace

bool QCronIntNode::match(const CronMoment& moment) const
{
    return m_field->value(moment) == m_value;
}

void QCronIntNode::process(CronMoment& moment) const
{
    m_field->catchUp(moment, m_value);
}

bool QCronRangeNode::match(const CronMoment& moment) const
{
    return contains(m_field->value(moment));
}

void QCronRangeNode::process(CronMoment& moment) const
{
    if (!match(moment)) {
        m_field->catchUp(moment, m_begin);
    } else if (m_field->field() == MINUTE) {
        m_field->add(moment, 1);
    }
}

int QCronEveryNode::next(int value) const
{
    const int distance = m_operand->next(value);
    return distance == 1 ? m_step - value % m_step : distance;
}

bool QCronEveryNode::match(const CronMoment& moment) const
{
    return m_operand->match(moment) && m_field->value(moment) % m_step == 0;
}

void QCronEveryNode::process(CronMoment& moment) const
{
    m_operand->process(moment);
    while (moment.isValid() && m_field->value(moment) % m_step != 0) {
        m_field->add(moment, 1);
        if (moment.isValid()) {
            m_operand->process(moment);
        }
    }
}

int QCronListNode::next(int value) const
{
    for (const QCronNode* node : m_nodes) {
        const int distance = node->next(value);
        if (distance > 0 && distance != m_field->max() + 1) {
            return distance;
        }
    }
    return m_nodes.first()->next(value);
}

bool QCronListNode::match(const CronMoment& moment) const
{
    return std::any_of(m_nodes.begin(), m_nodes.end(), [&](const QCronNode* node) { return node->match(moment); });
}

void QCronListNode::process(CronMoment& moment) const
{
    const int value = m_field->value(moment);
    const auto ahead =
        std::find_if(m_nodes.begin(), m_nodes.end(), [&](const QCronNode* node) { return node->next(value) >= 0; });
    (ahead == m_nodes.end() ? m_nodes.first() : *ahead)->process(moment);
}

bool QCronHolidayNode::match(const CronMoment& moment) const
{
    return Holiday::isHoliday(moment.time.date());
}

void QCronHolidayNode::process(CronMoment& moment) const
{
    if (!match(moment)) {
        moment.set(midnight(Holiday::next(moment.time.date())));
    }
}

bool QCronNotHolidayNode::match(const CronMoment& moment) const
{
    return !Holiday::isHoliday(moment.time.date());
}

void QCronNotHolidayNode::process(CronMoment& moment) const
{
    if (!match(moment)) {
        moment.set(midnight(moment.time.date().addDays(1)));
    }
}
