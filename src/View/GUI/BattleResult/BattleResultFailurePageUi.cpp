/*
 * Builds the page after a lost battle: it measures the party against the stage, picks the heroes
 * to whom the two enhancement buttons lead, and stops a running streak unless it may go on. OnInit
 * prepares this with the input locked and the buttons hidden. OnEnableUI then starts Show, which
 * plays the entrance and a second later calls OnShown. That reveals the rest, counts the streak on
 * or offers help, and unlocks the input.
 */
#include "View/GUI/BattleResult/BattleResultFailurePageUi.h"

#include "DB/CharacterDef.h"
#include "DB/I18N.h"
#include "DB/StageDB.h"
#include "Logic/BallancingTool.h"
#include "Logic/Battle/ModeContexts.h"
#include "Logic/BattleStreakStatus.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Logic/Item/ItemUtil.h"
#include "Logic/Option/BattleOption.h"
#include "Logic/Shop/ShopUtil.h"
#include "Logic/Stage/StageUtil.h"
#include "Ports/ICharacterManager.h"
#include "Ports/ISceneLoadingManager.h"
#include "View/GUI/Barrack/HeroParams.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Home/HomeBottomUiCtrl.h"

#include <algorithm>
#include <random>

COMPONENT(BattleResultFailurePageUi)
COMPONENT(CharacterEvaluation)

enum HeroPage { InfoPage, GrowthPage, GearPage, EvolutionPage };

// ---- A hero against the stage ----

static float GetShare(int power, int required)
{
    // Capped at 1, so surplus strength can't overfill a bar: 300 of 400 gives 0.75, 500 of 400
    // gives 1. A requirement of 0 counts as met, which also avoids dividing by zero.
    return required == 0 ? 1 : std::clamp(float(power) / float(required), 0.0f, 1.0f);
}

static int GetHeroScore(const Character& hero)
{
    const CharacterDef& def = *hero.charDefCache();
    // Only the birth grades 2 and 3 add a bonus. A hero of level 40, grade 5, rarity 3 and birth
    // grade 2 scores 1200 + 50 + 150 + 100 = 1500.
    const int born = int(def.birthGrade) == 3 ? 1000 : int(def.birthGrade) == 2 ? 100 : 0;
    return hero.lv * 30 + hero.grade * 10 + def.rarity * 50 + born;
}

static int GetGearScore(const Character& hero)
{
    int power = 0;
    // An empty slot is a null item and adds nothing.
    for (const std::shared_ptr<Item>& item : CharacterUtil::GetEquipItems(hero))
        power += item ? ItemUtil::GetTotalPower(*item) : 0;
    return power / 10;
}

void CharacterEvaluation::UpdateWith(const StageDef& stageDef, const std::shared_ptr<Character>& hero)
{
    _portrait->UpdateWith(hero);
    _portrait->EnableTouch(false);
    // A hero with a living battlePlayer doesn't count as the player's own, and both its bars stay
    // at 0.
    const bool isOwn = hero->battlePlayer.expired();
    _heroEval->SetValue(isOwn ? GetShare(GetHeroScore(*hero), stageDef.reqCharPower) : 0);
    _gearEval->SetValue(isOwn ? GetShare(GetGearScore(*hero), stageDef.reqEquipPower) : 0);
    const bool isMeasured = stageDef.reqCharPower > 0;    // rivals ask for nothing: full bars would call everybody strong enough
    _heroEval->SetActive(isMeasured);
    _gearEval->SetActive(isMeasured);
    for (const Ref<UISprite>& icon : _evalIcons)
        icon->SetActive(isMeasured);
}

void CharacterEvaluation::Clear()
{
    _portrait->Clear();
    _portrait->EnableTouch(false);
    _heroEval->SetValue(0);
    _gearEval->SetValue(0);
}

// ---- The page ----

void BattleResultFailurePageUi::OnInit()
{
    BattleResultPageUi::OnInit();
    // Held until OnShown, or until OnClose if the page goes away earlier.
    LockInput(true);
    for (const Ref<Object>& later : {_mainPanelButtonsGo, _heroesGo})
        later->SetActive(false);
    ShowStage();
    // Empty places and heroes that can't be found are left out, and the others close up: charNos
    // of 11, 0 and 12 fill the first two evaluations, and the rest are cleared.
    Heroes heroes;
    if (const auto& party = _uiParam->battleCtx->allyParty)
        for (const int64_t charNo : party->charNos)
            if (const auto hero = charNo ? ICharacterManager::Get().FindPartyMember(charNo) : nullptr)
                heroes.push_back(hero);
    for (size_t i = 0; i < evaluations.size(); i++)
        if (i < heroes.size())
            evaluations[i]->UpdateWith(GetStageDef(), heroes[i]);
        else
            evaluations[i]->Clear();
    // Comes after the evaluations, which need the party's order: the list is moved away here and
    // sorted by power.
    Advise(std::move(heroes));
    StopStreak();
}

void BattleResultFailurePageUi::ShowStage()
{
    const StageDef& stage = GetStageDef();
    const bool isNormal = stage.type == StageType::Normal;
    ShowCaption(*_stageIdLb, *_stageNameLb);
    _failureLb->SetText(Tr(StageUtil::IsSpecialTypeLike(stage.type) ? "공략_실패" : "패배"));
    const std::string title = StageUtil::BuildChapterName(stage, false);
    // Hidden where it would only repeat the stage's name.
    _specialDungeonTitle->SetActive(title != stage.Name());
    _specialDungeonTitle->SetText(title);
    const auto& tower = _uiParam->battleCtx->lostTowerCtx;
    _stageNameLb->SetActive(!tower);
    _lostTowerFloorNo->SetActive(bool(tower));
    // Floors are counted from 0 but shown from 1: currFloor 4 reads as 5.
    if (tower)
        _lostTowerFloorNo->SetText(Tr("지하_{0}_층", tower->currFloor + 1));
    _prevStageBt->SetActive(isNormal);
    // A normal stage offers the way to its predecessor instead of this button. Of retry and leave,
    // exactly one is visible.
    _okBt->SetActive(!isNormal && CanFightAgain());
    _retryBt->SetActive(CanFightAgain());
    _leaveBt->SetActive(!CanFightAgain());

    static std::mt19937 random{std::random_device{}()};    // not the battle's
    // The distribution includes both ends, so a text has to exist for each number from 01 to 07.
    constexpr int tipCnt = 7;
    _tipRandomLb->SetActive(false);
    _tipRandomLb->SetText(Tr("전투패배_랜덤팁_0" + std::to_string(std::uniform_int_distribution(1, tipCnt)(random))));
}

// The first of them, the strongest first, who could be better at once.
void BattleResultFailurePageUi::Advise(Heroes heroes)
{
    const auto flags = StageUtil::GetDungeonConditionFlagForStage(_uiParam->stageId);
    // Power is taken under the conditions of this stage. Equal heroes are ordered by charId, so a
    // tie doesn't depend on their places in the party.
    std::ranges::sort(heroes, [=](const auto& a, const auto& b) {
        const int powerA = CharacterUtil::GetTotalPower(*a, flags), powerB = CharacterUtil::GetTotalPower(*b, flags);
        return powerA != powerB ? powerA > powerB : a->charId < b->charId;
    });
    // The order of the cases is the order of preference: a hero who can both evolve and level up
    // is sent to the evolution page. -1 means that nothing can be done now.
    const auto findPage = [](const auto& hero) {
        return CharacterUtil::IsEvolvable(*hero) ? EvolutionPage
            : CharacterUtil::IsPromotable(*hero) ? GrowthPage
            : CharacterUtil::CanLevelUp(*hero)   ? InfoPage
                                                 : -1;
    };
    const auto canWearBetter = [](const auto& hero) {
        return CharacterUtil::WearEquipments(*hero) || CharacterUtil::CanReinforcement(*hero)
            || CharacterUtil::HasCarvableItemInEquip(*hero);
    };
    // The list is sorted, so the first match is the strongest hero with something to gain. If A
    // has 900 and B 700, and only B can level up, the button leads to B.
    const auto grows = std::ranges::find_if(heroes, [&](const auto& hero) { return findPage(hero) >= 0; });
    const auto wears = std::ranges::find_if(heroes, canWearBetter);
    // Stands in where nobody can improve: the button still opens a hero, but without a red mark.
    // With no heroes it is null, and OpenHero then does nothing.
    const std::shared_ptr<Character> strongest = heroes.empty() ? nullptr : heroes.front();
    _charEvolveBt->ShowRedMark(grows != heroes.end());
    _gearEnhanceBt->ShowRedMark(wears != heroes.end());
    _enhanceChar = grows != heroes.end() ? *grows : strongest;
    _enhancePage = grows != heroes.end() ? findPage(*grows) : InfoPage;
    _enhanceItem = wears != heroes.end() ? *wears : strongest;
}

static bool GoesOnAfterDefeat() { return BattleOption::Get().streakOption.ignoreFail; }

void BattleResultFailurePageUi::StopStreak() const
{
    // A measurement that isn't complete needs its streak to go on in spite of defeats.
    const bool isMeasuring = BallancingTool::IsMeasuring() && !BallancingTool::IsTestCompleted();
    if (!GoesOnAfterDefeat() && !isMeasuring)
        BattleStreakStatus::TryStop(BattleStreakCancelReason::BattleLose, true);
}

// ---- Coming into view ----

void BattleResultFailurePageUi::LockInput(bool isLocked)
{
    // The exchange stores the new state and returns the old one, so a repeated call does nothing
    // and GuiManager gets one unlock for each lock.
    if (std::exchange(_isInputLocked, isLocked) == isLocked)
        return;
    if (isLocked)
        GuiManager::Get().LockUserInput();
    else
        GuiManager::Get().UnlockUserInput();
}

void BattleResultFailurePageUi::OnEnableUI()
{
    if (_isShown)
        return;
    // The id stays set after the first start, so the entrance isn't started a second time; a later
    // call completes the page at once.
    if (_showing == 0)
        _showing = routines::Start(this, Show());
    else
        OnShown();    // it was hidden meanwhile
}

Routine BattleResultFailurePageUi::Show()
{
    constexpr double timeToRead = 1;
    SkewCamera(timeToRead);
    _mainPanel->ResetToBeginning();
    _mainPanel->PlayForward();
    co_await RealSeconds(timeToRead);
    OnShown();
}

void BattleResultFailurePageUi::OnShown()
{
    _isShown = true;
    for (const Ref<Object>& now : {_mainPanelButtonsGo, _heroesGo})
        now->SetActive(true);
    _tipRandomLb->SetActive(true);
    ShowButtons();
    if (BattleStreakStatus::IsProgressing()) {
        BattleStreakStatus::DoCountUp();
        // The streak has been counted already; the countdown to the next battle also needs the
        // option to ignore defeats and a test that isn't completed.
        if (GoesOnAfterDefeat() && !BallancingTool::IsTestCompleted())
            StartStreakCountdown();
    } else {
        OfferHelp();
    }
    LockInput(false);
}

// A package that may help, by the kind of the battle.
void BattleResultFailurePageUi::OfferHelp() const
{
    // A negative condition marks a kind of battle for which there is no offer.
    if (const int condition = GetResultUi().GetFailureCondition(); condition >= 0)
        ShopUtil::TryOpenPersonalizedPackagePopupByCondition(condition);
}

// Closing during the entrance would otherwise leave the input locked. After OnShown this changes
// nothing.
void BattleResultFailurePageUi::OnClose() { LockInput(false); }

// ---- Ways to become stronger ----

// From the home screen, where the player comes back to.
static void OpenFromHome(std::function<void()> open)
{
    if (GuiManager::Get().FindUi(UiId::HomeMainUi))
        GuiManager::Get().StackBackTo(UiId::HomeMainUi, UiStackBackMode::KeepLastFrame, std::move(open));
    else
        ISceneLoadingManager::Get().LoadScene(SceneNames::Home, {}, ScenePush::None, std::move(open));
}

void BattleResultFailurePageUi::OpenHero(const std::shared_ptr<Character>& hero, int page) const
{
    // The callback runs once home is reached, when this page may be gone, so it captures the hero
    // and the page number but not this.
    if (hero)
        OpenFromHome([hero, page] { GoTo(HeroMainUiParam{.hero = hero, .mainTabIdx = page}); });
}

void BattleResultFailurePageUi::OnClickEnhanceChar() { OpenHero(_enhanceChar, _enhancePage); }
void BattleResultFailurePageUi::OnClickEnhanceEquip() { OpenHero(_enhanceItem, GearPage); }

void BattleResultFailurePageUi::OnClickSummonBt() { OpenFromHome(&HomeBottomUiCtrl::HandleSummonMenu); }

EscapeKey BattleResultFailurePageUi::OnEscapeKey()
{
    // The back key does the same as the map button; Taken also ends the search through the pages
    // in BattleResultMainUi::OnEscapeKey.
    OnClickWorldmapBt();
    return EscapeKey::Taken;
}
