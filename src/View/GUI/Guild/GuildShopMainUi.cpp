/*
 * Runs the guild shop's screen with its two tabs, the noble shop's list of packages and the popup
 * that ranks the buyers. For each package that the player's level allows, the noble shop joins the
 * player's bought count with the guild's bonus info and hands both to a row, which then counts
 * down to the bonus by itself in OnFrame. Purchases and bonuses are requested by the shop, not by
 * the row. Both end in SetNeedRefresh, as does a change to the guild, so that the rows are filled
 * again from the managers' data.
 */
#include "View/GUI/Guild/GuildShopMainUi.h"

#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "DB/ShopDB.h"
#include "DB/TutorialTaskDB.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Text/PlayerText.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/Common/RewardNames.h"
#include "Logic/LogicEvents.h"
#include "Logic/Shop/ShopProductUtil.h"
#include "Ports/IGuildManager.h"
#include "Ports/IHomeEventBroker.h"
#include "Ports/IPlayerManager.h"
#include "Ports/IRedMarkManagers.h"
#include "Protocol/GuildDailyCommands.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Quest/MissionRewards.h"
#include "View/GUI/Rewards/RewardParams.h"
#include "View/GUI/Shop/BuyProduct.h"

#include <algorithm>
#include <utility>

COMPONENT(GuildShopMainUiCtrl)
COMPONENT(GuildShopContentsUi)
COMPONENT(GuildNobleShopEntryUiCtrl)
COMPONENT(GuildNobleShopUiCtrl)
COMPONENT(NobleShopRankingEntryUi)
COMPONENT(GuildNobleShopRankingPopupUi)

static PlayerStatus& Player() { return IPlayerManager::Get().GetPlayerData(); }

// ---- The screen ----

void GuildShopMainUiCtrl::OnInit()
{
    mainTabCtrl->Clear();
    AddPage(0, "왕국_상점_귀족상점", "NobleShop", "GUI/Guild/GShop_Package");
    // Tabs are addressed by index, so the callback can be set only after AddPage(0, ...), and
    // OnEnableUI counts on the second tab being there.
    mainTabCtrl->buttons[0].onUpdate = [](TabBehaviourInfo& tab) {
        tab.button->ShowRedMark(IGuildManager::Get().IsExistNobleShopBonus());
    };
    AddPage(1, "왕국_상점", "ShopContents", "GUI/Guild/GShop_Contents");
    mainTabCtrl->Show(0);
    IHomeEventBroker::Get().OnTutorialCustomCondition(TutorialCustomConditionType::GuildShopEnter);
}

void GuildShopMainUiCtrl::OnEnableUI()
{
    // Unlike the first tab's mark, which its onUpdate works out, this one is set just when the
    // screen is enabled.
    mainTabCtrl->buttons[1].button->ShowRedMark(IShopRedMarkManager::Get().HasRedMark(ShopProductType::Guild));
}

void GuildShopContentsUi::OnEnableUI() { _page->ShowShop(ShopProductType::Guild, false); }

// ---- A package ----

void GuildNobleShopEntryUiCtrl::UpdateWith(const ShopProduct& product, int bought, int bonusCount, int64_t nextBonusTime)
{
    const auto price = ShopProductUtil::GetPrice(product);
    packageName->SetText(product.title);
    priceUnit->SetSpriteName(GameViewUtil::GetPriceIconSpriteName(PriceUnitType(price.unit)));
    discountPrice->SetText(I18N::Number(price.amount));
    // Prices are kept as negative rewards, so the sign is turned: a quantity of -2400 shows as
    // 2400, struck through.
    originalPrice->SetText(
        product.origRewards.empty() ? "" : "[s]" + I18N::Number(-product.origRewards.front().quantity) + "[/s]");
    missionRewards::ShowIn(packageItems, product.rewards);
    missionRewards::ShowIn(packageBonusItems, product.nobleShopBonus);
    // A limit of 0 or less means no limit. With a limit of 3, the third purchase shows (3/3) and
    // disables the button.
    purchaseBtn->SetButtonEnabled(product.limit <= 0 || bought < product.limit);
    purchaseCount->SetText(
        product.limit > 0 ? Tr("구매") + Format("({0}/{1})", bought, product.limit) : Tr("구매") + Format("({0})", bought));

    _bonusCount = bonusCount;
    _nextBonusTime = nextBonusTime;
    // OnFrame takes -1 for ready. A bonus that is ready thus keeps the text set below, while one
    // that isn't differs from -1 and gets its countdown on the next frame.
    _lastSecond = -1;
    packageBonus->SetActive(bonusCount > 0);
    packageBonus->SetText(Tr("왕국_귀족상점_보너스", bonusCount));
    // Enabled during the countdown too; the click handler checks the time.
    rewardBtn->SetButtonEnabled(bonusCount > 0);
    rewardBtn->ShowRedMark(IsBonusReady());
    rewardBtn->SetText(bonusCount > 0 ? Tr("왕국_귀족상점_보상받기", bonusCount) : Tr("받기"));
}

// Strictly later: at the very millisecond of _nextBonusTime the bonus isn't ready yet, and the
// countdown shows zero.
bool GuildNobleShopEntryUiCtrl::IsBonusReady() const { return _bonusCount > 0 && ClockManager::serverTime() > _nextBonusTime; }

// Counts down to the next bonus.
void GuildNobleShopEntryUiCtrl::OnFrame()
{
    if (_bonusCount <= 0)
        return;
    const bool isReady = IsBonusReady();    // which the last second isn't yet
    // Milliseconds become whole seconds: 3725400 left give 3725, shown as 01:02:05. A time that is
    // left comes to 0 or more, so -1 is free to mean ready.
    const int64_t left = isReady ? -1 : (_nextBonusTime - ClockManager::serverTime()) / 1000;
    // The button is touched only when the second changes, not on each frame.
    if (std::exchange(_lastSecond, left) == left)
        return;
    rewardBtn->ShowRedMark(isReady);
    rewardBtn->SetText(isReady ? Tr("왕국_귀족상점_보상받기", _bonusCount)
                               : Format("{0:00}:{1:00}:{2:00}", left / 3600, left / 60 % 60, left % 60));
}

// ---- The noble shop ----

void GuildNobleShopUiCtrl::OnTest()
{
    // Each sample scales with its number: the third costs 4500 against an original 7200 and holds
    // three rewards.
    for (int i = 0; i < 4; i++) {
        auto product = std::make_shared<ShopProduct>();
        product->_id = i + 1;
        product->title = i == 1 ? "Package of the Archduke" : "Package of the Baron";
        product->limit = 3;
        product->priceRewards = {Reward(RewardType::General, -1500 * (i + 1), PredefinedItemId::Gem)};
        product->origRewards = {Reward(RewardType::General, -2400 * (i + 1), PredefinedItemId::Gem)};
        product->rewards.assign(size_t(i + 1), Reward(RewardType::General, 250000, PredefinedItemId::Gold));
        product->nobleShopBonus = {Reward(RewardType::General, 20, PredefinedItemId::GuildCoin)};
        _samples.push_back(product);
    }
}

void GuildNobleShopUiCtrl::OnInit()
{
    Listen(LogicEvents::onGuildModified, [this] { SetNeedRefresh(); });    // others buy, and share
    Refresh();
}

void GuildNobleShopUiCtrl::OnRefresh(int)
{
    ShopProducts products;
    // Samples, if there are any, take the place of the player's products. A package whose minLevel
    // is above the player's level isn't listed at all.
    std::ranges::copy_if(_samples.empty() ? Player().productsInNobilityShop : _samples, std::back_inserter(products),
        [](const auto& product) { return product->minLevel <= Player().lv; });
    _emptyMark->SetActive(products.empty());
    listView->Rows<GuildNobleShopEntryUiCtrl>(
        products, [this](GuildNobleShopEntryUiCtrl& row, const std::shared_ptr<ShopProduct>& product) {
            const auto& bonuses = IGuildManager::Get().GetNobleShopBonusInfos();
            const auto found = bonuses.find(product->_id);
            const NobleShopBonusInfo bonus = found == bonuses.end() ? NobleShopBonusInfo() : found->second;
            const ProductStatus* status = ShopProductUtil::FindStatus(Player().productStatusesInNobilityShop, product->_id);
            // The row gets a point in time, not a span: remainTime plus the delay, to be compared
            // with the server's clock. Without a status, nothing counts as bought.
            row.UpdateWith(*product, status ? status->boughtCountTotal : 0, bonus.remainCount,
                bonus.remainTime + MiscDB::Get().nobilityBonusDelay());
            row.purchaseBtn->SetClickHandler([this, product] { OnClick_Purchace(product); });
            // Readiness is tested at the tap, as the countdown may run out after the row was
            // filled.
            row.rewardBtn->SetClickHandler([this, shown = Ref<GuildNobleShopEntryUiCtrl>(&row), id = product->_id] {
                if (shown->IsBonusReady())
                    OnClick_GetBonus(id);
            });
        });
}

void GuildNobleShopUiCtrl::OnClick_Purchace(const std::shared_ptr<ShopProduct>& product)
{
    // The lambdas copy the shared_ptr, so the product lives on through the question and the
    // purchase even if a refresh replaces the list.
    talk::Ask(*this, shop::GetQuestion(*product), [this, product] {
        shop::TryBuyShopProduct(*this, {.product = product, .then = [this](const BuyShopProductResult&) {
                                            talk::Tell(Tr("구매를_완료하였습니다"));
                                            SetNeedRefresh();
                                        }});
    });
}

void GuildNobleShopUiCtrl::OnClick_GetBonus(int productId)
{
    if (IsWaiting())
        return;
    const std::string id = std::to_string(productId);
    talk::Send(*this, NetGetGuildNobleShopBonus(productId),
        [this, productId](const DefaultResult&) {
            // Nothing is read from the reply. The manager is told which bonus was taken before the
            // refresh draws from it, and the rewards to show come from the product's def.
            IGuildManager::Get().OnNobleShopBonusTaken(productId);
            SetNeedRefresh();
            if (const ShopDef* def = ShopDB::Get().FindDef(productId); def && !def->nobleShopBonusRewards().empty())
                Open(RewardPopupUiParam{.rewardArray = def->nobleShopBonusRewards()});
        },
        {{ErrorCode::ERROR_NOBILITY_BONUS_DELAY_TIME, id + Tr("보너스 시간 에러.")},
            {ErrorCode::ERROR_NOT_ENOUGH_NOBILITY_BONUS, id + Tr("보너스 남은 수량 에러.")}});
}

void GuildNobleShopUiCtrl::OnClick_ViewRanking()
{
    if (!IsWaiting())
        talk::Send(*this, NetGetGuildNobilityShopRanking(), [this](const GetGuildNobilityShopRankingResult& result) {
            Open(GuildNobleShopRankingPopupUiParam{.rankings = result.rankings});
        });
}

// ---- The ranking ----

void NobleShopRankingEntryUi::UpdateWith(const GuildNobilityShopRank& rank, const std::string& place)
{
    _rank->SetText(place);
    // Levels count from 0 inside and from 1 on screen: an lv of 39 shows as 40. The callers do the
    // same for ranks.
    _level->SetText(std::to_string(rank.lv + 1));
    _userName->SetText(PlayerText::ToPlain(rank.name));
    _count->SetText(std::to_string(rank.buyCnt));
    _userThumbUi->Setup(rank.portrait, rank.badge, rank.nobility, UserThumbUi::hidden, true);
}

void GuildNobleShopRankingPopupUi::OnTest()
{
    GuildNobleShopRankingPopupUiParam param;
    for (int i = 0; i < 7; i++)
        param.rankings.push_back({.rank = i,
            .portrait = 220011,
            .name = Format("Member {0}", i + 1),
            .lv = 40 - i,
            .nobility = 8 - i,
            .buyCnt = 9 - i});
    SetUiParam(std::move(param));
}

void GuildNobleShopRankingPopupUi::OnInit()
{
    const auto& rankings = _uiParam->rankings;
    // The player is sought by name. Without a place, the own entry shows 0 packages and a blank
    // rank.
    const auto own = std::ranges::find(rankings, Player().name, &GuildNobilityShopRank::name);
    const bool isPlaced = own != rankings.end();
    _myEntry->UpdateWith({.portrait = Player().portrait,
                             .badge = Player().badge,
                             .name = Player().name,
                             .lv = Player().lv,
                             .nobility = IGuildManager::Get().GetMyNobility(),
                             .buyCnt = isPlaced ? own->buyCnt : 0},
        isPlaced ? std::to_string(own->rank + 1) : "");
    _listView->Rows<NobleShopRankingEntryUi>(rankings, [](NobleShopRankingEntryUi& row, const GuildNobilityShopRank& rank) {
        row.UpdateWith(rank, std::to_string(rank.rank + 1));
    });
}
