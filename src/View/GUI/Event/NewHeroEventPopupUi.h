/*
 * Declares the popup of a new hero's event and the two kinds of rows in its lists. The popup keeps
 * the event, the hero and the two products on offer beside the status from the server, and
 * everything about points, ranking and boxes is drawn from that status. A summon goes from Ask
 * through Buy to OnBought, and each step hands the product on, so that it doesn't depend on what
 * the buttons hold by then.
 */
#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UIProgressBar.h"
#include "Engine/Ui/UISprite.h"
#include "Entity/RewardTables.h"
#include "Protocol/ShopCommands.h"
#include "View/GUI/Barrack/HeroSkillIconsUi.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"
#include "View/Model/HeroViewWithViewportDrag.h"

// A player in the ranking of the event.
class NewHeroEventRankingInfoEntryUi : public Component {
public:
    void UpdateData(int ranking, const std::string& name, int point);    // from 0; -1: none

private:
    Ref<UILabel> _rank, _userName, _point;
    FIELDS_ON(NewHeroEventRankingInfoEntryUi, Component, _rank, _userName, _point)
};

// What some ranks bring, and the points that they ask for.
class NewHeroEventRankingRewardInfoEntryUi : public Component {
public:
    // Expects the ranks in order, as it shows the first and the last of them.
    void UpdateData(const NewMercenaryRankingRewardInfo& info);

private:
    Ref<UILabel> _rank, _limitPoint;
    std::vector<Ref<RewardEntryUiCtrl>> _rewards;
    FIELDS_ON(NewHeroEventRankingRewardInfoEntryUi, Component, _rank, _rewards, _limitPoint)
};

// The event of a new hero: its summons bring points, points open boxes, and the best players get the hero.
class NewHeroEventPopupUi : public UiCtrl {
public:
    // Does nothing if there is no product, as Ask checks for that.
    void OnClickBuyBt() { Ask(_single); }
    void OnClick10BuyBt() { Ask(_tenfold); }
    void OnClickTreasureBoxBt();    // which one says the button's id
    void OnClickBattleTypeBt();
    void OnClickHelp();

    void OnInit() override;
    void OnRefresh(int flags) override;
    void OnLazyUpdate(LazyUpdateType type) override;

private:
    using Product = std::shared_ptr<ShopProduct>;
    // The widgets of one box. Its place in _boxes is also its index in the thresholds, the rewards
    // and the states, so the order must be the same in all four.
    struct Box {
        Ref<UISmartButton> _button;
        Ref<UILabel> _pointLb;
        Ref<RewardEntryUiCtrl> _reward;
        // At most one of them shows: the first while a reached box waits to be opened, the second
        // once it is open.
        Ref<Object> _blinker, _opened;
        FIELDS(Box, _button, _pointLb, _reward, _blinker, _opened)
    };

    void ShowHero();
    // Must run again whenever a purchase count changes, or a free summon would stay behind its
    // button after it was taken.
    void ChooseProducts();
    void Ask(const Product& product);
    void Buy(const Product& product);
    void OnBought(const Product& product, const BuyShopProductResult& result);
    void ShowRanking();
    void ShowBoxes();
    void ShowTime();
    size_t GetBoxCount() const;

    Ref<UILabel> _title, _subTitle, _day, _remainingTime, _onEndNotice, _pointLabel;
    Ref<UISmartButton> _buy1Bt, _buy10Bt;    // with their prices
    Ref<HeroViewWithViewportDrag> _viewportDrag;
    Ref<Object> _viewportTopLeft, _viewportBottomRight, _heroPlate, _onEndEvent;
    Ref<UILabel> _heroName;
    Ref<UISprite> _battleType;
    Ref<HeroSkillIconsUi> _skillIcons;
    Ref<UIProgressBar> _pointGauge;
    Ref<UIListView> _rankingInfoListView, _rankingRewardInfoListView;
    // The player's own row, of the same type as the rows of the list but outside of it.
    Ref<NewHeroEventRankingInfoEntryUi> _myRanking;
    std::vector<Box> _boxes;
    // Null if no such event is found; the popup then has empty titles and counts as ended.
    std::shared_ptr<TimedEvent> _event;
    const CharacterDef* _hero = nullptr;    // who is new
    // Reset on every opening, then filled by the server's answer and kept current by summons and
    // boxes.
    NewMercenaryStatus _status;
    Product _single, _tenfold;    // behind the two buttons; none: nothing
    FIELDS_ON(NewHeroEventPopupUi, UiCtrl, _title, _subTitle, _day, _remainingTime, _onEndNotice, _pointLabel, _buy1Bt, _buy10Bt,
        _viewportDrag, _viewportTopLeft, _viewportBottomRight, _heroPlate, _heroName, _battleType, _skillIcons, _onEndEvent,
        _pointGauge, _rankingInfoListView, _rankingRewardInfoListView, _myRanking, _boxes)
    METHODS(NewHeroEventPopupUi, OnClickBuyBt, OnClick10BuyBt, OnClickTreasureBoxBt, OnClickBattleTypeBt, OnClickHelp)
};
