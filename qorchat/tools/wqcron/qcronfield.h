#pragma once

#include "tools/wqcron/qcronnode.h"

#include <memory>
#include <QDateTime>
#include <QString>
#include <vector>

/// The fields of an expression, in the order in which they are written.
enum EField { MINUTE, HOUR, DOM, MONTH, DOW, YEAR };

/// Puts a value into one field of a moment. A minute or an hour clears the seconds.
void set(QDateTime& moment, EField field, int value);

/// What is wrong with the text of a field.
class QCronFieldException
{
public:
    explicit QCronFieldException(const QString& message)
        : m_message(message)
    {
    }
    QString message() const { return m_message; }

private:
    QString m_message;
};

/// A moment of the wall clock on its way to the next match: changes of the clock don't concern it. It becomes invalid
/// with the year 2100, and when so many moves have led nowhere that nothing can match.
struct CronMoment
{
    QDateTime time;
    int movesLeft = 20'000;

    bool isValid() const { return time.isValid(); }
    int section(EField field) const;
    void set(const QDateTime& moved);
};

/// One field of an expression: its range, and the nodes read from its text.
class QCronField
{
public:
    explicit QCronField(EField field);

    /// Reads the whole text, or throws a QCronFieldException.
    void parse(const QString& text);

    bool match(const CronMoment& moment) const { return m_root->match(moment); }
    /// Moves the moment on to the next one that this field lets through.
    void advance(CronMoment& moment) const;

    // The moves that the nodes use.
    int value(const CronMoment& moment) const { return moment.section(m_field); }
    EField field() const { return m_field; }
    int max() const { return m_max; }
    /// Moves by units of this field, and touches no other.
    void applyOffset(CronMoment& moment, int units) const;
    /// Moves by units of this field, and puts the lower fields to their beginning.
    void add(CronMoment& moment, int units) const;
    /// Moves to a value of this field, or near it where it lies before the present one.
    void catchUp(CronMoment& moment, int value) const;

private:
    template<class Node, class... Arguments>
    Node* make(Arguments... arguments);
    QCronNode* _parseNode();
    QCronIntNode* _parseInt();
    QCronNode* _parseEvery();
    QCronNode* _parseRange();
    QCronNode* _parseList();
    /// The next character, or a zero.
    QChar peek() const { return m_text.isEmpty() ? QChar() : m_text.at(0); }
    bool take(char character);

    EField m_field;
    int m_min;
    int m_max;
    QString m_text;
    QCronNode* m_lastNode = nullptr;
    QCronNode* m_root = nullptr;
    std::vector<std::unique_ptr<QCronNode>> m_nodes;
};
