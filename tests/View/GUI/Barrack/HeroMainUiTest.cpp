/*
 * Opens the hero screen for a hero who is on an expedition and checks that the next arrow leads to
 * the second of the free heroes.
 */
#include "View/GUI/Barrack/HeroMainUi.h"
#include "DB/CharacterDB.h"

#include "Logic/Hero/PartyUtil.h"
#include "Ports/IPartyManager.h"
#include "tests/View/GUI/Base/OfflineScreens.h"

// Expeditions take heroes who otherwise count as free.
TEST_F(OfflineScreensTest, TheArrowsLeadOnFromAHeroOnAnExpedition)
{
    // Read before the expedition is added, so it holds both heroes whatever AddParty changes.
    const auto free = PartyUtil::GetHeroesByParty().others;
    ASSERT_GE(free.size(), 2u);
    IPartyManager::Get().AddParty(
        CharacterPartyType::Expedition, Party{.charNos = {free[0]->charNo, 0, 0, 0}, .type = CharacterPartyType::Expedition});
    HeroMainUi::Open({.hero = free[0]});
    Wait();
    ASSERT_TRUE(HeroMainUi::Instance);
    HeroMainUi::Instance->OnClickNextHeroBt();
    EXPECT_EQ(HeroMainUi::Instance->GetCurrCharDef()->id, free[1]->charId);
}
