/*
 * Lists the player's heroes for a party and picks a party automatically. Init stores the purpose,
 * whose party type, bans, job and tower state drive the sorting and the look of each row.
 * OnRefresh splits the heroes into members and others, sorts both and hands them to the list view,
 * which calls Fill for a row. A touch comes back through the thumb to OnClickHero, which marks the
 * row and tells the host. CreateOptimizedParty uses the same Sort but shows nothing; it returns a
 * party for the caller to apply.
 */
#include "View/GUI/BattleReady/HeroVertListPanelUi.h"

#include "DB/CharacterDef.h"
#include "DB/I18N.h"
#include "DB/SkillDef.h"
#include "Framework/Text/QvUtilText.h"
#include "Logic/Battle/BattleContext.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Logic/Item/CashItemManager.h"
#include "Logic/LogicEvents.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IGuardianManager.h"
#include "Ports/IPartyManager.h"
#include "View/GUI/Barrack/ClassFilter.h"
#include "View/GUI/Base/Talk.h"

#include <tuple>

COMPONENT(HeroVertListPanelUi)

static bool Contains(const std::vector<int64_t>& charNos, int64_t charNo) { return std::ranges::count(charNos, charNo) > 0; }

// ---- Life ----

void HeroVertListPanelUi::OnInit()
{
    Listen(LogicEvents::onCharactersModified, [this] { SetNeedRefresh(); });
    Listen(LogicEvents::onItemsModified, [this] { SetNeedRefresh(); });
}

void HeroVertListPanelUi::Init(Purpose purpose)
{
    _purpose = std::move(purpose);
    InitTypeFilter();
    SetNeedRefresh();
}

void HeroVertListPanelUi::SetBannedCharacter(CharNos bannedCharNos, CharacterBannedReason bannedReason)
{
    // Only stores the ban. The order of the rows follows at the next refresh, which the caller has
    // to ask for.
    _purpose.bannedCharNos = std::move(bannedCharNos);
    _purpose.bannedReason = bannedReason;
}

void HeroVertListPanelUi::InitTypeFilter()
{
    SetupClassFilter(*typeFilter, [this](int battleType) {
        // The filter is kept in the panel, apart from the purpose, and is applied when OnRefresh
        // fetches the heroes.
        _battleType = battleType;
        SetNeedRefresh();
    });
}

// ---- Order ----

// What the orders compare, so that each hero's power is worked out once.
struct RatedHero {
    std::shared_ptr<Character> hero;
    // jobBonus stays 0 unless the hero's job is that of the stage, so it can be added without
    // another check.
    int power = 0, jobBonus = 0, rarity = 0;
    bool hasStageJob = false, isBanned = false;
    std::string name;
};

void HeroVertListPanelUi::Sort(std::vector<Hero>& heroes, Order order) const
{
    std::vector<RatedHero> rated;
    for (const Hero& hero : heroes) {
        const CharacterDef& def = *hero->charDefCache();
        const bool hasStageJob = def.job == _purpose.stageJobType;
        rated.push_back({hero, CharacterUtil::GetTotalPower(*hero, _purpose.dungeonCondition),
            hasStageJob ? hero->_jobPowerCache : 0, def.rarity, hasStageJob, IsBanned(*hero), def.Name()});
    }
    // Smaller keys come first, so power is negated to put the strongest on top. All keys have
    // three parts, filled up with 0, because the lambda must return a single type.
    const auto key = [order](const RatedHero& a) {
        const int total = a.power + a.jobBonus;
        switch (order) {
        // False sorts before true: a free hero of 100 stands above a banned one of 9000.
        case Order::Ban: return std::tuple(int(a.isBanned), -total, 0);
        // The job is negated so that matching heroes come first. They all have it or all lack it
        // within a group, and plain power decides there.
        case Order::Job: return std::tuple(int(!a.hasStageJob), -a.power, 0);
        // Expeditions take low rarities first: rarity 2 with 900 goes before rarity 3 with 5000.
        // Power decides only within a rarity.
        case Order::ExpeditionPower: return std::tuple(a.rarity, -total, 0);
        case Order::ExpeditionJob: return std::tuple(a.rarity, int(!a.hasStageJob), -a.power);
        default: return std::tuple(-total, 0, 0);
        }
    };
    std::ranges::stable_sort(rated, [&](const RatedHero& a, const RatedHero& b) {
        const auto keyA = key(a), keyB = key(b);
        // Equal keys are ordered by name, and the stable sort keeps the order of those with equal
        // names too, so rows don't jump between refreshes.
        return keyA != keyB ? keyA < keyB : TextUtil::CompareNames(a.name, b.name) < 0;
    });
    // Writes the sorted heroes back over the same vector, which has one place for each of them.
    std::ranges::transform(rated, heroes.begin(), &RatedHero::hero);
}

Party HeroVertListPanelUi::CreateOptimizedParty(PartyOptimizationType type, const CharNos& bannedCharNos, bool isExpedition) const
{
    std::vector<Hero> heroes = ICharacterManager::Get().GetCharacterList();
    // Uses the bans that are passed in, not those of the purpose. The job and dungeon condition
    // still come from the purpose, so Init has to come first.
    std::erase_if(heroes, [&](const Hero& hero) { return Contains(bannedCharNos, hero->charNo); });
    if (type == PartyOptimizationType::AptitudeFirst)
        Sort(heroes, isExpedition ? Order::ExpeditionJob : Order::Job);
    else
        Sort(heroes, isExpedition ? Order::ExpeditionPower : Order::Power);
    // Fewer than four heroes are all taken; the minimum keeps resize from adding null ones.
    heroes.resize(std::min(heroes.size(), size_t(4)));
    // The four are chosen by now. This second sort only places them by their battle order, and by
    // name within it.
    std::ranges::stable_sort(heroes, [](const Hero& a, const Hero& b) {
        const CharacterDef &defA = *a->charDefCache(), &defB = *b->charDefCache();
        const int orderA = CharacterUtil::BattleOrder(defA.battle), orderB = CharacterUtil::BattleOrder(defB.battle);
        return orderA != orderB ? orderA < orderB : TextUtil::CompareNames(defA.Name(), defB.Name()) < 0;
    });
    Party party;
    // With fewer than four heroes the remaining places keep what a new Party holds.
    std::ranges::transform(heroes, party.charNos.begin(), &Character::charNo);
    const auto guardians = IGuardianManager::Get().GetGuardianList();
    const auto best = std::ranges::max_element(guardians, {}, &Character::lv);    // the first of equal ones
    // The guardian with the highest level wins, and 0 stands for none.
    party.guardianNo = best == guardians.end() ? 0 : (*best)->charNo;
    return party;
}

// ---- Rows ----

bool HeroVertListPanelUi::IsBanned(const Character& hero) const
{
    return _purpose.bannedCharNos && Contains(*_purpose.bannedCharNos, hero.charNo);
}

void HeroVertListPanelUi::OnRefresh(int)
{
    // A full refresh drops the mark of the last touch.
    _clickedCharNo = 0;
    // Banned members are taken out of the party first, so they count as others below and sink to
    // the end of the list.
    const Party party = CharacterUtil::GetPartyFilteredByBannedChars(
        *IPartyManager::Get().GetParty(_purpose.partyType), _purpose.bannedCharNos.value_or(CharNos{}));
    // The type filter applies to members as well, so a member of another type isn't listed.
    std::vector<Hero> members = ICharacterManager::Get().GetCharacterList(_battleType), others;
    // The others have to be copied out before the next line removes them from members.
    std::ranges::copy_if(members, std::back_inserter(others), [&](const Hero& hero) { return !party.Contains(hero->charNo); });
    std::erase_if(members, [&](const Hero& hero) { return !party.Contains(hero->charNo); });
    Sort(members, Order::Power);
    Sort(others, Order::Ban);
    members.insert(members.end(), others.begin(), others.end());
    // A touch on the row is passed to its thumb, so row and thumb share the handler that Fill
    // sets.
    _charListView->Rows<HeroVertListEntryUi>(
        std::move(members), [this](HeroVertListEntryUi& row, const Hero& hero) { Fill(row, hero); },
        [](const HeroVertListEntryUi& row, int) { row.thumb->OnClickThumbUi(); });
}

void HeroVertListPanelUi::Fill(HeroVertListEntryUi& row, const Hero& hero)
{
    HeroVertListEntryUi::Look look{.stageId = _purpose.battleCtx ? int(_purpose.battleCtx->stageId) : -1,
        .partyType = _purpose.partyType,
        .isBanned = IsBanned(*hero),
        .isMember = Contains(selectedList, hero->charNo),
        .isClicked = hero->charNo == _clickedCharNo};
    if (_purpose.hpMpInfoes) {
        // Tower values come in ten-thousandths: 2500 gives 0.25, and values outside the range are
        // cut to 0 or 1.
        const auto rate = [](int inTenThousandths) { return std::clamp(float(inTenThousandths) / 10000, 0.f, 1.f); };
        const auto info = std::ranges::find(*_purpose.hpMpInfoes, hero->charNo, &LostTowerCharInfo::charNo);
        const bool hasFought = info != _purpose.hpMpInfoes->end();
        // A hero without an entry hasn't fought yet and shows full health but no mana.
        look.hpRate = hasFought ? rate(info->hp) : 1;
        look.mpRate = hasFought ? rate(info->mp) : 0;
        // A fallen hero that can be called back looks as if it could fight.
        if (hasFought && _purpose.partyType == CharacterPartyType::LostTower) {
            const auto tickets = CashItemManager::GetTrialDungeonResurrection();
            const int held = tickets ? tickets->stack : 0;
            // Can only lift a ban, never set one. With 2 tickets held, 1 needed and no revival
            // used, the right side is false and the row looks free; after a revival it stays as it
            // was.
            look.isBanned &= info->revivalCnt > 0 || held < CashItemManager::GetTrialDungeonResurrectionNeedCount();
        }
    }
    row.UpdateWith(hero, look);
    // Set again at each fill, because a row may show another hero by then.
    row.thumb->customClickHandler = [this, hero] { OnClickHero(hero); };
}

void HeroVertListPanelUi::OnClickHero(const Hero& hero)
{
    // Asks the purpose and not the row's look, so a hero whose mark Fill has lifted still counts
    // as banned here. If the reason has no text, the touch is dropped silently.
    if (IsBanned(*hero)) {
        if (const std::string reason = CharacterBannedReasonMsgs::GetMsg(_purpose.bannedReason); !reason.empty())
            talk::Toast(reason);
        return;
    }
    _clickedCharNo = hero->charNo;
    // Refreshes the list view alone. A refresh of the panel would reset _clickedCharNo and lose
    // the mark that was just set.
    _charListView->Refresh();
    if (cbClickedHeroListEntry)
        cbClickedHeroListEntry(hero);
}
