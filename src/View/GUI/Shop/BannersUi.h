#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "Engine/Ui/UITexture.h"
#include "Net/Entity/Shop.h"
#include "View/GUI/Base/UiCtrl.h"

// The banners of a shop, one at a time. They change by themselves, and whoever touches one is asked to buy its package.
class BannersUi : public UiCtrl {
public:
    void UpdateData(const GetShopProductsResult* shopInfo);    // without banners it hides

    void OnClickLeftBannerBt() { Turn(-1); }
    void OnClickRightBannerBt() { Turn(1); }
    void OnClickBannerBt();

    void OnUpdate() override;

private:
    void Turn(int step);    // round and round
    void ShowBanner();

    Ref<UITexture> _panel;
    Ref<UILabel> _caption;
    std::vector<Ref<UISprite>> _pages;
    int seconds = 5;    // that each stays
    std::vector<BannerInfo> _banners;
    size_t _currentIdx = 0;
    bool _isGoingBack = false;
    int64_t _lastUpdateTime = 0;
    FIELDS_ON(BannersUi, UiCtrl, _panel, _caption, _pages, seconds)
    METHODS(BannersUi, OnClickLeftBannerBt, OnClickRightBannerBt, OnClickBannerBt)
};
