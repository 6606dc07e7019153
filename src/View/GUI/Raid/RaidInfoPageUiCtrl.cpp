/*
 * Shows the current guild raid with its scores, clocks and entries, and leads into the fight or to
 * the purchase of an entry. OnRefresh copies the raid status into the page, and the other methods
 * work from that copy until the next refresh. A tick every 100 ms renews only the clocks, the
 * entries and the buttons that depend on them. A second controller fills the popup that explains
 * the boss and gets its ids through its parameter.
 */
#include "DB/CharacterDB.h"
#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "DB/SkillDB.h"
#include "DB/StageDB.h"
#include "DB/WorldRaidDB.h"
#include "Entity/PlayerStatus.h"
#include "Entity/ServerStatus.h"
#include "Framework/Files/ResourcesPath.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Framework/Time/TimeStepPntUtil.h"
#include "Logic/Battle/ModeContexts.h"
#include "Logic/LogicEvents.h"
#include "Ports/IPlayerManager.h"
#include "Ports/IScreens.h"
#include "Ports/IWorldRaidManager.h"
#include "Protocol/EntranceFeeCommands.h"
#include "View/GUI/Arena/PurchaseArenaPntParam.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/BattleReady/PartyParams.h"
#include "View/GUI/Controls/ProgressBarUi.h"
#include "View/GUI/Raid/RaidMainUiCtrl.h"
#include "View/GUI/Raid/RaidParams.h"
#include "View/GUI/Slots/SkillEntryUi.h"
#include "View/Util/RankText.h"
#include "View/Util/TextureLoader.h"

// The player keeps one party against this boss, and another against all others.
namespace RaidBossCharId {
    constexpr int First = 4013015;
}

// The first page of the raid: the boss, how long it stays, what the player and his guild have done, and the way into the fight.
class RaidInfoPageUiCtrl : public UiCtrl {
public:
    void OnClickRaidEnergyChargy();
    void OnClickStartBt();
    void OnTacticBt();

    void OnInit() override
    {
        // Only asks for a refresh, so the labels are filled in one place, OnRefresh.
        Listen(LogicEvents::onRaidStatusModified, [this] { SetNeedRefresh(); });
    }
    void OnRefresh(int flags) override;
    void OnLazyUpdate(LazyUpdateType type) override
    {
        if (type == LazyUpdateType::Every100ms)
            UpdateRemainTimeUis();
    }

private:
    void UpdateRemainTimeUis();
    bool IsOpen() const;
    void AskForEntry(std::string title);

    Ref<UILabel> _raidName, _bossName, _bossDesc, _guildScroeLb, _guildRankLb, _myScoreLb, _myScoreRankLb, _raidchargeLb,
        _remainTimeGaugeLabel, _enterActiveCountLb, _enterActiveRemindTimeLb;
    Ref<UIProgressBar> _remainTimeGauge;
    Ref<ProgressBarUi> _progressBarUi;    // fights until there is a reward
    Ref<UISmartButton> _startBt, _rubychargytBt, _detailInfoBt;
    // A copy, so a start uses the same values that the page shows.
    WorldRaidStatus _raidStatus;
    // Derived from _raidStatus and renewed together with it. Its raid is null when there is none,
    // which the code tests before using the rest.
    RaidBoss _boss;
    FIELDS_ON(RaidInfoPageUiCtrl, UiCtrl, _raidName, _bossName, _bossDesc, _guildScroeLb, _guildRankLb, _myScoreLb,
        _myScoreRankLb, _raidchargeLb, _remainTimeGaugeLabel, _enterActiveCountLb, _enterActiveRemindTimeLb, _remainTimeGauge,
        _progressBarUi, _startBt, _rubychargytBt, _detailInfoBt)
    METHODS(RaidInfoPageUiCtrl, OnClickRaidEnergyChargy, OnClickStartBt, OnTacticBt)
};
COMPONENT(RaidInfoPageUiCtrl)

void RaidInfoPageUiCtrl::OnRefresh(int)
{
    const auto status = IWorldRaidManager::Get().raidStatus();
    // Without a status an empty one takes its place, so the labels below can be filled without
    // further tests.
    _raidStatus = status ? *status : WorldRaidStatus();
    _boss = RaidBoss::Of(_raidStatus);
    _raidName->SetText(_boss.raid ? Tr(_boss.raid->name) : "");
    _bossName->SetText(_boss.raid ? CharacterDB::Get().GetDef(_boss.charId).Name() : Tr("진행중인_레이드가_아닙니다."));
    _bossDesc->SetText(_boss.raid ? Format("({0})", _boss.raid->GetBossDescLocal(_raidStatus.bossIdx)) : "");
    _guildScroeLb->SetText(I18N::NumberWithFormat(Tr("점"), _raidStatus.totalScore));
    _guildRankLb->SetText(FormatRank(_raidStatus.myGuildRanking));
    _myScoreLb->SetText(I18N::NumberWithFormat(Tr("점"), _raidStatus.myAccScore));
    _myScoreRankLb->SetText(FormatRank(_raidStatus.localRanking));
    _raidchargeLb->SetText(I18N::Number(NetChargeGuildRaidEnergy::GetPrice()));
    _progressBarUi->Init(_raidStatus.battleCnt, MiscDB::Get().getRaidRewardCnt());
    _detailInfoBt->SetButtonEnabled(_boss.raid);
    // Comes last, as it reads the status and the boss that were set above. It also spares the new
    // values the wait for the next tick.
    UpdateRemainTimeUis();
}

// ---- Clocks ----

bool RaidInfoPageUiCtrl::IsOpen() const
{
    const int64_t now = ClockManager::serverTime();
    // The start belongs to the raid and the end does not: with 100 and 200, the raid is open at
    // 100 and at 199 but closed at 200.
    return _boss.raid && now >= _raidStatus.startTime && now < _raidStatus.endActivityTime;
}

void RaidInfoPageUiCtrl::UpdateRemainTimeUis()
{
    const int64_t now = ClockManager::serverTime(), begin = _raidStatus.startTime, end = _raidStatus.endActivityTime;
    // Both are kept from going below 0, so a raid that is over leaves an empty gauge and not a
    // negative one.
    const int64_t total = std::max<int64_t>(0, end - begin), left = std::max<int64_t>(0, end - now);
    // Adds only the closing bracket, so the translated text has to bring the opening one.
    const auto formatDate = [](const char* key, int64_t time) {
        return Tr(key) + DateUtil::FormatTime_YYYYMMDD_HMMSS(ClockManager::TimestampToLocalDateTime(time)) + ")";
    };
    // The gauge runs down: of 1000 in total with 250 left it shows 0.25. Before the start, left is
    // greater than total, and the value is above 1.
    _remainTimeGauge->SetValue(total > 0 ? float(left) / float(total) : 0);
    // No raid gives no text. Before the start the label names the date of the start, after the end
    // that of the end, and in between it counts down.
    _remainTimeGaugeLabel->SetText(!_boss.raid ? ""
            : now < begin                      ? formatDate("레이드_시작안됨", begin)
            : now > end                        ? formatDate("레이드_종료됨", end)
                                               : DateUtil::FormatTimeLeft_HMMSS(left, true));
    // Set at each tick, so the button follows the clock at start and end without any event.
    _startBt->SetButtonEnabled(IsOpen());

    const IWorldRaidManager& raids = IWorldRaidManager::Get();
    // Read from the manager and not from the page's copy, so the tick also shows entries that have
    // changed since the last refresh.
    const int count = raids.GetEnterActiveCount(), max = raids.GetEnterActiveMaxCount();
    const auto& fees = IPlayerManager::Get().GetPlayerData().entranceFeeListStatus;
    // Null as long as there is no fee list or no entry for the raid in it. The countdown below
    // then stays empty.
    const IntTimed* const held = fees ? fees->GetIntTimed(EntranceFeeType::GuildRaid) : nullptr;
    const int64_t step = IPlayerManager::Get().GetServerStatus().stamina5IncTime;
    // Time to the next entry. It is hidden when the entries are full, as there is nothing to wait
    // for.
    _enterActiveRemindTimeLb->SetText(held && step > 0 && count < max
            ? "[cccccc]" + DateUtil::FormatTimeLeft_HMMSS(TimeStepPntUtil::GetTimeLeftToNext(*held, max, step), true)
            : "");
    _enterActiveCountLb->SetText(max > 0 ? Format("{0} / {1}", count, max) : "");
    // The same rule as in OnClickRaidEnergyChargy: with 3 of 3 entries none can be bought, with 2
    // of 3 one can.
    _rubychargytBt->SetButtonEnabled(count < max);
}

// ---- Entries ----

void RaidInfoPageUiCtrl::OnClickRaidEnergyChargy()
{
    // Tested again at the click, because the button shows the state of the last tick.
    if (IWorldRaidManager::Get().GetEnterActiveCount() < IWorldRaidManager::Get().GetEnterActiveMaxCount())
        AskForEntry({});
}

void RaidInfoPageUiCtrl::AskForEntry(std::string title)
{
    const auto& fees = IPlayerManager::Get().GetPlayerData().entranceFeeListStatus;
    // The list has one price for each purchase, so its length is the limit: with 3 prices, counts
    // of 0 to 2 may go on and 3 gets the toast.
    if (fees && fees->raidChargeCnt.now >= int(MiscDB::Get().raidEnergyChargeGems().size()))
        return talk::Toast(Tr("레이드_일일최대_{0}", MiscDB::Get().guildraidEnergyChargyMax()));
    // Kept for the answer, so the rubies are compared with the price that the player was shown.
    const int price = NetChargeGuildRaidEnergy::GetPrice();
    Open(PurchaseArenaPntParam{.srcCnt = price, .customTitle = std::move(title), .customMsg = Tr("구매_하시겠습니까")},
        [this, price](const UiResult& result) {
            if (result.btId != ButtonId::Ok)
                return;
            // The rubies are read after the player has agreed, so the balance is that of this
            // moment. If it is too small, the shop opens and nothing is sent.
            if (IPlayerManager::Get().GetPlayerData().ruby < price)
                return IScreens::Get().GotoRubyShop();
            // Success only refreshes the page. A player who came here from the start button has to
            // press it again.
            talk::Send(*this, NetChargeGuildRaidEnergy(), [this](const DefaultResult&) { SetNeedRefresh(); });
        });
}

// ---- The fight ----

void RaidInfoPageUiCtrl::OnClickStartBt()
{
    // The button may be up to a tick behind the clock, so a click can still arrive after the raid
    // has ended.
    if (!IsOpen())
        return talk::Tell(Tr("진행중인_레이드가_아닙니다."));
    // Without an entry the click turns into an offer to buy one, with a title that says why.
    if (IWorldRaidManager::Get().GetEnterActiveCount() <= 0)
        return AskForEntry(Tr("레이드_포인트_없음_경고"));
    // Carries the raid's values into the battle, as they were at the last refresh.
    const auto raid = std::make_shared<RaidContext>();
    raid->raidUID = _raidStatus.worldRaidUId;
    raid->charId = _boss.charId;
    raid->regenCnt = _raidStatus.bossRegenCount;
    raid->bossLv = _raidStatus.bossLv;
    raid->maxHp = _raidStatus.bossMaxHP;
    raid->currHp = _raidStatus.bossCurHP;
    const auto ctx = std::make_shared<BattleContext>(_boss.stageId);
    ctx->raidCtx = raid;
    // Chooses which of the two raid parties the next screen opens. Every boss other than First
    // shares WorldRaid2.
    const bool isFirst = _boss.charId == RaidBossCharId::First;
    const int party = isFirst ? CharacterPartyType::WorldRaid : CharacterPartyType::WorldRaid2;
    GoTo(PartySettingUiParam{.targetPartyType = party, .battleCtx = ctx});
}

void RaidInfoPageUiCtrl::OnTacticBt()
{
    if (_boss.raid)
        Open(GuildRaidBossInfoPopupUiParam{._bossId = _boss.charId, ._stageId = _boss.stageId});
}

// ---- What the boss can do ----

class GuildRaidBossInfoPopupUiCtrl : public UiCtrlT<GuildRaidBossInfoPopupUiParam> {
public:
    void OnTest() override { SetUiParam(GuildRaidBossInfoPopupUiParam{._bossId = RaidBossCharId::First, ._stageId = 2000101}); }
    void OnInit() override
    {
        const CharacterDef* boss = CharacterDB::Get().FindDef(_uiParam->_bossId);
        for (size_t i = 0; i < _skillIconUiCtrl.size(); i++) {
            // Null for a place beyond the boss's skills, for a skill without a record, and for an
            // unknown boss. With 4 icons and 3 skills, the fourth icon hides.
            const SkillDef* skill = boss && i < boss->skillIds.size() ? SkillDB::Get().FindDef(boss->skillIds[i]) : nullptr;
            _skillIconUiCtrl[i]->SetActive(skill);
            if (skill)
                _skillIconUiCtrl[i]->Init(*skill);
        }
        // The portrait is an optional part of the layout, so it is tested as well as the boss.
        if (_portrait && boss)
            TextureLoader::Load(*_portrait, ResourcesPath::portraitRootDir + boss->portrait);
        const StageDef* stage = StageDB::Get().FindDef(_uiParam->_stageId);
        // An unknown stage leaves the description empty, while the skills above do not depend on
        // it.
        _bossInfoDescLb->SetText(stage ? stage->Desc() : "");
    }

private:
    std::vector<Ref<SkillIconUiCtrl>> _skillIconUiCtrl;
    Ref<UILabel> _bossInfoDescLb;
    Ref<UITexture> _portrait;
    FIELDS_ON(GuildRaidBossInfoPopupUiCtrl, UiCtrl, _skillIconUiCtrl, _bossInfoDescLb)
    MAYBE(GuildRaidBossInfoPopupUiCtrl, _portrait)
};
COMPONENT(GuildRaidBossInfoPopupUiCtrl)
