#pragma once

#include "tools/plaintext.h"

#include <mutex>

/// Records are shared between the GUI, the business and the library threads: one small mutex guards all fields of a
/// record, those of its bases included. Getters copy out, setters store, and copying a record gives a consistent whole
/// with a lock of its own.
///
/// While a record holds its lock it calls nothing but the getters of the records inside it, so that whoever owns
/// records may use them under a lock of his own.
class RecordLock
{
protected:
    using Hold = std::unique_lock<std::mutex>;

    RecordLock() = default;
    RecordLock(const RecordLock&, const Hold&) {}
    void assign(const RecordLock&) {}

    [[nodiscard]] Hold hold() const { return Hold(m_mutex); }

private:
    mutable std::mutex m_mutex;
};

/// Adds the fields of one class of records to its base, under the base's lock.
template<class Base, class FieldsOfClass>
class Record : public Base
{
public:
    Record() = default;
    Record(const Record& other)
        : Record(other, other.hold())
    {
    }

    Record& operator=(const Record& other)
    {
        if (this != &other) {
            const Record copy(other);
            const auto hold = this->hold();
            assign(copy);
        }
        return *this;
    }

protected:
    using Fields = FieldsOfClass;
    using typename Base::Hold;

    Record(const Record& other, const Hold& hold)
        : Base(other, hold)
        , m_fields(other.m_fields)
    {
    }

    void assign(const Record& other)
    {
        Base::assign(other);
        m_fields = other.m_fields;
    }

    template<class T>
    T read(T Fields::* field) const
    {
        const auto hold = this->hold();
        return m_fields.*field;
    }

    template<class T>
    void write(T Fields::* field, const T& value)
    {
        const auto hold = this->hold();
        m_fields.*field = value;
    }

    Fields snapshot() const
    {
        const auto hold = this->hold();
        return m_fields;
    }

    Fields m_fields; ///< Touched only under hold().
};

/// The accessors of one field.
#define RECORD_FIELD(field, getter, setter) RECORD_TEXT(field, getter, setter, )

/// The same for what other people have written: "limited" is asName or asLongText.
#define RECORD_TEXT(field, getter, setter, limited)                                                                    \
    decltype(Fields::field) getter() const                                                                             \
    {                                                                                                                  \
        return this->read(&Fields::field);                                                                             \
    }                                                                                                                  \
    void setter(const decltype(Fields::field)& value)                                                                  \
    {                                                                                                                  \
        this->write(&Fields::field, limited(value));                                                                   \
    }
