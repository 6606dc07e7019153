#pragma once
#include "Logic/Option/GameOption.h"

// Which items a bulk sale takes.
struct ItemBulkSellOption {
    int rarity = 0;
    bool weapon = false, Armor = false, accessory = false, enhance = true, exclusive = true;
    FIELDS(ItemBulkSellOption, rarity, weapon, Armor, accessory, enhance, exclusive)
};

// What screens remember: when a popup was shown or declined, which tab was open. Times are the server's.
class GeneralOption : public GameOptionBase<GeneralOption> {
public:
    int chapterDialogDoneStageId = 0;
    int64_t firstChargingDailyPopUpTime = 0, closeFirstChargingAfter7daysTime = 0;
    bool heroViewZoom = false;
    int64_t newChargingNoThanksTime = 0;
    bool newChargingNoThanksFlag = false;
    int64_t dailyAttentionNoThanksTime = 0;
    bool dailyAttentionNoThanksFlag = false;
    int64_t firstChargingPopUpTime = 0, packageLimitedEditionPopUpTime = 0, stepPackagePopupTime = 0;
    int64_t shopGemTabTime = 0, shopGoldTabTime = 0, createAccountTime = 0, packageShopLobbyBtViewTime = 0;
    std::vector<int64_t> packageShopSideMenuBtViewTime = std::vector<int64_t>(9);    // by the package shop's tab
    std::optional<std::vector<int>> recentIdx_SpecialDungeon, recentIdx_BossDungeon, recentIdx_WeeklyDungeon;
    int64_t clickedTime_SpecialEventBt = 0;
    std::vector<int64_t> clickedTime_ByEvents = std::vector<int64_t>(14);    // as ChargingEventsManager lists them
    ItemBulkSellOption itemBulkSell;
    bool isAlwaysSkip = false;                     // summons show only their result
    std::optional<std::vector<int>> bossMotion;    // bosses and stages whose first scene was shown
    int64_t guildWarStartPopupShowTime = 0;
    bool isCloseStarterPackagePopup = false;
    int64_t StarterPackagePopUpTime = 0;
    int lastChatTabIdx = -1;
    int chapterIntroState = 0;    // the last chapter that was introduced

    void OnFieldsRead()    // older files know fewer pages and events
    {
        packageShopSideMenuBtViewTime.resize(9);
        clickedTime_ByEvents.resize(14);
    }

private:
    FIELDS_ON(GeneralOption, GameOption, chapterDialogDoneStageId, firstChargingDailyPopUpTime, closeFirstChargingAfter7daysTime,
        heroViewZoom, newChargingNoThanksTime, newChargingNoThanksFlag, dailyAttentionNoThanksTime, dailyAttentionNoThanksFlag,
        firstChargingPopUpTime, packageLimitedEditionPopUpTime, stepPackagePopupTime, shopGemTabTime, shopGoldTabTime,
        createAccountTime, packageShopLobbyBtViewTime, packageShopSideMenuBtViewTime, recentIdx_SpecialDungeon,
        recentIdx_BossDungeon, recentIdx_WeeklyDungeon, clickedTime_SpecialEventBt, clickedTime_ByEvents, itemBulkSell,
        isAlwaysSkip, bossMotion, guildWarStartPopupShowTime, isCloseStarterPackagePopup, StarterPackagePopUpTime, lastChatTabIdx,
        chapterIntroState)
};
