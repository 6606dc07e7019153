/*
 * Follows a hero's red mark from the command that recomputes it to his own page button, to the
 * group button above it and to the queries for hero and group. The fixture answers for the hero
 * and party ports, so a test steers the outcome by changing the shared hero or party.
 */
#include "Logic/Redmark/CharRedMarkManager.h"

#include "DB/CharacterDB.h"
#include "DB/SoulstoneDB.h"
#include "Entity/Inventory.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IPartyManager.h"

#include <gtest/gtest.h>

namespace {
    // Keeps the last state told per index. Reading with at() throws for an index that was never
    // told, so the checks also prove that a listener hears the current state when it is added.
    struct Button : IRedmarkable {
        std::map<RedMarkIndex, bool> marks;
        void SetRedmark(RedMarkIndex index, bool state) override { marks[index] = state; }
        void RefreshRedmark() override {}
    };

    class CharRedMarkTest : public testing::Test, ICharacterManager, IPartyManager {
    protected:
        CharRedMarkTest()
        {
            Port<ICharacterManager>::Fill(this);
            Port<IPartyManager>::Fill(this);
            marks.AddReceiver(hero->charId, hero->charNo);
        }
        ~CharRedMarkTest() override
        {
            Port<ICharacterManager>::Fill(nullptr);
            Port<IPartyManager>::Fill(nullptr);
        }
        std::shared_ptr<Character> FindCharacterRegardlessRarity(int) const override { return hero; }
        std::shared_ptr<Party> FindPartyForChar(int64_t, const std::vector<int>&) const override { return party; }

        std::shared_ptr<Character> hero =
            std::make_shared<Character>(CharacterUtil::MakeCharacter(SoulstoneDB::Get().GetAllDefs().front()->baseCharId, 1));
        // Null until a test sets it, which means that the hero is in no party.
        std::shared_ptr<Party> party;
        CharRedMarkManager marks;
    };

    TEST_F(CharRedMarkTest, WhatAHeroCanDoShowsOnAllButtonsAboveHim)
    {
        using enum RedMarkIndex;
        Button page, list;
        marks.AddRedMarkListener(hero->charId, char_growth, page);
        marks.AddRedMarkListener_Group(charGroup_hero, list);
        EXPECT_FALSE(page.marks.at(char_growth) || list.marks.at(charGroup_hero));
        marks.AddRedMarkListener(hero->charId, char_hero, page);
        EXPECT_FALSE(page.marks.contains(char_hero)) << "that one is asked for";

        hero->lv = 2;    // his skills may follow
        marks.ExecuteCommand(hero->charId, CharRedMarkCommandType::SkillLvUp);
        EXPECT_TRUE(page.marks.at(char_growth) && list.marks.at(charGroup_hero) && marks.HasRedMark_Character(hero->charId));
        EXPECT_FALSE(marks.HasRedMark_Group(charGroup_barrack));    // only those who fight count there
        party = std::make_shared<Party>();
        // No command runs in between: the group's answer follows the party at the moment of
        // asking.
        EXPECT_TRUE(marks.HasRedMark_Group(charGroup_barrack));

        marks.ChangeReceiver(hero->charId, hero->charId + 1, hero->charNo);    // evolved: the page shows him still
        hero->charId++;
        hero->lv = 0;
        // The page was registered under the old id, so its mark goes out here only if
        // ChangeReceiver took the listener along.
        marks.ExecuteCommand(hero->charId, CharRedMarkCommandType::SkillLvUp);
        EXPECT_FALSE(page.marks.at(char_growth) || list.marks.at(charGroup_hero));
    }
}
