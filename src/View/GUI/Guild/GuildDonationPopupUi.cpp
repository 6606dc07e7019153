/*
 * Lets a player give gold and crystals to one guild tower, counted in steps of a fixed unit, and
 * open the treasure box that the towers' quest fills. A refresh works out how many steps are left
 * today, sets the choice back to 0 and redraws tower, amounts and treasure. Slider and buttons
 * both go through SetStep, which keeps the step in range, and then ShowAmounts previews the
 * rewards. Donating sends the amounts, and the ways out pass through OnClickCancel, which asks
 * first if a treasure is ready.
 */
#include "View/GUI/Guild/GuildDonationPopupUi.h"

#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "DB/TowerDB.h"
#include "DB/TowerQuestDB.h"
#include "Entity/Quest.h"
#include "Logic/Common/ShortcutIndexer.h"
#include "Logic/Guild/GuildUtil.h"
#include "Logic/LogicEvents.h"
#include "Logic/Player/ContentResetUtil.h"
#include "Ports/IGuildManager.h"
#include "Ports/IShortcutManager.h"
#include "Protocol/GuildDailyCommands.h"
#include "Protocol/QuestCommands.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Rewards/RewardParams.h"
#include "View/GUI/Summon/GachaProgressUiParam.h"

#include <algorithm>

COMPONENT(GuildDonationPopupUi)

enum Resource { Gold, Crystal };
// Both the daily limit and the scale of the slider, whose full length stands for five steps even
// if fewer are left.
static constexpr int maxStepsOfDay = 5;
// Indexed by Resource, just like the resources of the popup, so the three must keep the same
// order.
static constexpr int itemIds[] = {PredefinedItemId::Gold, PredefinedItemId::Gem};

static int GetUnit(int resource) { return resource == Gold ? MiscDB::Get().goldValue() : MiscDB::Get().crystalValue(); }

void GuildDonationPopupUi::OnInit()
{
    Listen(LogicEvents::onGuildModified, [this] { SetNeedRefresh(); });
    // The type is 0 until Init has run. Init refreshes by itself, so nothing is lost by waiting
    // for it.
    if (_towerType)
        Refresh();
}

void GuildDonationPopupUi::Init(int towerType)
{
    _towerType = towerType;
    Refresh();
}

void GuildDonationPopupUi::OnRefresh(int)
{
    ShowTower();
    const int most = GuildUtil::CanDonateForTower(_towerType) ? maxStepsOfDay : 0;    // else gifts would be lost
    for (int i = 0; i < int(resources.size()); i++) {
        const int64_t givenToday = IGuildManager::Get().GetCurrentDonationQuantity(itemIds[i]);
        // With a unit of 1000 and 2500 given today, 2500 / 1000 counts as 2 steps, which leaves 3.
        // The inner max avoids a division by zero; the outer one keeps the result at 0 when the
        // limit is passed or no gift is possible.
        resources[size_t(i)].maxStep = std::max(0, most - int(givenToday / std::max(GetUnit(i), 1)));
        SetStep(resources[size_t(i)], 0);
    }
    ShowAmounts();
    ShowTreasure();
}

void GuildDonationPopupUi::ShowTower()
{
    const auto& towers = IGuildManager::Get().status().towers;
    const auto tower = std::ranges::find(towers, _towerType, &GuildTower::type);
    const int level = GuildUtil::GetTowerLevel(_towerType);
    towerName->SetText(GuildUtil::GetGuildTowerName(_towerType));
    towerLevel->SetText(Tr("수치_레벨", level));
    // Without a definition there is no goal to measure against, so percent, numbers and gauge stay
    // as they were.
    const TowerDef* def = TowerDB::Get().FindDef(GuildUtil::GetTowerSheetID(_towerType, level));
    if (!def)
        return;
    const bool isHighest = level >= MiscDB::Get().towerLevelMax();
    const int donated = tower == towers.end() ? 0 : tower->donatePnt;
    // The highest level shows a full gauge whatever was donated, and a goal of 0 shows an empty
    // one instead of dividing by it. Otherwise 30 of 120 gives 0.25, shown as 25 percent.
    const float progress = isHighest ? 1 : def->needProgress > 0 ? float(donated) / float(def->needProgress) : 0;
    towerPercent->SetText(Tr("퍼센트", int(progress * 100)));
    towerExp->SetText(isHighest ? "MAX" : Format("({0}/{1})", donated, def->needProgress));
    towerExpGauge->SetValue(progress);
}

// ---- The gift ----

int GuildDonationPopupUi::GetAmount(int resource) const { return GetUnit(resource) * resources[size_t(resource)].step; }

void GuildDonationPopupUi::SetStep(DonationResource& resource, int step)
{
    // Callers may pass a step that is out of range; a drag or click too far ends at the nearest
    // one allowed.
    resource.step = std::clamp(step, 0, resource.maxStep);
    _isSettingSliders = true;    // its handler runs for this, too
    resource.slider->SetValue(float(resource.step) / maxStepsOfDay);
    _isSettingSliders = false;
}

void GuildDonationPopupUi::OnChangeSlider(int resource)
{
    if (_isSettingSliders)
        return;
    DonationResource& changed = resources[size_t(resource)];
    // Rounds down to a whole step: 0.45 becomes 45, and 45 / 20 gives step 2. SetStep then moves
    // the slider back to 0.4, so it snaps to the steps.
    SetStep(changed, int(changed.slider->GetValue() * 100) / (100 / maxStepsOfDay));
    ShowAmounts();
}

void GuildDonationPopupUi::OnClickStep(int resource, int change)
{
    DonationResource& changed = resources[size_t(resource)];
    SetStep(changed, changed.step + change);
    ShowAmounts();
}

void GuildDonationPopupUi::ShowAmounts()
{
    const MiscDB& misc = MiscDB::Get();
    const int gold = resources[Gold].step, crystals = resources[Crystal].step;
    // Rewards go by steps, not by the amount of gold or crystals, so a change of the unit leaves
    // them as they are.
    rewardAncientCoin->SetText(std::to_string(gold * misc.ancientCoinByGold() + crystals * misc.ancientCoinByCrystal()));
    rewardGuildService->SetText(std::to_string(gold * misc.guildServiceByGold() + crystals * misc.guildServiceByCrystal()));
    rewardTowerExp->SetText(std::to_string(gold * misc.towerExpByGold() + crystals * misc.towerExpByCrystal()));
    for (int i = 0; i < int(resources.size()); i++) {
        const DonationResource& resource = resources[size_t(i)];
        // What was given today plus what is chosen now, so the player sees the total before he
        // donates.
        const int64_t today = IGuildManager::Get().GetCurrentDonationQuantity(itemIds[i]) + GetAmount(i);
        resource.amount->SetText(I18N::Number(GetAmount(i)));
        resource.today->SetText(I18N::Number(today));
        // Orange marks that the choice reaches the daily limit exactly: with a unit of 1000, 3000
        // given and 2 steps chosen make 5000.
        resource.today->SetColor(today == int64_t(GetUnit(i)) * maxStepsOfDay ? Color{1, 0.7f, 0, 1} : Color{1, 1, 1, 1});
        resource.plusBtn->SetButtonEnabled(resource.step < resource.maxStep);
    }
    donateBtn->SetButtonEnabled(gold > 0 || crystals > 0);
}

void GuildDonationPopupUi::OnClickDonate()
{
    if (IsWaiting() || (GetAmount(Gold) < 1 && GetAmount(Crystal) < 1))
        return;
    const auto& towers = IGuildManager::Get().status().towers;
    const auto tower = std::ranges::find(towers, _towerType, &GuildTower::type);
    // A tower that is missing from the list or has no sheet yet is addressed by the sheet of level
    // 0.
    const bool isBuilt = tower != towers.end() && tower->sheetId > 0;
    const int towerId = isBuilt ? tower->sheetId : GuildUtil::GetTowerSheetID(_towerType, 0);

    // These build handlers that run after this method has returned, so they capture by copy. For
    // text that copies just the view, so callers must pass literals.
    const auto tell = [this](std::string_view text, std::function<void()> then) {
        return [=, this] { talk::Tell(*this, Tr(text), then); };
    };
    const auto offer = [this](const std::string& text, int shop) {
        return [=, this] { talk::Ask(*this, text, [shop] { IShortcutManager::Get().GoToShopUi(shop); }); };
    };
    // Our picture of the guild is out of date if the server refuses the level, so this fetches it
    // anew and then leaves the popup.
    const auto lookAgain = [this] {
        ContentResetUtil::CheckGuildReset(IfOpen(
            [this](bool) { talk::Send(*this, NetGuildGetInfo(), [this](const GetGuildStatusResult&) { OnClickCancel(); }); }));
    };
    // Both resources are sent, even if one of them is 0; the test at the top ensures that at least
    // one isn't.
    talk::Send(*this,
        NetDonateGuildTower(towerId, _towerType,
            {{.itemId = itemIds[Crystal], .stack = GetAmount(Crystal)}, {.itemId = itemIds[Gold], .stack = GetAmount(Gold)}}),
        [this](const DefaultResult&) {
            talk::Tell(*this, Tr("기부_재확인"), [this] {
                // With a treasure ready the popup stays, so that the player can open the box right
                // away.
                if (!_isPossibleTreasureOpen)
                    OnClickCancel();
            });
        },
        {{ErrorCode::ERROR_GUILD_DONATE_POOL_LEVEL, tell("연맹레벨이_부족합니다", lookAgain)},
            {ErrorCode::ERROR_DONATION_LIMIT_EXCEEDED, tell("기부_일일제한", [this] { OnClickCancel(); })},
            {ErrorCode::NotEnoughMoney,
                offer(Tr("골드가_부족합니다") + "\\n\\n" + Tr("골드상점_바로가기"), ShortcutIndexer::goldShop)},
            {ErrorCode::NotEnoughCash, offer("\\n" + Tr("VIP_팝업_크리스탈 상점 이동"), ShortcutIndexer::crystalShop)}});
}

// ---- The treasure of all towers ----

static std::shared_ptr<Quest> FindTreasure()
{
    const auto quests = IGuildManager::Get().GetGuildTowerAchievementInfo();
    return quests.empty() ? nullptr : quests.front();
}

void GuildDonationPopupUi::ShowTreasure()
{
    const std::shared_ptr<Quest> quest = FindTreasure();
    const TowerQuestDef* def = quest ? TowerQuestDB::Get().FindDef(quest->sheetId) : nullptr;
    const std::vector<TowerQuestGoals> goals = def ? def->questGoals() : std::vector<TowerQuestGoals>();
    // Stays 0 if quest, definition or goal is missing. That hides the whole part, and the tests
    // for step > 0 below also keep quest from being used when null.
    const int step = goals.empty() ? 0 : goals.front().deltaCnt;
    treasurePart->SetActive(step > 0);
    _isPossibleTreasureOpen = step > 0 && quest->state == QuestState::RESOLVED;
    if (step <= 0)
        return;
    // The count goes on over several boxes: with a step of 100, 230 done shows 30/100. A resolved
    // quest is shown as full, since the remainder would be 0 at exactly 200.
    const int done = _isPossibleTreasureOpen ? step : quest->goals.empty() ? 0 : quest->goals.front().done % step;
    treasureGauge->SetValue(float(done) / float(step));
    treasurePoint->SetText(Format("{0}/{1}", done, step));
    treasurePercent->SetText(Tr("퍼센트", done * 100 / step));
    treasureEffect->SetActive(_isPossibleTreasureOpen);
}

void GuildDonationPopupUi::OnClick_TreasureBox()
{
    const std::shared_ptr<Quest> quest = FindTreasure();
    if (!quest || IsWaiting())
        return;
    // Before the box is ready, a click shows what it will hold.
    if (!_isPossibleTreasureOpen) {
        Open(CommonRewardPopupUiParam{.rewardArray = TowerQuestDB::Get().GetDef(quest->sheetId).questRewards()});
        return;
    }
    talk::Send(*this, NetAchievementReward({quest->sheetId}, false), [this](const CompleteQuestResult& result) {
        if (result.result != 0)
            return;
        // Updates the box and whether it can be opened before the rewards appear; it also sets the
        // chosen steps back to 0.
        Refresh();
        GachaProgressUiParam::Show({.rewards = result.basicRewards});
    });
}

// ---- Leaving ----

void GuildDonationPopupUi::CloseNow()
{
    // The copy keeps the function alive while it runs, even if it clears the member or destroys
    // this popup.
    if (const auto close = cbClickedCloseButton)
        close();
}

// A treasure that waits is easily forgotten.
void GuildDonationPopupUi::OnClickCancel()
{
    ContentResetUtil::CheckGuildReset(IfOpen([this](bool) {
        if (_isPossibleTreasureOpen)
            talk::Ask(*this, Tr("무한던전_보물상자선택창_닫기_확인"), [this] { CloseNow(); });
        else
            CloseNow();
    }));
}
