#include "Engine/Scene/Loop.h"
#include "Framework/QvApplication.h"

#include <gtest/gtest.h>

// After each test everything is as at the start of the process, so that their order makes no difference.
class FreshStart : public testing::EmptyTestEventListener {
    void OnTestProgramStart(const testing::UnitTest&) override { QvApplication::Settings(); }       // read once, from the true content
    void OnTestEnd(const testing::TestInfo&) override { loop::Shutdown(); }
};
static const bool isListening = (testing::UnitTest::GetInstance()->listeners().Append(new FreshStart), true);
