#pragma once

#include <QVector>

class QCronField;
struct CronMoment;

/// One piece of a field. The field owns its nodes; they may share operands.
class QCronNode
{
public:
    virtual ~QCronNode() = default;

    /// How far a value of the field is from what the node wants.
    virtual int next(int value) const = 0;
    virtual bool match(const CronMoment& moment) const = 0;
    /// Moves the moment towards the next match.
    virtual void process(CronMoment& moment) const = 0;

    // Not used by the client itself.
    void setField(const QCronField* field) { m_field = field; }

protected:
    const QCronField* m_field = nullptr;
};

/// "5"
class QCronIntNode : public QCronNode
{
public:
    explicit QCronIntNode(int value)
        : m_value(value)
    {
    }
    int value() const { return m_value; }

    int next(int value) const override { return m_value - value; }
    bool match(const CronMoment& moment) const override;
    void process(CronMoment& moment) const override;

private:
    int m_value;
};

/// "*"
class QCronAllNode : public QCronNode
{
public:
    int next(int) const override { return 0; }
    bool match(const CronMoment&) const override { return true; }
    void process(CronMoment&) const override {}
};

/// "1-5"
class QCronRangeNode : public QCronNode
{
public:
    QCronRangeNode(int begin, int end)
        : m_begin(begin)
        , m_end(end)
    {
    }
    int next(int value) const override { return contains(value) ? 1 : m_begin - value; }
    bool match(const CronMoment& moment) const override;
    void process(CronMoment& moment) const override;

private:
    bool contains(int value) const { return value >= m_begin && value <= m_end; }

    int m_begin;
    int m_end;
};

/// "*/15": what the operand matches and the step divides.
class QCronEveryNode : public QCronNode
{
public:
    QCronEveryNode(const QCronNode* operand, int step)
        : m_operand(operand)
        , m_step(step)
    {
    }
    int next(int value) const override;
    bool match(const CronMoment& moment) const override;
    void process(CronMoment& moment) const override;

private:
    const QCronNode* m_operand;
    int m_step;
};

/// "1,3-5,7"
class QCronListNode : public QCronNode
{
public:
    QVector<const QCronNode*>& nodes() { return m_nodes; }

    int next(int value) const override;
    bool match(const CronMoment& moment) const override;
    void process(CronMoment& moment) const override;

private:
    QVector<const QCronNode*> m_nodes;
};

/// "F", the public holidays.
class QCronHolidayNode : public QCronNode
{
public:
    int next(int) const override { return -1; }
    bool match(const CronMoment& moment) const override;
    void process(CronMoment& moment) const override;
};

/// "f", all other days.
class QCronNotHolidayNode : public QCronNode
{
public:
    int next(int) const override { return -1; }
    bool match(const CronMoment& moment) const override;
    void process(CronMoment& moment) const override;
};
