/*
 * Lists the player's parties, a row for each party type that has a definition and passes the
 * filter of the chosen tab. Tabs and events only ask for a refresh, which collects the definitions
 * anew; each row then fetches its party and shows members, guardian and total power.
 */
#include "View/GUI/Barrack/HeroPartyListPageUi.h"

#include "DB/I18N.h"
#include "DB/PartyDeckDB.h"
#include "Logic/Hero/PartyUtil.h"
#include "Logic/LogicEvents.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IGuardianManager.h"
#include "Ports/IPartyManager.h"

COMPONENT(HeroPartyListEntyUi)
COMPONENT(HeroPartyListPageUi)

void HeroPartyListEntyUi::UpdateWith(const Party& party, const PartyDeckDef& def)
{
    _partyNameLb->SetText(Tr(def.title));
    _partyIconSp->SetSpriteName(def.icon);
    for (size_t i = 0; i < _heroThumbUis.size(); i++) {
        // There can be more places than members: with 3 of them, the fourth place gets 0 and no
        // hero. The leader's mark asks for a found hero too, so an empty place never matches a
        // leaderNo of 0.
        const int64_t charNo = i < party.charNos.size() ? party.charNos[i] : 0;
        const auto hero = charNo ? ICharacterManager::Get().FindCharacter(charNo) : nullptr;
        _heroThumbUis[i]->UpdateWith(hero);
        _heroThumbUis[i]->ShowLeaderMark(hero && charNo == party.leaderNo);
    }
    _guardianThumbUi->UpdateGuardian(party.guardianNo ? IGuardianManager::Get().FindGuardian(party.guardianNo) : nullptr, true);
    _partyPowerLb->SetText(I18N::Number(PartyUtil::GetTotalPower(party, PartyUtil::PartyTypeToDungeonCondition(party.type))));
}

void HeroPartyListPageUi::OnInit()
{
    Listen(LogicEvents::onCharactersModified, [this] { SetNeedRefresh(); });
    Listen(LogicEvents::onPartiesModified, [this] { SetNeedRefresh(); });

    static constexpr std::pair<std::string_view, int> filters[] = {{"파티_필터_전체", -1}, {"파티_필터_탐험가", 1},
        {"파티_필터_검투사", 2}, {"파티_필터_사냥꾼", 3}, {"파티_필터_정복자", 4}, {"파티_필터_기타", 0}};
    _tabCtrl->Clear();
    for (int i = 0; i < int(std::size(filters)); i++)
        _tabCtrl->Setup(i, Tr(filters[i].first), TabState::Enable, [this](int idx, TabState state) {
            if (state != TabState::Enable)
                return;
            // The number from the table, not the tab's index: tab 5 filters for 0.
            _filterIndex = filters[idx].second;
            _listView->ResetPosition();
            SetNeedRefresh();
        });
    _tabCtrl->Show(0);
}

void HeroPartyListPageUi::OnRefresh(int)
{
    std::vector<const PartyDeckDef*> defs;
    // WeeklyDungeon3 is included, and a type without a definition is passed over. Types with the
    // same seq keep this order, as the sort is stable.
    for (int type = 0; type <= CharacterPartyType::WeeklyDungeon3; type++)
        if (const PartyDeckDef* def = PartyDeckDB::Get().FindDef(type); def && (_filterIndex < 0 || def->jobType == _filterIndex))
            defs.push_back(def);
    std::ranges::stable_sort(defs, {}, &PartyDeckDef::seq);
    _listView->Rows<HeroPartyListEntyUi>(defs,
        [](HeroPartyListEntyUi& row, const PartyDeckDef* def) { row.UpdateWith(*IPartyManager::Get().GetParty(def->id), *def); });
}
