/*
 * Shows the weekly dungeons in a scrolling row and unfolds the stages of one at a time. A refresh
 * builds the whole row anew: each dungeon is cloned, finds its stages or its opening time, and is
 * then put in place. A touch scrolls to the dungeon first and unfolds it when the spring ends;
 * Arrange derives all positions from _expanded. Since dungeons are addressed by their index,
 * _generation tells late callbacks that the row has changed. A touched stage marks itself through
 * its dungeon and opens the popup before battle.
 */
#include "View/GUI/SpecialDungeon/WeeklyDungeon_MainUiCtrl.h"

#include "DB/FetchObject.h"
#include "DB/MiscDB.h"
#include "DB/SkillDef.h"
#include "DB/StageDB.h"
#include "DB/WeeklyLobbyDB.h"
#include "Engine/Draw/Material.h"
#include "Engine/Scene/Tween.h"
#include "Engine/Scene/World.h"
#include "Engine/Ui/UIDragRelay.h"
#include "Engine/Ui/UISpring.h"
#include "Framework/Files/ResourcesPath.h"
#include "Framework/Math/QvUtilRules.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "Framework/Time/ClockManager.h"
#include "Logic/Common/GameSchedule.h"
#include "Logic/Hero/PartyUtil.h"
#include "Logic/LogicEvents.h"
#include "Logic/Stage/StageUtil.h"
#include "Ports/IPartyManager.h"
#include "Ports/IWorldManager.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/BattleReady/BattleReadyParams.h"
#include "View/Util/TextureLoader.h"

COMPONENT(SmallButton)
COMPONENT(BigButton)
COMPONENT(WeeklyDungeon_MainUiCtrl)

static bool IsEverythingOpen() { return DeveloperConfig::Get().misc.contentsUnlock; }

// ---- A stage ----

void SmallButton::Show(const StageDef& stage, int partyPower)
{
    _stageDef = &stage;
    _title->SetText(stage.Name());
    _power->SetText(Format("[aaaaaa]{0}[-] [{1}]{2}", Tr("권장_전투력"),
        StageHelper::GetReqPowerColor(stage.reqPower, partyPower), I18N::Number(stage.reqPower)));
    TextureLoader::Load(*_backImg, std::string(ResourcesPath::chapterIconRootDir) + stage.stageIcon);
    // Open if it has no predecessor (-1), or if that one was cleared at least once. The -1 is
    // tested first, so it is not looked up as a stage.
    _enable = stage.prevStageId == -1 || IsEverythingOpen() || IWorldManager::Get().GetStage(stage.prevStageId)->clearCount > 0;
    _dimmer->SetActive(!_enable);
    _locker->SetActive(!_enable);
    OnSelected(false);
}

void SmallButton::OnSelected(bool isSelected) { _selectedFrame->SetActive(isSelected); }

void SmallButton::OnClick()
{
    if (!_enable)
        return;
    // The dungeon takes the mark off the other stages, which this button does not know.
    bigButton->OnClickSmallButton(this);
    GuiManager::Get().ShowPopup(WDBattleReadyPopupUiParam{.stageId = _stageDef->id});
}

// ---- A dungeon ----

static std::vector<const StageDef*> FindStages(int lobbyId)
{
    std::vector<const StageDef*> stages;
    // The lobby is in the hundreds and thousands of the id: 70312 / 100 = 703, and 703 % 100 = 3.
    for (const StageDef* stage : StageDB::Get().GetAllDefs())
        if (stage->type == StageType::Weekly && stage->id / 100 % 100 == lobbyId)
            stages.push_back(stage);
    return stages;
}

void BigButton::Show(const WeeklyLobbyDef& lobby, int partyPower)
{
    id = lobby.id;
    title->SetText(lobby.Name());
    helpText->SetText(lobby.Desc());
    TextureLoader::Load(*backImg, std::string(ResourcesPath::specialDungeonRootDir) + lobby.image);
    // A partition below 1 takes the left half of the picture, others the right half.
    backImg->SetUvRect({lobby.partition < 1 ? 0 : 0.5f, 0, 0.5f, 1});    // two dungeons share a picture
    _stages = FindStages(lobby.id);
    _locked = !QvUtil::IsWeeklyDungeonOpen(lobby.openDayOfWeek, QvUtil::DetermineWeeklyDungeonDayOfWeek()) && !IsEverythingOpen();
    locker->SetActive(_locked);
    // A locked dungeon gets no stage buttons, and its panel width stays 0.
    if (_locked)
        ShowOpeningTime();
    else
        AddStages(partyPower);
    // Comes last, since folding also takes the mark off the stages just added.
    SetExpanded(false);
}

// By their names, from Monday on. In another zone than the server's they may open the day before or after.
static std::string GetOpeningDays(int openDayOfWeek, int daysLater)
{
    std::string days;
    // Sunday is 0 and is named last. With daysLater 1, Monday asks for (1 - 1 + 7) % 7 = 0, the
    // server's Sunday; the 7 keeps the remainder from going below zero.
    for (const int day : {1, 2, 3, 4, 5, 6, 0})
        if (QvUtil::IsWeeklyDungeonOpen(openDayOfWeek, (day - daysLater + 7) % 7))
            days += (days.empty() ? "" : Tr("요일_사이")) + Tr(Format("요일_{0}", day));
    return days;
}

void BigButton::ShowOpeningTime()
{
    backImg->SetMaterial(materials::Plain("QV Unlit/Gray"));
    const int64_t time =
        TimeSpan::FromHours(MiscDB::Get().resetWeeklyHour()).ticks + ClockManager::Get().c2sOffsetTimeSpan().ticks;
    // The second remainder handles a negative time. A reset at 4:00 with an offset of -9 hours
    // gives -5 hours, so 19:00 and daysLater (-5 - 19) / 24 = -1. With 20:00 and +9 hours it is
    // 5:00, one day later.
    const TimeSpan ofTheDay{(time % TimeSpan::day + TimeSpan::day) % TimeSpan::day};
    const int daysLater = int((time - ofTheDay.ticks) / TimeSpan::day);
    minLv->SetText(Tr("요일던전_개방", GetOpeningDays(WeeklyLobbyDB::Get().GetDef(id).openDayOfWeek, daysLater),
        Format("{0}:{1:00}", ofTheDay.GetHours(), ofTheDay.GetMinutes())));
}

// In columns, from the top.
void BigButton::AddStages(int partyPower)
{
    // Rounded up: with 3 to a column, 7 stages need 6 / 3 + 1 = 3 columns and 870 of width. No
    // stages still give one column, as -1 / 3 is 0.
    const int columns = (int(_stages.size()) - 1) / SMALL_BUTTON_HCOUNT + 1;
    _panelWidth = SMALL_BUTTON_WIDTH * float(columns);
    for (int i = 0; i < int(_stages.size()); i++) {
        const Ref<Object> object = world::Clone(templateObject->GetObject(), &*panel);
        // Centres the columns on the panel: three of them stand at -290, 0 and 290. The rows run
        // from 200 over 0 to -200, which is centred for 3 to a column.
        const float column = float(i / SMALL_BUTTON_HCOUNT) - float(columns - 1) * 0.5f;
        object->SetLocalPosition({SMALL_BUTTON_WIDTH * column, -SMALL_BUTTON_HEIGHT * float(i % SMALL_BUTTON_HCOUNT - 1), 0});
        object->SetActive(true);
        const Ref<SmallButton> button = object->Get<SmallButton>();
        button->bigButton = this;
        button->Show(*_stages[size_t(i)], partyPower);
        _smallButtons.push_back(button);
    }
}

void BigButton::ShowRewards(const WeeklyLobbyDef& lobby, const RewardEntryUiCtrl& rewardTemplate, float width, float gap)
{
    constexpr float scale = 0.7f, y = -255;
    const std::vector<Reward> rewards = FetchRewards(lobby.rewardItem);
    // Centres the row of icons: three of width 60 with a gap of 10 start at -70 and go on to 0 and
    // 70.
    float x = -(width + gap) * (float(rewards.size()) - 1) * 0.5f;
    for (const Reward& reward : rewards) {
        const Ref<Object> icon = world::Clone(rewardTemplate.GetObject(), &GetObject());
        icon->SetLocalScale({scale, scale, 1});
        icon->SetLocalPosition({x, y, 0});
        icon->SetActive(true);
        icon->Get<RewardEntryUiCtrl>()->Setup(reward, {.showCount = false});
        x += width + gap;
    }
}

void BigButton::OnClickSmallButton(const SmallButton* chosen)
{
    for (const Ref<SmallButton>& button : _smallButtons)
        button->OnSelected(button.Get() == chosen);
}

// Changes only the looks of the button; Arrange moves and scales the panel with the stages.
// Folding also drops the chosen stage.
void BigButton::SetExpanded(bool isExpanded)
{
    static constexpr Color open{181 / 255.0f, 1, 1, 1}, folded{0.5f, 0.5f, 0.5f, 1};
    _on->SetActive(isExpanded);
    frame->SetColor(isExpanded ? open : folded);
    if (!isExpanded)
        OnClickSmallButton(nullptr);
}

// The first stage says how often a day the dungeon may be entered.
int BigButton::GetRemainingCnt() const { return _stages.empty() ? 0 : StageUtil::CountEntriesLeft(*_stages[0]); }

// Runs every frame, so the label is written only when the number differs from the one shown. -1
// stands for a dungeon that is locked, has no stages or has no daily limit.
void BigButton::UpdateClearCnt()
{
    const bool isCounted = !_locked && !_stages.empty() && _stages[0]->dailyLimit != -1;
    const int left = isCounted ? GetRemainingCnt() : -1;
    // The exchange stores the new number and compares it with the old one in one step.
    if (left == std::exchange(_shownCnt, left))
        return;
    const int limit = isCounted ? StageUtil::GetDungeonEntranceDailyLimit(*_stages[0]) : -1;
    _count->SetText(isCounted ? Format("{0}{1} / {2}", left == 0 ? "[FF0000FF]" : "", left, limit) : "");
}

// ---- The week ----

void WeeklyDungeon_MainUiCtrl::OnInit()
{
    _generation = 0;
    // Changes only ask for a refresh, and OnRefresh does the work.
    Listen(LogicEvents::onStageListModified, [this] { SetNeedRefresh(); });
    SetNeedRefresh();
}

std::optional<DashboardModification> WeeklyDungeon_MainUiCtrl::OnModifyDashboard()
{
    return DashboardModification{.title = Tr("거울의_전당"), .layout = DashboardLayoutType::Worldmap};
}

// Other dungeons open while the player looks.
void WeeklyDungeon_MainUiCtrl::OnLazyUpdate(LazyUpdateType type)
{
    if (type == LazyUpdateType::Every1s && _dayOfWeek != QvUtil::DetermineWeeklyDungeonDayOfWeek())
        SetNeedRefresh();
}

void WeeklyDungeon_MainUiCtrl::OnRefresh(int)
{
    // Noted before the list is built, so that OnLazyUpdate asks again only after the next change
    // of day.
    _dayOfWeek = QvUtil::DetermineWeeklyDungeonDayOfWeek();
    UpdateList(
        PartyUtil::GetTotalPower(*IPartyManager::Get().GetParty(CharacterPartyType::Default), DungeonConditionFlags::Weekly));
}

void WeeklyDungeon_MainUiCtrl::UpdateList(int partyPower)
{
    // The old value is 0 only for the first list after OnInit. The new one makes springs of
    // earlier lists stale.
    const bool isFirst = _generation++ == 0;
    // The member is emptied before the objects go, so it does not hold destroyed buttons.
    for (const Ref<BigButton>& button : std::exchange(_bigButtons, {}))
        world::DestroyNow(&button->GetObject());
    // The index belonged to the old list.
    _expanded = -1;
    for (const WeeklyLobbyDef* lobby : WeeklyLobbyDB::Get().GetAllDefs())
        AddBigButton(*lobby, partyPower);
    // Places them without a tween, because FindPlaceToShow reads their positions right after.
    Arrange(true);
    // Only the first list sets the scroll position; a later refresh leaves the player where he
    // was.
    if (isFirst && !_bigButtons.empty())
        scrollView->SetPlace(FindPlaceToShow(0));
    if (_uiParam->isClickBigButton)
        GoTo(FindLobbyToVisit());
}

void WeeklyDungeon_MainUiCtrl::AddBigButton(const WeeklyLobbyDef& lobby, int partyPower)
{
    const Ref<Object> object = world::Clone(bigButtonTemplate->GetObject(), &scrollView->GetObject());
    object->name = lobby.Name();
    object->SetActive(true);
    const Ref<BigButton> button = object->Get<BigButton>();
    button->Show(lobby, partyPower);
    button->ShowRewards(lobby, *rewardIconTemplate, rewardIconWidth, rewardIconInteval);
    // The size before the push is the index that this button is about to get.
    button->onClick = [this, index = int(_bigButtons.size())] { OnClickBigButton(index); };
    UIDragRelay::AddToAll(*object);
    _bigButtons.push_back(button);
}

// The last open one that may still be entered today, else the first open one.
int WeeklyDungeon_MainUiCtrl::FindLobbyToVisit() const
{
    // 0 means none yet, so ids have to be above it. With open dungeons 2, 4 and 5 of which only 4
    // has entries left, it goes 2, 4, 4. The max never goes back to a smaller id, so the list is
    // expected in the order of ids.
    int chosen = 0;
    for (const Ref<BigButton>& button : _bigButtons)
        if (!button->IsLocked() && (chosen == 0 || button->GetRemainingCnt() > 0))
            chosen = std::max(chosen, button->id);
    return chosen;
}

void WeeklyDungeon_MainUiCtrl::GoTo(int weekLobbyId)
{
    const auto found = std::ranges::find(_bigButtons, weekLobbyId, [](const Ref<BigButton>& button) { return button->id; });
    // An unknown id does nothing, and so does the 0 of FindLobbyToVisit as long as no dungeon has
    // that id.
    if (found != _bigButtons.end())
        OnClickBigButton(int(found - _bigButtons.begin()));
}

// Where the content stands when a dungeon begins at the left edge. The one before it stays in sight.
Vec3 WeeklyDungeon_MainUiCtrl::FindPlaceToShow(int index) const
{
    constexpr float neighbour = 50;
    const Vec4 window = scrollView->GetPanel()->GetFinalClip();
    const float begin = _bigButtons[size_t(index)]->GetObject().GetLocalPosition().x - bigButtonWidth * 0.5f;
    Vec3 place = scrollView->GetObject().GetLocalPosition();
    // The window's left edge less the dungeon's own. With a window 1000 wide around 0 and the
    // second dungeon at x 340, begin is 340 - 155 = 185, and the content moves by -500 - 185 + 50
    // = -635. The first has no neighbour to show.
    place.x += window.x - window.z * 0.5f - begin + (index > 0 ? neighbour : 0);
    return place;
}

// The view first moves to the dungeon, then it unfolds.
void WeeklyDungeon_MainUiCtrl::OnClickBigButton(int index)
{
    if (_bigButtons[size_t(index)]->IsLocked())
        return;
    // Folded at once, not by a tween, since the target place is worked out from the positions in
    // the next step.
    if (_expanded != -1 && _expanded != index)
        Expand(-1, true);
    constexpr float strength = 20;
    // Unfolding shifts only the dungeons behind this one, so the place found now still fits
    // afterwards.
    UISpring::Begin(scrollView->GetObject(), FindPlaceToShow(index), strength).onFinished = [this, index,
                                                                                                generation = _generation] {
        // After a rebuild the index may mean another dungeon or none. A touch on the one that is
        // already open folds it.
        if (generation == _generation)
            Expand(_expanded == index ? -1 : index, false);
    };
}

void WeeklyDungeon_MainUiCtrl::Expand(int index, bool quick)
{
    _expanded = index;
    for (int i = 0; i < int(_bigButtons.size()); i++)
        _bigButtons[size_t(i)]->SetExpanded(i == index);
    Arrange(quick);
}

static void Move(Object& object, Vec3 place, Vec3 scale, float seconds)
{
    // Tweens still running would go on writing over the new target.
    tweens::KillOn(&object);
    if (seconds <= 0) {
        object.SetLocalPosition(place);
        object.SetLocalScale(scale);
        return;
    }
    const TweenOptions options{.duration = seconds, .isUnscaled = true};
    tweens::Member(&object, "position", place, options);
    tweens::Member(&object, "scale", scale, options);
}

// Everything goes to its own place, wherever it is now: the next touch may come in the middle of the way.
void WeeklyDungeon_MainUiCtrl::Arrange(bool quick)
{
    const float seconds = quick ? 0 : aniTime;
    float x = 0;
    for (int i = 0; i < int(_bigButtons.size()); i++) {
        BigButton& button = *_bigButtons[size_t(i)];
        // The panel's centre, relative to its dungeon, while folded: 155 - 100 - 15 = 40, behind
        // the button and with no width.
        const float folded = bigButtonWidth * 0.5f - indent - bigButtonInteval1, width = button.GetPanelWidth();
        const bool isOpen = i == _expanded;
        Move(button.GetObject(), {x, 0, 0}, {1, 1, 1}, seconds);
        // Open, a panel of one column stands at 40 + 145 + 100 + 15 = 300, so its left edge is at
        // 155, just where the button ends.
        Move(button.GetPanel(), {isOpen ? folded + width * 0.5f + indent + bigButtonInteval1 : folded, 0, 0},
            {isOpen ? 1.0f : 0, 1, 1}, seconds);
        // The next dungeon follows after 310 + 15 + 15 = 340, or after 630 if one column of stages
        // lies between.
        x += bigButtonWidth + bigButtonInteval1 + bigButtonInteval2 + (isOpen ? width : 0);
    }
    scrollView->MarkBoundsStale();
}
