/*
 * Fills one card of the hero list, either from an owned hero or from the bare definition of one
 * that the player lacks. Both UpdateWith overloads set the hero first and then share SetEntry,
 * which tells the two cases apart by whether that pointer is null. Taps are passed on to callbacks
 * that the list's owner sets.
 */
#include "View/GUI/Barrack/HeroWideListEntryUi.h"

#include "DB/CharacterDB.h"
#include "DB/I18N.h"
#include "Logic/Battle/BattleNames.h"
#include "Logic/Common/DisplayNames.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Logic/Item/ItemUtil.h"
#include "Ports/IRedMarkManagers.h"
#include "View/GUI/Barrack/SoulGauge.h"
#include "View/Util/DisplayTexts.h"

COMPONENT(HeroWideListEntryUi)

void HeroWideListEntryUi::UpdateWith(const std::shared_ptr<ICharacter>& owned, bool isParty)
{
    hero = owned;
    _partyMarker->SetActive(isParty);
    SetEntry(CharacterDB::Get().GetDef(owned->charId), owned->lv, owned->grade);
}

void HeroWideListEntryUi::UpdateWith(const CharacterDef& notOwned)
{
    // Cleared before SetEntry, which would otherwise take the card's previous hero for the owner
    // of these values.
    hero = nullptr;
    _partyMarker->SetActive(false);
    SetEntry(notOwned, 0, 0);
}

void HeroWideListEntryUi::SetEntry(const CharacterDef& def, int lv, int grade)
{
    constexpr int maxRarity = 5;
    const Color grey{0.5f, 0.5f, 0.5f, 1};
    charDef = &def;
    thumb->UpdateWith(&def, {.lv = lv, .grade = grade, .enabled = bool(hero)});
    thumb->EnableTouch(false);
    _name->SetText(hero ? UiUtil::GetHeroNameWithGrade(*hero) : def.Name());
    _name->SetColor(hero ? HeroThumbUi::GetPromoteCharNameColor(grade) : grey);
    _gradeLb->SetText("(" + UiUtil::GetGradeString(def.birthGrade) + ")");
    _gradeLb->SetColor(UiUtil::GetBirthGradeColor(def.birthGrade));
    _jobLb->SetText(Format("{0} · {1}", JobNames::GetJobName(int(def.job)), BattleTypeS::GetTypeString(def.battle)));

    _powerRoot->SetActive(bool(hero));
    _desc1->SetText(Tr("전투력"));
    // Emptied rather than skipped, since a reused card still holds the text of its last hero.
    _desc2->SetText(hero ? I18N::Number(CharacterUtil::GetTotalPower(*hero)) : "");
    const bool isSummonable = !hero && CharacterUtil::IsSummonable(def, false);
    _summonBt->SetActive(isSummonable);
    _redMark->SetActive(ICharRedMarkManager::Get().HasRedMark_Character(def.id));

    _soulGauge->SetActive(!isSummonable);    // the button says that there are enough
    // An owned hero measures its stones against the next evolution, a missing one against the
    // summoning.
    ShowSoulGauge(*_soulGauge, *_soulGaugeInfo, ItemUtil::GetSoulItemCnt(def.id),
        hero ? CharacterUtil::GetSoulStoneCountForEvolution(def) : CharacterUtil::GetSummonableNeedSoulStoneCount(def),
        def.rarity >= maxRarity);
}

void HeroWideListEntryUi::OnClickEntryUi()
{
    // An entry without a callback ignores the tap.
    if (const Callback own = onClickEntryUi)    // a copy: the card may go back to its pool meanwhile
        own(*this);
}

void HeroWideListEntryUi::OnClickSummonBt()
{
    if (const Callback own = onClickSummonBt)
        own(*this);
}
