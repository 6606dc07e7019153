/*
 * Turns masks of roles and kinds of crowd control into text for display.
 */
#include "Logic/Battle/BattleNames.h"

#include "DB/I18N.h"
#include "DB/LocalizeDB.h"
#include "tests/DB/TableFiles.h"

#include <gtest/gtest.h>

TEST(BattleNames, ListsRolesUnlessAllAreMeant)
{
    TableFiles files;
    files.Put<LocalizeDef>(DbId::UiLocalDB, {}, I18N::CurrentLang());    // without texts the keys are shown
    // 6 is 2 + 4 and lists two roles; 31 has the five low bits and reads as everybody, as does 63.
    constexpr struct {
        int mask;
        std::string_view text;
    } cases[] = {{31, "모든_직업"}, {63, "모든_직업"}, {6, "배틀타입_방어, 배틀타입_공격"}, {1, "배틀타입_없음"}, {32, ""}};
    for (const auto& [mask, text] : cases)
        EXPECT_EQ(BattleTypeS::GetTypeString(BattleTypeMask(mask)), text);
    EXPECT_EQ(CCTypeS::GetTypeString(CCType::Sink), "");
}
