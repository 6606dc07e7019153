/*
 * Runs the main screen of the guild war: standing, buffs, red marks, remaining time, travel and
 * the daily coin reward. The state lives in the managers; the refreshing methods read it anew and
 * write it into the widgets, so they can be repeated freely. OnRefresh calls them together, the
 * events heard in OnInit call single ones, and OnLazyUpdate repeats those that depend on the
 * clock. The map belongs to GuildwarSceneManager, which may be absent, so it is looked up and
 * tested at each use.
 */
#include "View/GUI/Guildwar/GuildwarMainUi.h"

#include "DB/GwarDailyQuestDB.h"
#include "DB/GwarStabilityDB.h"
#include "DB/GwarTechDB.h"
#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "Engine/Ui/Tweens.h"
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "Engine/Ui/UITexture.h"
#include "Entity/GuildwarChange.h"
#include "Framework/Files/ResourcesPath.h"
#include "Framework/Settings/GuildwarSettings.h"
#include "Framework/Text/PlayerText.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/Guildwar/GuildwarUtil.h"
#include "Logic/LogicEvents.h"
#include "Logic/Option/DeviceConfig.h"
#include "Net/NetEventBroker.h"
#include "Ports/IGuildwarSeasonManager.h"
#include "Ports/IRedMarkManagers.h"
#include "Protocol/GuildwarActionCommands.h"
#include "Protocol/GuildwarCommands.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/Guildwar/GuildwarLogModel.h"
#include "View/GUI/Guildwar/GwarMinimapUi.h"
#include "View/GUI/Guildwar/GwarTeams.h"
#include "View/GUI/Help/HelpPopupUi.h"
#include "View/GUI/Popups/MsgBoxUi.h"
#include "View/GUI/Rewards/RewardParams.h"
#include "View/GUI/Tooltip/GeneralTextTooltipUi.h"
#include "View/Guildwar/GuildwarSceneManager.h"
#include "View/Sound/SoundManager.h"
#include "View/Util/GameViewUtil.h"
#include "View/Util/TextureLoader.h"

COMPONENT(GuildwarMainUi)
COMPONENT(GuildwarMiniScoreBoardUiCtrl)

static IGuildwarManager& War() { return IGuildwarManager::Get(); }

// ---- The standing ----

void GuildwarMiniScoreBoardUiCtrl::UpdateBoard()
{
    // The sorted ranking is read right below, so the update has to come first.
    War().UpdateRanking();
    constexpr int lastTeam = 3;
    std::vector<GwarMiniScoreData> ranking = War().GetSortedRanking();
    // Teams numbered above 3 go before the rows are dealt out, so they leave no gap: teams 2, 5
    // and 0 fill the first two rows.
    std::erase_if(ranking, [](const GwarMiniScoreData& score) { return score.teamIdx > lastTeam; });
    for (size_t i = 0; i < _rows.size(); i++) {
        // A row is hidden when the ranking is shorter than the board or when the team has no
        // status.
        const auto team = i < ranking.size() ? War().GetTeamStatus(ranking[i].teamIdx) : nullptr;
        _rows[i].root->SetActive(team != nullptr);
        if (!team)
            continue;
        // Ranks count from 0 in the data, so a currRank of 0 is shown as 1.
        _rows[i].rank->SetText(std::to_string(ranking[i].currRank + 1));
        _rows[i].name->SetText(PlayerText::ToPlain(team->guildName));
        _rows[i].name->SetColor(gwarTeams::GetFlagColor(ranking[i].teamIdx));
        _rows[i].score->SetText(I18N::Number(int(ranking[i].score)));
        _rows[i].mark->SetColor(gwarTeams::GetFlagColor(ranking[i].teamIdx));
    }
}

// ---- What helps everywhere ----

void GuildwarMainUi::RefreshBuffs()
{
    size_t shown = 0;
    const auto team = War().GetMyTeamData();
    const GwarStabilityDef* stability = team ? GuildwarUtil::FindStabilityDef(int(GuildwarUtil::GetMyTeamStability())) : nullptr;
    constexpr int ordinary = 5;
    // The stability takes the first icon, except for the one with id 5, which gets none.
    if (stability && stability->id != ordinary && !_buffUis.empty())
        _buffUis[shown++]->Setup(*stability);
    // A buff lasts for gwarMonsterBuffTime from its lastTime: with 1000 and a duration of 600 it
    // is gone once the server time reaches 1600. Those beyond the last icon are dropped. Without a
    // team the loop runs over an empty list.
    for (const GuildwarSpotBuff& buff : team ? team->mobBuffs : std::vector<GuildwarSpotBuff>{})
        if (ClockManager::serverTime() < buff.lastTime + MiscDB::Get().gwarMonsterBuffTime() && shown < _buffUis.size())
            _buffUis[shown++]->Setup(buff);
    // Switches off icons that an earlier call may have used. Without a team these are all of them.
    for (; shown < _buffUis.size(); shown++)
        _buffUis[shown]->SetActive(false);
}

// ---- The screen ----

void GuildwarMainUi::OnInit()
{
    QvDebug::Log("<color=green>GuildwarMainUi.OnInit()</color>");
    Listen(LogicEvents::onGuildwarStatusModified, [this](const GuildwarStatusChange&) { RefreshOperation(); });
    Listen(LogicEvents::onGuildwarPlayerDataModified, [this](const GuildwarPlayerDataChange*) { RefreshRedMarks(); });
    Listen(LogicEvents::onGuildwarTeamDataModified, [this](const GuildwarTeamDataChange&) { RefreshBuffs(); });
    // OnClose removes the same binding. The two must stay alike, or the handler would remain
    // registered after the screen has closed.
    NetEventBroker::Add("noti", IResponseProcess::Bind<&GuildwarMainUi::OnLogHandler>(this));
    _eventMsgBar->SetActive(false);
    // After a touch on the toggle, the map, the caption and the depths change only here, when the
    // icon has finished moving.
    _resourceIcon->GetObject().Get<TweenPosition>()->onFinished.Set([this] { ApplySpotResourceShowMode(); });
}

void GuildwarMainUi::OnClose() { NetEventBroker::Remove("noti", IResponseProcess::Bind<&GuildwarMainUi::OnLogHandler>(this)); }

void GuildwarMainUi::OnEnableUI()
{
    SoundManager::Get().PlayBgm("bgm_GWarMap");
    // On entry the icons jump to the saved setting without moving.
    ToggleShowSpotResource(true);
    OnRefresh(0);
}

std::optional<DashboardModification> GuildwarMainUi::OnModifyDashboard()
{
    return DashboardModification{
        .title = Tr("정복전"), .layout = DashboardLayoutType::Guildwar, .backFrameType = DashboardOpacity::SemiAlpha};
}

void GuildwarMainUi::OnRefresh(int)
{
    RefreshCoinReward();
    _minimapUi->SetNeedRefresh();
    RefreshBuffs();
    RefreshOperation();
    RefreshRedMarks();
    _scoreboardUi->UpdateBoard();
    UpdateViewModeMsg();
}

void GuildwarMainUi::OnLazyUpdate(LazyUpdateType type)
{
    // RefreshBuffs compares with the server time, so an icon goes soon after its buff has run out,
    // even if no change of the team's data is reported.
    if (type == LazyUpdateType::Every100ms) {
        RefreshBuffs();
        _scoreboardUi->UpdateBoard();
    } else if (type == LazyUpdateType::Every1s) {
        RefreshRedMarks();
        UpdateViewModeMsg();
    }
}

// The newest of what has happened; it comes up anew with each.
void GuildwarMainUi::OnLogHandler(const NetResponseData& push)
{
    // When a push brings several logs, the text of the last one stays on the bar.
    for (const GuildwarLog& log : ReadPushedLogs(push)) {
        _eventMsg->SetText(GenerateLogMessage()[GuildwarLogDifinitions::GuildwarLogType::Whole](log));
        _eventMsgBar->SetActive(false);
        _eventMsgBar->SetActive(true);
    }
}

void GuildwarMainUi::RefreshRedMarks()
{
    _techBt->ShowRedMark(int(War().GetMyResourcePnt(GwarResType::TechPnt).pnt) >= War().GetMinimalTechPntToLean());
    _statusBt->ShowRedMark(War().CanHeroPlace());
    _diplomacyBt->ShowRedMark(War().IsExistResolvedDiplomacyQuest()
        || IDiplomacyQuestRedMarkManager::Get().HasRedMark(RedMarkIndex::diplomacyQuestGroup));
}

void GuildwarMainUi::UpdateViewModeMsg()
{
    const auto [time, isOpen, deltaRound] = GuildwarUtil::GetGuildWarRemainTime();
    // Days are counted into the hours: one day, 2 hours, 3 minutes and 4 seconds read "26:03:04".
    const std::string left = Format("{0:00}:{1:00}:{2:00}", time.GetTotalHours(), time.GetMinutes(), time.GetSeconds());
    _remainTime->SetText(isOpen ? left : "");
    const GuildwarSceneManager* scene = GuildwarSceneManager::Find();
    const bool isViewMode = scene && scene->isViewMode();
    // The parent is switched, not the label alone, so whatever else hangs below it appears and
    // goes with the text.
    _viewModeMsg->GetObject().GetParent()->SetActive(isViewMode);
    // This message names the time left even when _remainTime is blank. The round is the current
    // number plus deltaRound: 12 and 1 give 13.
    if (isViewMode)
        _viewModeMsg->SetText(Tr("라운드_참여불가_메시지", left) + "   ("
            + Tr("라운드_정보", IGuildwarSeasonManager::Get().GetCurrentRoundNo() + deltaRound) + ")");
}

void GuildwarMainUi::Go(UiId screen) { GoTo(screen); }
void GuildwarMainUi::OnClickHelpBt() { HelpPopupUi::Show("Guildwar/GuildwarHelp"); }

// ---- Places ----

void GuildwarMainUi::OnClickMyPosition()
{
    const IntPoint2 player = War().GetMyPosition();
    // A negative x stands for no position, and the map then stays where it is.
    if (GuildwarSceneManager* scene = GuildwarSceneManager::Find(); scene && player.x >= 0)
        scene->ScrollToTilePos(player.x, player.y);
}

static std::shared_ptr<GuildwarOperationStatus> FindOperation()
{
    const auto status = War().GetGuildwarStatus();
    // An operation whose x is -1 counts as none, so callers need to test for null only.
    return status && status->operation && status->operation->x != -1 ? status->operation : nullptr;
}

void GuildwarMainUi::RefreshOperation()
{
    _operationGotoBt->SetActive(FindOperation() != nullptr);
    if (GuildwarSceneManager* scene = GuildwarSceneManager::Find())
        scene->RefreshOperationMark();
}

void GuildwarMainUi::OnClickOperationGotoBt()
{
    GuildwarSceneManager* scene = GuildwarSceneManager::Find();
    if (const auto operation = FindOperation(); operation && scene)
        scene->ScrollToTilePos(operation->x, operation->y);
}

void GuildwarMainUi::OnClickReturnToBase()
{
    // Travel is refused up front while there is no map or the player merely watches.
    if (GuildwarSceneManager* scene = GuildwarSceneManager::Find(); !scene || scene->isViewMode())
        return talk::Toast(Tr("버튼_사용불가"));
    const Ref<MsgBoxUi> box = talk::ShowBox(
        Tr("포탈이동"), Tr("포탈이동_안내문구"), MsgBoxType::Bt1Bt2 | MsgBoxType::CloseButton, {Tr("이민족"), Tr("본진")});
    // Cancel is a real choice here: Ok leads to the portal, Cancel to the base, and any other
    // result moves nobody. The box may outlast the screen, hence the test of `self`.
    box->SetResultCb([self = Ref<GuildwarMainUi>(this)](const UiResult& result) {
        const int team = War().GetMyTeamIdx();
        if (!self)
            return;
        if (result.btId == ButtonId::Ok)
            self->MoveToPosition(War().GetPotalPositionForTeam(team), false);
        else if (result.btId == ButtonId::Cancel)
            self->MoveToPosition(War().GetBasePositionForTeam(team), true);
    });
}

void GuildwarMainUi::MoveToPosition(IntPoint2 position, bool returnToBase)
{
    // A negative x means that the team has no such place, so nothing is sent.
    if (position.x < 0)
        return talk::Toast(Tr("버튼_사용불가"));
    SoundManager::Get().PlaySoundId("sfx_char_summon_a");
    // Exactly one of the two flags is set: false and true for the portal, true and false for the
    // base. On success the map scrolls to the position the manager then reports, not to the one
    // asked for.
    talk::Send(*this, NetGuildwarMove(position.x, position.y, 0, returnToBase, !returnToBase),
        [this](const GuildwarChangeResult&) { OnClickMyPosition(); });
}

// ---- The day's coins ----

void GuildwarMainUi::RefreshCoinReward()
{
    const auto quest = IGWarQuestDataManager::Get().GetCurrentQuest();
    // Guards goals[0] below; a quest without goals is treated like no quest. Only the first goal
    // is shown, 3 of 10 as "03/10".
    const bool hasGoal = quest && !quest->goals.empty();
    _gwarCoinAccEffect->SetActive(hasGoal && quest->state == QuestState::RESOLVED);
    _gwarCoinAccumRewardLb->SetText(hasGoal ? Format("{0:00}/{1:00}", quest->goals[0].done, quest->goals[0].cnt) : "Unknown");
}

void GuildwarMainUi::OnClickGwarCoinAccumReward()
{
    const auto quest = IGWarQuestDataManager::Get().GetCurrentQuest();
    const GwarDailyQuestDef* def = IGWarQuestDataManager::Get().GetCurrentQuestDef();
    if (!quest || !def)
        return;
    // Until the quest is resolved, a touch just shows what there is to win and sends nothing.
    if (quest->state != QuestState::RESOLVED) {
        Open(CommonRewardPopupUiParam{.rewardArray = def->rewards()});
        return;
    }
    // `def` is held as a bare pointer until the answer comes, so the definition has to live that
    // long.
    talk::Send(*this, NetCompleteGWarDailyQuest({quest->sheetId}), [this, def](const CompleteQuestResult&) {
        Open(RewardPopupUiParam{.rewardArray = def->rewards()});
        SetNeedRefresh();
    });
}

// ---- What the map says of each spot ----

static bool IsShowResource() { return DeviceConfig::instance().isShowSpotResource; }

void GuildwarMainUi::OnClick_ResourceToggle()
{
    // The setting is flipped before the icons start, because ToggleShowSpotResource takes the
    // direction from it.
    DeviceConfig::instance().isShowSpotResource = !IsShowResource();
    DeviceConfig::Save();
    ToggleShowSpotResource(false);
}

// The icons change places. The map follows when they have arrived.
void GuildwarMainUi::ToggleShowSpotResource(bool immediately)
{
    // Both icons run between the same two ends: factor 0 when resources are shown, 1 when not.
    // Switching resources off therefore plays forwards, towards 1.
    for (const Ref<UISprite>& icon : {_resourceIcon, _internalIcon})
        for (const Ref<UITweener>& tween : icon->GetObject().FindAllDown<UITweener>()) {
            tween->Play(!IsShowResource());
            if (immediately)
                tween->SetFactor(IsShowResource() ? 0 : 1);
        }
    // Without movement the rest is applied at once. Otherwise it waits for the onFinished set in
    // OnInit.
    if (immediately)
        ApplySpotResourceShowMode();
}

void GuildwarMainUi::ApplySpotResourceShowMode()
{
    // The icon of the current mode gets the higher depth and lies over the other. The mode is read
    // from the setting at this moment, so after several quick touches the last choice counts.
    constexpr int front = 11, back = 10;
    if (GuildwarSceneManager* scene = GuildwarSceneManager::Find())
        scene->ApplySpotResourceShowMode(IsShowResource());
    _resourceBt->SetText(Tr(IsShowResource() ? "거점_자원" : "거점_상태"));
    _resourceIcon->SetDepth(IsShowResource() ? front : back);
    _internalIcon->SetDepth(IsShowResource() ? back : front);
}
