/*
 * Fills records by walking their type descriptions, so a new field is covered without a change
 * here. For each root type it makes 60 records, writes and reads each in two layouts, and then
 * reads ten damaged copies of the text. Equality is judged on the written text, so the records
 * need no comparison of their own.
 */
#include "Engine/Base/Json.h"
#include "Entity/GuildwarChange.h"
#include "Entity/PlayerStatus.h"
#include "Entity/UnifiedChanged.h"

#include <gtest/gtest.h>

#include <limits>
#include <random>

// Records with random content survive the way to JSON and back; broken texts end in a JsonError or in a record that does.
namespace {
    class Maker {
    public:
        explicit Maker(unsigned seed) : _random(seed) {}

        // Gives 0 to count - 1; count must be above zero, as it is the divisor.
        int Draw(int count) { return int(_random() % unsigned(count)); }

        // Fills whatever a field table describes, down to a depth.
        void Fill(const TypeInfo& type, void* place, int depth)
        {
            // The place must hold a live value of exactly this type, because every case casts the
            // bare pointer without a check.
            switch (type.kind) {
            case Kind::Bool: *static_cast<bool*>(place) = Draw(2); return;
            case Kind::Int32:
                *static_cast<int*>(place) = int(Number(std::numeric_limits<int>::min(), std::numeric_limits<int>::max()));
                return;
            case Kind::Int64:
                *static_cast<int64_t*>(place) = Number(std::numeric_limits<int64_t>::min(), std::numeric_limits<int64_t>::max());
                return;
            // The range keeps the number finite, since JSON has no way to write infinity or NaN.
            case Kind::Float: *static_cast<float*>(place) = std::uniform_real_distribution<float>(-1e9f, 1e9f)(_random); return;
            case Kind::Text: *static_cast<std::string*>(place) = texts[Draw(std::size(texts))]; return;
            case Kind::Record:
                // The depth is passed on unchanged: a record can contain its own kind only through
                // a pointer, optional or list, and those count it down.
                for (const Field& field : type.record()->fields)
                    Fill(*field.type(), field.In(place), depth);
                // The hook may rely on the fields, so it runs after all of them are filled.
                if (const auto onFieldsRead = type.record()->onFieldsRead)
                    onFieldsRead(place);
                return;
            case Kind::Shared:
            case Kind::Optional:
            case Kind::List:
                // A list gets 0 to 3 elements, a pointer or optional 0 or 1. At depth 0 they stay
                // empty, which ends the recursion for types that refer to themselves.
                type.resize(place, depth <= 0 ? 0 : Draw(type.kind == Kind::List ? 4 : 2));
                for (size_t i = 0; i < type.count(place); i++)
                    Fill(*type.element(), type.at(place, i), depth - 1);
                return;
            default: return;
            }
        }

        // Breaks a text in one to three places.
        std::string Broken(std::string text)
        {
            for (int i = Draw(3); i >= 0; i--) {
                // The start may be the very end of the text, which appends; one further and
                // replace would throw. A count of 0 only inserts, otherwise up to 11 bytes are
                // overwritten, which can cut a UTF-8 character in two.
                const size_t from = size_t(Draw(int(text.size()) + 1)), count = size_t(Draw(2) ? 0 : Draw(12));
                text.replace(from, count, pieces[Draw(std::size(pieces))]);
            }
            return text;
        }

    private:
        static constexpr const char* texts[] = {"", "Bram", "검\"\\\n", "\x01/\x7f", "🍎", "null"};
        static constexpr const char* pieces[] = {"null", "-1", "1e999", "99999999999999999999", "0.5", "\"", "\\ud800", "\xff",
            "[", "]", "{}", "{\"now\":", ",", ":", "true", "[[[[[[[[", "\"changed\":"};

        int64_t Number(int64_t lowest, int64_t highest)
        {
            // Three of four numbers are small, from 0 to 999; the fourth comes from the whole
            // range, so that extremes turn up as well.
            return Draw(4) ? Draw(1000) : std::uniform_int_distribution<int64_t>(lowest, highest)(_random);
        }

        std::mt19937 _random;
    };

    template<class T> class WildJson : public testing::Test {
    };
    using Roots = testing::Types<GetPlayerStatusResult, UnifiedChanged, GuildwarStatus, GuildwarStatusChange, GuildStatus,
        ArenaBattlePlayer>;
    TYPED_TEST_SUITE(WildJson, Roots);

    TYPED_TEST(WildJson, RandomRecordsComeBackAndBrokenTextsDoNoHarm)
    {
        Maker maker(7);
        int readable = 0;
        for (int round = 0; round < 60; round++) {
            TypeParam record;
            maker.Fill(*TypeOf<TypeParam>(), &record, 5);
            const std::string text = ToJson(record);
            ASSERT_TRUE(ToJson(FromJson<TypeParam>(text)) == text);
            // The indented ASCII form must carry the same content, so it is read back and compared
            // in the plain form.
            ASSERT_TRUE(ToJson(FromJson<TypeParam>(ToJson(record, {.indented = true, .ascii = true}))) == text);
            for (int i = 0; i < 10; i++) {
                try {
                    // Damage may still leave readable JSON. What was read from it must then be
                    // stable when written and read once more. Anything thrown other than a
                    // JsonError fails the test.
                    const std::string read = ToJson(FromJson<TypeParam>(maker.Broken(text)));
                    ASSERT_TRUE(ToJson(FromJson<TypeParam>(read)) == read);
                    readable++;
                } catch (const JsonError&) {
                }
            }
        }
        // A reader that refused every damaged text would pass the loop unnoticed; this makes sure
        // some were read.
        EXPECT_GT(readable, 0);
    }
}
