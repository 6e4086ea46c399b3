#pragma once

#include <gtest/gtest.h>
#include <ostream>

/// Repeats the failures at the end, behind all that was logged.
class FailuresLast : public testing::EmptyTestEventListener
{
public:
    /// From a global object's initialiser: it must be there before the tests start.
    static bool listen(std::ostream& output)
    {
        testing::UnitTest::GetInstance()->listeners().Append(new FailuresLast(output));
        return true;
    }

private:
    explicit FailuresLast(std::ostream& output)
        : m_output(output)
    {
    }

    void OnTestStart(const testing::TestInfo& test) override
    {
        m_test = std::string(test.test_suite_name()) + '.' + test.name();
    }
    void OnTestPartResult(const testing::TestPartResult& result) override
    {
        if (result.failed()) {
            m_failures << m_test << '\n' << result << '\n';
        }
    }
    void OnTestProgramEnd(const testing::UnitTest& all) override
    {
        if (all.Failed()) {
            m_output << "\nWhat failed:\n" << m_failures.str() << std::flush;
        }
    }

    std::ostream& m_output;
    std::string m_test;
    std::ostringstream m_failures;
};
