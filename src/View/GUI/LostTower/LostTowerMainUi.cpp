/*
 * Shows the tower as a list of floors and moves that list to the floor named by the tower status.
 * A status change sets _wantFloor, and TryDescend compares it with _currFloor and either slides
 * the list down or jumps back up. Arrive ends a move and asks TryDescend again, so changes that
 * came in meanwhile are caught up. _state holds back both moves and floor clicks while the list
 * slides or the slate screen is open. A click on the current floor leads to a battle, a slate or
 * treasure, and the click handlers first check whether the tower has expired.
 */
#include "View/GUI/LostTower/LostTowerMainUi.h"

#include "DB/I18N.h"
#include "DB/LostTowerDB.h"
#include "DB/MiscDB.h"
#include "DB/ShopDB.h"
#include "DB/StockItemDB.h"
#include "DB/TutorialTaskDB.h"
#include "Engine/Scene/Tween.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/Battle/ModeContexts.h"
#include "Logic/BattleSetup.h"
#include "Logic/Common/PriceUnitType.h"
#include "Logic/Common/ShortcutIndexer.h"
#include "Logic/LogicEvents.h"
#include "Logic/Player/ContentResetUtil.h"
#include "Logic/Rival/LostTowerUtil.h"
#include "Ports/IGuildManager.h"
#include "Ports/IHomeEventBroker.h"
#include "Ports/IItemManager.h"
#include "Ports/IPlayerManager.h"
#include "Ports/IRedMarkManagers.h"
#include "Ports/IShortcutManager.h"
#include "View/GUI/Base/ButtonFindParam.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/BattleReady/PartyEditing.h"
#include "View/GUI/BattleReady/PartyParams.h"
#include "View/GUI/Help/HelpPopupUi.h"
#include "View/GUI/LostTower/LostTowerParams.h"
#include "View/GUI/Popups/MsgBoxUi.h"

COMPONENT(LostTowerFloorListEntryUi)
COMPONENT(LostTowerMainUi)

static std::shared_ptr<LostTowerStatus> GetStatus() { return ILostTowerManager::Get().GetLostTowerStatus(); }
// Floor indexes run from 0 to this count less one. The status may name a floor equal to the count,
// past the last row, so OnInit, Descend and StandAt each allow for it.
static int GetFloorCnt() { return int(LostTowerDB::Get().GetAllDefs().size()); }

// ---- A floor ----

void LostTowerFloorListEntryUi::Setup(int currFloor, bool isMaxFloor, OnClickAction onClickAction)
{
    const bool isTenth = LostTowerUtil::IsTenthFloor(index);
    _floorNo->SetText(Tr("지하_{0}_층", index + 1));
    _mostTopDecoSp->SetActive(index == 0);
    _mostBottomDecoSp->SetActive(isMaxFloor);
    _midFloorBlockSp->SetActive(isTenth);
    // One normal block is shown at most: index 14 gives 4, then block 1. The pattern starts again
    // at each multiple of ten, and a tenth floor shows the middle block instead.
    for (size_t i = 0; i < _normFloorBlockSp.size(); i++)
        _normFloorBlockSp[i]->SetActive(!isTenth && i == size_t(index % 10 % 3));
    // Only floors below the player are locked. Those above him show neither a lock nor an action.
    _LockSp->SetActive(index > currFloor);
    ShowAction(index == currFloor);
    ShowPlayer(index == currFloor);
    _onClickAction = std::move(onClickAction);
}

void LostTowerFloorListEntryUi::ShowAction(bool isCurrent)
{
    // A floor that is not the current one, or has no definition, counts as None, and that hides
    // all three icons with the comparisons below.
    const LostTowerDef* floor = LostTowerDB::Get().FindDef(index);
    const LostTowerFloorAction action = isCurrent && floor ? floor->action : LostTowerFloorAction::None;
    _actionBt->SetActive(isCurrent);
    _actionBgEffectGo->SetActive(isCurrent);
    _actionBattleSp->SetActive(action == LostTowerFloorAction::Battle);
    _actionBuffSp->SetActive(action == LostTowerFloorAction::Buff);
    _actionTreasureSp->SetActive(action == LostTowerFloorAction::Treasure);
    _actionTreasureSp->SetSpriteName(LostTowerUtil::IsTenthFloor(index) ? "Reward_Box_Gold_Close" : "Reward_Box_Silver_Close");
}

void LostTowerFloorListEntryUi::ShowPlayer(bool isCurrent)
{
    _playerThumbUi->SetActive(isCurrent);
    const PlayerStatus& player = IPlayerManager::Get().GetPlayerData();
    // The portrait is filled only where it shows; on the other floors it is hidden, so its content
    // does not matter.
    if (isCurrent)
        _playerThumbUi->Setup(player.portrait, player.badge, IGuildManager::Get().GetMyNobility(), UserThumbUi::hidden, true);
}

// ---- The tower ----

void LostTowerMainUi::OnTest()
{
    NetSend(NetGetLostTowerStatus(), [](const auto&) {});
}

void LostTowerMainUi::OnInit()
{
    _state = State::None;
    // Both floors start out equal, so the screen opens at the player's floor without a slide.
    _currFloor = _wantFloor = GetStatus()->curFloor;
    // Init below is given the row setup itself, so the first Refresh can leave the list alone.
    _needRefreshListViewEntries = false;
    const int floors = GetFloorCnt();
    // The focus is held to the last row: with 100 floors and a current floor of 100 it is 99. The
    // row setup reads _wantFloor each time it runs, so a later list refresh marks the new floor
    // without a new Init.
    _towerListView->Init(floors, std::min(_currFloor, floors - 1), [this, floors](Object& entry, int index) {
        entry.Get<LostTowerFloorListEntryUi>()->Setup(
            _wantFloor, index == floors - 1, [this](int floor) { OnClickFloorAction(floor); });
    });
    Listen(LogicEvents::onLostTowerStatusModified, [this] { OnLostTowerStatusModified(); });
    Listen(LogicEvents::onCommonDailyReset, [this] { SetNeedRefresh(); });
    CountDownToReset();
    Refresh();
    Arrive(_currFloor);
}

std::optional<DashboardModification> LostTowerMainUi::OnModifyDashboard()
{
    return DashboardModification{.title = Tr("무한던전"),
        .layout = DashboardLayoutType::Inventory,
        .backFrameType = DashboardOpacity::Opaque,
        .goodsTypeC = DashboardGoodsType::AncientCoin};
}

void LostTowerMainUi::OnRefresh(int)
{
    const auto status = GetStatus();
    const int buffs[] = {status->accBuff.attack, status->accBuff.defense, status->accBuff.strength};
    // The values stand in the order of the labels. The smaller of the two counts is the limit, so
    // a layout with fewer labels is not overrun.
    for (size_t i = 0; i < std::min(std::size(buffs), _slateBuffVals.size()); i++)
        _slateBuffVals[i]->SetText(Format("{0}%", buffs[i]));
    _score->SetText(I18N::Number(status->dailyScore));
    const std::vector<int>& boxCounts = MiscDB::Get().LostTowerTreasureOpenCntMax();
    // The last entry of the list serves as the upper limit: 3 boxes and a list ending in 10 read
    // 3/10. An empty list reads as a limit of 0.
    _treasureOpenCnt->SetText(Format("{0}/{1}", status->accTreasureBox, boxCounts.empty() ? 0 : boxCounts.back()));
    // The flag is cleared as it is read, so one status change refreshes the rows once, while other
    // refreshes touch only the labels.
    if (std::exchange(_needRefreshListViewEntries, false))
        _towerListView->Refresh();
    // Dividing by the last index makes the bar full on the last floor: index 50 of 101 floors
    // gives 0.5. The lower limit of 1 avoids a division by zero in a tower of one floor.
    _floorProgressBar->SetValue(float(_currFloor) / float(std::max(GetFloorCnt() - 1, 1)));
    // An index, not the number on the floor label: 49 is the floor that reads 50.
    constexpr int firstWithReset = 49;
    _initBt->SetActive(_currFloor >= firstWithReset);
}

void LostTowerMainUi::OnUpdate()
{
    // A list height of 300 at speed 0.5 puts the background at 150. It is taken from the list in
    // each update, so it follows slides and scrolling alike.
    const float place = _towerListView->GetObject().GetLocalPosition().y * _backgroundSpeed;
    const Vec3 before = _background->GetLocalPosition();
    _background->SetLocalPosition({before.x, place, before.z});
}

bool LostTowerMainUi::FindButtonForTutorial(ButtonFindParam& param)
{
    // The rows share one layout and so the same button ids, which is why only the row of the
    // player's floor is searched. If there is no such row, or no button in it fits, the base class
    // looks further.
    const Ref<Object> floor = _towerListView->GetListEntry(_wantFloor);
    if (param.findType == ButtonFindType::ButtonId && floor)
        for (const Ref<UISmartButton>& button : floor->FindAllDown<UISmartButton>())
            if (button->_btId == param.id) {
                param.SetResult(button->GetObject());
                return true;
            }
    return UiCtrl::FindButtonForTutorial(param);
}

// ---- Down ----

void LostTowerMainUi::OnLostTowerStatusModified()
{
    // This must be set before Refresh, because the rows read it when they are set up again.
    _wantFloor = GetStatus()->curFloor;
    _needRefreshListViewEntries = true;
    Refresh();
    TryDescend();
}

void LostTowerMainUi::OnEnableUI()
{
    _shopBt->ShowRedMark(IShopRedMarkManager::Get().HasRedMark(ShopProductType::LostTower));
    // A floor change that arrived while the screen was hidden was only noted, since TryDescend
    // refuses to move then. It is made up for here.
    TryDescend();
}

void LostTowerMainUi::TryDescend()
{
    // A refused move is not lost, because _wantFloor keeps the goal. Arrive, OnEnableUI and the
    // end of the slate screen each try again.
    if (_state != State::None || _currFloor == _wantFloor || !IsShown())
        return;
    if (_wantFloor > _currFloor)
        return Descend();
    StandAt(_wantFloor);    // the tower has begun anew
    Arrive(_wantFloor);
}

void LostTowerMainUi::Descend()
{
    const int goal = _wantFloor;
    // Past the last floor there is no row to slide to, so only the number is taken over and the
    // list stays where it is.
    if (goal >= GetFloorCnt())
        return Arrive(goal);
    // From here until Arrive, floor clicks are ignored and no second slide can start.
    _state = State::Moving;
    const Vec3 place = _towerListView->GetObject().GetLocalPosition();
    const auto move = [this, place](float y) {
        _towerListView->SetPlace({place.x, y, place.z});
        _towerListView->UpdateCurrentPosition();
    };
    // The goal is the one this slide was started for. _wantFloor may change on the way, and Arrive
    // then starts the next slide from here.
    const auto arrive = [this, goal] {
        StandAt(goal);
        Arrive(goal);
    };
    // Rows lie one cell height apart, so floor 7 with cells of 200 ends at 1400. A slide over
    // several floors takes the same time as one over a single floor.
    tweens::Number(_towerListView, place.y, float(goal) * _towerListView->cellHeight, move,
        {.duration = _upStairMoveTime, .isUnscaled = true, .onComplete = arrive});
}

// The player may be further down by now.
void LostTowerMainUi::Arrive(int floor)
{
    _currFloor = floor;
    // Only a slide ends here. The slate state is ended by the callback in ChooseSlate.
    if (_state == State::Moving)
        _state = State::None;
    // The progress bar and the reset button depend on _currFloor, which has just changed.
    SetNeedRefresh();
    using enum TutorialCustomConditionType;
    // Indexed by the value of the floor's action, so the order must be that of Battle, Buff and
    // Treasure in LostTowerFloorAction. None has no entry and is kept out by the test below.
    static constexpr TutorialCustomConditionType conditions[] = {
        LostTowerBattleFloorEnter, LostTowerBuffFloorEnter, LostTowerTreasureFloorEnter};
    const LostTowerDef* def = LostTowerDB::Get().FindDef(floor);
    if (def && def->action != LostTowerFloorAction::None)
        IHomeEventBroker::Get().OnTutorialCustomCondition(conditions[size_t(def->action)]);
    TryDescend();
}

// The list holds it in the middle from now on.
void LostTowerMainUi::StandAt(int floor)
{
    if (floor < GetFloorCnt())
        _towerListView->SetFocusIndex(floor);
}

// ---- What a floor offers ----

static bool ShowResetWarningIfLostTowerHasExpired()
{
    // True means that the player has been told and the caller must stop.
    if (!ContentResetUtil::CheckLostTowerReset())
        return false;
    talk::Tell(Tr("초기화_및_재입장_알림"), Tr("던전타입_심연의나락"));
    return true;
}

void LostTowerMainUi::OnClickFloorAction(int floor)
{
    const LostTowerDef* def = LostTowerDB::Get().FindDef(floor);
    // The expiry check comes first, so the player is told even if the click would be ignored for
    // another reason. After it, only the floor where he really is counts, and only while nothing
    // moves.
    if (ShowResetWarningIfLostTowerHasExpired() || floor != _wantFloor || _state != State::None || !def)
        return;
    switch (def->action) {
    case LostTowerFloorAction::Battle: return GoToBattle(*def);
    case LostTowerFloorAction::Buff: return ChooseSlate();
    case LostTowerFloorAction::Treasure: Open(LostTowerTreasureSelectionUiParam()); return;
    case LostTowerFloorAction::None: return;
    }
}

void LostTowerMainUi::GoToBattle(const LostTowerDef& floor)
{
    // The last floor has no successor, and then None is passed on.
    const LostTowerDef* next = LostTowerDB::Get().FindDef(floor.id + 1);
    // The callback keeps a reference to the floor's definition, so that must stay in place in
    // LostTowerDB while the choice is open.
    Open(LostTowerBattleDifficultySelectionUiParam{.Enemies = GetStatus()->enemies,
             .NextFloorAction = next ? next->action : LostTowerFloorAction::None},
        [this, &floor](const LostTowerBattleDifficultySelectionUiResult& result) {
            if (result.btId == ButtonId::Ok)
                PrepareParty(floor, result.Difficulty);
        });
}

void LostTowerMainUi::PrepareParty(const LostTowerDef& floor, StageDifficultyType difficulty)
{
    const auto status = GetStatus();
    const auto battle = std::make_shared<BattleContext>(StageId(floor.stage));
    battle->lostTowerCtx = std::make_shared<LostTowerBattleCtx>();
    // The context has to be filled from the status and the difficulty before the enemy buffs are
    // taken from it.
    battle->lostTowerCtx->Initialize1(*status, difficulty);
    BattleSetup::OverrideEnemyBuffs(*battle->lostTowerCtx);
    // The same hero records serve twice: they tell who has fallen and is banned, and they carry
    // the health and mana left to the others.
    GoTo(PartySettingUiParam{.targetPartyType = CharacterPartyType::LostTower,
        .battleCtx = battle,
        .bannedCharNos = partyediting::FindFallen(status->useCharInfo),
        .bannedReason = CharacterBannedReason::LostTowerRule,
        .hpMpInfoes = status->useCharInfo,
        .atkIncBuff = status->accBuff.attack,
        .defIncBuff = status->accBuff.defense,
        .hpIncBuff = status->accBuff.strength});
}

// He sees what the slate gave before he goes on.
void LostTowerMainUi::ChooseSlate()
{
    // Set before the screen opens, so that a status change caused by the choice moves only
    // _wantFloor. The slide follows when the screen closes; if nothing was chosen, the floors are
    // still equal and nothing moves.
    _state = State::SlateSelUi;
    Open(LostTowerSlateSelectionUiParam(), [this](const UiResult&) {
        _state = State::None;
        TryDescend();
    });
}

// ---- Buttons ----

void LostTowerMainUi::OnClickRankingBt()
{
    if (!ShowResetWarningIfLostTowerHasExpired())
        talk::Send(*this, NetLostTowerGetRanking(),
            [](GetLostTowerRankingResult& result) { GoTo(LostTowerRankingMainUiParam{.rankingResult = std::move(result)}); });
}

void LostTowerMainUi::OnClickRewardBt()
{
    if (!ShowResetWarningIfLostTowerHasExpired())
        GoTo(UiId::LostTowerAchievementMainUi);
}

void LostTowerMainUi::OnClickShopBt()
{
    if (!ShowResetWarningIfLostTowerHasExpired())
        IShortcutManager::Get().GoToShopUi(ShortcutIndexer::lostInAbyssGoodsShop);
}

void LostTowerMainUi::OnClickGuideBt()
{
    if (!ShowResetWarningIfLostTowerHasExpired())
        HelpPopupUi::Show(HelpContentPaths::LostTower);
}

void LostTowerMainUi::OnClickInitBt()
{
    if (ShowResetWarningIfLostTowerHasExpired())
        return;
    // Without a ticket there is no question to ask, only a message. Its item number goes along
    // with the reset request.
    if (const auto ticket = IItemManager::Get().FindStackItem(StockItemUseType::LostTowerInitialization))
        AskForReset(ticket->itemNo);
    else
        talk::Tell(Tr("시험의_던전_초기화권이_부족합니다"));
}

void LostTowerMainUi::AskForReset(int64_t ticketNo)
{
    // Runs only once the player has agreed. He is sent home after the reply, not when the request
    // goes out.
    const auto reset = [this, ticketNo] {
        talk::Send(*this, NetResetLostTower(ticketNo), [this](const auto&) {
            LeaveAfterReset(Tr("심연의나락_초기화") + "\n"
                + I18N::Translate<MaterialItemLocalDB>("소모아이템_설명_600203", I18N::TranslationOption::ReturnEmptyIfNoVaue));
        });
    };
    talk::Ask(*this, Tr("심연의나락_초기화_질문"), reset, Tr("심연의나락"));
}

// ---- A new day ----

void LostTowerMainUi::CountDownToReset()
{
    // An hour of -1 means that there is no daily reset to count down to.
    const int hour = MiscDB::Get().resetDailyLimitHour();
    if (hour == -1 || !ClockManager::Instance)
        return;
    const DateTime now = ClockManager::Get().serverDateTime();
    DateTime reset = now.GetDate() + TimeSpan::FromHours(hour);
    // With a reset at 5, a time of 03:00 counts down to 05:00 today. At exactly 05:00 it is
    // already tomorrow's, so the countdown never starts at zero.
    if (reset <= now)
        reset = reset + TimeSpan::FromDays(1);
    const auto toText = [this](int64_t left) {
        constexpr int64_t soon = 31 * TimeStampConst::Minute;
        // With 30 minutes left the text is red, with 31 it is not yet.
        const bool isSoon = left % TimeStampConst::Day < soon;    // a whole day reads 00:00:00
        _resetTime->SetColor(isSoon ? Color::Rgb(0xc80a0a) : Color::Rgb(0x00fafa));
        return DateUtil::FormatTime_HHMMSS(left);
    };
    talk::Countdown(*_resetTime, DateUtil::ServerDataTimeToTimestamp(reset), toText, [this] {
        // The next day's countdown starts first, whether or not the tower has expired. Only if it
        // has is the new status fetched and the player sent home.
        CountDownToReset();
        if (ContentResetUtil::CheckLostTowerReset())
            talk::Send(*this, NetGetLostTowerStatus(), [this](const auto&) { LeaveAfterReset(Tr("심연의나락_초기화")); });
    });
}

void LostTowerMainUi::LeaveAfterReset(std::string_view text)
{
    // The callback takes no account of how the box was answered: closing it leads back to the home
    // screen.
    talk::ShowBox(Tr("알림"), text)->SetResultCb([] { GuiManager::Get().StackBackTo(UiId::HomeMainUi); });
}
