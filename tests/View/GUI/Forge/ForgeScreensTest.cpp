/*
 * Works through the forge pages for enhancing, carving, evolving, refining jewels and combining,
 * with real items from the item tables. Make creates an item, Open shows the forge with it on a
 * chosen tab and returns the page found there, and the tests then call the page's click handlers.
 * Results come after an animation, so waits of a fixed length stand between a click and its check.
 */
#include "DB/GearItemDB.h"
#include "DB/ItemDB.h"
#include "Ports/IItemManager.h"
#include "View/GUI/Forge/ForgeMainUi.h"
#include "View/GUI/Forge/ItemCarvePageUi.h"
#include "View/GUI/Forge/ItemCombinePageUi.h"
#include "View/GUI/Forge/ItemEnhancePageUi.h"
#include "View/GUI/Forge/ItemEvolvePageUi.h"
#include "View/GUI/Forge/ItemLapidaryPageUi.h"
#include "View/Model/DollModel.h"
#include "tests/View/GUI/Base/OfflineScreens.h"

namespace {
    // The forge of a rich player in a new game without a server.
    class ForgeScreens : public OfflineScreensTest {
    protected:
        void SetUp() override
        {
            OfflineScreensTest::SetUp();
            // Set after the base class has started the game; a later test compares with exactly
            // this amount.
            Player().gold = 1'000'000;
        }

        static std::shared_ptr<Item> Make(int itemId)
        {
            return IItemManager::Get().CreateItem(ItemDB::Get().GetDef(itemId), 0, true);
        }
        // The item decides along with the tab which page appears: tab 0 gives the enhance page for
        // gear and the lapidary page for a jewel. The result is empty if that page is not there,
        // so callers assert it first.
        template<class Page> Ref<Page> Open(const std::shared_ptr<Item>& item, int tab)
        {
            gui->LoadMainUi(ForgeMainUiParam{.mainTabIdx = tab, .item = item}, UiPush::Push);
            Wait(0.2);
            return gui->GetCurrMainUi()->GetObject().FindDown<Page>();
        }
        // Waits out the animation, then closes the result screen. False means that it did not
        // appear, and then nothing is closed.
        bool CloseResult(UiId screen)
        {
            Wait(2);
            const Ref<UiCtrl> result = gui->FindUi(screen);
            if (!result)
                return false;
            gui->CloseUi(result);
            Wait(0.2);
            return true;
        }
    };

    TEST_F(ForgeScreens, AFinishedPieceGoesOnToItsNextTab)
    {
        const auto gear = Make(110205);
        const auto stones = IItemManager::Get().FindStackItem(610011);
        ASSERT_TRUE(stones);
        // Enough stones for all levels, so that no click in the loop fails for lack of material.
        stones->stack = 100'000;
        const int last = GearItemDB::Get().GetDef(gear->itemId).evoleRequireLv;
        const Ref<ItemEnhancePageUi> page = Open<ItemEnhancePageUi>(gear, 0);
        ASSERT_TRUE(page);
        // The piece starts at level 0 and one click gives one level. If the table asks for level
        // 3, there are three clicks, and after the third the page must have made way for the next
        // tab.
        for (int lv = 1; lv <= last; lv++) {
            page->OnClickEnhanceBt();
            EXPECT_TRUE(CloseResult(UiId::ItemEnhanceResultUi));
            EXPECT_EQ(gear->lv, lv);
        }
        EXPECT_FALSE(page->IsShown());
    }

    TEST_F(ForgeScreens, AJewelChangesItsOptionAndTheSocketBeforeLooksEmpty)
    {
        const auto gear = Make(110405);    // it has a red socket
        gear->lv = 2;
        const auto jewel = Make(210002);    // for its main option
        const Ref<ItemCarvePageUi> page = Open<ItemCarvePageUi>(gear, 3);
        ASSERT_TRUE(page);
        // The choice itself is no list entry; the click belongs to the entry above it in the tree.
        page->GetObject().FindDown<JewelChoiceUi>()->GetObject().FindUp<UIListEntry>()->OnClick();
        page->OnClickEquip();
        Wait(2);
        const Ref<UiCtrl> result = gui->FindUi(UiId::ItemCarveResultUi);
        ASSERT_TRUE(result);
        const auto& param = *result->GetUiParam().As<ItemEnhanceResultUiParam>();
        // The gear is read after the jewel went in, so its own value must not include the jewel.
        // If that is 50 and the jewel gives 8, the screen compares 50 with 58.
        EXPECT_EQ(param.stat->before, gear->mainOptValWithLv());
        EXPECT_EQ(param.stat->after, param.stat->before + jewel->mainOptVal());
        // The previous item has to be a separate copy: its socket still holds 0, which means
        // empty, while the gear itself already carries the jewel.
        EXPECT_EQ(param.previousItem->jewelIds[0], 0);
        EXPECT_NE(gear->jewelIds[0], 0);
    }

    TEST_F(ForgeScreens, AlchemyTakesItsTimeBeforeItShowsWhatCameOut)
    {
        const auto gear = Make(110101);
        // Raised straight to the level that evolving requires, without the enhance page.
        gear->lv = GearItemDB::Get().GetDef(gear->itemId).evoleRequireLv;
        constexpr int salt = 310003;
        const int held = IItemManager::Get().GetStackItemQuantity(salt);
        const Ref<ItemEvolvePageUi> page = Open<ItemEvolvePageUi>(gear, 1);
        ASSERT_TRUE(page);
        page->OnClickEvolveBt();
        // Accepts either outcome, as the test is about the time and the material, not about luck.
        const auto isShown = [this] {
            return gui->FindUi(UiId::ItemAlchemyResultSuccessUi) || gui->FindUi(UiId::itemAlchemyResultFailureUi);
        };
        Wait(2.5);
        EXPECT_FALSE(isShown());
        // The checks fall at 2.5 and 5.5 seconds after the click, with the result due in between.
        Wait(3);
        EXPECT_TRUE(isShown());
        EXPECT_EQ(IItemManager::Get().GetStackItemQuantity(salt), held - 3);
    }

    // An option of the same kind as the main one is another option.
    TEST_F(ForgeScreens, TheResultComparesSubOptionsWithSubOptions)
    {
        const auto before = Make(110203), after = Make(110303);
        for (const auto& gear : {before, after}) {
            gear->optTypes = {int(ItemOptType::AtkPower), 0, 0, 0};
            // The older piece has 0 in its first sub option and the newer one 4, both of the
            // attack kind that could be mistaken for the main option.
            gear->optVals = {gear == before ? 0 : 4, 0, 0, 0};
        }
        // Opens the result in the given mode and collects the texts of its "before" labels, one
        // for each row. It closes the popup again, so the next call does not find the old one in
        // front.
        const auto countRows = [&](ItemEnhanceResultUiParam::Rows rows) {
            const Ref<UiCtrl> result =
                gui->ShowPopup(ItemEnhanceResultUiParam{.previousItem = before, .item = after, .type = rows});
            std::vector<std::string> values;
            for (const Ref<UILabel>& label : result->GetObject().FindAllDown<UILabel>())
                if (label->GetObject().name == "before")
                    values.push_back(label->GetText());
            result->Close();
            Wait();
            return values;
        };
        EXPECT_EQ(countRows(ItemEnhanceResultUiParam::Rows::Enhance).size(), 1u);
        const auto rows = countRows(ItemEnhanceResultUiParam::Rows::Evolve);
        ASSERT_EQ(rows.size(), 2u);
        // The first row is the main option. In the second the older piece had no value, so a dash
        // must stand there and not its main attack value.
        EXPECT_EQ(rows[1], "-");
    }

    // The forge remembers a jewel while it becomes finer.
    TEST_F(ForgeScreens, NothingIsPaidForAJewelThatCannotBecomeFiner)
    {
        constexpr int finest = 210005;
        const Ref<ItemLapidaryPageUi> page = Open<ItemLapidaryPageUi>(Make(finest), 0);
        ASSERT_TRUE(page);
        page->OnClickLapidaryBt();
        EXPECT_EQ(Player().gold, 1'000'000);
    }

    TEST_F(ForgeScreens, WhatTwoPiecesBecameIsShownUntilItIsTaken)
    {
        const Ref<ItemCombinePageUi> page = Open<ItemCombinePageUi>(Make(110405), 4);
        ASSERT_TRUE(page);
        const auto result = page->GetObject().FindDown<ItemCombineResultUi>(true);
        ASSERT_TRUE(result);
        EXPECT_FALSE(result->IsShown());
        int taken = 0, retried = 0;
        // The gear is a special one, so the success view also has an owner to show.
        const auto exclusive = Make(119001);
        EXPECT_GT(exclusive->skillVal, 0);    // it changes a skill of its owner
        result->ShowSuccess(exclusive, {.onOk = [&] { taken++; }});
        Wait(0.2);
        EXPECT_TRUE(result->IsShown());
        const auto owner = result->GetObject().FindDown<DollModel>();
        ASSERT_TRUE(owner);
        EXPECT_GT(owner->GetRenderQueue(), owner->GetObject().FindUp<UIPanel>()->GetRenderQueue());    // stands before the popup
        result->OnClickOkBt();
        EXPECT_EQ(taken, 1);

        result->ShowFailure(Make(110405), 1, {.onRetry = [&] { retried++; }});
        // Crystals for the retry, so that the price does not stop it.
        IPlayerManager::Get().GetPlayerData().ruby = 10'000;
        result->OnClickCombineRetryBt();
        Wait(0.2);
        const Ref<UiCtrl> question = gui->FindUi(UiId::ItemCombineRetryPopupUi);
        ASSERT_TRUE(question);
        // The retry is asked for twice, first on the result and then in the question, and the
        // callback must run after the second.
        question->GetObject().Send("OnClickRetryBt");
        Wait(0.2);
        EXPECT_EQ(retried, 1);

        int closed = 0;
        // Leaving by the back key has to end in onClose, as neither the OK nor the retry callback
        // is given here.
        result->ShowFailure(Make(110405), 1, {.onClose = [&] { closed++; }});
        gui->HandleEscapeKey();    // who leaves the forge would lose the further attempts
        EXPECT_EQ(closed, 1);
    }
}
