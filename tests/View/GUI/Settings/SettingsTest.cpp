/*
 * Changes the player's name and a switch of the device through the popups themselves and checks
 * what was kept. A name goes through TypeName, which fills the input, presses OK and lets time
 * pass, so the name popup must be open before it is called.
 */
#include "DB/MiscDB.h"
#include "Engine/Ui/UIInput.h"
#include "Logic/Option/DeviceConfig.h"
#include "View/GUI/Settings/PlayerNamePopupUiParam.h"
#include "tests/View/GUI/Base/OfflineScreens.h"

namespace {
    // The settings of a game without a server.
    class SettingsTest : public OfflineScreensTest {
    protected:
        void TypeName(const std::string& name)
        {
            const Ref<UiCtrl> popup = gui->FindCurrPopupUi(UiId::PlayerNamePopupUi);
            ASSERT_TRUE(popup);
            popup->FindUIWidget("_userName")->GetObject().Get<UIInput>()->SetValue(name);
            popup->GetObject().Send("OnClickOkBt");
            Wait();
        }
    };
}

TEST_F(SettingsTest, OnlyAGoodNameThatCanBePaidIsTaken)
{
    Player().name = "Ember";
    // Exactly the price, so a refusal in the loop can only come from the name, and one ruby less
    // is too little.
    Player().ruby = MiscDB::Inst().playerRenameCost();
    gui->ShowPopup(PlayerNamePopupUiParam{.prevUserName = "Ember", .mode = PlayerNamePopupUiParam::Mode::PaidChange});
    Wait();
    // Nothing, blanks, a blank inside, the present name, 16 letters and 11 Korean syllables.
    for (const char* refused : {"", "  ", "a b", "Ember", "sixteenlettersxx", "열한글자는너무길어요오"}) {
        TypeName(refused);
        EXPECT_EQ("Ember", Player().name) << refused;
        EXPECT_TRUE(gui->FindCurrPopupUi(UiId::MsgBoxUi)) << refused;
        gui->FindCurrPopupUi(UiId::MsgBoxUi)->Close();
        Wait();
    }
    Player().ruby--;
    TypeName("Ash");
    EXPECT_EQ("Ember", Player().name);
    Player().ruby++;
    // The blanks at the ends are cut off and leave 15 letters, one fewer than the name refused
    // above.
    TypeName(" fifteenletters1 ");
    EXPECT_EQ("fifteenletters1", Player().name);
    EXPECT_FALSE(gui->FindCurrPopupUi(UiId::PlayerNamePopupUi));
}

TEST_F(SettingsTest, ASwitchIsSavedAtOnce)
{
    const bool before = DeviceConfig::instance().keepScreenOn;
    const Ref<UiCtrl> settings = gui->ShowPopup(UiId::GameConfigMainUi);
    Wait();
    const Ref<Object> row = settings->GetObject().FindDeep("_keepScreenOnEntryUi");
    ASSERT_TRUE(row);
    row->Send("OnClickMainBt");
    EXPECT_EQ(!before, DeviceConfig::Load().keepScreenOn);
    // The second touch also puts the setting back as the test found it.
    row->Send("OnClickMainBt");
    EXPECT_EQ(before, DeviceConfig::Load().keepScreenOn);
}
