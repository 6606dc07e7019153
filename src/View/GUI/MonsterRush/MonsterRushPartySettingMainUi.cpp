/*
 * Extends the party screen with a group of heroes behind each member. _heroes holds the groups by
 * slot: a party change reorders them through FollowParty, and a refresh draws them. A click on a
 * support or trainee opens the popup with a copy of the groups, and TakeGroups stores what comes
 * back and derives the party from its fighters.
 */
#include "Ports/ICharacterManager.h"
#include "View/GUI/BattleReady/PartySettingMainUi.h"
#include "View/GUI/MonsterRush/MonsterRushParams.h"
#include "View/GUI/MonsterRush/MonsterRushPartyHeroUi.h"

// The party of the monster rush. Behind each of the four stands a group of his own.
class MonsterRushPartySettingMainUi : public PartySettingMainUi {
public:
    void OnInit() override;
    void OnRefresh(int flags) override;

protected:
    void UpdatePartyMember(const Members& members, int64_t leaderNo) override;

private:
    void OnClickSupport(int slot, int index);
    void TakeGroups(const std::vector<MonsterRushHeroes>& groups);

    std::vector<Ref<MonsterRushPartyHeroUi>> MonsterRushPartyHero;    // by place in the party
    std::vector<MonsterRushHeroes> _heroes;
    FIELDS_ON(MonsterRushPartySettingMainUi, PartySettingMainUi, MonsterRushPartyHero)
};
COMPONENT(MonsterRushPartyHeroUi)
COMPONENT(MonsterRushPartySettingMainUi)

// ---- A group ----

void MonsterRushPartyHeroUi::Init(OnClickHeroThumb onClickHeroThumb)
{
    // HeroThumbs may have gaps, which are skipped, yet the index i still counts them and so stays
    // equal to the position in Ids. The handler reads _slot at the time of the click, so it
    // reports the group shown last.
    for (size_t i = 0; i < HeroThumbs.size(); i++)
        if (HeroThumbs[i]) {
            HeroThumbs[i]->Clear();
            HeroThumbs[i]->customClickHandler = [this, i, onClickHeroThumb] { onClickHeroThumb(_slot, int(i)); };
        }
}

void MonsterRushPartyHeroUi::Show(const MonsterRushHeroes& heroes)
{
    _slot = heroes.Slot;
    for (size_t i = 0; i < HeroThumbs.size(); i++) {
        if (!HeroThumbs[i])
            continue;
        // A place with 0 and a hero who can't be found both end up as a cleared thumb.
        if (const auto hero = heroes.Ids[i] ? ICharacterManager::Get().FindCharacter(heroes.Ids[i]) : nullptr)
            HeroThumbs[i]->UpdateWith(hero);
        else
            HeroThumbs[i]->Clear();
    }
}

// ---- The party ----

void MonsterRushPartySettingMainUi::OnInit()
{
    // The groups come before the base class starts up. FollowParty returns as many groups as it is
    // given, so a party update on an empty _heroes would leave it empty.
    _heroes.clear();
    for (size_t slot = 0; slot < MonsterRushPartyHero.size(); slot++) {
        _heroes.push_back({.Slot = int(slot)});
        MonsterRushPartyHero[slot]->Init([this](int group, int index) { OnClickSupport(group, index); });
    }
    PartySettingMainUi::OnInit();
}

void MonsterRushPartySettingMainUi::OnRefresh(int flags)
{
    PartySettingMainUi::OnRefresh(flags);
    for (size_t slot = 0; slot < _heroes.size(); slot++)
        MonsterRushPartyHero[slot]->Show(_heroes[slot]);
}

void MonsterRushPartySettingMainUi::UpdatePartyMember(const Members& members, int64_t leaderNo)
{
    PartySettingMainUi::UpdatePartyMember(members, leaderNo);
    _heroes = FollowParty(_heroes, members);
}

void MonsterRushPartySettingMainUi::OnClickSupport(int slot, int index)
{
    // Position 0 is the fighter, who doesn't open the popup from here.
    if (index == 0)
        return;
    Open(MonsterRushPartySettingPopupUiParam{.Heroes = _heroes, .Slot = slot},
        [this](const MonsterRushPartySettingUiResult& result) {
            if (result.btId == ButtonId::Ok)
                TakeGroups(result.Heroes);
        });
}

// Another hero may fight in a group now. Then he joins the party.
void MonsterRushPartySettingMainUi::TakeGroups(const std::vector<MonsterRushHeroes>& groups)
{
    // The groups are stored before the party is set, because UpdatePartyMember looks for each
    // fighter's group in _heroes.
    _heroes = groups;
    Members members{};
    for (size_t slot = 0; slot < std::min(members.size(), groups.size()); slot++)
        if (std::ranges::count(members, groups[slot].Ids[0]) == 0)
            members[slot] = groups[slot].Ids[0];
    SetMembers(members);
}
