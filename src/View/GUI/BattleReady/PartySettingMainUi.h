/*
 * Declares one screen that serves many kinds of party. The type in the parameters, read through
 * GetCurrPartyType, decides which parts show, whether there is a leader and what the start button
 * does. Edits build on GetParty, which prefers _sentParty to the stored party, and OnRefresh draws
 * the result. A start runs from TryBattleStart through EnterBattle to the Enter method for the
 * kind of battle; SendEntry carries the request to the server and sees that a refusal reaches the
 * caller's callback.
 */
#pragma once
#include "Net/NetProtocolGeneric.h"
#include "Net/Outcome.h"
#include "View/GUI/BattleReady/GuardianThumbUi.h"
#include "View/GUI/BattleReady/HeroVertListPanelUi.h"
#include "View/GUI/BattleReady/PartyEditing.h"
#include "View/GUI/BattleReady/PartyParams.h"

class HeroViewFor4Hero;
class IGuildRentPanel;
struct BattleExternalBuff;
struct GuildRentCharacterSimple;
struct StageDef;
// An enum class declared without a base has int beneath it, which is enough to pass it by value
// here. Its definition has to keep that base, or the two declarations clash.
enum class PartySortType;

// A member's name below its figure.
struct PartySlotUi {
    // A reference added to this struct must also be named in FIELDS below, which lists all of
    // them.
    Ref<UISmartButton> button;
    Ref<Object> memberRoot, emptyRoot, leaderMark, rentMark;
    Ref<UISprite> battleType, stars;
    Ref<UILabel> name, level;

    void Show(const std::shared_ptr<Character>& hero, bool isLeader, bool isRented) const;
    FIELDS(PartySlotUi, button, memberRoot, emptyRoot, leaderMark, rentMark, battleType, stars, name, level)
};

// Somebody who gives beginners advice about their party. He can be sent away, and called again.
struct PartyHelperGuide {
    Ref<Object> _guideNpc, _plusbtn;
    Ref<UILabel> _waringLabel;

    void Show(const std::string& advice);    // none: he is not there at all
    void Toggle();
    FIELDS(PartyHelperGuide, _guideNpc, _plusbtn, _waringLabel)

private:
    bool _hasAdvice = false, _isOpen = false;
};

// The heroes, the leader and the guardian of one party. A battle begins from here; for a defence or an expedition it only tells
// whoever opened it.
//
// Its duties have files of their own: PartyDisplay, PartyChanges, PartyGuildWar, PartyStart and PartyModes.
class PartySettingMainUi : public UiCtrlT<PartySettingUiParam> {
public:
    int GetCurrPartyType() const { return _uiParam->targetPartyType; }

    // Passes an empty callback, as nobody waits for the outcome of a click. TryBattleStart wraps
    // it, so the methods after it can call theirs without a test.
    void OnClickBattleStart() { TryBattleStart({}); }
    void OnClickBattleStreakBt();
    void OnClickBattleStreakOptionBt();
    void OnClickHPRecovery();
    void OnClickOptimizeBt() { Optimize(PartyOptimizationType::TotalPowerFirst); }
    void OnClickOptimizeBt2() { Optimize(PartyOptimizationType::AptitudeFirst); }
    void OnClickLeaderSelectBt();
    void OnClickHeroPlacementByRarityBt();
    void OnClickHeroPlacementByLvBt();
    void OnClickGuide() { _partyhelperguide.Toggle(); }
    void OnClickBuildingBuffToolTipBt();
    void OnClickGudianBuffToolTipBt();

    void OnTest() override;
    void OnInit() override;
    void OnRefresh(int flags) override;
    EscapeKey OnEscapeKey() override;
    std::optional<DashboardModification> OnModifyDashboard() override;

protected:
    using Members = partyediting::Members;
    // OnRefresh calls this with the members and leader of GetParty. A derived screen can override
    // it to show them in another way, and change them through SetMembers.
    virtual void UpdatePartyMember(const Members& members, int64_t leaderNo);
    // Starts from GetParty, so a second edit made before the server has answered builds on the
    // first one and does not undo it.
    void SetMembers(const Members& members) { ChangeMembers(GetParty(), members); }

private:
    using BoolCallback = std::function<void(bool isStarted)>;

    // Life
    bool IsType(std::initializer_list<int> types) const { return std::ranges::count(types, GetCurrPartyType()) > 0; }
    bool IsExpedition() const { return GetCurrPartyType() == CharacterPartyType::Expedition; }
    // Where this is false, GetParty sets leaderNo to 0, and 0 is also what the display gets as the
    // leader.
    bool HasLeader() const { return !IsExpedition() && !IsType({CharacterPartyType::GWarNomination}); }
    int GetStageId() const;
    const StageDef* FindStage() const;
    Party GetParty() const;    // as the player sees it: without the banned, with the rented
    void InitHeroList();
    void InitBackdrop();
    void InitParts();

    // Display
    void UpdateLeaderSkillDesc(int64_t leaderNo);
    void UpdatePartyWarning(const std::vector<const CharacterDef*>& members);
    std::string FindAdvice(const std::vector<const CharacterDef*>& members, bool noDefender, bool noSupporter) const;
    void UpdatePartyCharModel(const Members& members);
    int GetPartyPower(const BattleExternalBuff* buff = nullptr) const;
    void UpdatePartyPower();
    void ShowPower(int power, int wantedPower);
    void UpdatePartyGuardian(int64_t guardianNo);
    void UpdatePartyTypeInfo();
    void UpdateFee();
    void UpdateExpeditionInfo(const Members& members);
    void ShowBuffTooltip(std::shared_ptr<ICharacter> guardian);

    // Changes
    void OnClickHero(const std::shared_ptr<Character>& hero);
    void OnClickPartySlot(int place);
    bool CanJoin(const Members& members, int charId);
    void AddMember(const Character& hero);
    void RemoveMember(int place);
    void ChangeMembers(Party party, const Members& members);
    void SendParty(Party party, std::function<void()> then = {});
    void SetExpeditionParty(const Members& members);
    void UpdateExpeditionBan();
    void UpdateTowerHeroes();
    void Optimize(PartyOptimizationType type);
    void OnClickGuardianSlot();

    // The guild war
    void InitRentHeroes();
    void OnClickRentHero(const GuildRentCharacterSimple& rented);
    void RemoveRentedMember(int64_t charNo);
    void UpdateSpotStability(const Members& members);
    void PlaceOnSpot(int64_t charNo);
    void RemoveFromSpot(int place);
    void PlaceBestOnSpot(PartySortType sortType);

    // Start
    void TryBattleStart(BoolCallback onEnd);
    // From here on onEnd has to be callable, because these methods call it without a test. Whoever
    // leaves early must call it with false, else a running streak never hears that the entry was
    // refused.
    void EnterBattle(BoolCallback onEnd);
    void EnterStage(BoolCallback onEnd);
    void EnterRaid(BoolCallback onEnd);
    void EnterLostTower(BoolCallback onEnd);
    // EnterBattle passes false for isNewRankKnown on the first try.
    void EnterArena(BoolCallback onEnd, bool isNewRankKnown);
    void AskAboutNewRank(int enemyRank, BoolCallback onEnd);
    NetErrorResult ShowArenaError(int code);
    // Nothing else can be started until the server has answered.
    template<class Command> void SendEntry(Command command, BoolCallback onEnd,
        std::function<void(typename Command::Result&)> onOk, std::function<NetErrorResult(const NetError&)> onError)
    {
        // Held by the success handler, so the wait outlasts this function. While it lasts,
        // TryBattleStart returns at once, which keeps a double click from sending two entries.
        const auto waiting = std::make_shared<Waiting>(*this);
        // Taken before sending, because the answer may come after the screen has been closed. The
        // handlers ask it before they touch the screen.
        const auto life = Opening().GetLife();
        // Passes on failures only. Success is told by onOk itself, at the moment that suits it:
        // EnterStage calls onEnd(true) before it leaves the screen. Telling it here too would call
        // onEnd twice.
        const auto answer = std::make_shared<Outcome>([onEnd](bool isRead) {
            if (!isRead)
                onEnd(false);
        });
        NetSend(
            std::move(command),
            [waiting, life, answer, onOk](typename Command::Result& result) {
                // Ends the wait before the life check, so it is lifted even when the screen is
                // gone and onOk is skipped.
                waiting->End();
                if (!life.IsAlive())
                    return;
                onOk(result);
                // Marks the outcome as settled. The callback above ignores true, so an onOk that
                // does not call onEnd leaves its caller without an answer.
                answer->Tell(true);
            },
            [life, answer, onError](const NetError& error) {
                // The command is on its way once more, so this error is not the end: neither onEnd
                // nor onError hears of it, and the later answer decides.
                if (IsSentAgain(error))
                    return NetErrorResult::None;
                // Comes before the life check: the caller learns of the failure even if the screen
                // has closed, while onError, which may use the screen, runs only if it is still
                // there.
                answer->Tell(false);
                return life.IsAlive() ? onError(error) : NetErrorResult::None;
            });
    }
    void LoadBattleScene();
    void CheckBattleStreak();
    void UpdateHPRecoveryBt();

    Ref<HeroVertListPanelUi> _heroListCtrl;
    std::vector<PartySlotUi> _slots;
    Ref<Object> _viewportTopLeft, _viewportBottomRight, _partyReqPowerGo, _guildWarNominationGo, _spotStability,
        _partyPowerBuffGo, _guardianSlot, _expeditionInfoGameObject, _expeditionHeroInfoGameObject, _leaderBtRoot, _feeRoot;
    Ref<UILabel> _partyPower, _partyReqPower, _battleBtTitle, _PartieTypeName, _spotStabilityInc, _spotGrowthInc,
        _spotStabilityDesc, _buildingBuffCntLb, _expeditionInfo, _expeditionHeroInfo, _leaderSkillDesc, _feeLb;
    Ref<UISprite> _feeIcon;
    std::vector<Ref<UILabel>> _warningMsgLabel;
    Ref<UISmartButton> _battleStreakBt, _battleStreakOptionBt, _optimizeBt, _optimizeBt2, _hpRecovery;
    Ref<GuardianThumbUi> _guardianUi;
    Ref<Object> _guardianDropListPivot;
    PartyHelperGuide _partyhelperguide;

    // The members from here on are left out of FIELDS_ON. They are state of the running screen,
    // and OnInit sets most of them anew for each opening.
    Ref<HeroViewFor4Hero> _heroView;
    IGuildRentPanel* _rentPanel = nullptr;    // lives as long as the screen
    // Copied from the parameters by OnInit, and empty when none were given. GetParty filters by
    // it, and TryBattleStart uses it to judge whether more heroes could join.
    std::vector<int64_t> _bannedCharNos;
    JobType _stageJobType{};
    DungeonConditionFlags _dungeonCondition{};
    // GetParty takes this before the manager's party as long as it is set. OnInit clears it, so a
    // party left from an earlier opening is not shown again.
    std::optional<Party> _sentParty;    // what the server has not agreed to yet
    int _changesUnderWay = 0;
    FIELDS_ON(PartySettingMainUi, UiCtrl, _heroListCtrl, _slots, _viewportTopLeft, _viewportBottomRight, _partyReqPowerGo,
        _guildWarNominationGo, _spotStability, _partyPowerBuffGo, _guardianSlot, _expeditionInfoGameObject,
        _expeditionHeroInfoGameObject, _leaderBtRoot, _feeRoot, _feeIcon, _feeLb, _partyPower, _partyReqPower, _battleBtTitle,
        _PartieTypeName, _spotStabilityInc, _spotGrowthInc, _spotStabilityDesc, _buildingBuffCntLb, _expeditionInfo,
        _expeditionHeroInfo, _leaderSkillDesc, _warningMsgLabel, _battleStreakBt, _battleStreakOptionBt, _optimizeBt,
        _optimizeBt2, _hpRecovery, _guardianUi, _guardianDropListPivot, _partyhelperguide)
    METHODS(PartySettingMainUi, OnClickBattleStart, OnClickBattleStreakBt, OnClickBattleStreakOptionBt, OnClickHPRecovery,
        OnClickOptimizeBt, OnClickOptimizeBt2, OnClickLeaderSelectBt, OnClickHeroPlacementByRarityBt, OnClickHeroPlacementByLvBt,
        OnClickGuide, OnClickBuildingBuffToolTipBt, OnClickGudianBuffToolTipBt)
};
