/*
 * Sends nested records through XML text and back, then checks the exact text and how odd input is
 * read. FIELDS lists the members that take part, and Chest combines numbers, lists, shared
 * pointers and a map so that one round trip covers them together.
 */
#include "Framework/Log/ObjectXml.h"
#include "Engine/Base/TextMap.h"
#include "Framework/Log/LogUtil.h"

#include <gtest/gtest.h>

namespace {
    ENUM(Metal, int, Gold, Silver)
    struct Ring {
        std::string name;
        float weight = 0;
        Metal metal{};
        FIELDS(Ring, name, weight, metal)
    };
    struct Chest {
        int64_t id = 0;
        bool isOpen = false;
        std::vector<Ring> rings;
        std::vector<int> keys;
        std::shared_ptr<Ring> best, worst;
        TextMap<int> prices;
        FIELDS(Chest, id, isOpen, rings, keys, best, worst, prices)
    };

    TEST(ObjectXmlTest, RecordsComeBackAsTheyWere)
    {
        // The values are picked to break a careless writer: an id beyond 32 bits, characters that
        // XML must escape, a float without an exact binary form, and a second ring with nothing
        // but defaults.
        Chest chest{.id = 1LL << 60, .isOpen = true, .rings = {{"<A & \"B\">", 0.1f, Metal::Silver}, {}}, .keys = {3, -4}};
        chest.best = std::make_shared<Ring>(Ring{.name = "기술"});
        chest.prices["a b"] = 7;
        const std::string text = ColoredLogHelper::SerializeObject(chest);
        const auto back = ColoredLogHelper::DeserializeObject<Chest>(text);
        // Comparing the texts also covers members without a check of their own, such as isOpen and
        // the second ring.
        EXPECT_EQ(ColoredLogHelper::SerializeObject(back), text);
        EXPECT_EQ(back.id, chest.id);
        EXPECT_EQ(back.rings.at(0).name, "<A & \"B\">");
        EXPECT_EQ(back.rings.at(0).weight, 0.1f);
        EXPECT_EQ(back.rings.at(0).metal, Metal::Silver);
        EXPECT_EQ(back.keys, chest.keys);
        EXPECT_EQ(back.best->name, "기술");
        // A null pointer has to come back null, not as a default Ring.
        EXPECT_FALSE(back.worst);
        EXPECT_EQ(*back.prices.Find("a b"), 7);
        EXPECT_EQ(ColoredLogHelper::SerializeObject(Ring{.name = "R", .weight = 2}),
            R"(<?xml version="1.0" encoding="utf-8"?><Ring><name>R</name><weight>2</weight><metal>Gold</metal></Ring>)");
        // An unknown element is skipped with all it contains, so the inner name A does not reach
        // the ring.
        EXPECT_EQ(ColoredLogHelper::DeserializeObject<Ring>("<Ring><x><name>A</name></x><name>B</name></Ring>").name, "B");
        // Text that is cut off throws instead of giving a half-filled record.
        EXPECT_ANY_THROW(ColoredLogHelper::DeserializeObject<Ring>("<Ring><name>"));
        EXPECT_EQ(ColoredLogHelper::UTF8ByteArrayToString(ColoredLogHelper::StringToUTF8ByteArray("가 a")), "가 a");
    }
}
