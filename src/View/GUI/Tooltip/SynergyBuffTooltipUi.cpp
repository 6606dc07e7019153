/*
 * Shows a hero together with the bonuses it gets from pairs of heroes. OnInit turns the hero's id
 * into a soulstone id, finds the synergy definition by it and fills one row per entry. Each row
 * asks the character manager which of its two heroes the player has and colours the bonus by the
 * answer.
 */
#include "View/GUI/Tooltip/SynergyBuffTooltipUi.h"

#include "DB/CharacterDB.h"
#include "Framework/Settings/ViewSettings.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Logic/Item/ItemUtil.h"
#include "Ports/ICharacterManager.h"

COMPONENT(SynergyBuffTooltipUi)

void SynergyBuffTooltipUi::OnTest()
{
    constexpr int sampleHero = 110010;
    auto hero = std::make_shared<Character>();
    hero->charId = sampleHero;
    SetUiParam(SynergyBuffTooltipUiParam{.chr = hero});
}

void SynergyBuffTooltipUi::OnInit()
{
    TooltipUi::OnInit();
    _heroThumbUi->UpdateWith(_uiParam->chr);
    const int soulstoneId = _uiParam->chr ? CharacterUtil::CharIdToSoulstoneId(_uiParam->chr->charId) : -1;
    const CharSynergyDef* synergy = CharSynergyDB::Get().FindDef(soulstoneId);
    // Stops at the shorter of rows and entries. Without a definition the rows stay untouched.
    for (size_t i = 0; synergy && i < std::min(_entries.size(), std::size(synergy->entries)); i++)
        _entries[i].Show(synergy->entries[i]);
    UiUtil::AlignTooltip(*this, *_backFrame, _uiParam->alignIcon, _uiParam->alignDir, _uiParam->alignSpace);
}

void SynergyBuffTooltipUi::EntryUi::Show(const CharSynergyEntryDef& synergy) const
{
    // The subtraction for the last index below would wrap around on an empty list.
    if (synergy.buffCharIds.empty() || synergy.statValues.empty())
        return;
    const ICharacterManager& heroes = ICharacterManager::Get();
    const bool hasBase = bool(heroes.FindCharacterByCharIdOrUpperRarity(synergy.targetCharId));
    const std::shared_ptr<ICharacter> friendly = heroes.FindCharacterRegardlessRarity(synergy.buffCharIds[0]);
    const size_t last = std::min(synergy.buffCharIds.size(), synergy.statValues.size()) - 1;
    // The last digit of charId picks the entry, capped by the shorter list: 3 with four ids and
    // three values gives index 2. Without the hero it is entry 0.
    const size_t rarity = std::min(size_t(friendly ? friendly->charId % 10 : 0), last);    // the higher, the more it gives
    const bool isActive = hasBase && friendly;

    baseHeroUi->UpdateWith(&CharacterDB::Get().GetDef(synergy.targetCharId), {.enabled = hasBase});
    mtrlHeroUi->UpdateWith(&CharacterDB::Get().GetDef(synergy.buffCharIds[rarity]), {.enabled = isActive});
    const auto& colors = ViewSettings::Get().captionTextColors;
    desc->SetText(ItemOptUiUtil::Describe(synergy.statType, synergy.statValues[rarity]));
    desc->SetColor(isActive ? colors.enabledBlue : colors.disabledRed);
}
