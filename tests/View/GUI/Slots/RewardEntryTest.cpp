/*
 * Sets up reward slots made from the real prefab and reads their parts by name, to see what count,
 * icon, stars and frame the player gets. Slots are used again for other rewards, so several tests
 * show one thing and then another in the same slot and look for traces of the first. The rest
 * follows what hangs on a slot: the list behind its +N, its gems from a shared pool, and the info
 * popup it opened.
 */
#include "DB/GearItemDB.h"
#include "Framework/Compat/QvUtilScene.h"
#include "Framework/Settings/ViewSettings.h"
#include "View/GUI/Quest/MissionRewards.h"
#include "View/GUI/Rewards/RewardInfoPopUpUiCtrl.h"
#include "View/GUI/Slots/CommonUiObjPools.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"
#include "tests/View/GUI/Base/Screens.h"

class RewardEntryTest : public ScreensTest {
protected:
    void SetUp() override
    {
        ScreensTest::SetUp();
        slot = MakeSlot();
    }
    Ref<RewardEntryUiCtrl> MakeSlot()
    {
        return QvUtil::InstantiatePrefab("GUI/Slots/RewardEntryUi", Ref<Object>(panel->GetObject()), true)
            ->Get<RewardEntryUiCtrl>();
    }
    Ref<Object> Part(std::string_view name) const { return slot->GetObject().FindDeep(name); }
    // Says "hidden" for a label that is switched off, which keeps it apart from one that is shown
    // with an empty text, as a single piece of gear has.
    std::string GetCount() const { return Part("_cnt")->IsActiveSelf() ? Part("_cnt")->Get<UILabel>()->GetText() : "hidden"; }

    static constexpr int heroId = 110010;
    Ref<RewardEntryUiCtrl> slot;
};

TEST_F(RewardEntryTest, OnlyMoneyIsAlwaysCounted)
{
    const int gear = GearItemDB::Get().GetAllDefs().front()->id;
    const struct {
        Reward reward;
        RewardLook look;
        const char* count;
    } cases[] = {{Reward(RewardType::General, 1, PredefinedItemId::Gem), {}, "x1"},
        {Reward(RewardType::General, 0, PredefinedItemId::Gem), {}, "hidden"},
        {Reward(RewardType::General, 15500, PredefinedItemId::Gem), {}, "x15,500"},    // shortened only where nothing is lost
        {Reward(RewardType::General, 150000, PredefinedItemId::Gem), {}, "x150K"},
        {Reward(RewardType::General, 5, PredefinedItemId::Gem), {.showCount = false}, "hidden"},
        {Reward(RewardType::Gear, 1, gear), {}, ""}, {Reward(RewardType::Gear, 1, gear), {.show1Count = true}, "x1"},
        {Reward(RewardType::Character, 1, heroId), {.show1Count = true}, ""}};
    for (const auto& [reward, look, count] : cases) {
        slot->Setup(reward, look);
        EXPECT_EQ(count, GetCount()) << reward.type;
    }
}

TEST_F(RewardEntryTest, AReusedSlotShowsNothingOfTheRewardBefore)
{
    Reward hero(RewardType::Character, 1, heroId);
    // With a changeQuantity the hero can turn into soul stones, which PlayRewardChangeFx then
    // does.
    hero.changeQuantity = 30;
    slot->Setup(hero);
    EXPECT_TRUE(Part("_rarityStarsRoot")->IsActive());
    slot->PlayRewardChangeFx();
    EXPECT_FALSE(Part("_icon")->IsActive());    // its soul stones are there instead

    // Gold has neither stars nor a change, so Setup must bring back the icon, hide the stars and
    // give the frame its plain sprite and colour.
    slot->Setup(Reward(RewardType::General, 10000, PredefinedItemId::Gold));
    EXPECT_TRUE(Part("_icon")->IsActive());
    EXPECT_FALSE(Part("_rarityStarsRoot")->IsActive());
    EXPECT_EQ("Inven_Large_Boader_1", Part("_frame")->Get<UISprite>()->GetSpriteName());
    EXPECT_EQ(ViewSettings::Get().inven.rewardFourStepGradeColors[1], Part("_frame")->Get<UISprite>()->GetColor());
}

TEST_F(RewardEntryTest, RewardsWithoutASlotAreShownByATouchOnTheLastOne)
{
    const std::vector<Reward> rewards(9, Reward(RewardType::General, 5, PredefinedItemId::Gem));
    // Two rewards for two slots: nothing is left over, so no +N.
    missionRewards::ShowIn({slot, MakeSlot()}, {rewards.begin(), rewards.begin() + 2});
    EXPECT_FALSE(Part("Others")->IsActive());
    // This time slot comes last, because the +N is on the last one and Part looks only into slot.
    // Nine rewards less the two shown make +7.
    missionRewards::ShowIn({MakeSlot(), slot}, rewards);
    EXPECT_EQ("+7", Part("Others")->Get<UILabel>()->GetText());
    slot->OnClickToolTip();
    const Ref<UiCtrl> popup = GuiManager::Get().FindUi(UiId::CommonRewardPopupUi);
    ASSERT_TRUE(popup);
    EXPECT_EQ(9u, popup->GetObject().FindAllDown<RewardEntryUiCtrl>().size());    // active ones
    missionRewards::ShowIn({slot}, {rewards.front()});                            // a row is used again
    EXPECT_FALSE(Part("Others")->IsActive());
    // The touch that opened the list must go too, or a slot with one reward would still open the
    // nine of before.
    EXPECT_FALSE(slot->customClickHandler());
}

TEST_F(RewardEntryTest, GemsGoBackToTheirPoolWithTheSlot)
{
    GemRow gems;
    gems.Show(slot->GetObject(), 4, 3, 0);
    // Measured while the first row is out. The second row needs no more gems than that and must
    // find them in the pool, which therefore keeps its size.
    const int size = CommonUiObjPools::Get().diamondPool().GetCurrrentPoolSize();
    gems.Release();
    gems.Show(slot->GetObject(), 3, 1, 0);
    EXPECT_EQ(size, CommonUiObjPools::Get().diamondPool().GetCurrrentPoolSize());
    gems.Release();
}

// The popup has a slot itself: when that dies with it, the next popup stays.
TEST_F(RewardEntryTest, ADyingSlotClosesOnlyThePopupThatItOpened)
{
    const Ref<RewardEntryUiCtrl> other = MakeSlot();
    const Reward gold(RewardType::General, 5, PredefinedItemId::Gold);
    // Both touches end in one shared popup, and the later one, of other, owns it.
    for (const Ref<RewardEntryUiCtrl>& touched : {slot, other}) {
        touched->Setup(gold);
        touched->OnClickToolTip();
        Frame();
    }
    // slot opened a popup as well, but not the one that is open now, so its end must leave that
    // alone.
    world::Destroy(Ref<Object>(slot->GetObject()));
    Frame();
    EXPECT_TRUE(RewardInfoPopUpUiCtrl::Instance);
    world::Destroy(Ref<Object>(other->GetObject()));
    Frame();
    EXPECT_FALSE(RewardInfoPopUpUiCtrl::Instance);
}
