#pragma once
#include "View/GUI/Home/CommonSlideUiCtrl.h"

// The lobby's menu at the left edge: what players do now and then.
class HomeLeftSlideUi : public CommonSlideUiCtrl {
public:
    void OnClickRankingBoard();
    void OnClickRelationshipChart();
    void OnClickHeroRankingBt();
    void OnClickFriends();
    void OnClickCouponBt();
    void OnClickCommunity();
    void OnClickPortalDeepPage();
    void OnClickFacebookFriends();

private:
    FIELDS_ON(HomeLeftSlideUi, CommonSlideUiCtrl)
    METHODS(HomeLeftSlideUi, OnClickRankingBoard, OnClickRelationshipChart, OnClickHeroRankingBt, OnClickFriends, OnClickCouponBt,
        OnClickCommunity, OnClickPortalDeepPage, OnClickFacebookFriends)
};
