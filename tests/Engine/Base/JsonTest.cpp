/*
 * Checks the reading of JSON into C++ records, the writing back, and the splitting of a text into
 * its parts. The structs name their members with FIELDS; FromJson fills those and leaves the
 * others at their defaults, and ToJson writes them out. Text that cannot be read, or asks for too
 * much, ends in a JsonError.
 */
#include "Engine/Base/Json.h"
#include "Engine/Base/TextMap.h"
#include "Engine/Base/Vec.h"

#include <gtest/gtest.h>

namespace {
    ENUM(Fruit, int, Apple = 3, Pear, Plum = 1 << 4, Both = Apple | Plum)

    struct Basket {
        // The default is not 0, so a test can tell a value that was kept from one that was
        // cleared.
        int ruby = 1;
        std::string name;
        FIELDS(Basket, ruby, name)
        ALIASES(Basket, "cash=ruby")
    };

    struct Stall : Basket {
        Fruit fruit = Fruit::Pear;
        std::vector<std::shared_ptr<Basket>> baskets;
        std::optional<std::vector<int>> prices;
        int slots[3]{};
        TextMap<int> stock;
        int64_t big = 0;
        FIELDS_ON(Stall, Basket, fruit, baskets, prices, slots, stock, big)
    };

    TEST(Json, RecordsKeepTheirValuesOnTheWayThere_AndBack)
    {
        // "cash" is an alias and fills ruby. The big number is 2^53 + 1, which a double cannot
        // hold, so it must be read as an integer. Two values for three slots leave the last at 0.
        const auto stall =
            FromJson<Stall>(R"({"cash":7,"fruit":"Plum","baskets":[{"name":"a\u0022\uD83C\uDF4E"},null],"slots":[1,2],
            "stock":{"z":1,"a":2},"big":9007199254740993,"unknown":{"x":[1]}})");
        EXPECT_EQ(stall.ruby, 7);
        EXPECT_EQ(stall.fruit, Fruit::Plum);
        EXPECT_EQ(EnumValue<Fruit>("Both"), Fruit::Both);
        ASSERT_EQ(stall.baskets.size(), 2u);
        EXPECT_EQ(stall.baskets[0]->name, "a\"🍎");
        EXPECT_EQ(stall.baskets[1], nullptr);
        EXPECT_FALSE(stall.prices);
        // A record's own fields come before those of its base, the alias is written as well, and
        // stock keeps the order of its keys.
        EXPECT_EQ(ToJson(stall, {.ascii = true}),
            R"({"fruit":"Plum","baskets":[{"ruby":1,"name":"a\"\ud83c\udf4e","cash":1},null],"prices":null,"slots":[1,2,0],)"
            R"("stock":{"z":1,"a":2},"big":9007199254740993,"ruby":7,"name":"","cash":7})");
    }

    struct Lamp {
        Color color;
        Vec3 place;
        FIELDS(Lamp, color, place)
    };

    TEST(Json, ColoursAndPlacesHaveAShortForm)
    {
        // Red, green, blue and alpha: the last pair, 80, is 128 of 255.
        const auto lamp = FromJson<Lamp>(R"({"color":"#ff000080","place":[1,2.5,-3]})");
        EXPECT_EQ(lamp.color, Color::Rgb(0xff0000, 128 / 255.0f));
        EXPECT_EQ(lamp.place, (Vec3{1, 2.5f, -3}));
        EXPECT_THROW(FromJson<Lamp>(R"({"color":"red"})"), JsonError);
        EXPECT_THROW(FromJson<Lamp>(R"({"place":[1,2,3,4]})"), JsonError);
    }

    TEST(Json, MissingAndNullKeepTheDefault)
    {
        // An unknown enum name counts as missing and does not throw.
        const auto stall = FromJson<Stall>(R"({"ruby":null,"fruit":"Kiwi"})");
        EXPECT_EQ(stall.ruby, 1);
        EXPECT_EQ(stall.fruit, Fruit::Pear);
    }

    TEST(Json, WrongValuesNameTheirKey)
    {
        // 3000000000 is beyond a 32-bit int, and 1.5 is refused rather than cut to 1.
        const std::pair<const char*, const char*> cases[] = {
            {R"({"ruby":3000000000})", "ruby"},
            {R"({"ruby":1.5})", "ruby"},
            {R"({"name":5})", "name"},
            {R"({"baskets":{}})", "baskets"},
            {R"({"ruby":)", "JSON"},
        };
        for (const auto& [text, key] : cases) {
            try {
                FromJson<Stall>(text);
                ADD_FAILURE() << text;
            } catch (const JsonError& error) {
                EXPECT_NE(std::string(error.what()).find(key), std::string::npos) << error.what();
            }
        }
        // Depth is limited: 100 nested arrays are too many.
        EXPECT_THROW(FromJson<Stall>(std::string(100, '[') + std::string(100, ']')), JsonError);
    }

    // Whoever cuts a name at a length may cut a sign in two.
    TEST(Json, HalfASignIsAStrangeLetter)
    {
        // A half surrogate becomes U+FFFD, and a full pair right after it must still be joined. In
        // the last case the first backslash is itself escaped, so the letters behind it are plain
        // text.
        const std::pair<const char*, const char*> cases[] = {{R"("Bram\ud83c")", "Bram\uFFFD"},
            {R"("\udf33 and \ud83c\udf33")", "\uFFFD and 🌳"}, {R"("\ud83c\ud83c\udf33")", "\uFFFD🌳"},
            {R"("\\ud83c\ud83c")", "\\ud83c\uFFFD"}};
        for (const auto& [text, wanted] : cases)
            EXPECT_EQ(FromJson<std::string>(text), wanted);
    }

    // Makes an empty {} expensive: two characters ask for 64 strings.
    struct Shelf {
        std::string boxes[64];
        FIELDS(Shelf, boxes)
    };

    // Servers are not always who they seem.
    TEST(Json, AShortTextCannotFillTheMemory)
    {
        std::string text = "[{}";
        for (int i = 0; i < 100'000; i++)
            text += ",{}";
        text += ']';
        // 100,001 shelves would need 6,400,064 strings. The same text passes for the small Basket,
        // so the limit weighs what is built, not the number of elements.
        EXPECT_THROW(FromJson<std::vector<Shelf>>(text), JsonError);
        EXPECT_THROW(FromJson<std::vector<std::shared_ptr<Shelf>>>(text), JsonError);
        EXPECT_EQ(FromJson<std::vector<Basket>>(text).size(), 100'001u);
    }

    TEST(Json, SplittingKeepsKeysTextsAndLines)
    {
        const auto parts = SplitJson("{\n \"a\": [1,\n2], \"b\":{\"x\":\"}\"}}");
        ASSERT_EQ(parts.size(), 2u);
        EXPECT_EQ(parts[0].text, "[1,\n2]");
        EXPECT_EQ(parts[1].key, "b");
        // Lines count from 1, and the break inside the value of "a" counts too. The brace within
        // the text of "b" does not close anything.
        EXPECT_EQ(parts[1].line, 3);
        EXPECT_EQ(parts[1].text, "{\"x\":\"}\"}");
        // An object left open, one closing brace too many, and a bracket closed by a brace.
        for (const char* text : {"{\"a\": 1", "{\"a\": 1}}", "[1, 2}"})
            EXPECT_THROW(SplitJson(text), JsonError) << text;
    }
}
