/*
 * Sets up, before the first test runs, the application context that the records look things up in:
 * Anna is the current user and Ben a known person. The context stays installed in the data manager
 * until all tests are over, so a change one test makes to it is seen by the next.
 */
#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"

#include <gtest/gtest.h>

namespace {

/// The session behind the records: Anna is signed in, and knows Ben.
class AnnasSession : public testing::Environment
{
    void SetUp() override
    {
        m_context.emplace();
        WqDatatManager::Instance()->setContext(&*m_context);
        m_context->setCurrentUserID("u-anna");
        m_context->setCompanyName("Harbour Studio");
        for (const auto& [id, name] : {std::pair("u-anna", "Anna"), std::pair("u-ben", "Ben")}) {
            const auto person = QSharedPointer<WqPerson>::create();
            person->setId(id);
            person->setName(name);
            m_context->addPerson(person);
            // The current user must be set before this loop, or nobody would match here.
            if (person->getId() == m_context->currentUserID()) {
                m_context->setMyself(person);
            }
        }
    }

    void TearDown() override
    {
        // The manager lets go of the pointer first, because the context it points to is destroyed
        // next.
        WqDatatManager::Instance()->setContext(nullptr);
        m_context.reset();
    }

    std::optional<WqAppContext> m_context;
};

// GoogleTest owns the registered environment and deletes it itself.
[[maybe_unused]] const auto* const session = testing::AddGlobalTestEnvironment(new AnnasSession);

} // namespace
