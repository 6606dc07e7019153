/*
 * Edits the groups on a copy of its own. OnInit takes the groups and the slot from the parameter,
 * and a click on a large thumb chooses the role in which the next hero from the list is added.
 * Adding a hero or turning to another group asks for a refresh, which redraws the thumbs, the
 * power, the trainee and the list from _heroes and _slot. OnClickConfirm hands the copy back with
 * ButtonId::Ok, the only result that the party screen accepts.
 */
#include "DB/I18N.h"
#include "DB/SkillDef.h"
#include "Logic/Battle/BattleNames.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Ports/ICharacterManager.h"
#include "View/GUI/Controls/TabCtrl.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/MonsterRush/MonsterRushParams.h"
#include "View/GUI/MonsterRush/MonsterRushPartyHeroUi.h"

// A hero to choose from. A mark says what he does in the group that shows.
class MonsterRushPartyHeroThumbUi : public UIListEntry {
public:
    void Show(const std::shared_ptr<Character>& hero, const MonsterRushHeroes& heroes);
    int64_t Id = 0;

private:
    Ref<HeroThumbUi> HeroThumbs;
    Ref<Object> MonsterRushGroupObject, BattleObject, SupportObject, TraineeObject;
    FIELDS_ON(
        MonsterRushPartyHeroThumbUi, UIListEntry, HeroThumbs, MonsterRushGroupObject, BattleObject, SupportObject, TraineeObject)
};

// A group, large.
class MonsterRushGroupUi : public MonsterRushPartyHeroUi {
    FIELDS_ON(MonsterRushGroupUi, MonsterRushPartyHeroUi)
};

// Chooses the heroes of each group of the monster rush. They change only when the player agrees.
class MonsterRushPartySettingPopupUi : public UiCtrlT<MonsterRushPartySettingPopupUiParam> {
public:
    void OnClickNext() { Turn(1); }
    void OnClickPrev() { Turn(-1); }
    void OnClickConfirm() { Close(MonsterRushPartySettingUiResult{{ButtonId::Ok}, _heroes}); }

    void OnTest() override;
    void OnInit() override;
    void OnRefresh(int flags) override;

private:
    void Turn(int step);
    void OnClickThumb(int index);
    void OnClickEntry(int64_t charNo);
    void RefreshHeroSelected();
    void UpdateList(bool byTabChange);
    void ShowTrainee();

    Ref<MonsterRushGroupUi> MonsterRushPartyHero;
    Ref<UILabel> SlotNumber, BattlePower, TraineeHeroExp;
    std::vector<Ref<Object>> JobIconSprite;
    std::vector<Ref<UISprite>> SelectedSprite;    // by position
    Ref<TabCtrl> typeFilterCtrl;
    Ref<UIListView> HeroListView;

    std::vector<MonsterRushHeroes> _heroes;
    // An index into _heroes, from 0. The label shows it plus 1.
    size_t _slot = 0;
    // -1 stands for heroes of every kind, otherwise it is a BattleType as a number.
    int _battleType = -1;
    MonsterRushType _selectGroup{};
    FIELDS_ON(MonsterRushPartySettingPopupUi, UiCtrl, MonsterRushPartyHero, SlotNumber, BattlePower, TraineeHeroExp,
        JobIconSprite, SelectedSprite, typeFilterCtrl, HeroListView)
    METHODS(MonsterRushPartySettingPopupUi, OnClickNext, OnClickPrev, OnClickConfirm)
};
COMPONENT(MonsterRushPartyHeroThumbUi)
COMPONENT(MonsterRushGroupUi)
COMPONENT(MonsterRushPartySettingPopupUi)

void MonsterRushPartyHeroThumbUi::Show(const std::shared_ptr<Character>& hero, const MonsterRushHeroes& heroes)
{
    Id = hero->charNo;
    HeroThumbs->UpdateWith(hero);
    HeroThumbs->EnableTouch(false);    // the row answers
    const auto place = std::ranges::find(heroes.Ids, Id);
    MonsterRushGroupObject->SetActive(place != heroes.Ids.end());
    // For a hero outside the group, place is the end and the position is 5, which GetGroupOf
    // counts as support. MonsterRushGroupObject is already off in that case.
    const MonsterRushType group = MonsterRushHeroes::GetGroupOf(int(place - heroes.Ids.begin()));
    BattleObject->SetActive(group == MonsterRushType::BattleGroup);
    SupportObject->SetActive(group == MonsterRushType::SupportGroup);
    TraineeObject->SetActive(group == MonsterRushType::TraineeGroup);
}

void MonsterRushPartySettingPopupUi::OnTest()
{
    MonsterRushPartySettingPopupUiParam sample;
    const auto heroes = ICharacterManager::Get().GetCharactersSorted();
    // The same three heroes fill all four groups. at() throws when the player owns fewer than
    // three.
    for (int slot = 0; slot < 4; slot++)
        sample.Heroes.push_back({.Slot = slot, .Ids = {heroes.at(0)->charNo, heroes.at(1)->charNo, 0, 0, heroes.at(2)->charNo}});
    SetUiParam(std::move(sample));
}

void MonsterRushPartySettingPopupUi::OnInit()
{
    _heroes = _uiParam->Heroes;
    _slot = size_t(_uiParam->Slot);
    _selectGroup = MonsterRushType::SupportGroup;
    MonsterRushPartyHero->Init([this](int, int index) { OnClickThumb(index); });

    // The first entry only fills the place of the "all" tab: that tab takes its own text and
    // stores -1 instead of a role.
    constexpr BattleType roles[] = {{}, BattleType::Defender, BattleType::Attacker, BattleType::Magician, BattleType::Supporter};
    typeFilterCtrl->Clear();
    for (int i = 0; i < int(std::size(roles)); i++)
        typeFilterCtrl->Setup(i, i == 0 ? Tr("전체") : BattleTypeS::GetTypeString(roles[i]), TabState::Enable,
            [this, role = i == 0 ? -1 : int(roles[i])](int, TabState state) {
                // The callback is told of other states too. Only the tab that becomes enabled may
                // set the filter.
                if (state != TabState::Enable)
                    return;
                _battleType = role;
                UpdateList(role == -1);
            });
    typeFilterCtrl->Show(0);
    Refresh();
}

void MonsterRushPartySettingPopupUi::OnRefresh(int)
{
    const MonsterRushHeroes& heroes = _heroes.at(_slot);
    MonsterRushPartyHero->Show(heroes);
    SlotNumber->SetText(std::to_string(_slot + 1));
    // The job icons belong to the fighter and are hidden while his place is empty.
    for (const Ref<Object>& icon : JobIconSprite)
        icon->SetActive(heroes.Ids[MonsterRushHeroes::battle] != 0);
    int power = 0;
    // The trainee sits at index 4, so the loop adds up indices 0 to 3: the fighter and his three
    // supporters. The trainee adds no power, and empty places and heroes who can't be found count
    // as 0.
    for (size_t i = 0; i < MonsterRushHeroes::trainee; i++)
        if (const auto hero = heroes.Ids[i] ? ICharacterManager::Get().FindCharacter(heroes.Ids[i]) : nullptr)
            power += CharacterUtil::GetTotalPower(*hero, DungeonConditionFlags::Special_MonsterRush);
    BattlePower->SetText(I18N::Number(power));
    ShowTrainee();
    RefreshHeroSelected();
    UpdateList(false);
}

void MonsterRushPartySettingPopupUi::ShowTrainee()
{
    const int64_t charNo = _heroes.at(_slot).Ids[MonsterRushHeroes::trainee];
    const auto trainee = charNo ? ICharacterManager::Get().FindCharacter(charNo) : nullptr;
    TraineeHeroExp->SetText(trainee ? I18N::Number(trainee->exp) : "-");
}

void MonsterRushPartySettingPopupUi::RefreshHeroSelected()
{
    constexpr float chosen = 1, others = 0.67f;
    for (size_t i = 0; i < SelectedSprite.size(); i++) {
        // The comparison is by role, not by position, so choosing support marks positions 1, 2 and
        // 3 together.
        const bool isChosen = MonsterRushHeroes::GetGroupOf(int(i)) == _selectGroup;
        SelectedSprite[i]->SetColor({1, 1, 1, isChosen ? chosen : others});
        SelectedSprite[i]->SetActive(isChosen);
    }
}

// Another kind of hero may begin in the middle of the list, all of them begin at its top.
void MonsterRushPartySettingPopupUi::UpdateList(bool byTabChange)
{
    // The row and click callbacks outlive this call and share this one list. An index therefore
    // means the same hero in both, whatever the manager returns later. The group, in contrast, is
    // read when a row is drawn.
    const auto heroes =
        std::make_shared<const ICharacterManager::Heroes>(ICharacterManager::Get().GetCharactersSorted(_battleType));
    HeroListView->Init(
        int(heroes->size()),
        [this, heroes](Object& entry, int index) {
            layouts::FindPart<MonsterRushPartyHeroThumbUi>(entry)->Show((*heroes)[size_t(index)], _heroes.at(_slot));
        },
        {}, [this, heroes](Object&, int index) { OnClickEntry((*heroes)[size_t(index)]->charNo); }, !byTabChange);
}

void MonsterRushPartySettingPopupUi::OnClickThumb(int index)
{
    // Any of the three support thumbs leads to the same role. The clicked position is not
    // remembered, and Add decides where the hero goes. Neither the list nor the power depends on
    // the role, so only the marks are redrawn.
    _selectGroup = MonsterRushHeroes::GetGroupOf(index);
    RefreshHeroSelected();
}

void MonsterRushPartySettingPopupUi::OnClickEntry(int64_t charNo)
{
    // When a support hero finds no free place, Add leaves the group as it is.
    _heroes.at(_slot).Add(charNo, _selectGroup);
    SetNeedRefresh();
}

void MonsterRushPartySettingPopupUi::Turn(int step)
{
    // Adding the size first makes the step back wrap round, although size_t(-1) is a huge number:
    // with four groups, slot 0 and step -1 the sum overflows to 3, and 3 % 4 is 3. There must be
    // at least one group, or this divides by zero.
    _slot = (_slot + _heroes.size() + size_t(step)) % _heroes.size();
    SetNeedRefresh();
}
