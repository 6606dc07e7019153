/*
 * Gathers the possible colleagues of a hero, sorts them, and closes with the charNo of the one
 * chosen. Whether someone is available is settled once, when the popup opens. The rows and the
 * touch handler use the same sorted list, so a row's index leads to its candidate.
 */
#include "View/GUI/Barrack/ColleagueSelectPopupUi.h"

#include "DB/CharacterDB.h"
#include "DB/I18N.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Ports/ICharacterManager.h"
#include "View/GUI/Barrack/HeroColleaguePanelUi.h"

COMPONENT(ColleagueRowUi)
COMPONENT(ColleagueSelectPopupUi)

std::vector<ColleagueCandidate> ColleagueCandidate::Collect(const CharacterDef& def)
{
    const auto heroes = ICharacterManager::Get().GetCharacterList();
    std::vector<ColleagueCandidate> candidates;
    for (int charId : def.colleagueCandies) {
        ColleagueCandidate& candidate = candidates.emplace_back(charId);
        // The owned hero may have another rarity than the listed one, so his own id replaces the
        // listed one below.
        candidate.hero = ICharacterManager::Get().FindCharacterRegardlessRarity(charId);
        // Someone not owned keeps the listed id and both flags false; the null hero alone makes
        // him unavailable.
        if (!candidate.hero)
            continue;
        candidate.charId = candidate.hero->charId;
        candidate.isRarityTooLow = CharacterDB::Get().GetDef(candidate.charId).rarity < minRarity;
        // A colleague of any hero counts as used, also one of the hero who is looking now.
        candidate.isUsed = std::ranges::any_of(
            heroes, [&](const auto& hero) { return std::ranges::count(hero->colleagueNos, candidate.hero->charNo); });
    }
    // False sorts before true: owned heroes come first, then those of sufficient rarity, then the
    // unused. Among equals the negated id puts the higher one first, 130022 before 130012.
    const auto order = [](const ColleagueCandidate& one) {
        return std::tuple(!one.hero, one.isRarityTooLow, one.isUsed, -one.charId);
    };
    std::ranges::sort(candidates, {}, order);
    return candidates;
}

void ColleagueRowUi::UpdateWith(const ColleagueCandidate& candidate)
{
    const CharacterDef& def = CharacterDB::Get().GetDef(candidate.charId);
    const bool isAvailable = candidate.IsAvailable();
    thumbUi->UpdateWith(&def,
        {.lv = candidate.hero ? candidate.hero->lv : -1,
            .grade = candidate.hero ? candidate.hero->grade : -1,
            .enabled = isAvailable});
    thumbUi->EnableTouch(false);    // the row answers
    nameLb->SetText(def.Name());
    desc->SetText(ColleagueTexts::Of(def, candidate.hero).lines);
    reasonLb->SetActive(!isAvailable);
    // Only one reason is given, in the order of the sorting: not owned, then too low, then in use.
    reasonLb->SetText(Tr(!candidate.hero ? "동료_미보유" : candidate.isRarityTooLow ? "동료_성급부족" : "동료_사용중"));
}

void ColleagueSelectPopupUi::OnTest()
{
    const auto hero = std::make_shared<Character>();
    hero->charId = 130012;
    SetUiParam(ColleagueSelectPopupUiParam{.character = hero});
}

void ColleagueSelectPopupUi::OnInit()
{
    if (!_uiParam->character)
        return;
    // The touch handler takes a copy, as it runs after OnInit has returned.
    const auto candidates = ColleagueCandidate::Collect(CharacterDB::Get().GetDef(_uiParam->character->charId));
    _list->Rows<ColleagueRowUi>(
        candidates, [](ColleagueRowUi& row, const ColleagueCandidate& candidate) { row.UpdateWith(candidate); },
        [this, candidates](ColleagueRowUi&, int index) {
            // A touch on an unavailable row leaves the popup open.
            if (const ColleagueCandidate& chosen = candidates[size_t(index)]; chosen.IsAvailable())
                Close(ColleagueSelectPopupUiResult{{ButtonId::Ok}, chosen.hero->charNo});
        });
}
