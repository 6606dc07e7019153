#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "Engine/Ui/UITexture.h"
#include "Entity/Shop.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"

// A product on the shelf.
class ShopGoodsListItem2 : public UIListEntry {
public:
    struct Look {
        bool isSoldOut = false, isNeeded = false;
        bool isPictured = false;    // heaps of crystals and gold; everything else lies in a slot
        int bonus = 0;              // that an event adds
        int nobility = 0;           // of the guild that it takes; 0: it is open to the player
    };
    void UpdateWith(const ShopProduct& product, const Look& look);

private:
    void ShowGoods(const ShopProduct& product, bool isPictured);
    void ShowPrice(const ShopProduct& product);

    Ref<UILabel> _productName, _productCount, _bonusCount, _price, _originalPrice, _discount, _kingdomGrade;
    Ref<UISprite> _priceUnit;
    Ref<UITexture> _productImg;
    Ref<RewardEntryUiCtrl> _itemCtrl;
    Ref<Object> _bonusMark, _soldout, _greenMark, _kingdomProduct;
    std::vector<Ref<Object>> _effects;    // one for each size of a heap, the larger the brighter
    FIELDS_ON(ShopGoodsListItem2, UIListEntry, _productName, _productCount, _bonusCount, _price, _originalPrice, _discount,
        _kingdomGrade, _priceUnit, _productImg, _itemCtrl, _bonusMark, _soldout, _greenMark, _kingdomProduct, _effects)
};
