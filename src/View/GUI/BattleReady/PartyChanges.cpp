/*
 * Turns clicks on heroes, slots, the leader button and the guardian into changes of the party. An
 * ordinary change copies the current party, edits the copy and passes it to SendParty, which keeps
 * it in _sentParty until the server has answered. Expedition parties are stored through the party
 * manager without a request, and the guards of a guild war spot take a path of their own. The last
 * two methods rebuild _bannedCharNos, which the search for a leader and the automatic choice of
 * heroes rely on.
 */
#include "DB/CharacterDef.h"
#include "DB/I18N.h"
#include "Logic/Battle/BattleContext.h"
#include "Logic/Battle/ModeContexts.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IExpeditionManager.h"
#include "Ports/IGuardianManager.h"
#include "Ports/ILostTowerManager.h"
#include "Ports/IPartyManager.h"
#include "Protocol/PartyCommands.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/BattleReady/IGuildRentPanel.h"
#include "View/GUI/BattleReady/PartySettingMainUi.h"

using namespace CharacterPartyType;

// ---- What the player touches ----

void PartySettingMainUi::OnClickHero(const std::shared_ptr<Character>& hero)
{
    if (IsType({GWarNomination}))
        return PlaceOnSpot(hero->charNo);
    const Party party = GetParty();
    // A click on a hero who is already a member takes them out. It goes through the slot's handler
    // so that a rented hero is also given back.
    if (const int place = partyediting::FindPlace(party.charNos, hero->charNo); place >= 0)
        OnClickPartySlot(place);
    else
        AddMember(*hero);
}

void PartySettingMainUi::OnClickPartySlot(int place)
{
    if (IsType({GWarNomination}))
        return RemoveFromSpot(place);
    const int64_t charNo = GetParty().charNos[size_t(place)];
    if (ICharacterManager::Get().IsRentHeroNo(charNo))
        RemoveRentedMember(charNo);
    else
        RemoveMember(place);
}

// ---- Members ----

bool PartySettingMainUi::CanJoin(const Members& members, int charId)
{
    const bool isTwin = partyediting::HasHeroOfSameName(members, charId);
    if (isTwin)
        talk::Tell(Tr("동일한_영웅은_배치할_수_없습니다."));
    return !isTwin;
}

void PartySettingMainUi::AddMember(const Character& hero)
{
    Party party = GetParty();
    // Looks for the first empty place, as 0 marks one. In a full party the click does nothing.
    const int place = partyediting::FindPlace(party.charNos, 0);
    if (place < 0)
        return;
    // Here the hero just takes the empty place: ranks aren't closed or sorted, and heroes of the
    // same name aren't turned away.
    if (IsExpedition()) {
        party.charNos[size_t(place)] = hero.charNo;
        return SetExpeditionParty(party.charNos);
    }
    if (CanJoin(party.charNos, hero.charId))
        ChangeMembers(party, partyediting::Add(party.charNos, hero.charNo, _dungeonCondition));
}

void PartySettingMainUi::RemoveMember(int place)
{
    Party party = GetParty();
    if (IsExpedition()) {
        party.charNos[size_t(place)] = 0;
        return SetExpeditionParty(party.charNos);
    }
    // A defence keeps at least one hero: with two members one may leave, with one the count is
    // below 2 and the removal is refused.
    if (IsType({ArenaDefense, GWarDefense}) && party.GetValidCharCnt() < 2)
        return talk::Toast(Tr("최소_용병_배치"));
    ChangeMembers(party, partyediting::Remove(party.charNos, place, _dungeonCondition));
}

void PartySettingMainUi::ChangeMembers(Party party, const Members& members)
{
    party.charNos = members;
    SendParty(party);
}

// The party shows at once as the player wants it, and as it was when the server refuses. Rented heroes stay as the player wants
// them: the server doesn't hear of them here.
void PartySettingMainUi::SendParty(Party party, std::function<void()> then)
{
    party.type = GetCurrPartyType();
    party.leaderNo = CharacterUtil::FindPartyLeader(party, true, _bannedCharNos);    // the old one may have left
    party.charNos = partyediting::TakeOutRented(party.charNos);
    _sentParty = party;
    // A count and not a flag, since the player can make another change before the first is
    // answered. After two quick changes it is 2; the first answer lowers it to 1 and _sentParty
    // stays, the second lowers it to 0 and clears it.
    _changesUnderWay++;
    SetNeedRefresh();
    const auto onEnd = [this, then = std::move(then)] {
        if (--_changesUnderWay <= 0)
            _sentParty.reset();
        SetNeedRefresh();
        // Runs after a refusal too, so it must not take for granted that the server accepted the
        // party.
        if (then)
            then();
    };
    // The answer may arrive when this screen is gone. The handlers hold their own copy of this
    // token and ask it before they touch any member.
    const auto life = Opening().GetLife();
    const bool isSent = NetSend(
        NetJoinParty2(party),
        [=](const DefaultResult&) {
            if (life.IsAlive())
                onEnd();
        },
        [=](const NetError& error) {
            // If the request goes out again the change is still under way. Ending it here as well
            // would lower the count twice for one change.
            if (life.IsAlive() && !IsSentAgain(error))
                onEnd();
            return NetErrorResult::None;
        });
    // The count was raised before sending, so a request that never left has to be ended here, or
    // _sentParty would stay.
    if (!isSent)
        onEnd();
}

void PartySettingMainUi::Optimize(PartyOptimizationType type)
{
    // The new party replaces all members, so the rentals are dropped first. The panel's list is
    // brought up to date once the request has ended.
    ICharacterManager::Get().ClearRentCharacters();
    Party party = _heroListCtrl->CreateOptimizedParty(type, _bannedCharNos, IsExpedition());
    if (IsExpedition())
        return SetExpeditionParty(party.charNos);
    party.leaderNo = GetParty().leaderNo;
    SendParty(party, [this] {
        if (_rentPanel)
            _rentPanel->RefreshHeroes();
    });
}

// ---- Leader and guardian ----

void PartySettingMainUi::OnClickLeaderSelectBt()
{
    Open(LeaderSelectPopupUiParam{.targetParty = GetParty()}, [this](const LeaderSelectPopupUiResult& result) {
        if (result.btId != ButtonId::Ok)
            return;
        // Read again when the popup answers, so that changes made since it opened aren't undone.
        Party party = GetParty();
        party.leaderNo = result.leaderCharNo;
        SendParty(party);
    });
}

void PartySettingMainUi::OnClickGuardianSlot()
{
    if (IsType({GWarNomination}))
        return;
    if (IGuardianManager::Get().GetGuardianCnt() == 0)
        return talk::Toast(Tr("보유수호신_없음"));
    Open(GuardianDropListPopupUiParam{.place = _guardianDropListPivot->GetPosition()},
        [this](const GuardianDropListPopupUiResult& result) {
            Party party = GetParty();
            if (!result.guardianNo || result.guardianNo == party.guardianNo)
                return;
            party.guardianNo = result.guardianNo;
            SendParty(party);
        });
}

// ---- Expeditions: the server hears of them when they leave ----

void PartySettingMainUi::SetExpeditionParty(const Members& members)
{
    IPartyManager::Get().AddParty(CharacterPartyType::Expedition, {.charNos = members});
    SetNeedRefresh();
}

// Potions heal and tickets revive them while the party is chosen.
void PartySettingMainUi::UpdateTowerHeroes()
{
    const auto status = ILostTowerManager::Get().GetLostTowerStatus();
    // The list is built anew each time, so a hero who has been revived drops out of it.
    _bannedCharNos = partyediting::FindFallen(status->useCharInfo);
    _heroListCtrl->SetBannedCharacter(_bannedCharNos, CharacterBannedReason::LostTowerRule);
    _heroListCtrl->SetHpMpInfoes(status->useCharInfo);
    if (const BattleContext* ctx = _uiParam->battleCtx.get(); ctx && ctx->lostTowerCtx)
        ctx->lostTowerCtx->_usedCharInfos = status->useCharInfo;    // they enter the battle as they are now
    _heroListCtrl->SetNeedRefresh();
    SetNeedRefresh();
}

// Who is away already, and who doesn't fit the place.
void PartySettingMainUi::UpdateExpeditionBan()
{
    const auto places = IExpeditionManager::Get().GetData();
    // The cast turns a negative index into a huge one, so this test stops it as well as an index
    // past the end.
    if (!IsExpedition() || size_t(_uiParam->expeditionIndex) >= places.size())
        return;
    const ExpeditionData& wanted = *places[size_t(_uiParam->expeditionIndex)];
    // Looks through all the expeditions, not just the wanted one, because a hero can't be in two
    // places.
    const auto isAway = [&](int64_t charNo) {
        return std::ranges::any_of(
            places, [&](const auto& place) { return std::ranges::count(place->characterNos, charNo) > 0; });
    };
    _bannedCharNos.clear();
    for (const auto& hero : ICharacterManager::Get().GetCharacterList()) {
        const CharacterDef& def = *hero->charDefCache();
        // Puts birth grade and rarity on one scale, the one heroReqMin and heroReqMax are compared
        // on. Birth grade 2 with rarity 3 gives 3 + 10 * 1 = 13, so as long as rarity stays below
        // 10 the birth grade weighs more.
        const int grade = def.rarity + 10 * (def.birthGrade - 1);
        if (hero->lv < wanted.heroReqLevel || grade < wanted.heroReqMin || grade > wanted.heroReqMax || isAway(hero->charNo))
            _bannedCharNos.push_back(hero->charNo);
    }
    _heroListCtrl->SetBannedCharacter(_bannedCharNos, CharacterBannedReason::ExpeditionPlaying);
}
