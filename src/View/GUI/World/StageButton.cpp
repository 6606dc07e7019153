/*
 * Shows one stage on the map: its name, picture, stars, lock, guide, reward preview and chest.
 * Buttons are used again for other stages, so Begin ties one to a stage and clears what the last
 * use left behind. Setup then draws the stage's state, and ShowStageClearReward adds the chest,
 * which Setup has hidden. KeepNextOff reads what Setup made visible and so comes last. Many
 * widgets may be missing from a layout, and the small helpers skip those.
 */
#include "View/GUI/World/StageButton.h"

#include "DB/CharacterDB.h"
#include "DB/RewardGroupDB.h"
#include "DB/StageClearRewardDB.h"
#include "DB/StageDB.h"
#include "DB/StageGuideListDB.h"
#include "Engine/Scene/Clocks.h"
#include "Entity/Quest.h"
#include "Framework/Files/ResourcesPath.h"
#include "Framework/Log/QvDebug.h"
#include "Logic/Common/DisplayNames.h"
#include "Logic/Common/GameConst.h"
#include "Logic/Stage/StageUtil.h"
#include "View/Util/TextureLoader.h"

#include <algorithm>

COMPONENT(StageButton)

template<class T> static void Show(const Ref<T>& widget, bool isShown)
{
    if (widget)
        widget->SetActive(isShown);
}
template<class T> static void SetText(const Ref<T>& label, std::string_view text)
{
    if (label)
        label->SetText(text);
}

// A touch may come before the map has set it up: who listened on the last one may be gone.
void StageButton::Begin(const StageDef& stageDef, StageId stageId)
{
    // Setup and ShowBoss read this pointer without a test, so Begin has to come before them.
    _stageDef = &stageDef;
    _stageId = stageId;
    // The label of the last use belonged to that map's picture, so the button goes back to its
    // own.
    _stageSpec = _ownSpec;
    _cbClicked = {};
    Show(_clearStageRewardGroup, false);
    SetNext(false);
}

void StageButton::SetNext(bool isNext) { Show(_nextTouch, isNext); }

// All from the middle of a button: the word's places, and what a neighbour's coin and chest take up.
void StageButton::KeepNextOff(const std::vector<Ref<StageButton>>& stages)
{
    constexpr Vec3 below{0, -78, 0}, left{-112, 12, 0}, above{0, 84, 0}, coin{0, -2, 0}, chest{68, 34, 0};
    constexpr Vec3 halfWord{60, 24, 0}, halfCoin{38, 48, 0}, halfChest{20, 20, 0};
    if (!_nextTouch)
        return;
    // A place is free if the word there would overlap neither the coin nor the chest of any other
    // stage.
    const auto isFree = [&](Vec3 place) {
        return std::ranges::none_of(stages, [&](const Ref<StageButton>& stage) {
            if (!stage || stage.Get() == this)
                return false;
            // The way from the word's middle, at the tried place, to the middle of the neighbour.
            const Vec3 way = stage->GetObject().GetLocalPosition() - GetObject().GetLocalPosition() - place;
            const auto touches = [&](Vec3 middle, Vec3 half) {
                // Two boxes overlap if their middles are closer than the sum of their halves on
                // both axes. For a neighbour 150 straight below, the word below gives a way of (0,
                // -72): the coin misses, as 74 is not under 72, but the chest touches, with 68
                // under 80 and 38 under 44.
                return std::abs(way.x + middle.x) < halfWord.x + half.x && std::abs(way.y + middle.y) < halfWord.y + half.y;
            };
            return touches(coin, halfCoin) || touches(chest, halfChest);
        });
    };
    const bool hasPreview = _rewardEntry && _rewardEntry->GetObject().IsActiveSelf();    // these stand there already
    const bool hasGuide = _guideFrame && _guideFrame->IsActiveSelf();
    const bool isLeftFree = !hasPreview && isFree(left), isAboveFree = !hasGuide && isFree(above);
    // Below is the first choice, then left, then above. If none is free, the word goes below all
    // the same.
    _nextTouch->SetLocalPosition(isFree(below) ? below : isLeftFree ? left : isAboveFree ? above : below);
}

// Call this after Begin, which puts the button's own label back. That label is hidden here even
// when it is the one used, and Setup shows it again if the stage has a spec.
void StageButton::SetStageSpecLabel(const Ref<UILabel>& label)
{
    Show(_ownSpec, false);
    _stageSpec = label ? label : _ownSpec;
}

// The places of a boss have one name.
static std::string GetLevel(const StageDef& stage)
{
    return stage.type == StageType::Boss ? StageDificultyTypeName::GetTypeString(StageId(stage.id).GetDifficulty()) + " " : "";
}

static std::string DailyEntries(const StageDef& stage)
{
    // A limit of -1 means no limit, so no count is shown. With 2 of 3 entries left the text is
    // "(2/3)", and with none left the same form turns red.
    if (stage.dailyLimit == -1)
        return "";
    const int left = StageUtil::CountEntriesLeft(stage);
    return Format("{0}{1}/{2})", left == 0 ? "[FF0000FF](" : "(", left, StageUtil::GetDungeonEntranceDailyLimit(stage));
}

void StageButton::Setup(
    bool canEnter, int clearGrade, const StageGuideDef* guideDef, const RewardGroupDef* rewardGroupDef, ClickHandler cbClicked)
{
    SetText(_stageLabel,
        _stageDef->type == StageType::Boss ? _stageDef->BossDungeonName()
                                           : Format("{0}-{1}", _stageId.GetChapterNo(), _stageId.GetStageNo()));
    SetText(_limitCount, GetLevel(*_stageDef) + DailyEntries(*_stageDef));
    Show(_stageImageBase, canEnter);
    if (_stageImageBase && !_stageDef->stageIcon.empty())
        _stageImageBase->SetSpriteName(_stageDef->stageIcon);
    Show(_stageLocked, !canEnter);
    ShowBoss(canEnter);
    for (const Ref<UISprite>& frame : _stageStarBack)
        Show(frame, canEnter);
    // A locked stage shows no stars, whatever grade is passed in.
    ShowClearGrade(canEnter ? clearGrade : 0);
    Show(_guideFrame, guideDef && canEnter && clearGrade <= 0);    // several at once would cover the road
    SetText(_guideMessage, guideDef ? guideDef->desc() : "");
    // The chest stays hidden until ShowStageClearReward finds a reward for it, so that call must
    // come after this one.
    Show(_clearStageRewardGroup, false);
    Show(_rewardEntry, rewardGroupDef);
    if (_rewardEntry && rewardGroupDef)
        _rewardEntry->Setup(*rewardGroupDef);
    _cbClicked = std::move(cbClicked);

    static constexpr std::string_view jewels[] = {"White", "Green", "Orange", "Yellow", "Blue"};
    // The spec must lie between 0 and 4, since it picks one of the five jewels: 2 gives
    // WorldMap_Stage_Dia_Orange. At 0 the jewel is white and the label is hidden.
    const size_t spec = size_t(_stageDef->_stageSpec);
    if (_jewel)
        _jewel->SetSpriteName(std::string("WorldMap_Stage_Dia_").append(jewels[spec]));
    Show(_stageSpec, spec > 0);
    SetText(_stageSpec, GameConst::StageSpecNames[spec]);
}

void StageButton::ShowBoss(bool canEnter)
{
    // The last entry of the stage's mob list is taken as its boss. Without a list or a definition
    // the portrait is hidden.
    const CharacterDef* boss = _stageDef->mobID.empty() ? nullptr : CharacterDB::Get().FindDef(_stageDef->mobID.back());
    Show(_bossImage, boss);
    if (!_bossImage || !boss)
        return;
    TextureLoader::Load(*_bossImage, ResourcesPath::portraitRootDir + boss->portrait);
    // The colour is set both ways because the button may have been tinted for a locked stage
    // before.
    _bossImage->SetColor(canEnter ? Color() : Color::Rgb(0x8a94a8));
}

void StageButton::ShowClearGrade(int clearGrade)
{
    // Grades outside 0 to 3 are brought into that range. Grade 2 lights the stars at 0 and 1.
    const int stars = std::clamp(clearGrade, 0, 3);
    for (size_t i = 0; i < _stageStars.size(); i++)
        Show(_stageStars[i], int(i) < stars);
}

void StageButton::ShowStageClearReward(int questState, const StageClearRewardDef* def, std::function<void()> onClick)
{
    // Without a definition the chest stays as Setup left it, hidden.
    if (!def || !_clearStageRewardGroup)
        return;
    _clearStageRewardGroup->SetActive(true);
    const bool isDone = questState == QuestState::DONE, canClaim = questState == QuestState::RESOLVED;
    if (_clearStageReward) {
        _clearStageReward->SetSpriteName(isDone ? "Reward_Box_Silver_Open" : "Reward_Box_Silver_Close");
        // Full strength means that the reward can be taken now; a chest not yet earned and one
        // already emptied are both faded.
        _clearStageReward->SetColor(Color().WithAlpha(canClaim ? 1 : 0.55f));
    }
    if (!_clearStageRewardBt)
        return;
    _clearStageRewardBt->_btId = std::to_string(int(_stageId));
    // An empty handler leaves the present one in place, so a redraw after a claim does not cut off
    // the click.
    if (onClick)
        _clearStageRewardBt->SetClickHandler(std::move(onClick));
    // The effect, the tween and the red mark all go together with a reward that can be claimed.
    Show(_stageClearEffect, canClaim);
    if (_stageClearRewardTp)
        _stageClearRewardTp->SetEnabled(canClaim);
    _clearStageRewardBt->ShowRedMark(canClaim);
}

void StageButton::Click()
{
    if (const Ref<TweenColor> flash = GetObject().FindDown<TweenColor>(true)) {
        // Starting from the beginning lets the flash play in full again on a quick second click.
        flash->ResetToBeginning();
        flash->PlayForward();
    }
}

void StageButton::OnClick()
{
    QvDebug::Log("ChapterMapButton OnClick() Tick:" + std::to_string(clocks.frame));
    // Calls a copy, because the handler may lead to Begin or Setup on this very button, which
    // would replace _cbClicked while it runs.
    if (const ClickHandler handler = _cbClicked)
        handler(*this);
}
