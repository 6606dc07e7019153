/*
 * Checks for room, asks the player with the price in the question, and sends the summon command
 * only after a yes. A tutorial can relax this in two steps: either trick lifts the limit on
 * heroes, and the staged one also skips the price and the server.
 */
#include "View/GUI/Barrack/SummonHero.h"

#include "DB/CharacterDB.h"
#include "DB/I18N.h"
#include "DB/SoulstoneDB.h"
#include "DB/TutorialTaskDB.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Ports/ICharacterManager.h"
#include "Ports/ITutorialManager.h"
#include "Protocol/HeroCommands.h"
#include "View/GUI/Base/Talk.h"

// The id is the base id plus the lowest rarity the soul stone gives; without a stone it is the
// base id alone.
static int GetSummonedId(int charId)
{
    SoulstoneDB& stones = SoulstoneDB::Get();
    const SoulstoneDef* const stone = stones.FindDef(stones.FindDefIdByCharId(charId));
    return CharacterUtil::GetCharBaseId(charId) + (stone ? stone->minRarity : 0);
}

void SummonHero(UiCtrl& screen, int charId, std::function<void(int charId)> onSummoned)
{
    constexpr int maxHeroes = 100;
    using enum TutorialTrickType;
    const bool isStaged = ITutorialManager::Get().HasTrick(ShowSummonBt_FixChar);    // the tutorial gives the hero itself
    const bool isTutorial = isStaged || ITutorialManager::Get().HasTrick(ShowSummonBt);
    if (!isTutorial && ICharacterManager::Get().GetCharacterCnt() >= maxHeroes)
        return talk::Toast(Tr("인벤토리가_가득_찼습니다"));
    std::string question = Tr("용병_소환");
    const int gold = CharacterUtil::CalcGoldForSummon(CharacterDB::Get().GetDef(GetSummonedId(charId)));
    if (!isStaged && gold > 0)
        question += "\n" + Tr("골드가_{0}_듭니다", I18N::Number(gold));
    talk::Ask(screen, question, [&screen, charId, isStaged, onSummoned = std::move(onSummoned)] {
        if (isStaged)
            return onSummoned(charId);
        // The reply is not read. The hero is looked up in the manager by any rarity, since charId
        // may carry another one than the summoned hero.
        talk::Send(screen, NetCharSummon(GetSummonedId(charId)), [charId, onSummoned](const DefaultResult&) {
            const auto hero = ICharacterManager::Get().FindCharacterRegardlessRarity(charId);
            Require(hero, "response error. 'summonChar' is missing.");
            onSummoned(hero->charId);
        });
    });
}
