/*
 * Draws one place of a training room as locked, as the player's own or as another member's. Each
 * of these forms first goes through Show, which switches the parts on or off, and then fills in
 * what is visible. UpdateExperience can also be called alone, when only level and experience have
 * changed.
 */
#include "View/GUI/Guild/GuildTrainingSlot.h"

#include "DB/CharLevelDB.h"
#include "DB/CharacterDB.h"
#include "DB/I18N.h"
#include "Entity/GuildTraining.h"
#include "Entity/PlayerStatus.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IPlayerManager.h"

COMPONENT(GuildTraningHeroEntryUi)

// Red: not a place of the player's own, or not yet.
void GuildTraningHeroEntryUi::Show(bool hasHero, bool isLocked, bool isForeign)
{
    const Color color = isLocked || isForeign ? Color::Rgb(0xe2605a) : Color{};
    _circle->SetColor(color);
    _ring->SetColor(color.WithAlpha(isLocked || isForeign ? 0.5f : 1));
    _lock->SetActive(isLocked);
    _lockMessage->SetActive(isLocked);
    // The plus marks places that are open but empty; the button stays visible there, so that a
    // hero can be added.
    _plus->SetActive(!isLocked && !hasHero);
    _trainingBtn->SetActive(!isLocked);
    _progress->SetActive(hasHero);
    _exp->SetActive(hasHero);
    _thumbUi->SetActive(hasHero);
    _name->SetActive(hasHero);
}

void GuildTraningHeroEntryUi::ShowLocked(int neededTowerLevel)
{
    Show(false, true);
    _lockMessage->SetText(Tr("성장의탑_필요레벨", neededTowerLevel));
}

void GuildTraningHeroEntryUi::ShowOwn(const TrainingSlotInfo& slot)
{
    // A hero who can't be found is treated like an empty slot.
    const auto hero = slot.characterId ? ICharacterManager::Get().FindCharacter(slot.characterId) : nullptr;
    Show(bool(hero), false);
    _trainingBtn->SetText(Tr(hero ? "훈련교체" : "훈련배치"));
    if (!hero)
        return;
    _thumbUi->UpdateWith(hero);
    _name->SetText(hero->charDefCache()->Name());
    UpdateExperience(IPlayerManager::Get().GetPlayerData().lv, hero->lv, int64_t(hero->exp));
}

void GuildTraningHeroEntryUi::ShowOther(const TrainingCenterMemberCharacterInfo& hero, int playerLv)
{
    // With an unknown sheet id the place stays without a hero, but its button still gets its text.
    const CharacterDef* def = CharacterDB::Get().FindDef(hero.sheetId);
    Show(def, false, true);
    _trainingBtn->SetText(Tr("도움주기"));
    if (!def)
        return;
    _thumbUi->UpdateWith(def, {.lv = hero.cur_level});
    _name->SetText(def->Name());
    UpdateExperience(playerLv, hero.cur_level, hero.cur_experience);
}

void GuildTraningHeroEntryUi::UpdateExperience(int playerLv, int charLv, int64_t experience)
{
    const CharLevelDef* next = CharLevelDB::Get().FindDef(charLv + 1);
    // Full if the hero has reached the player's level or no next level exists. A requirement of 0
    // or less also ends here, which keeps the division below valid.
    if (charLv >= playerLv || !next || next->exp <= 0) {
        _progress->SetValue(1);
        _exp->SetText("MAX");
        return;
    }
    // With 450 of 1200 the share is 0.375, and the text gets 37, because the cast drops the
    // fraction.
    const float share = float(experience) / float(next->exp);
    _progress->SetValue(share);
    _exp->SetText(Tr("퍼센트", int(share * 100)));
}
