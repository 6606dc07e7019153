/*
 * Fills the page of a victory and plays it step by step. OnInit puts each part into its starting
 * state, with CollectRewards ahead of ShowHeroes and ShowRewards, which read its lists. OnEnableUI
 * then starts PlayGeneral or PlaySpecial, while battles against rivals go straight to the end.
 * These ways meet in OnPlayed, which shows the buttons and, in a streak, counts the battle and
 * either asks the player or starts the countdown. Stars and rewards come from netResult and stay
 * empty without it.
 */
#include "View/GUI/BattleResult/BattleResultVictoryPageUi.h"

#include "DB/I18N.h"
#include "DB/StageDB.h"
#include "DB/TutorialTaskDB.h"
#include "Entity/Stage.h"
#include "Entity/StageResult.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/BallancingTool.h"
#include "Logic/Battle/IActor.h"
#include "Logic/Battle/IBattleSimulator.h"
#include "Logic/Battle/ModeContexts.h"
#include "Logic/BattleStreakStatus.h"
#include "Logic/Common/LootingProgressStatus.h"
#include "Logic/Item/RewardUtil.h"
#include "Logic/Platform/Achievements.h"
#include "Logic/Player/GameUtil.h"
#include "Logic/Quest/QuestUtil.h"
#include "Logic/Stage/StageUtil.h"
#include "Logic/TS/IScenarioSystem.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IItemManager.h"
#include "Ports/IPortal.h"
#include "Ports/ITerritoryQuestsManager.h"
#include "Ports/ITutorialManager.h"
#include "Ports/IWorldManager.h"
#include "Ports/Party.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Popups/MsgBoxUi.h"
#include "View/GUI/Rewards/RewardTooltipCtrl.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"
#include "View/GUI/Slots/RewardListAnimation.h"

#include <algorithm>

COMPONENT(BattleResultVictoryPageUi)

static constexpr float fadeTime = 0.3f;

static std::string ToTimeText(int64_t milliseconds) { return DateUtil::FormatTimeLeft_HMMSS(milliseconds, true); }

// Counts a label up from 0 at five a second, but within one second at most: 3 takes 0.6 seconds,
// 5000 takes 1. The tween runs over a share from 0 to 1 and multiplies in double, because a float
// would round large numbers; at share 1 the text shows the number itself. As toText is a plain
// function pointer, a lambda given for it may capture nothing.
static void CountUp(const Ref<UILabel>& label, int64_t number, std::string (*toText)(int64_t))
{
    constexpr float speed = 5, maxTime = 1;
    if (!label)
        return;
    tweens::Number(label, 0, 1, [=](float share) { label->SetText(toText(int64_t(double(share) * double(number)))); },
        {.duration = std::min(maxTime, std::abs(float(number)) / speed), .isUnscaled = true});
}

// The widget should be at alpha 0 beforehand, as ShowStage and ShowHeroes see to; otherwise it
// would be visible first and then vanish for a moment.
static void FadeIn(const Ref<UIWidget>& widget, std::function<void()> then = {})
{
    tweens::Number(widget, 0, 1, [widget](float alpha) { widget->SetAlpha(alpha); },
        {.duration = fadeTime, .isUnscaled = true, .onComplete = std::move(then)});
}

static void Play(UITweener& tween)
{
    // The reset lets one tween play again and again, as the shake does for each star.
    tween.ResetToBeginning();
    tween.PlayForward();
}

// ---- What it is about ----

bool BattleResultVictoryPageUi::IsSpecialLike() const { return StageUtil::IsSpecialTypeLike(GetStageDef().type); }

void BattleResultVictoryPageUi::OnInit()
{
    BattleResultPageUi::OnInit();
    TellWhyStreakEnded();
    ShowStage();
    ShowRivals();
    CollectRewards();
    ShowHeroes();
    ShowRewards();
    // Only picks among the buttons; they come into view later, when ShowButtons switches on their
    // root.
    ChooseButtons();
    ReportFirstClear();
    if (GetStageDef().type == StageType::Boss)
        ReportDeed(Deed::BeatBoss);
}

// Something stopped it during the battle, and nobody has said so yet.
void BattleResultVictoryPageUi::TellWhyStreakEnded() const
{
    if (BattleStreakStatus::GetState() != BattleStreakState::Cancelled)
        return;
    // Told before Clear, while the reason is still there to be read. Clear then keeps the same
    // message from coming up again.
    talk::Tell(BattleStreakStatus::GetCancelMsg(BattleStreakStatus::GetCancelReason()), Tr("연속전투확인창_타이틀"));
    BattleStreakStatus::Clear();
}

int BattleResultVictoryPageUi::GetStars() const
{
    return _uiParam->netResult ? GameUtil::ClearGradeToStarCnt(_uiParam->netResult->nowClearGrade) : 0;
}

void BattleResultVictoryPageUi::ShowStage()
{
    const StageDef& stage = GetStageDef();
    const bool hasStars = stage.type == StageType::Normal || IsSpecialLike();
    const std::vector<std::string> conditions = stage.StarDescs();
    // Slots without a condition are emptied, and conditions beyond the slots are left out: with
    // three slots and two conditions the third slot gets an empty text.
    for (size_t i = 0; i < _starDescs.size(); i++)
        _starDescs[i]->SetText(i < conditions.size() ? conditions[i] : "");
    for (const Ref<UISprite>& mark : _starMarks)
        mark->SetColor(Color::Rgb(0x3a4868));    // until its star has come
    _specialDungeonTitle->SetActive(IsSpecialLike());
    _specialDungeonVictory->SetActive(IsSpecialLike());
    ShowCaption(*_stageIdLb, *_stageNameLb);
    _stageNameLb->SetActive(!IsSpecialLike());
    _specialDungeonTitle->SetText(IsSpecialLike() ? StageUtil::BuildChapterName(stage, false) : "");
    _shieldWithStarSlots->SetActive(hasStars);
    _shieldWithNoStarSlots->SetActive(!hasStars);
    _starDescRoot->SetActive(hasStars);
    // Stays unseen until PlayFrameAndStars fades it in.
    _starDescRoot->SetAlpha(0);
    // ShowScores switches on as many of these lines as the stage has formats.
    for (const Ref<UILabel>& line : _resultMsgs)
        line->SetActive(false);
    for (const Ref<TweenScale>& star : _starAnimations)
        star->SetActive(false);
    _playTimeLb->SetText(ToTimeText(0));
    _hotTimeEventMain->SetActive(stage.type == StageType::Normal);
    _playTimeIcon->SetActive(_uiParam->battleCtx->playTimeoutSec == 0);
    _remainTimeIcon->SetActive(_uiParam->battleCtx->playTimeoutSec != 0);
}

void BattleResultVictoryPageUi::ShowRivals()
{
    const auto& arena = _uiParam->arenaExitResult;
    const auto& tower = _uiParam->lostTowerExitResult;
    const auto& towerCtx = _uiParam->battleCtx->lostTowerCtx;
    // The reply alone hides the spoils, but the block of the lost tower needs its context too,
    // since Show takes both by reference.
    _spoilsGo->SetActive(!arena && !tower);
    _arenaResultUi->SetActive(bool(arena));
    _lostTowerResultUi->SetActive(tower && towerCtx);
    if (arena)
        _arenaResultUi->Show(*arena);
    if (tower && towerCtx)
        _lostTowerResultUi->Show(*tower, *towerCtx);
}

// ---- Rewards ----

void BattleResultVictoryPageUi::CollectRewards()
{
    // Without a netResult both lists end up empty, so each count is 0 and the list view has no
    // entries.
    _mergedRewards.clear();
    if (const auto& reply = _uiParam->netResult)
        _mergedRewards = RewardUtil::MergeRewards(true, true,
            {reply->defaultRewards, reply->firstClearRewards, reply->newGradeRewards, reply->monsterRewards,
                reply->specialRewards});
    // The list leaves out what is shown elsewhere: experience goes to the gauges, gold to its own
    // counter. From 500 gold, 30 player experience and one item, a normal stage lists just the
    // item, a special dungeon the gold and the item.
    _itemRewards = _mergedRewards;
    std::erase_if(_itemRewards, [this](const Reward& reward) {
        return RewardUtil::IsPlayerExpReward(reward) || RewardUtil::IsCharExpReward(reward, 0)
            || (RewardUtil::IsGoldReward(reward) && !IsSpecialLike());
    });
    RewardUtil::SortRewards(_itemRewards);
    const int gathered = LootingProgressStatus::GetLootingItemId();
    // An id of -1 means that nothing is being gathered; the test keeps it from being compared with
    // the rewards.
    const auto found =
        std::ranges::find_if(_itemRewards, [=](const Reward& reward) { return gathered != -1 && reward.sheetId == gathered; });
    // Done after sorting, which would undo it. The gathered item trades places with the first one:
    // A, B, C with C gathered becomes C, B, A. Layouts without the mark keep the sorted order.
    if (_lootedItemIndicatorGo && found != _itemRewards.end())
        std::swap(*found, _itemRewards.front());
}

int BattleResultVictoryPageUi::CountReward(bool (*isWanted)(const Reward&)) const
{
    // Takes the first match alone, so it relies on MergeRewards having joined equal rewards; a
    // second entry of gold would not be added.
    const auto found = std::ranges::find_if(_mergedRewards, isWanted);
    return found == _mergedRewards.end() ? 0 : found->quantity;
}

void BattleResultVictoryPageUi::ShowRewards()
{
    _goldCntLb->SetText("0");
    _goldGo->SetActive(!IsSpecialLike());
    // Hidden until the slot of the gathered item is filled, where ShowLootedItem switches it on.
    if (_lootedItemIndicatorGo)
        _lootedItemIndicatorGo->SetActive(false);
    // Matched by kind, not by piece: one broken item marks the reward entry with the same id.
    const auto wasBroken = [this](const Reward& reward) {
        return std::ranges::any_of(
            _uiParam->disassembled, [&](const std::shared_ptr<Item>& item) { return item->itemId == reward.sheetId; });
    };
    // The list view calls this whenever it fills a slot, also later on when scrolling. It looks up
    // _itemRewards by index, so that list must not change without another Init.
    _rewardListView->Init(int(_itemRewards.size()), [this, wasBroken](Object& entry, int index) {
        const Reward& reward = _itemRewards[size_t(index)];
        const Ref<RewardEntryUiCtrl> slot = entry.FindDown<RewardEntryUiCtrl>(true);
        slot->Setup(reward, {.showBreakEffect = wasBroken(reward)});
        // Slot and reward are captured by value because the click comes long after this call has
        // returned.
        slot->SetCustomClickHandler([slot, reward] {
            if (RewardUtil::IsItemReward(reward))
                RewardTooltipCtrl::Show(slot->GetObject(), {.reward = reward});
        });
        ShowLootedItem(entry, reward);
    });
    UiUtil::InitRewardListAnimation(*_rewardListView);
}

// The mark hangs below the slot of what the player is gathering. Slots are used again when the list scrolls.
void BattleResultVictoryPageUi::ShowLootedItem(const Object& entry, const Reward& reward)
{
    const int gathered = LootingProgressStatus::GetLootingItemId();
    if (gathered == -1 || !_lootedItemIndicatorGo)
        return;
    if (reward.sheetId != gathered) {
        // The slot now holds something else. The mark is hidden only if it hangs below this very
        // slot; otherwise it belongs to another one and must stay.
        if (_lootedItemIndicatorGo->IsBelow(entry))
            _lootedItemIndicatorGo->SetActive(false);
        return;
    }
    _lootedItemIndicatorGo->SetParent(const_cast<Object*>(&entry), false);
    _lootedItemIndicatorGo->SetActive(true);
    const int held = IItemManager::Get().GetItemQuantity(gathered), goal = LootingProgressStatus::_ctx->goalCnt;
    // Red while short of the goal, green from the goal on: 3 of 10 gives "[ff0000]3/10[-]", 10 of
    // 10 the same in green. Without a goal above 0 just the held number appears, in green.
    _lootedItemIndicatorText->SetText(Tr("수집중") + " "
        + (goal > 0 ? Format("[{0}]{1}/{2}[-]", held < goal ? "ff0000" : "00ff00", held, goal) : Format("[00ff00]{0}[-]", held)));
}

// ---- Heroes ----

static Ref<UIWidget> GetLook(const RichExpGaugeUiCtrl& gauge) { return gauge.GetObject().FindDown<UIWidget>(true); }

// The slot is the index in the party. Without a simulator nobody counts as fallen; with one, a
// hero without an actor does, just like a dead one.
static bool HasFallen(size_t slot)
{
    if (!IBattleSimulator_::Instance)
        return false;
    const IActor* actor = IBattleSimulator_::Get().GetIActorByPartyIdx(TeamType::Ally, int(slot));
    return !actor || !actor->IsAlive();
}

void BattleResultVictoryPageUi::ShowHeroes()
{
    const bool isAgainstRivals = !_uiParam->netResult;    // who give no experience
    const bool hasScores = IsSpecialLike() && !GetStageDef().scoreFormatArray().empty();
    _charThumbsCaption->SetText(Tr(IsSpecialLike() ? "목표" : "용병_경험치"));
    // Special dungeons need the caption only for scores, other stages only when experience is
    // given.
    _charThumbsCaption->SetActive(hasScores || (!IsSpecialLike() && !isAgainstRivals));
    // A missing party is replaced by a default one, so the loop needs no null test.
    const Party party = _uiParam->battleCtx->allyParty ? *_uiParam->battleCtx->allyParty : Party();
    for (size_t i = 0; i < party.charNos.size(); i++) {
        const int64_t charNo = party.charNos[i];
        // A number of 0 is an empty slot, and slots keep their index: with 12, 0, 7 the second
        // thumb is hidden and the third still asks HasFallen(2).
        const std::shared_ptr<Character> hero = charNo ? ICharacterManager::Get().FindPartyMember(charNo) : nullptr;
        if (i < _charThumbs.size()) {
            _charThumbs[i]->SetActive(bool(hero));
            _charThumbs[i]->UpdateWith(hero, !HasFallen(i));
            _charThumbs[i]->EnableTouch(false);
        }
        // Thumbs and gauges are checked against their own sizes, as a layout may have fewer of
        // either than the party has slots.
        if (i >= _charExpGaugeUis.size())
            continue;
        _charExpGaugeUis[i]->SetActive(hero && !IsSpecialLike() && !isAgainstRivals);
        // PlayGeneral fades the gauges in, one after the other.
        GetLook(*_charExpGaugeUis[i])->SetAlpha(0);
        if (!hero)
            continue;
        const auto gain = std::ranges::find_if(
            _mergedRewards, [=](const Reward& reward) { return RewardUtil::IsCharExpReward(reward, charNo); });
        const auto before = _uiParam->battleCtx->heroExp.find(charNo);
        // The gain is 0 if no reward names this hero. The experience from the battle context goes
        // along as nullopt if the hero is not in it.
        _charExpGaugeUis[i]->InitWithCharExp(charNo, gain == _mergedRewards.end() ? 0 : gain->quantity,
            before == _uiParam->battleCtx->heroExp.end() ? std::nullopt : std::optional(before->second));
    }
    _playerExpGaugeUi->InitWithPlayerExp(CountReward(&RewardUtil::IsPlayerExpReward));
}

// ---- One thing after the other ----

// Whoever comes back to the page after it was hidden finds everything in its place.
void BattleResultVictoryPageUi::OnEnableUI()
{
    if (_hasPlayed)
        return;
    const StageType type = GetStageDef().type;
    // Rivals leave no stars or loot to play, so the time appears at once and the camera is turned
    // here instead of in PlayFrameAndStars.
    if (type == StageType::Arena || type == StageType::LostTower) {
        constexpr float turningTime = 0.5f;
        _playTimeLb->SetText(ToTimeText(GetShownTime()));
        SkewCamera(turningTime);
        return OnPlayed();
    }
    // A routine was started but never got to OnPlayed, so the page was hidden halfway. It goes to
    // the end instead of playing anew.
    if (_playing != 0)
        return OnPlayed();
    _playing = routines::Start(this, IsSpecialLike() ? PlaySpecial() : PlayGeneral());
}

Routine BattleResultVictoryPageUi::PlayFrameAndStars()
{
    const float slidingTime = _slidingPivot->duration;
    Play(*_slidingPivot);
    // The camera turns for as long as the panel slides, so both arrive together.
    SkewCamera(slidingTime);
    co_await RealSeconds(slidingTime);
    FadeIn(_starDescRoot);
    // Stars come one by one, each waiting for the last to finish: two stars with three animations
    // play the first two and leave the third hidden.
    for (size_t i = 0; i < std::min(size_t(GetStars()), _starAnimations.size()); i++) {
        Play(*_starShakeAnimation);
        _starAnimations[i]->SetActive(true);
        Play(*_starAnimations[i]);
        // There must be a mark for each star shown, as at() throws beyond the end.
        _starMarks.at(i)->SetColor(Color::Rgb(0xffd272));
        co_await RealSeconds(_starAnimations[i]->duration);
    }
}

// In milliseconds. It is the time played, except in special dungeons with a limit, where it is the
// time left: a limit of 180 seconds and 65000 ms played give 180 * 1000 - 65000 = 115000 ms.
// Overrunning the limit gives 0, not a negative time.
int64_t BattleResultVictoryPageUi::GetShownTime() const
{
    constexpr int64_t msPerSecond = 1000;
    const BattleContext& ctx = *_uiParam->battleCtx;
    if (!IsSpecialLike() || ctx.playTimeoutSec == 0)
        return ctx.playTime;
    return std::max(int64_t(0), ctx.playTimeoutSec * msPerSecond - ctx.playTime);
}

Routine BattleResultVictoryPageUi::PlayGeneral()
{
    constexpr double gaugeInterval = 0.1;
    // Waits for the nested routine to end, so nothing counts up before the last star is in place.
    co_await Ended(routines::Start(this, PlayFrameAndStars()));
    CountUp(_goldCntLb, CountReward(&RewardUtil::IsGoldReward), [](int64_t gold) { return I18N::Number(gold); });
    _playerExpGaugeUi->StartAnim();
    CountUp(_playTimeLb, GetShownTime(), &ToTimeText);
    // Gauges start 0.1 seconds apart and fill only once faded in: the first appears after 0.1
    // seconds and begins to fill at 0.4, the second at 0.5. Hidden gauges take their turn in the
    // wait as well.
    for (const Ref<RichExpGaugeUiCtrl>& gauge : _charExpGaugeUis) {
        co_await RealSeconds(gaugeInterval);
        FadeIn(GetLook(*gauge), [gauge] { gauge->StartAnim(); });
    }
    co_await Ended(routines::Start(this, UiUtil::PlayRewardListAnimation(_rewardListView)));
    OnPlayed();
}

Routine BattleResultVictoryPageUi::PlaySpecial()
{
    co_await Ended(routines::Start(this, PlayFrameAndStars()));
    // Unlike in PlayGeneral, the player may leave while the rewards are still coming. OnPlayed
    // calls this once more at the end, which locks the input for another half second.
    ShowButtons();
    _playerExpGaugeUi->StartAnim();
    CountUp(_playTimeLb, GetShownTime(), &ToTimeText);
    ShowScores();
    co_await Ended(routines::Start(this, UiUtil::PlayRewardListAnimation(_rewardListView)));
    OnPlayed();
}

void BattleResultVictoryPageUi::ShowScores()
{
    const IScenarioSystem* scenario = IScenarioSystem_::Instance;
    // Without a scenario system each score reads 0.
    const auto score = [=](int index) { return scenario ? scenario->GetScore(index) : 0; };
    const std::vector<std::string> formats = GetStageDef().scoreFormatArray();
    for (size_t i = 0; i < std::min(formats.size(), _resultMsgs.size()); i++) {
        _resultMsgs[i]->SetActive(true);
        // Each format gets all ten scores and picks by index: "{0}/{3}" would show the first and
        // the fourth.
        _resultMsgs[i]->SetText(Format(
            formats[i], score(0), score(1), score(2), score(3), score(4), score(5), score(6), score(7), score(8), score(9)));
    }
}

void BattleResultVictoryPageUi::OnPlayed()
{
    // From here on OnEnableUI returns at once, so coming back to the page neither replays it nor
    // counts the battle again.
    _hasPlayed = true;
    ShowButtons();
    if (BattleStreakStatus::IsProgressing())
        GoOnWithStreak();
}

// ---- A streak that has reached something ----

void BattleResultVictoryPageUi::GoOnWithStreak()
{
    // Counted first, because the notice of the countdown shows the numbers of successes and
    // failures.
    BattleStreakStatus::DoCountUp();
    // The order matters: each question returns true once its box is open, so the quest is not
    // asked about after the loot, and the countdown starts only without a box. While a box waits,
    // the time left stays 0 and OnUpdate does nothing. A completed test brings neither box nor
    // countdown.
    if (!BallancingTool::IsTestCompleted() && !AskAfterLooting() && !AskAfterQuest())
        StartStreakCountdown();
}

bool BattleResultVictoryPageUi::AskAfterLooting()
{
    const auto& looting = LootingProgressStatus::_ctx;
    // The context is read only after the id has shown that something is gathered. A goal of 0 or
    // less never counts as reached; with a goal of 10, holding 10 asks and holding 9 does not.
    if (BattleStreakStatus::dontInterruptWhenItemLootingDone || LootingProgressStatus::GetLootingItemId() == -1
        || looting->goalCnt <= 0 || IItemManager::Get().GetItemQuantity(looting->itemId) < looting->goalCnt)
        return false;
    // The asking screen is copied into the callback, since the looting context may have changed by
    // the time of the answer. If it is gone or no UiCtrl, the way out leads home.
    AskToGoOn("아이템_수집_완료", BattleStreakStatus::dontInterruptWhenItemLootingDone, [this, asker = looting->requesterUi] {
        if (const auto* screen = dynamic_cast<const UiCtrl*>(asker.Get()))
            GuiManager::Get().StackBackTo(screen->uiId);
        else
            OnClickHomeBt();
    });
    return true;
}

bool BattleResultVictoryPageUi::AskAfterQuest()
{
    const auto quest = QuestUtil::FindTerritoryQuestForBattle();
    // Relies on the order of QuestState: RESOLVED and whatever comes after it count as done.
    if (BattleStreakStatus::dontInterruptWhenTerritoryQuestDone || !quest || quest->quest->state < QuestState::RESOLVED)
        return false;
    AskToGoOn("퀘스트_완료", BattleStreakStatus::dontInterruptWhenTerritoryQuestDone, [this] { OnClickHomeBt(); });
    return true;
}

void BattleResultVictoryPageUi::AskToGoOn(std::string_view reachedKey, bool& dontAskAgain, std::function<void()> leave)
{
    BattleStreakStatus::DoBattleStreakEndVibrate();
    talk::ShowBox("", Tr(reachedKey) + "\\n" + Tr("전투_진행_확인"), MsgBoxType::OkCancel | MsgBoxType::CloseButton,
        {Tr("전투_진행"), Tr("나가기")})
        ->SetResultCb(*this, [this, &dontAskAgain, leave = std::move(leave)](const UiResult& result) {
            // Going on skips the countdown, and the flag keeps this question from interrupting the
            // streak again.
            if (result.btId == ButtonId::Ok) {
                dontAskAgain = true;
                return ContinueStreak();
            }
            // Both the second button and the close button stop the streak, but only the second
            // leaves the page; closing the box keeps the player on the result.
            BattleStreakStatus::TryStop(BattleStreakCancelReason::None, false);
            if (result.btId == ButtonId::Cancel)
                leave();
        });
}

// ---- Buttons ----

void BattleResultVictoryPageUi::ChooseButtons()
{
    // A normal stage fought for looting gets the OK button in place of the next stage.
    const bool hasNext = GetStageDef().type == StageType::Normal && !_uiParam->battleCtx->isForLooting;
    // A tutorial takes the place of all other buttons here. Layouts without its button never get
    // that far, so they keep the usual ones.
    const bool hasTutorial = _tutorialStartBtGo && CanStartTutorial();
    _nextStageBt->SetActive(hasNext && !hasTutorial);
    _okBt->SetActive(!hasNext && !hasTutorial);
    _worldBt->SetActive(!IsSpecialLike() && !hasTutorial);
    _homeBt->SetActive(!hasTutorial);
    _retryBt->SetActive(!hasTutorial && CanFightAgain());
    if (_tutorialStartBtGo)
        _tutorialStartBtGo->SetActive(hasTutorial);
}

// Takes the first way that ChooseButtons left open: the tutorial, then the map, then home. With
// none of them the key is passed on.
EscapeKey BattleResultVictoryPageUi::OnEscapeKey()
{
    if (_tutorialStartBtGo && _tutorialStartBtGo->IsActiveSelf())
        OnClickTutorial();
    else if (_worldBt->GetObject().IsActiveSelf())
        OnClickWorldmapBt();
    else if (_homeBt->GetObject().IsActiveSelf())
        OnClickHomeBt();
    else
        return EscapeKey::Pass;
    return EscapeKey::Taken;
}

// One source for the condition, so that the check and the start ask the tutorial manager for the
// same thing.
static TutorialCustomConditionType GetTutorialCondition()
{
    return ITerritoryQuestsManager::Get().IsFirstQuestResolved() ? TutorialCustomConditionType::NpcQuestResolved
                                                                 : TutorialCustomConditionType::None;
}

bool BattleResultVictoryPageUi::CanStartTutorial() const
{
    // A chapter that still has its ending dialog to show comes before any tutorial.
    return !ITutorialManager::Get().IsTestMode() && !GetResultUi().HasChapterEndingDialog()
        && ITutorialManager::Get().CanStartTutorial(GetTutorialCondition());
}

void BattleResultVictoryPageUi::OnClickTutorial()
{
    // Asked again, as things may have changed since the button was chosen. If the start fails, the
    // OK path still leads on; the other buttons are hidden then.
    if (CanStartTutorial() && ITutorialManager::Get().TryStartTutorial(GetTutorialCondition()))
        return;
    QvDebug::Error("Cannot start the tutorial directly from the result UI.");
    OnClickOKBt();
}

// ---- For the portal ----

void BattleResultVictoryPageUi::ReportFirstClear() const
{
    const StageId stageId = _uiParam->stageId;
    // The count is expected to include this victory already: 1 is the first clear, 2 or more is a
    // repeat.
    if (IWorldManager::Get().GetStage(stageId)->clearCount > 1)
        return;
    // Pads to two digits: 7 becomes "07", 12 stays "12".
    const auto twoDigits = [](int number) { return (number < 10 ? "0" : "") + std::to_string(number); };
    if (GetStageDef().type == StageType::Normal)
        IPortal::Get().SendCustomTracking(
            "Stage_Clear_" + twoDigits(stageId.GetChapterNo()) + "_" + twoDigits(stageId.GetStageNo()));
    static constexpr const char* levels[] = {"Normal", "Hard", "Extreme"};
    // The last digit of a boss stage's id picks the level: 70002 gives 2 - 1 = 1, "Hard", and
    // 70002 / 10000 = 7, so "Boss_Hard_Clear_07" is sent. A last digit of 0 gives -1, and 4 or
    // more goes past the array; the range test drops both.
    const int level = int(stageId) % 10 - 1;
    if (GetStageDef().type == StageType::Boss && level >= 0 && level < int(std::size(levels)))
        IPortal::Get().SendCustomTracking(std::string("Boss_") + levels[level] + "_Clear_" + twoDigits(int(stageId) / 10000));
}
