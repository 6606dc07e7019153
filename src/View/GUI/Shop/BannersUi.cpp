#include "View/GUI/Shop/BannersUi.h"

#include "DB/I18N.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Ports/IPackageShopManager.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/PackageShop/PackagePurchase.h"
#include "View/Util/TextureLoader.h"

#include <algorithm>

COMPONENT(BannersUi)

// Each language has two pictures with six banners in each, one below the other.
static constexpr int bannersInPicture = 6;

void BannersUi::UpdateData(const GetShopProductsResult* shopInfo)
{
    _banners = shopInfo && shopInfo->shopStatus ? shopInfo->shopStatus->banners : std::vector<BannerInfo>();
    SetActive(!_banners.empty());
    if (_banners.empty())
        return;
    for (size_t i = 0; i < _pages.size(); i++)
        _pages[i]->SetActive(i < _banners.size() && _banners.size() > 1);
    if (_currentIdx >= _banners.size())
        _currentIdx = 0;
    ShowBanner();
}

void BannersUi::ShowBanner()
{
    const int index = std::max(0, _banners[_currentIdx].bannerIdx - 1), picture = index / bannersInPicture + 1;
    TextureLoader::Load(*_panel, Format("Images/Banners/Banners_{0}_{1}", picture, I18N::GetCurrentFileNameSuffix()));
    constexpr float height = 1.f / bannersInPicture;
    _panel->SetUvRect({0, float(bannersInPicture - 1 - index % bannersInPicture) * height, 1, height});
    _caption->SetText(Tr(Format("배너_{0}", index + 1)));
    for (size_t i = 0; i < _pages.size(); i++)
        _pages[i]->SetColor(i == _currentIdx ? Color::Rgb(0xf3b94d) : Color::Rgb(0x101828));
    _lastUpdateTime = ClockManager::serverTime();
}

void BannersUi::Turn(int step)
{
    if (_banners.empty())
        return;
    _currentIdx = (_currentIdx + _banners.size() + size_t(step)) % _banners.size();
    ShowBanner();
}

// By themselves they walk to the last one and back.
void BannersUi::OnUpdate()
{
    if (_banners.size() < 2 || ClockManager::serverTime() - _lastUpdateTime < seconds * TimeStampConst::Second)
        return;
    if (_currentIdx == 0 || _currentIdx + 1 == _banners.size())
        _isGoingBack = _currentIdx > 0;
    Turn(_isGoingBack ? -1 : 1);
}

void BannersUi::OnClickBannerBt()
{
    if (_banners.empty())
        return;
    const auto shopId = ShopProductType(_banners[_currentIdx].shopId);
    if (shopId < ShopProductType::Package_Premium || shopId > ShopProductType::Package_Recommend) {
        GuiManager::Get().ShowMsgBox(Tr("에러"), Tr("판매중인_상품이_없습니다."));
        return;
    }
    IPackageShopManager::Get().RequestShopInfo(
        shopId, [this, life = Opening().GetLife(), id = _banners[_currentIdx].productId](ShopProductType shopId) {
            if (!life.IsAlive())
                return;
            const ShopProducts products = IPackageShopManager::Get().GetDisplayList(shopId);
            const auto product = std::ranges::find(products, id, &ShopProduct::_id);
            if (product == products.end())
                return talk::Tell(Tr("이미_구매한_상품입니다."));
            packagePurchase::StartBuyProc(*this, shopId, *product);
        });
}
