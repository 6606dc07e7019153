/*
 * Shows shop banners cut out of shared pictures in two ways: one panel that changes with time or
 * by hand, and a row of cloned entries. Both drop banners that have no picture, hide themselves if
 * none is left, and keep an index that wraps around at either end. A click on the single banner
 * requests its shop, looks for the banner's product there and starts the purchase.
 */
#include "View/GUI/Shop/BannersUi.h"

#include "DB/I18N.h"
#include "Engine/Scene/World.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Ports/IPackageShopManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/PackageShop/PackagePurchase.h"
#include "View/Util/TextureLoader.h"

#include <algorithm>

COMPONENT(BannersUi)
COMPONENT(BannersExUi)

// ---- Their pictures. Each language has two with six banners in each, one below the other ----

static constexpr int bannersInPicture = 6, bannerCnt = 2 * bannersInPicture;

static std::vector<BannerInfo> TakeKnown(std::vector<BannerInfo> banners)
{
    std::erase_if(banners, [](const BannerInfo& banner) { return banner.bannerIdx < 1 || banner.bannerIdx > bannerCnt; });
    return banners;
}

static void ShowPicture(UITexture& panel, const BannerInfo& banner)
{
    // Banner 8 has index 7, so it is in picture 2, second from the top. The strips are counted
    // from the bottom, so its own starts at (6 - 1 - 1) / 6, which is 4/6 of the height.
    const int index = banner.bannerIdx - 1, picture = index / bannersInPicture + 1;
    TextureLoader::Load(panel, Format("Images/Banners/Banners_{0}_{1}", picture, I18N::GetCurrentFileNameSuffix()));
    constexpr float height = 1.f / bannersInPicture;
    panel.SetUvRect({0, float(bannersInPicture - 1 - index % bannersInPicture) * height, 1, height});
}

static void ShowPages(const std::vector<Ref<UISprite>>& pages, size_t count)
{
    // Marks beyond the count are hidden, and banners beyond the marks simply have none.
    for (size_t i = 0; i < pages.size(); i++)
        pages[i]->SetActive(i < count);
}

static void PaintPages(const std::vector<Ref<UISprite>>& pages, size_t current, Color chosen, Color other)
{
    for (size_t i = 0; i < pages.size(); i++)
        pages[i]->SetColor(i == current ? chosen : other);
}

// ---- One at a time ----

void BannersUi::UpdateData(const GetShopProductsResult* shopInfo)
{
    // A null result or one without a shop status counts as no banners.
    _banners = shopInfo && shopInfo->shopStatus ? TakeKnown(shopInfo->shopStatus->banners) : std::vector<BannerInfo>();
    SetActive(!_banners.empty());
    if (_banners.empty())
        return;
    ShowPages(_pages, _banners.size());
    // The place is kept when new data comes, unless the list has become too short for it.
    if (_currentIdx >= _banners.size())
        _currentIdx = 0;
    ShowBanner();
}

void BannersUi::ShowBanner()
{
    ShowPicture(*_panel, _banners[_currentIdx]);
    _caption->SetText(Tr(Format("배너_{0}", _banners[_currentIdx].bannerIdx)));
    PaintPages(_pages, _currentIdx, selectionBannerColor, deselectionBannerColor);
    // Restarts the wait, so that a banner turned to by hand also stays its full time.
    _lastUpdateTime = ClockManager::serverTime();
}

void BannersUi::Turn(int step)
{
    if (_banners.empty())
        return;
    // The size is added so that a step back from 0 works with unsigned numbers: with 3 banners, (0
    // + 3 - 1) % 3 is 2.
    _currentIdx = (_currentIdx + _banners.size() + size_t(step)) % _banners.size();
    ShowBanner();
}

// By themselves they walk to the last one and back.
void BannersUi::OnUpdate()
{
    if (_banners.size() < 2 || ClockManager::serverTime() - _lastUpdateTime < seconds * TimeStampConst::Second)
        return;
    // The direction is set anew just at the ends: 3 banners go 0, 1, 2, 1, 0. In between it holds,
    // also after a turn by hand.
    if (_currentIdx == 0 || _currentIdx + 1 == _banners.size())
        _isGoingBack = _currentIdx > 0;
    Turn(_isGoingBack ? -1 : 1);
}

void BannersUi::OnClickBannerBt()
{
    if (_banners.empty())
        return;
    const auto shopId = ShopProductType(_banners[_currentIdx].shopId);
    // Relies on the package shops being one unbroken range of the enum.
    if (shopId < ShopProductType::Package_Premium || shopId > ShopProductType::Package_Recommend) {
        talk::Tell(Tr("판매중인_상품이_없습니다."), Tr("에러"));
        return;
    }
    OnResetHeroAdvancedSummon();
}

void BannersUi::OnResetHeroAdvancedSummon()
{
    if (_banners.empty())
        return;
    // The product's id is copied now, as another banner may be current by the time the answer
    // comes.
    IPackageShopManager::Get().RequestShopInfo(ShopProductType(_banners[_currentIdx].shopId),
        IfOpen([this, id = _banners[_currentIdx].productId](ShopProductType shopId) {
            const ShopProducts products = IPackageShopManager::Get().GetDisplayList(shopId);
            const auto product = std::ranges::find(products, id, &ShopProduct::_id);
            // A product that the list doesn't hold is taken as bought already.
            if (product == products.end())
                return talk::Tell(Tr("이미_구매한_상품입니다."));
            packagePurchase::StartBuyProc(*this, shopId, *product, [this] {
                if (const Ref<UiCtrl> page = GetParentUi())    // may show the same package, and what it gave
                    page->SetNeedRefresh();
            });
        }));
}

// ---- All side by side ----

void BannersExUi::OnFirstFrame()
{
    std::vector<BannerInfo> samples;
    for (int i = 1; i <= 3; i++)
        samples.push_back({int(ShopProductType::Package), -1, i});
    UpdateData(samples);
}

void BannersExUi::UpdateData(const std::vector<BannerInfo>& banners)
{
    const std::vector<BannerInfo> known = TakeKnown(banners);
    _bannerCnt = known.size();
    SetActive(!known.empty());
    if (currentIndex >= known.size())
        currentIndex = 0;
    ShowPages(_pages, known.size());
    _view->ResetPosition();
    // Walks a copy, since destroying a child may change the list that is being walked.
    for (const Ref<Object> child : std::vector(_contentsRoot->GetChildren()))
        world::DestroyNow(child);
    for (size_t i = 0; i < known.size(); i++) {
        const Ref<Object> entry = world::Clone(*_templateListEntry, _contentsRoot.Get());
        entry->SetLocalPosition({_entryWidth * float(i), 0, 0});
        entry->SetActive(true);
        ShowPicture(*entry->Get<UITexture>(), known[i]);
    }
    // The new entries change how wide the content is, so the bounds must be marked before the
    // position is reset again.
    _view->MarkBoundsStale();
    _view->ResetPosition();
    PaintPages(_pages, currentIndex, _selectionBannerPageColor, _deselectionBannerPageColor);
}

void BannersExUi::Turn(int step)
{
    // With one banner the drag amount below would divide by zero, and with none the remainder
    // would too.
    if (_bannerCnt < 2)
        return;
    currentIndex = (currentIndex + _bannerCnt + size_t(step)) % _bannerCnt;
    // The amount runs from 0 at the first banner to 1 at the last: with 4 banners, index 1 gives
    // 1/3.
    _view->SetDragAmount(float(currentIndex) / float(_bannerCnt - 1), 0, false);
    PaintPages(_pages, currentIndex, _selectionBannerPageColor, _deselectionBannerPageColor);
}
