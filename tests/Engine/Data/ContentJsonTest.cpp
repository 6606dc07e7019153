/*
 * Reads a faulty text into a map of structs and checks that each mistake is logged with its line
 * while the good values still arrive.
 */
#include "Engine/Data/ContentJson.h"

#include "Engine/Base/Log.h"
#include "Engine/Base/TextMap.h"
#include "Engine/Base/Vec.h"
#include "Engine/Scene/Tween.h"

#include <gtest/gtest.h>

namespace {
    struct Lamp {
        Color color;
        int power = 1;
        std::vector<Ease> eases;
        FIELDS(Lamp, color, power, eases)
    };
}

TEST(ContentJson, EveryMistakeIsToldWithItsLineAndTheRestIsRead)
{
    std::vector<std::string> errors;
    const auto listener =
        enginelog::onLine.Add([&](std::string_view text, std::string_view, enginelog::Type) { errors.emplace_back(text); });
    TextMap<Lamp> lamps;
    const std::string_view text = "{\"a\": {\"colour\": 1,\n\"power\": \"x\",\n\"eases\": [\"SineIn\",\n\"Soft\"]},\n"
                                  "\"b\": {\"color\": \"ff0000\", \"power\": 5}}";
    ReadContentJson("Lamps.json", {{}, text, 1}, *TypeOf<TextMap<Lamp>>(), &lamps);
    // The listener holds a reference to the local list of errors, so it must go before the
    // function ends.
    enginelog::onLine.Remove(listener);
    EXPECT_EQ(errors,
        (std::vector<std::string>{"Lamps.json:1: Lamp has no colour",
            "Lamps.json:2: JSON: \"power\" wants a whole number, not a text", "Lamps.json:4: Ease has no Soft"}));
    EXPECT_EQ(lamps["a"].eases[0], Ease::SineIn);
    EXPECT_EQ(lamps["b"].power, 5);
}
