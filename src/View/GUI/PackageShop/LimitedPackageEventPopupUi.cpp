/*
 * Sells several packages of one event side by side, with a figure, a bonus and a clock. OnInit
 * fetches the event and fills what stays the same; OnRefresh fills the entries and the shared
 * count from the manager, and runs again after each purchase. An entry's button leads to Buy,
 * which passes the count left and the event's end as terms. The clock is redrawn each second
 * without touching the entries.
 */
#include "View/GUI/PackageShop/LimitedPackageEventPopupUi.h"

#include "DB/CharacterDB.h"
#include "DB/CharacterImageDB.h"
#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "DB/SoulstoneDB.h"
#include "Logic/Shop/ShopProductUtil.h"
#include "Logic/Shop/StoreReceipts.h"
#include "Ports/IChargingEventsManager.h"
#include "Ports/ILobbyPopUpEventsManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Event/TimeLeft.h"
#include "View/GUI/PackageShop/DollOnPivot.h"
#include "View/GUI/PackageShop/ShopTerms.h"
#include "View/GUI/Shop/BuyProduct.h"

#include <algorithm>

COMPONENT(LimitedPackageEventPopupUi)

static ILobbyPopUpEventsManager& Events() { return ILobbyPopUpEventsManager::Get(); }

// The hero whom the best package brings, or some of whose soul stones.
static std::string FindFigure(const ShopProducts& products)
{
    // An index, so at least three products are needed; with fewer there is no figure.
    constexpr size_t best = 2;
    if (products.size() <= best)
        return {};
    for (const Reward& reward : products[best]->rewards) {
        const auto type = RewardType(reward.type);
        const SoulstoneDef* stone = type == RewardType::Soul ? SoulstoneDB::Get().FindDef(reward.sheetId) : nullptr;
        // Passes over rewards that are neither a hero nor a known soul stone. The first that fits
        // decides: if its hero has no image, the name is empty and later rewards aren't tried.
        if (!stone && type != RewardType::Character)
            continue;
        // A stone names its hero directly, while a hero's own id is first led back to the one of
        // lowest rarity, so that the image is looked up by that id.
        const int heroId = stone ? stone->baseCharId : CharacterDB::CharIdToMinRarityCharId(reward.sheetId);
        const CharacterImageDef* image = CharacterImageDB::Get().FindDef(heroId);
        return image ? image->imageName : "";
    }
    return {};
}

void LimitedPackageEventPopupUi::OnInit()
{
    // Must come before ShowTime, which reads the end of the event. It may be null, so each use
    // tests it.
    _event = Events().GetEventListByType(CashEventType::LimitedPackage);
    _title->SetText(_event ? _event->title : "");
    _sale->SetText(_event ? _event->desc : "");
    ShowDoll(*_dollPivot, FindFigure(Events().GetPackageLimitedEditionProducts()));
    const std::vector<Reward>& bonus = MiscDB::Get().limitedPackageRewards();
    _bonusRewardEntry->SetActive(!bonus.empty());
    if (!bonus.empty())
        _bonusRewardEntry->Setup(bonus[0]);
    _restoreBt->SetActive(StoreReceipts::CanRestore());
    ShowTime();
    Refresh();
}

static int GetLeft(const ShopProduct& product)
{
    // An empty count becomes 0, on the label as in the terms of Buy.
    return ShopProductUtil::GetLeftCount(product, Events().GetPackageLimitedEditionProductsStatuses()).value_or(0);
}

void LimitedPackageEventPopupUi::OnRefresh(int)
{
    const ShopProducts products = Events().GetPackageLimitedEditionProducts();
    // With three entries and two products the third entry is hidden; products beyond the last
    // entry aren't shown. Each callback holds its own pointer, since the local list ends with this
    // method.
    for (size_t i = 0; i < _entries.size(); i++) {
        _entries[i]->SetActive(i < products.size());
        if (i < products.size())
            _entries[i]->UpdateData(*products[i], [this, product = products[i]] { Buy(product); });
    }
    // The first product speaks for all, as they share one count.
    _buyCount->SetText(Tr("구매_가능_횟수_회", products.empty() ? 0 : GetLeft(*products[0])));
}

void LimitedPackageEventPopupUi::Buy(const std::shared_ptr<ShopProduct>& product)
{
    // The entries and the count are refreshed before the message appears, so the player sees the
    // new number behind it.
    shop::Offer(*this,
        {.product = product,
            .then =
                [this](const BuyShopProductResult&) {
                    Refresh();
                    talk::Tell(Tr("구매를_완료하였습니다"));
                }},
        {.left = GetLeft(*product), .until = _event ? _event->endTime : 0});
}

void LimitedPackageEventPopupUi::ShowTime() { ShowTimeLeft(*_endDay, *_endTime, _event ? _event->endTime : 1); }

void LimitedPackageEventPopupUi::OnLazyUpdate(LazyUpdateType type)
{
    if (type == LazyUpdateType::Every1s)
        ShowTime();
}

void LimitedPackageEventPopupUi::RestorePurchase()
{
    // The callback uses this screen and may come late, so it is wrapped in IfOpen.
    StoreReceipts::Restore(IfOpen([this] { SetNeedRefresh(); }));
}

void LimitedPackageEventPopupUi::OnClickCoolingoffRightView() { ShowShopTerms(); }
