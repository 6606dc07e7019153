/*
 * Sets up the party screen and redraws it. OnInit turns the parameters into shared state (banned
 * heroes, wanted job, dungeon condition), fills the list, backdrop and slots, draws once and then
 * listens for changes, which only mark the screen for another refresh. GetParty is the one place
 * that decides which party counts, and OnRefresh hands its answer to the display methods. The
 * order in OnInit matters: GetParty filters by _bannedCharNos, and the hero list needs the job and
 * the condition computed before it.
 */
#include "View/GUI/BattleReady/PartySettingMainUi.h"

#include "DB/I18N.h"
#include "DB/SkillDef.h"
#include "DB/StageDB.h"
#include "DB/TutorialTaskDB.h"
#include "Logic/Battle/BattleContext.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Logic/Hero/PartyUtil.h"
#include "Logic/LogicEvents.h"
#include "Logic/Platform/ReplayKit.h"
#include "Logic/Stage/StageUtil.h"
#include "Ports/IExpeditionManager.h"
#include "Ports/IGuardianManager.h"
#include "Ports/IHomeEventBroker.h"
#include "Ports/IPartyManager.h"
#include "Ports/ITutorialManager.h"
#include "Ports/IWorldManager.h"
#include "View/Model/BackdropManager.h"
#include "View/Model/HeroViewFor4Hero.h"

COMPONENT(PartySettingMainUi)

using namespace CharacterPartyType;

void PartySettingMainUi::OnTest()
{
    SetUiParam(PartySettingUiParam{.battleCtx = std::make_shared<BattleContext>(IWorldManager::InitialTutorialStageId)});
}

// ---- What it is about ----

int PartySettingMainUi::GetStageId() const { return _uiParam->battleCtx ? int(_uiParam->battleCtx->stageId) : -1; }

// Null when there is no battle to begin, as GetStageId then gives -1. Code that uses the stage
// must test for null or run only after such a test, as LoadBattleScene does after EnterBattle.
const StageDef* PartySettingMainUi::FindStage() const { return StageDB::Get().FindDef(GetStageId()); }

// Builds a fresh copy at each call, so changing the result changes neither the manager's party nor
// the one under way.
Party PartySettingMainUi::GetParty() const
{
    // The spot's places belong to the opener and are taken as they are: no ban filter, no leader.
    // Without a spot, a nomination goes on to the ordinary party below.
    if (IsType({GWarNomination}) && _uiParam->chrInfoOnGwSpot)
        return {.charNos = _uiParam->chrInfoOnGwSpot->gwCurSpotCharNos, .type = GWarNomination};
    // A change that still waits for the server wins over the stored party, so the screen shows the
    // player's last choice at once.
    Party party = _sentParty ? *_sentParty : *IPartyManager::Get().GetParty(GetCurrPartyType());
    party = CharacterUtil::GetPartyFilteredByBannedChars(party, _bannedCharNos);
    // Comes after the ban filter, so that the filter cannot take the rented heroes out again.
    if (IsType({GuildWar}))
        partyediting::PutRentedBack(party.charNos);
    // Chosen last, because the filter above may have removed the former leader. Types without a
    // leader get 0.
    party.leaderNo = HasLeader() ? CharacterUtil::FindPartyLeader(party, true, _bannedCharNos) : 0;
    return party;
}

// ---- Life ----

void PartySettingMainUi::OnInit()
{
    _sentParty.reset();
    _changesUnderWay = 0;
    // From here on, no list and an empty list are the same; code that must tell them apart reads
    // _uiParam->bannedCharNos.
    _bannedCharNos = _uiParam->bannedCharNos.value_or(std::vector<int64_t>{});
    const StageDef* stage = FindStage();
    _stageJobType = stage ? stage->job : PartyUtil::PartyType2JobType(GetCurrPartyType());
    _dungeonCondition = StageUtil::GetDungeonConditionFlagForStage(GetStageId(), GetCurrPartyType());
    // Stores the party without the banned heroes, so the manager holds what the screen shows. A
    // list that is given but empty also leads here.
    if (_uiParam->bannedCharNos)
        IPartyManager::Get().AddParty(GetCurrPartyType(), GetParty());
    if (IsType({GuildWar}))
        InitRentHeroes();

    InitHeroList();
    InitBackdrop();
    InitParts();
    Refresh();
    Listen(LogicEvents::onPartiesModified, [this] { SetNeedRefresh(); });
    Listen(LogicEvents::onCharactersModified, [this] { SetNeedRefresh(); });
    if (IsType({LostTower}))
        Listen(LogicEvents::onLostTowerStatusModified, [this] { UpdateTowerHeroes(); });

    constexpr int guardianTutorial = 143;
    if (IGuardianManager::Get().GetGuardianCnt() > 0)
        ITutorialManager::Get().TryStartTutorial(guardianTutorial);
    IHomeEventBroker::Get().OnTutorialCustomCondition(TutorialCustomConditionType::PartySettingUiEnter);
    // Must stay last: a running streak may call TryBattleStart at once, which needs the party and
    // the lists ready and may close the screen.
    CheckBattleStreak();
}

void PartySettingMainUi::InitHeroList()
{
    // Gets the optional ban list of the parameters, not _bannedCharNos, so the list can still see
    // whether one was given.
    _heroListCtrl->Init({.partyType = GetCurrPartyType(),
        .stageJobType = _stageJobType,
        .bannedCharNos = _uiParam->bannedCharNos,
        .bannedReason = _uiParam->bannedReason,
        .hpMpInfoes = _uiParam->hpMpInfoes,
        .battleCtx = _uiParam->battleCtx,
        .dungeonCondition = _dungeonCondition});
    _heroListCtrl->cbClickedHeroListEntry = [this](const std::shared_ptr<Character>& hero) { OnClickHero(hero); };
}

void PartySettingMainUi::InitBackdrop()
{
    const Ref<Sfx> backdrop = BackdropManager::BindSfx(*this, "PartyBackdrop");
    // Stays null when the backdrop is missing, so later users have to test it.
    _heroView = backdrop ? backdrop->GetObject().FindDown<HeroViewFor4Hero>(true) : nullptr;
    if (_heroView)
        _heroView->SetViewport(_viewportTopLeft, _viewportBottomRight);
}

void PartySettingMainUi::InitParts()
{
    for (size_t i = 0; i < _slots.size(); i++) {
        UISmartButton& button = *_slots[i].button;
        if (const Ref<UISprite> ground = button.GetObject().Get<UISprite>())
            ground->SetColor(HeroThumbUi::GetJobColor(_stageJobType));
        button._btId = std::to_string(i);
        // The place is copied into the handler; a reference to i would dangle once the loop is
        // over.
        button.SetClickHandler([this, place = int(i)] { OnClickPartySlot(place); });
    }
    const bool isNomination = IsType({GWarNomination}), isExpedition = IsExpedition();
    _spotStability->SetActive(isNomination);
    _spotStabilityDesc->SetText(Tr("내정용병_배치_안내문구"));
    _guildWarNominationGo->SetActive(isNomination);
    _partyPowerBuffGo->SetActive(!isNomination);
    _optimizeBt->SetActive(!isNomination);
    _optimizeBt2->SetActive(!isNomination);
    _guardianSlot->SetActive(!isExpedition);
    _expeditionInfoGameObject->SetActive(isExpedition);
    _expeditionHeroInfoGameObject->SetActive(isExpedition);
    const auto places = IExpeditionManager::Get().GetData();
    // The default index -1 becomes the largest size_t, so this one test rejects it along with
    // indexes past the end.
    if (isExpedition && size_t(_uiParam->expeditionIndex) < places.size())
        _expeditionHeroInfo->SetText(Tr(Format("원정대_영웅조건_{0}", places[size_t(_uiParam->expeditionIndex)]->sheetId)));
    UpdateHPRecoveryBt();
}

void PartySettingMainUi::OnRefresh(int)
{
    UpdateExpeditionBan();
    // One snapshot feeds the members, figures, guardian and expedition text, so these agree with
    // each other.
    const Party party = GetParty();
    UpdatePartyMember(party.charNos, party.leaderNo);
    UpdatePartyCharModel(party.charNos);
    UpdatePartyPower();
    UpdatePartyGuardian(party.guardianNo);
    UpdatePartyTypeInfo();
    UpdateFee();
    UpdateExpeditionInfo(party.charNos);
}

// Without a fight there is nothing to keep of the recording.
EscapeKey PartySettingMainUi::OnEscapeKey()
{
    if (ReplayKit::isRecording()) {
        ReplayKit::StopRecording();
        ReplayKit::Discard();
    }
    return UiCtrl::OnEscapeKey();
}

std::optional<DashboardModification> PartySettingMainUi::OnModifyDashboard()
{
    using enum DashboardGoodsType;
    // The party type is asked before the stage, so a tower or guild war party keeps its own title
    // even when its stage is of the boss type.
    if (IsType({LostTower}))
        return DashboardModification{
            .title = Tr("무한던전"), .layout = DashboardLayoutType::Inventory, .goodsTypeC = AncientCoin};
    if (IsType({GuildWar}))
        return DashboardModification{
            .title = Tr("파티원"), .layout = DashboardLayoutType::Guildwar, .goodsTypeA = None, .goodsTypeC = None};
    if (const StageDef* stage = FindStage(); stage && stage->type == StageType::Boss)
        return DashboardModification{.title = Tr<GuideLocalDB>("콘텐츠목표가이드_죽음의땅_제목"),
            .layout = DashboardLayoutType::Worldmap,
            .backFrameType = DashboardOpacity::SemiAlpha,
            .goodsTypeC = BossTicket};
    return DashboardModification{.title = Tr("파티원"), .layout = DashboardLayoutType::Worldmap};
}
