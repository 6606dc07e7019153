#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "Engine/Ui/UITexture.h"
#include "Entity/Shop.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UIBannerListView.h"

// The banners of a shop, one at a time. They change by themselves, and whoever touches one is asked to buy its package.
class BannersUi : public UiCtrl {
public:
    void UpdateData(const GetShopProductsResult* shopInfo);    // without banners it hides

    void OnClickLeftBannerBt() { Turn(-1); }
    void OnClickRightBannerBt() { Turn(1); }
    void OnClickBannerBt();
    void OnResetHeroAdvancedSummon();    // the same for any shop

    void OnCreate() override { SetActive(!_banners.empty()); }
    void OnUpdate() override;

private:
    void Turn(int step);    // round and round
    void ShowBanner();

    Color selectionBannerColor{1, 0.72f, 0}, deselectionBannerColor{0, 0, 0};
    Ref<UITexture> _panel;
    Ref<UILabel> _caption;
    std::vector<Ref<UISprite>> _pages;
    int seconds = 5;    // that each stays
    std::vector<BannerInfo> _banners;
    size_t _currentIdx = 0;
    bool _isGoingBack = false;
    int64_t _lastUpdateTime = 0;
    FIELDS_ON(BannersUi, UiCtrl, _panel, _caption, _pages, seconds)
    METHODS(BannersUi, OnClickLeftBannerBt, OnClickRightBannerBt, OnClickBannerBt, OnResetHeroAdvancedSummon)
};

// All banners side by side, to be dragged along.
class BannersExUi : public Component {
public:
    void UpdateData(const std::vector<BannerInfo>& banners);
    void OnDragLeft() { Turn(-1); }
    void OnDragRight() { Turn(1); }

    void OnFirstFrame() override;

private:
    void Turn(int step);

    Ref<UIBannerListView> _view;
    Ref<Object> _contentsRoot, _templateListEntry;
    std::vector<Ref<UISprite>> _pages;
    Color _selectionBannerPageColor{1, 0.72f, 0}, _deselectionBannerPageColor{0, 0, 0};
    float _entryWidth = 580;
    size_t _bannerCnt = 0, currentIndex = 0;
    FIELDS_ON(BannersExUi, Component, _view, _contentsRoot, _templateListEntry, _pages, _entryWidth)
    METHODS(BannersExUi, OnDragLeft, OnDragRight)
};
