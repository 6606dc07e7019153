/*
 * Brings the party screen in line with the current party: slots, hero models, warnings, advice,
 * power, guardian, fee and buffs. UpdatePartyMember is the hub for members. It resolves each
 * number to a hero, fills the slots and the selection of the hero list, and passes the definitions
 * it collected on to the warnings, which in turn choose the guide's advice. Power is worked out
 * separately from GetParty, so it doesn't depend on what the slots show. Nothing here changes the
 * party.
 */
#include "DB/BuildingDB.h"
#include "DB/CharacterDef.h"
#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "DB/SkillDef.h"
#include "DB/StageDB.h"
#include "Entity/Home.h"
#include "Entity/PlayerStatus.h"
#include "Logic/Battle/BattleContext.h"
#include "Logic/Battle/BattleNames.h"
#include "Logic/Common/NameTables.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Logic/Player/BuildingUtil.h"
#include "Logic/Stage/StageUtil.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IGuardianManager.h"
#include "Ports/ILostTowerManager.h"
#include "Ports/IPlayerManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/BattleReady/PartySettingMainUi.h"
#include "View/GUI/Tooltip/PartyBuffTooltipUi.h"
#include "View/Model/HeroViewFor4Hero.h"

using namespace CharacterPartyType;
using Defs = std::vector<const CharacterDef*>;

// ---- Members ----

void PartySlotUi::Show(const std::shared_ptr<Character>& hero, bool isLeader, bool isRented) const
{
    // Slots are used again for other heroes, so both roots are switched on each call. An empty
    // slot ends here, before the hero's definition is needed.
    memberRoot->SetActive(bool(hero));
    emptyRoot->SetActive(!hero);
    leaderMark->SetActive(isLeader);
    rentMark->SetActive(isRented);
    if (!hero)
        return;
    const CharacterDef& def = *hero->charDefCache();
    battleType->SetSpriteName(BattleTypeS::GetBattleTypeSpriteName(def.battle));
    battleType->SetColor(JobTypeS::GetTypeColor(def.job));
    name->SetText(def.Name());
    // Levels are stored from 0, so a hero with lv 0 is shown as "Lv 1".
    level->SetText(Format("Lv {0}", hero->lv + 1));
    // The clamp keeps the index within the table: a rarity of 7 would get the picture for 5.
    stars->SetSpriteName(SpriteNames::rarityStars[std::clamp(def.rarity, 0, 5)]);
    stars->MakePixelPerfect();
}

void PartySettingMainUi::UpdatePartyMember(const Members& members, int64_t leaderNo)
{
    UpdateSpotStability(members);
    // Rebuilt from nothing along with the slots, so that heroes who have left don't stay selected
    // in the list.
    _heroListCtrl->selectedList.clear();
    Defs defs;
    // Members are read by slot index, so there must be no more slots than places in a party.
    for (size_t i = 0; i < _slots.size(); i++) {
        const int64_t charNo = members[i];
        const auto hero = charNo ? ICharacterManager::Get().FindPartyMember(charNo) : nullptr;
        _slots[i].Show(hero, hero && leaderNo == charNo, ICharacterManager::Get().IsRentHeroNo(charNo));
        if (!hero)
            continue;
        // Holds only heroes who were found, so its size is the number of members present.
        // FindAdvice relies on this to recognise a full party.
        defs.push_back(hero->charDefCache());
        _heroListCtrl->selectedList.push_back(charNo);
    }
    UpdatePartyWarning(defs);
    UpdateLeaderSkillDesc(leaderNo);
    _heroListCtrl->SetNeedRefresh();
}

void PartySettingMainUi::UpdateLeaderSkillDesc(int64_t leaderNo)
{
    const auto leader = leaderNo ? ICharacterManager::Get().FindPartyMember(leaderNo) : nullptr;
    _leaderBtRoot->SetActive(bool(leader));
    if (leader)
        _leaderSkillDesc->SetText(CharacterUtil::BuildLeaderSkillDesc(*leader->charDefCache(), leader->lv));
}

void PartySettingMainUi::UpdatePartyCharModel(const Members& members)
{
    if (!_heroView)
        return;
    for (size_t i = 0; i < members.size(); i++) {
        const auto hero = members[i] ? ICharacterManager::Get().FindPartyMember(members[i]) : nullptr;
        // Empty places are passed on as well, with -1 and no costume. If they were skipped, the
        // view would never be told that a member has left.
        _heroView->SetCharId(int(i), hero ? hero->charId : -1, hero ? CharacterUtil::FindCostumeItemDef(*hero) : nullptr);
    }
}

// ---- Warnings and advice ----

static bool HasType(const Defs& defs, BattleType type)
{
    return std::ranges::any_of(defs, [type](const CharacterDef* def) { return def->battle == type; });
}

void PartySettingMainUi::UpdatePartyWarning(const Defs& members)
{
    // A missing type is only worth a warning if the player owns such a hero: without any defender
    // of their own they aren't told to bring one. Expeditions get no such warning.
    const auto isMissing = [&](BattleType type) {
        return !IsExpedition() && !HasType(members, type) && ICharacterManager::Get().GetCharacterCnt(int(type)) > 0;
    };
    const bool noDefender = isMissing(BattleType::Defender), noSupporter = isMissing(BattleType::Supporter);
    std::vector<std::string> warnings;
    if (noDefender)
        warnings.push_back(Tr("방어영웅_없음"));
    if (noSupporter)
        warnings.push_back(Tr("지원영웅_없음"));
    // Warnings fill the labels from the first one on. If only a supporter is missing, that text
    // stands in the first label and the others are hidden.
    for (size_t i = 0; i < _warningMsgLabel.size(); i++) {
        _warningMsgLabel[i]->SetActive(i < warnings.size());
        if (i < warnings.size())
            _warningMsgLabel[i]->SetText(warnings[i]);
    }
    _partyhelperguide.Show(FindAdvice(members, noDefender, noSupporter));
}

// Somebody of a higher birth grade waits who could take a member's place. Attackers and supporters could take anybody's.
static bool HasBetterHero(const Defs& members)
{
    const auto isBetter = [&](ICharacter& hero) {
        const CharacterDef* def = hero.charDefCache();
        // Definitions are compared by address, so another copy of a hero who is already in the
        // party isn't counted as better.
        if (std::ranges::count(members, def))
            return false;
        const bool fitsAll = def->battle == BattleType::Attacker || def->battle == BattleType::Supporter;
        // A defender of birth grade 3 counts as better only if a defender of a lower grade is in
        // the party. An attacker of grade 3 does so if any member is of a lower grade.
        return std::ranges::any_of(members, [&](const CharacterDef* member) {
            return member->birthGrade < def->birthGrade && (fitsAll || member->battle == def->battle);
        });
    };
    return !ICharacterManager::Get().GetCharacterList(isBetter).empty();
}

// For full parties of beginners, in the campaign.
std::string PartySettingMainUi::FindAdvice(const Defs& members, bool noDefender, bool noSupporter) const
{
    const StageDef* stage = FindStage();
    // The stored level starts at 0 and the limit is compared with level + 1. With a limit of 10, a
    // stored 9 still gets advice and a stored 10 doesn't.
    const bool isBeginner = IPlayerManager::Get().GetPlayerData().lv + 1 <= MiscDB::Get().partysettingguideNpcReqlv();
    if (!stage || stage->type != StageType::Normal || members.size() != 4 || !isBeginner)
        return {};
    // The first condition that holds decides, so the guide gives one piece of advice at a time,
    // and a better hero comes before low power or a missing type.
    return HasBetterHero(members)           ? Tr("안내인_등급")
        : GetPartyPower() < stage->reqPower ? Tr("안내인_전투력")
        : noDefender                        ? Tr("안내인_방어형")
        : noSupporter                       ? Tr("안내인_지원형")
                                            : std::string();
}

void PartyHelperGuide::Show(const std::string& advice)
{
    // Advice opens the guide again even if the player had folded it away, so each update of the
    // members that finds some unfolds it.
    _hasAdvice = _isOpen = !advice.empty();
    _guideNpc->SetActive(_hasAdvice);
    _plusbtn->SetActive(false);
    _waringLabel->SetText(advice);
}

void PartyHelperGuide::Toggle()
{
    if (!_hasAdvice)
        return;
    // Guide and plus button take turns: folding the guide leaves the button as the way to bring it
    // back. Without advice both stay hidden.
    _isOpen = !_isOpen;
    _guideNpc->SetActive(_isOpen);
    _plusbtn->SetActive(!_isOpen);
}

// ---- Power ----

int PartySettingMainUi::GetPartyPower(const BattleExternalBuff* buff) const
{
    // Adds up the heroes that can be found; empty places count as nothing. The optional buff goes
    // into the power of each hero.
    int power = 0;
    for (int64_t charNo : GetParty().charNos) {
        const auto hero = charNo ? ICharacterManager::Get().FindPartyMember(charNo) : nullptr;
        if (!hero)
            continue;
        power += CharacterUtil::GetTotalPower(*hero, _dungeonCondition, buff);
        // Heroes whose job matches the one the stage favours count for more.
        if (hero->charDefCache()->job == _stageJobType)
            power += hero->_jobPowerCache;
    }
    return power;
}

void PartySettingMainUi::ShowPower(int power, int wantedPower)
{
    // Both numbers get the same colour, chosen by comparing the party's power with the wanted one.
    // A wanted power of -1 means there is none, and its part is hidden.
    const std::string color = "[" + StageHelper::GetReqPowerColor(wantedPower, power) + "]";
    _partyPower->SetText(color + I18N::Number(power));
    _partyReqPowerGo->SetActive(wantedPower != -1);
    _partyReqPower->SetText(color + I18N::Number(wantedPower));
}

void PartySettingMainUi::UpdatePartyPower()
{
    const BattleContext* ctx = _uiParam->battleCtx.get();
    // Hidden first because the last path below writes only the party's own power. The other two
    // paths go through ShowPower, which can bring it back.
    _partyReqPowerGo->SetActive(false);
    if (IsType({LostTower}) && ctx && ctx->lostTowerCtx) {
        // The tower's increases belong in the party's power here, as it is compared with that of
        // the enemies on the current floor.
        BattleExternalBuff buff;
        buff.atkIncRate100 = _uiParam->atkIncBuff;
        buff.defIncRate100 = _uiParam->defIncBuff;
        buff.hpIncRate100 = _uiParam->hpIncBuff;
        return ShowPower(GetPartyPower(&buff), ILostTowerManager::Get().currentEnemiesPower);
    }
    const StageDef* stage = FindStage();
    // The default party type isn't proof of a campaign battle, so the contexts of raids, the arena
    // and weekly dungeons are ruled out before the stage's required power is shown.
    const bool isCampaign = IsType({Default}) && ctx && !ctx->raidCtx && !ctx->arenaCtx && !ctx->weeklyDungeonCtx;
    if (isCampaign && stage)
        return ShowPower(GetPartyPower(), stage->reqPower);
    _partyPower->SetText(I18N::Number(GetPartyPower()));
}

// ---- The other parts ----

void PartySettingMainUi::UpdatePartyGuardian(int64_t guardianNo)
{
    const auto guardian = guardianNo ? IGuardianManager::Get().FindGuardian(guardianNo) : nullptr;
    _guardianUi->Setup("GuardianSlot", guardian, [this] { OnClickGuardianSlot(); });
    // The lock matches OnClickGuardianSlot, which ignores clicks for this type.
    _guardianUi->ShowLock(IsType({GWarNomination}));
}

void PartySettingMainUi::UpdatePartyTypeInfo()
{
    const bool isDefence = IsType({ArenaDefense, GWarDefense, GWarNomination});
    _battleBtTitle->SetText(Tr(isDefence ? "확인" : IsExpedition() ? "원정대_시작" : "전투_시작"));
    _PartieTypeName->SetText(Tr(isDefence ? "방어_배치" : "공격_파티"));

    int buffs = 0;
    for (const BuildingType type : {BuildingType::Barracks, BuildingType::Forge, BuildingType::GuildHall, BuildingType::Inn}) {
        const BuildingStatus* building = BuildingUtil::FindBuildingStatus(type);
        const BuildingDef* def = building ? BuildingDB::Get().FindDefByTypeAndLv(type, building->level) : nullptr;
        // Adds 1 for each building with an effect, not the effect itself. Barracks with 5 and a
        // forge with 3 show 2, while a building the player doesn't have adds nothing.
        buffs += def && def->effectVal > 0;
    }
    _buildingBuffCntLb->SetText(Format("{0}", buffs));
}

void PartySettingMainUi::UpdateFee()
{
    const StageDef* stage = FindStage();
    const std::string_view sprite = stage && stage->fee > 0 ? StageUtil::GetEntranceFeeSpriteName(stage->feeKind()) : "";
    _feeRoot->SetActive(!sprite.empty());
    if (sprite.empty())
        return;
    _feeIcon->SetSpriteName(sprite);
    // The stage can't be null at this point, since a sprite is only looked up for a stage with a
    // fee.
    _feeLb->SetText(Format("{0}", StageUtil::CalcRequiredStamina(*stage)));
}

void PartySettingMainUi::UpdateExpeditionInfo(const Members& members)
{
    // Each of the four places that is filled adds 100, so three heroes show 300%.
    _expeditionInfo->SetText(Format("{0}%", (4 - std::ranges::count(members, 0)) * 100));
}

void PartySettingMainUi::ShowBuffTooltip(std::shared_ptr<ICharacter> guardian)
{
    // Without a guardian the tooltip is about the buildings and hangs on the party's buff icon.
    // This has to be settled before the guardian is moved into the parameter below.
    const Ref<Object>& giver = guardian ? _guardianSlot : _partyPowerBuffGo;
    PartyBuffTooltipUi::Replace(*giver,
        {.character = std::move(guardian),
            .iconWidget = giver->FindDown<UIWidget>(true),
            .alignDir = TooltipAlignDirection::Top});
}

void PartySettingMainUi::OnClickBuildingBuffToolTipBt() { ShowBuffTooltip(nullptr); }

void PartySettingMainUi::OnClickGudianBuffToolTipBt()
{
    const int64_t guardianNo = GetParty().guardianNo;
    const auto guardian = guardianNo ? IGuardianManager::Get().FindGuardian(guardianNo) : nullptr;
    if (!guardian)
        return talk::Toast(Tr("현재_장착된_수호신이_없습니다"));
    ShowBuffTooltip(guardian);
}
