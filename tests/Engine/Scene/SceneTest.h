#pragma once
#include "Engine/Base/Log.h"
#include "Engine/Scene/Clocks.h"
#include "Engine/Scene/Loop.h"
#include "Engine/Scene/World.h"

#include <gtest/gtest.h>
#include <utility>

// A world of its own for each test, driven with given frame times.
class SceneTest : public testing::Test {
protected:
    SceneTest()
    {
        _log = enginelog::onLine.Add([this](std::string_view text, std::string_view, enginelog::Type type) {
            if (type != enginelog::Type::Log)
                errors.emplace_back(text);
        });
    }
    ~SceneTest() override
    {
        loop::Shutdown();
        enginelog::onLine.Remove(_log);
        EXPECT_EQ(std::vector<std::string>(), errors) << "Who expects errors takes them: TakeErrors()";
    }

    static void Frames(int count, double seconds = 0.05)
    {
        while (count-- > 0)
            loop::RunFrame(seconds);
    }

    std::vector<std::string> TakeErrors() { return std::exchange(errors, {}); }

    std::vector<std::string> errors;    // and warnings. What is left at its end fails the test

private:
    Event<std::string_view, std::string_view, enginelog::Type>::Handler _log;
};
