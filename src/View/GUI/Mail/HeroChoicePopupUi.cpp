/*
 * Offers the heroes of a gift mail, narrowed by job, and shows the chosen one in detail. A tab
 * that comes on runs UpdateList, which fills _listed and selects its first hero, so changing the
 * tab can change the choice as well. Select writes the details at once, while OnRefresh draws the
 * rows and marks the chosen one. Ok hands _selectId to the confirm popup.
 */
#include "View/GUI/Mail/HeroChoicePopupUi.h"

#include "DB/CharacterDB.h"
#include "DB/I18N.h"
#include "DB/NpcDB.h"
#include "Logic/Battle/BattleNames.h"
#include "Logic/Common/NameTables.h"
#include "Logic/Hero/CharacterUtil.h"
#include "View/GUI/Rewards/HeroOnDais.h"
#include "View/Util/DisplayTexts.h"

#include <algorithm>

COMPONENT(HeroChoiceEntryUi)
COMPONENT(HeroChoicePopupUi)

static constexpr std::string_view tabCtrlCaptions[] = {    // by JobType
    "전체", "적성타입_탐험가", "적성타입_검투사", "적성타입_사냥꾼", "적성타입_정복자"};

void HeroChoiceEntryUi::UpdateData(const CharacterDef& hero)
{
    _reward->Setup(Reward(RewardType::Character, 1, hero.id));
    _reward->EnableTouch(false);
    _name->SetText(hero.Name());
}

void HeroChoicePopupUi::OnTest()
{
    SetUiParam(HeroChoicePopupUiParam{.itemIds = {110010, 130010, 220010, 230030, 310010, 420010}});
}

std::optional<DashboardModification> HeroChoicePopupUi::OnModifyDashboard() { return DashboardModification{}; }

void HeroChoicePopupUi::OnInit()
{
    // Reset before the tabs are set up, since their callback makes a choice of its own.
    _selectId = -1;
    _typeFilterCtrl->Clear();
    // The index is tab number, JobType value and place in tabCtrlCaptions at once, so the three
    // must keep the same order.
    for (int i = 0; i < int(std::size(tabCtrlCaptions)); i++)
        _typeFilterCtrl->Setup(i, Tr(tabCtrlCaptions[i]), TabState::Disable, [this](int job, TabState state) {
            if (state == TabState::Enable)
                UpdateList(job);
        });
    _typeFilterCtrl->Show(0);
}

// ---- The list ----

void HeroChoicePopupUi::UpdateList(int job)
{
    // A member and not a local, because the click callback in OnRefresh looks up the row index in
    // it later.
    _listed.clear();
    for (int id : _uiParam->itemIds)
        if (const CharacterDef* hero = CharacterDB::Get().FindDef(id); hero && (job == 0 || hero->job == JobType(job)))
            _listed.push_back(hero);
    // If no hero has this job, the earlier choice and its details stay.
    if (!_listed.empty())
        Select(_listed.front()->id);
    SetNeedRefresh();
}

void HeroChoicePopupUi::OnRefresh(int flags)
{
    _listView->Rows<HeroChoiceEntryUi>(
        _listed,
        [this](HeroChoiceEntryUi& entry, const CharacterDef* hero) {
            entry.UpdateData(*hero);
            entry.UpdateSelect(hero->id == _selectId);
        },
        [this](HeroChoiceEntryUi&, int index) {
            Select(_listed[size_t(index)]->id);
            // Leaves out just the anotherList bit: the rows are drawn with the new mark, but the
            // list does not jump back to the top.
            SetNeedRefresh(~anotherList);
        });
    if (flags & anotherList && !_listed.empty())
        _listView->SetFocusIndex(0);
}

// ---- Who is chosen ----

void HeroChoicePopupUi::Select(int charId)
{
    _selectId = charId;
    // GetDef will do here, as the ids come from _listed, whose heroes were found in the same
    // table.
    const CharacterDef& hero = CharacterDB::Get().GetDef(charId);
    _charName->SetText(hero.Name());
    _birthGrade->SetText("(" + UiUtil::GetGradeString(hero.birthGrade) + ")");
    _birthGrade->SetColor(UiUtil::GetBirthGradeColor(hero.birthGrade));
    _battleType->SetSpriteName(BattleTypeS::GetBattleTypeSpriteName(hero.battle));
    _battleType->SetColor(JobTypeS::GetTypeColor(hero.job));
    // A rarity outside the table takes the nearest end: with six stars, 9 would show the last and
    // -1 the first.
    _rarityStar->SetSpriteName(
        SpriteNames::rarityStars[std::clamp(hero.rarity, 0, int(std::size(SpriteNames::rarityStars)) - 1)]);
    _rarityStar->MakePixelPerfect();
    _group->SetText(Tr(tabCtrlCaptions[std::clamp(int(hero.job), 0, int(std::size(tabCtrlCaptions)) - 1)]));
    // All that he can learn, unless he is one of those who never change.
    const CharacterDef* best = NpcDB::Get().FindDef(charId) ? nullptr : CharacterUtil::GetMaxRarityCharDef(charId);
    // Both definitions are the same one: that of the highest rarity, or the hero's own if best is
    // null, as it is for those in NpcDB. The hero is put on view while the arguments are worked
    // out, and the icons get the result.
    _skillIcons->Show(best ? *best : hero, best ? *best : hero,
        ShowHeroOnDais(*this, charId, *_viewportDrag, _viewportTopLeft, _viewportBottomRight));
}

void HeroChoicePopupUi::OnClickOk()
{
    if (_selectId == -1)
        return;
    // A result other than Ok leaves this popup open, so the player can choose again.
    Open(HeroChoiceConfirmPopupUiParam{{.mail = _uiParam->mail, .itemId = _selectId}}, [this](const UiResult& result) {
        if (result.btId == ButtonId::Ok)
            Close();
    });
}
