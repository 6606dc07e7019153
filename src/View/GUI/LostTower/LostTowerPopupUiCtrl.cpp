/*
 * Shows one enemy party that the opener passes in as the parameter. The head of the screen takes
 * its name and portrait from the first hero, and its level and power from the party. Below, each
 * slot shows a hero with bars for health and mana, or stays hidden.
 */
#include "DB/CharacterDB.h"
#include "DB/I18N.h"
#include "Engine/Ui/UIProgressBar.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/LostTower/LostTowerParams.h"
#include "View/GUI/Slots/HeroThumbUi.h"
#include "View/GUI/Slots/UserThumbUi.h"

// A party of the lost tower, with what earlier battles have left of it.
class LostTowerPopupUiCtrl : public UiCtrlT<LostTowerPopupUiParam> {
public:
    void OnTest() override;
    void OnInit() override;

private:
    void ShowHero(size_t slot, const LostTowerCharacter* hero);

    std::vector<Ref<HeroThumbUi>> _HeroThumbs;
    Ref<UILabel> _myName, _myLevel, _TeamAtkValue;
    Ref<UserThumbUi> _userThumbUi;
    // Both lists are indexed by the same slot as _HeroThumbs, so each thumb needs a bar in both.
    std::vector<Ref<UIProgressBar>> _hpBars, _mpBars;
    FIELDS_ON(LostTowerPopupUiCtrl, UiCtrl, _HeroThumbs, _myName, _myLevel, _TeamAtkValue, _userThumbUi, _hpBars, _mpBars)
};

COMPONENT(LostTowerPopupUiCtrl)

void LostTowerPopupUiCtrl::OnTest()
{
    LostTowerPopupUiParam sample{._enemy = {.lv = 24}};
    // The 0 makes a gap in the middle of the party, which ShowHero has to hide.
    for (int heroId : {110015, 210012, 0, 240013}) {
        LostTowerCharacter& hero = sample._enemy.party.emplace_back();
        hero.charId = heroId;
        hero.lv = 24;
        hero.power = heroId / 50;
        // The last digit sets the health: 110015 gives 10000, a full bar, and 210012 gives 4000.
        hero.hp = heroId % 10 * 2000;
        hero.mp = 5000;
    }
    SetUiParam(std::move(sample));
}

void LostTowerPopupUiCtrl::OnInit()
{
    const LostTowerEnemy& enemy = _uiParam->_enemy;
    const int leaderId = enemy.party.empty() ? 0 : enemy.party.front().charId;
    _myName->SetText(CharacterDB::Get().GetDef(leaderId).Name());
    // Levels count from 0, so 24 reads 25.
    _myLevel->SetText(std::to_string(enemy.lv + 1));
    _userThumbUi->Setup(leaderId, enemy.lv, true);
    _TeamAtkValue->SetText(I18N::Number(ILostTowerManager::CalcNpcPartyPower(enemy)));
    // Slots beyond the end of the party get no hero and are hidden like gaps.
    for (size_t slot = 0; slot < _HeroThumbs.size(); slot++)
        ShowHero(slot, slot < enemy.party.size() ? &enemy.party[slot] : nullptr);
}

void LostTowerPopupUiCtrl::ShowHero(size_t slot, const LostTowerCharacter* hero)
{
    const bool isThere = hero && hero->charId != 0;
    _HeroThumbs[slot]->SetActive(isThere);
    _hpBars[slot]->SetActive(isThere);
    _mpBars[slot]->SetActive(isThere);
    if (!isThere)
        return;
    // Health and mana come in ten-thousandths of the maximum: 4000 fills 0.4 of a bar.
    constexpr float full = 10000;
    _HeroThumbs[slot]->UpdateWith(&CharacterDB::Get().GetDef(hero->charId), {.lv = hero->lv, .grade = hero->grade});
    _hpBars[slot]->SetValue(float(hero->hp) / full);
    // A fallen hero shows an empty mana bar, whatever mana he had left.
    _mpBars[slot]->SetValue(hero->hp > 0 ? float(hero->mp) / full : 0);
}
