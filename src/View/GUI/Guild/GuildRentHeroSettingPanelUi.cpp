/*
 * Lists the heroes that guild members lend and shows what the rented ones add up to. Pages are
 * fetched one at a time as the list is opened or scrolled, and gather in _allHeroes, which a
 * refresh filters by battle type into rows. Which heroes are rented is asked of ICharacterManager.
 * A tap on a row only passes the hero to onClickRentHero, so the renting itself is left to that
 * callback.
 */
#include "View/GUI/Guild/GuildRentHeroSettingPanelUi.h"

#include "DB/CharacterDB.h"
#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "Framework/Text/PlayerText.h"
#include "Ports/ICharacterManager.h"
#include "Protocol/GuildHeroCommands.h"
#include "View/GUI/Barrack/ClassFilter.h"
#include "View/GUI/Base/Talk.h"
#include "View/Util/ViewRules.h"

#include <algorithm>

COMPONENT(GuildRentHeroEntryUiCtrl)
COMPONENT(GuildRentHeroSettingPanelUi)

void GuildRentHeroEntryUiCtrl::UpdateWith(const GuildRentCharacterSimple& hero, bool isRented)
{
    thumb->UpdateWith(CharacterDB::Get().FindDef(hero.charId), {.lv = hero.lv, .grade = hero.grade});
    thumb->EnableTouch(false);
    power->SetText(I18N::Number(hero.power));
    owner->SetText(PlayerText::ToPlain(hero.ownerName));
    objSelected->SetActive(isRented);
    objLock->SetActive(hero.used == 1);
}

void GuildRentHeroSettingPanelUi::OnInit()
{
    // Pages count from 0, and with _maxPage at 1 the check in RequestNextPage lets just the first
    // through until a reply tells the real total.
    _allHeroes.clear();
    _nextPage = 0;
    _maxPage = 1;
    _hasFailed = false;
    mainUI->SetActive(false);
    SetupClassFilter(*typeFilter, [this](int battleType) {
        _battleType = battleType;
        SetNeedRefresh();
    });
}

// ---- The list ----

void GuildRentHeroSettingPanelUi::OnClick_ShowMainUi()
{
    mainUI->SetActive(!mainUI->IsActiveSelf());
    if (mainUI->IsActiveSelf() && (_nextPage == 0 || _hasFailed))
        RequestNextPage();
}

void GuildRentHeroSettingPanelUi::RequestNextPage()
{
    if (IsWaiting() || _nextPage >= _maxPage)
        return;
    // No error handler is passed, so the flag stays set when the request fails, which keeps
    // OnUpdate from asking again each frame.
    _hasFailed = true;    // until it has come
    talk::Send(*this, NetGetGuildRentCharacterList(_nextPage), [this](const GetGuildRentCharacterListResult& result) {
        _hasFailed = false;
        _nextPage++;
        // An empty page ends the list whatever the total says. With a total of 3, pages 0, 1 and 2
        // are asked for, and then _nextPage at 3 stops it.
        _maxPage = result.rents.empty() ? _nextPage : result.page.total;
        _rentCnt = result.rentCnt;
        // Heroes without a def are dropped here, which is why the rest of the class can call
        // GetDef for _allHeroes without a check.
        std::ranges::copy_if(result.rents, std::back_inserter(_allHeroes),
            [](const GuildRentCharacterSimple& hero) { return CharacterDB::Get().FindDef(hero.charId); });
        SetNeedRefresh();
    });
}

// The end of the list is near.
void GuildRentHeroSettingPanelUi::OnUpdate()
{
    // Within one row's height of the end: with cells of 120 and a maximum of 1000, a position
    // above 880 asks for the next page.
    if (mainUI->IsActiveSelf() && !_allHeroes.empty() && !_hasFailed
        && scrollView->GetCurrScrollPos() + scrollView->cellHeight > scrollView->GetScrollMaxPos())
        RequestNextPage();
}

void GuildRentHeroSettingPanelUi::OnRefresh(int)
{
    ShowBoard(nullptr);
    std::vector<GuildRentCharacterSimple> shown;
    std::ranges::copy_if(_allHeroes, std::back_inserter(shown), [this](const GuildRentCharacterSimple& hero) {
        return _battleType < 0 || int(CharacterDB::Get().GetDef(hero.charId).battle) == _battleType;
    });
    scrollView->Rows<GuildRentHeroEntryUiCtrl>(
        shown,
        [](GuildRentHeroEntryUiCtrl& row, const GuildRentCharacterSimple& hero) {
            row.UpdateWith(hero, ICharacterManager::Get().IsRentHeroNo(hero.charNo));
        },
        [this, shown](GuildRentHeroEntryUiCtrl&, int index) {
            // The index counts the filtered rows, so it is looked up in the lambda's own copy of
            // them; the local vector is gone by the time of a tap.
            const GuildRentCharacterSimple& hero = shown.at(size_t(index));
            if (hero.used != 1 && onClickRentHero)
                onClickRentHero(hero);
        });
}

// ---- What is rented ----

const GuildRentCharacterSimple* GuildRentHeroSettingPanelUi::Find(int64_t charNo) const
{
    // The pointer leads into _allHeroes, so it mustn't be kept until another page is appended,
    // which may move the elements.
    const auto found = std::ranges::find(_allHeroes, charNo, &GuildRentCharacterSimple::charNo);
    return found == _allHeroes.end() ? nullptr : &*found;
}

void GuildRentHeroSettingPanelUi::ShowEntrySelectUi(int64_t charNo)
{
    scrollView->Refresh();
    ShowBoard(ICharacterManager::Get().IsRentHeroNo(charNo) ? Find(charNo) : nullptr);
}

int GuildRentHeroSettingPanelUi::GetRentPrice() const
{
    // Heroes that Find doesn't know add nothing. costs[1] is cut to a whole number before it
    // multiplies: a sum of 300 at 2.5 adds 600.
    const std::vector<float>& costs = MiscDB::Get().rentCharacterCosts();
    int price = 0;
    for (const int64_t charNo : ICharacterManager::Get().GetRentHeroNoToArray())
        if (const GuildRentCharacterSimple* hero = Find(charNo); hero && costs.size() > 1)
            price += GameViewUtil::GetRentVarSum(CharacterDB::Get().GetDef(hero->charId), hero->lv) * int(costs[1]);
    return price;
}

void GuildRentHeroSettingPanelUi::ShowBoard(const GuildRentCharacterSimple* hero)
{
    int totalPower = 0;
    for (const int64_t charNo : ICharacterManager::Get().GetRentHeroNoToArray())
        if (const GuildRentCharacterSimple* rented = Find(charNo))
            totalPower += rented->power;
    thumb->SetActive(hero);
    if (hero) {
        const CharacterDef& def = CharacterDB::Get().GetDef(hero->charId);
        thumb->UpdateWith(&def, {.lv = hero->lv, .grade = hero->grade});
        heroName->SetText(def.Name());
    } else
        heroName->SetText("");
    userName->SetText(hero ? PlayerText::ToPlain(hero->ownerName) : "");
    power->SetText(I18N::Number(totalPower));
    rentPrice->SetText(std::to_string(GetRentPrice()));
    rentCnt->SetText(Format("{0}/{1}", _rentCnt, MiscDB::Get().rentRoundMax()));
}
