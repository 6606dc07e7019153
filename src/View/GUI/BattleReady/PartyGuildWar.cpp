/*
 * Handles the two sides of a guild war: heroes rented from other members, and guards placed on a
 * spot. Rentals are recorded in the character manager and also stand in the party, so both have to
 * be changed together; the panel is told once the request has ended. Guards don't go through
 * SendParty. They are edited right in the spot's data in _uiParam, and only the automatic
 * placement sends a request.
 */
#include "DB/I18N.h"
#include "Engine/Data/Assets.h"
#include "Entity/GuildRentCharacter.h"
#include "Logic/Guildwar/GuildwarUtil.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IPartyManager.h"
#include "Protocol/PartyCommands.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/BattleReady/IGuildRentPanel.h"
#include "View/GUI/BattleReady/PartySettingMainUi.h"

using namespace CharacterPartyType;

// ---- Rented heroes, for an attack ----

void PartySettingMainUi::InitRentHeroes()
{
    // Comes before the check for the layout, so rentals left from earlier are dropped even if
    // there is no panel.
    ICharacterManager::Get().ClearRentCharacters();
    static constexpr std::string_view layout = "GUI/Guild/GuildRentHeroSettingPanelUi";
    if (!assets::HasFile(std::string(layout) + ".ui"))    // nobody lends heroes in this build
        return;
    const Ref<UiCtrl> panel = GuiManager::Get().LoadChildUi(this, "GuildRentHero", layout);
    // Gives null if the loaded control isn't a rent panel, which is why methods that can run
    // without one test _rentPanel first.
    _rentPanel = dynamic_cast<IGuildRentPanel*>(panel.Get());
    if (_rentPanel)
        _rentPanel->onClickRentHero = [this](const GuildRentCharacterSimple& rented) { OnClickRentHero(rented); };
}

void PartySettingMainUi::OnClickRentHero(const GuildRentCharacterSimple& rented)
{
    ICharacterManager& heroes = ICharacterManager::Get();
    // A second click on a rented hero gives them back.
    if (heroes.IsRentHeroNo(rented.charNo))
        return RemoveRentedMember(rented.charNo);
    Party party = GetParty();
    if (partyediting::FindPlace(party.charNos, 0) < 0)
        return talk::Toast(Tr("빈_슬롯이_없습니다"));
    // Compares the heroes rented now with the battles left: with 2 left and 2 rented, a third is
    // refused.
    if (int(heroes.GetRentCharacters().size()) >= _rentPanel->GetRentCnt())
        return talk::Tell(Tr("임대가능횟수를_초과하였습니다"));
    if (!CanJoin(party.charNos, rented.charId))
        return;
    // Recorded before the party is sorted and sent, so that the number already counts as rented
    // when SendParty takes rented heroes out.
    heroes.AddRentCharacter(rented);
    party.charNos = partyediting::Add(party.charNos, rented.charNo, _dungeonCondition);
    SendParty(party, [this, charNo = rented.charNo] { _rentPanel->ShowEntrySelectUi(charNo); });
}

void PartySettingMainUi::RemoveRentedMember(int64_t charNo)
{
    Party party = GetParty();
    // The hero may have left the party already; the rental is ended all the same.
    if (const int place = partyediting::FindPlace(party.charNos, charNo); place >= 0)
        party.charNos = partyediting::Remove(party.charNos, place, _dungeonCondition);
    ICharacterManager::Get().RemoveRentCharacter(charNo);
    SendParty(party, [this, charNo] {
        if (_rentPanel)
            _rentPanel->ShowEntrySelectUi(charNo);
    });
}

// ---- Guards of a spot ----

void PartySettingMainUi::UpdateSpotStability(const Members& members)
{
    const auto [stability, growth] = GuildwarUtil::CalcGovernance(members);
    _spotStabilityInc->SetText(Format("+{0:F1}", stability));
    _spotGrowthInc->SetText(Format("+{0:F1}", growth));
}

void PartySettingMainUi::PlaceOnSpot(int64_t charNo)
{
    CharacterInfoOnGuildWarSpot& spot = *_uiParam->chrInfoOnGwSpot;
    // Heroes already selected for the guild war or banned are passed over without a message.
    if (std::ranges::count(spot.gwSelectedCharNos, charNo) || std::ranges::count(_bannedCharNos, charNo))
        return;
    // A click on a guard who stands on this spot takes them away. If all places are taken, a new
    // hero isn't placed.
    if (const int taken = partyediting::FindPlace(spot.gwCurSpotCharNos, charNo); taken >= 0)
        return RemoveFromSpot(taken);
    if (const int place = partyediting::FindPlace(spot.gwCurSpotCharNos, 0); place >= 0)
        spot.gwCurSpotCharNos[size_t(place)] = charNo;
    SetNeedRefresh();
}

void PartySettingMainUi::RemoveFromSpot(int place)
{
    _uiParam->chrInfoOnGwSpot->gwCurSpotCharNos[size_t(place)] = 0;
    SetNeedRefresh();
}

void PartySettingMainUi::PlaceBestOnSpot(PartySortType sortType)
{
    Party party = IPartyManager::Get().GetPartyForGuildwar(sortType, _bannedCharNos);
    // Checked before anything is written, so the present guards stay if nobody suitable is found.
    if (party.GetValidCharCnt() == 0)
        return talk::Toast(Tr("배치할_영웅_없음"));
    party.type = GWarNomination;
    // Replaces all the guards at once and shows them without waiting for the server's answer.
    _uiParam->chrInfoOnGwSpot->gwCurSpotCharNos = party.charNos;
    NetSend(NetJoinParty2(party.WithoutLeaders()));
    SetNeedRefresh();
}

void PartySettingMainUi::OnClickHeroPlacementByRarityBt() { PlaceBestOnSpot(PartySortType::Rarity); }
void PartySettingMainUi::OnClickHeroPlacementByLvBt() { PlaceBestOnSpot(PartySortType::Lv); }
