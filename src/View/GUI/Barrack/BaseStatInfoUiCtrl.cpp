/*
 * Works out three stats for two steps of growth and writes them beside each other, with the gain
 * in a third column. Both sides include the same external stats, so the gain comes from level,
 * grade and rarity alone.
 */
#include "View/GUI/Barrack/BaseStatInfoUiCtrl.h"

#include "DB/CharacterDB.h"
#include "DB/ExternalStat.h"
#include "DB/I18N.h"
#include "Logic/Hero/CharacterUtil.h"

#include <array>

COMPONENT(BaseStatInfoUiCtrl)

static std::array<int64_t, 3> GetStats(const CharacterDef& def, BaseStatInfoUiCtrl::Step step, const ExternalStat& external)
{
    // This order is also the order of the labels in all three lists.
    return {CharacterUtil::GetCharHp(def, step.lv, step.grade) + external[ItemOptType::Hp],
        CharacterUtil::GetCharAtk(def, step.lv, step.grade) + external[ItemOptType::AtkPower],
        CharacterUtil::GetCharDef(def, step.lv, step.grade) + external[ItemOptType::DefPower]};
}

void BaseStatInfoUiCtrl::UpdateStatInfo(ICharacter& hero, Step now, Step next, bool isEvolution)
{
    constexpr int maxRarity = 5;
    const ExternalStat external = CharacterUtil::BuildExternalStat(hero);
    const CharacterDef& def = CharacterDB::Get().GetDef(hero.charId);
    // An evolving hero of rarity 4 is compared with the definition of charId + 1; one of rarity 5,
    // or one who doesn't evolve, keeps his own.
    const bool hasNextRarity = isEvolution && def.rarity < maxRarity;
    const CharacterDef& nextDef = hasNextRarity ? CharacterDB::Get().GetDef(hero.charId + 1) : def;
    const auto before = GetStats(def, now, external), after = GetStats(nextDef, next, external);
    for (size_t i = 0; i < before.size(); i++) {
        _statCurr[i]->SetText(I18N::Number(before[i]));
        _statNext[i]->SetText(I18N::Number(after[i]));
        // From 1200 to 1350 shows ▲ 150; an equal or lower value leaves the gain blank.
        _statGain[i]->SetText(after[i] > before[i] ? Format("▲ {0}", I18N::Number(after[i] - before[i])) : "");
    }
}
