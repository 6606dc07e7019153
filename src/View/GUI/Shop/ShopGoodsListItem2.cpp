/*
 * Fills one row of a shop's list from a product and a look chosen by the caller. UpdateWith first
 * sets the name, the goods and the price, and then adjusts what the look overrules, so the order
 * of its steps matters. The goods are either a picture, with a count or the title's second line
 * below it, or the item control showing the first reward.
 */
#include "View/GUI/Shop/ShopGoodsListItem2.h"

#include "DB/I18N.h"
#include "DB/NobilityDB.h"
#include "Engine/Base/Numbers.h"
#include "Framework/Files/ResourcesPath.h"
#include "Logic/Common/RewardNames.h"
#include "Logic/Shop/ShopProductUtil.h"
#include "View/GUI/PackageShop/PriceText.h"
#include "View/Util/TextureLoader.h"

COMPONENT(ShopGoodsListItem2)

static constexpr int freeOffer = -1;    // a sortKey

// The list uses a row for one product after the other, so everything is set each time.
void ShopGoodsListItem2::UpdateWith(const ShopProduct& product, const Look& look)
{
    _productName->SetText(product.sortKey == freeOffer ? Tr("CPI_무료받기") : product.title);
    ShowGoods(product, look.isPictured);
    ShowPrice(product);
    // Has to follow ShowPrice, which turns the tag on for a reduced price.
    if (look.isSoldOut)
        _discount->SetActive(false);    // tags stick out of the veil
    _bonusMark->SetActive(look.bonus > 0 && !look.isSoldOut);
    _bonusCount->SetText("+" + I18N::Number(look.bonus));
    _soldout->SetActive(look.isSoldOut);
    _greenMark->SetActive(look.isNeeded && !look.isSoldOut);
    _kingdomProduct->SetActive(look.nobility > 0);
    const auto nobilities = NobilityDB::Get().GetAllDefs();
    // Nobility counts from 1, so grade 1 reads entry 0. A grade beyond the table leaves the
    // label's text as it was.
    if (look.nobility > 0 && size_t(look.nobility) <= nobilities.size())
        _kingdomGrade->SetText(Tr(nobilities[size_t(look.nobility) - 1]->peerageNameId));
}

// Pictures of heaps end in a number from 1 to 6.
static int GetHeapSize(std::string_view illust)
{
    // "Shop_Gold_3" gives 3. Other names, or an ending that is no number, give 0, which matches no
    // effect.
    for (std::string_view prefix : {"Shop_Cash_", "Shop_Gold_"})
        if (illust.starts_with(prefix))
            return int(ParseInt(illust.substr(prefix.size())).value_or(0));
    return 0;
}

void ShopGoodsListItem2::ShowGoods(const ShopProduct& product, bool isPictured)
{
    _productImg->SetActive(isPictured);
    _itemCtrl->SetActive(!isPictured);
    // "Gems\n+50" gives the name "Gems" and the count "+50". Without a line break the whole title
    // stays and the count comes from the first reward, which must exist then.
    const size_t firstLine = product.title.find('\n');    // the second one stands below the heap
    _productCount->SetText(!isPictured       ? ""
            : firstLine == std::string::npos ? "x " + I18N::Number(product.rewards[0].quantity)
                                             : product.title.substr(firstLine + 1));
    // Cuts the text that UpdateWith has just set, so the name must be set before this method runs.
    if (isPictured)
        _productName->SetText(_productName->GetText().substr(0, firstLine));
    for (size_t i = 0; i < _effects.size(); i++)
        _effects[i]->SetActive(isPictured && int(i) + 1 == GetHeapSize(product.illust));
    if (isPictured) {
        TextureLoader::Load(*_productImg, std::string(ResourcesPath::shopProductIllustRootDir) + product.illust);
    } else {
        _itemCtrl->Setup(product.rewards[0]);
        _itemCtrl->EnableTouch(false);
    }
}

void ShopGoodsListItem2::ShowPrice(const ShopProduct& product)
{
    const auto [unit, price] = ShopProductUtil::GetPrice(product);
    const bool isOffer = product.sortKey == freeOffer, isMoney = !isOffer && unit == int(PriceUnitType::Cash);
    // Prices are stored as negative quantities, so -1000 becomes 1000. A product without an
    // original price gets 0, which never counts as reduced.
    const int before = product.origRewards.empty() ? 0 : -product.origRewards[0].quantity;
    // Since `before` must exceed at least 0 here, the percentage below can't divide by zero.
    const bool isReduced = !isMoney && before > std::max(price, 0);
    _priceUnit->SetActive(!isMoney && !isOffer);
    if (!isMoney)
        _priceUnit->SetSpriteName(GameViewUtil::GetPriceIconSpriteName(PriceUnitType(unit)));
    _price->SetText(isMoney ? priceText::GetFor(product) : isOffer || price == 0 ? Tr("무료") : I18N::Number(price));
    _price->SetColor(isReduced ? Color::Rgb(0xf3b94d) : Color::Rgb(0xf4f0e4));
    _originalPrice->SetActive(isReduced);
    _originalPrice->SetText("[s]" + I18N::Number(before) + "[/s]");
    _discount->SetActive(isReduced);
    // From 1000 down to 700 gives 100 - 70000 / 1000, so "-30%". The division drops the fraction:
    // 300 down to 200 gives 100 - 66, so "-34%". 64 bits keep the product from overflowing.
    _discount->SetText(isReduced ? Format("-{0}%", 100 - int64_t(100) * price / before) : "");
}
