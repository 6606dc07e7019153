/*
 * Tests the settings popups: renaming, switches, stamina reminders and deleting the account. The
 * tests press the widgets by name and then compare three places that must agree: the player in
 * memory, the saved configuration and the reminders on the phone. Reminders replaces the phone's
 * notifications for the tests that need them and keeps just their ids.
 */
#include "DB/MiscDB.h"
#include "Engine/Ui/UIInput.h"
#include "Engine/Ui/UILabel.h"
#include "Logic/Option/DeviceConfig.h"
#include "Logic/Option/GameStatusData.h"
#include "Logic/Option/GeneralOption.h"
#include "Logic/Platform/NimboLogic.h"
#include "Ports/ILocalPush.h"
#include "View/GUI/GameConfig/PlayerNamePopupUiParam.h"
#include "tests/View/GUI/Base/OfflineScreens.h"

#include <set>

namespace {
    // What the phone will tell.
    struct Reminders : ILocalPush {
        // Puts the usual receiver back when the test ends, even after a failed ASSERT. Otherwise
        // ILocalPush would keep pointing to a destroyed local object.
        ~Reminders() override { Fill(&NimboLogic::Get()); }
        void RegisterLocalPush(const std::string&, const std::string&, int id, int64_t) override { waiting.insert(id); }
        void UnregisterLocalPush(int id) override { waiting.erase(id); }
        // The daily mission is switched as a whole, so one id stands for it here.
        void SetLocalPushDailyMission(bool isOn) override
        {
            if (isOn)
                waiting.insert(LocalPushId::DailyMissionId1);
            else
                waiting.erase(LocalPushId::DailyMissionId1);
        }
        std::set<int> waiting;
    };

    // The settings of a game without a server.
    class SettingsTest : public OfflineScreensTest {
    protected:
        // Fills the open rename popup and confirms it. The popup has to be open still, which also
        // proves that the refusal before did not close it.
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
    // Exactly the price, so that a refusal in the loop comes from the name and not from the money.
    Player().ruby = MiscDB::Get().playerRenameCost();
    gui->ShowPopup(PlayerNamePopupUiParam{.prevUserName = "Ember", .mode = PlayerNamePopupUiParam::Mode::PaidChange});
    Wait();
    // Empty, blank, a blank inside, the name he already has, 16 Latin letters and 11 Korean
    // syllables. All must raise a message and leave the old name.
    for (const char* refused : {"", "  ", "a b", "Ember", "sixteenlettersxx", "열한글자는너무길어요오"}) {
        TypeName(refused);
        EXPECT_EQ("Ember", Player().name) << refused;
        EXPECT_TRUE(gui->FindCurrPopupUi(UiId::MsgBoxUi)) << refused;
        gui->FindCurrPopupUi(UiId::MsgBoxUi)->Close();
        Wait();
    }
    // One crystal short refuses even a good name.
    Player().ruby--;
    TypeName("Ash");
    EXPECT_EQ("Ember", Player().name);
    Player().ruby++;
    // The outer blanks are cut off before the length is checked, so 15 letters remain and fit.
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
    // Load reads what was saved, while before came from the running instance, so a switch that
    // changed memory alone would fail here.
    EXPECT_EQ(!before, DeviceConfig::Load().keepScreenOn);
    // Pressing again tests the other direction and leaves the setting as it was.
    row->Send("OnClickMainBt");
    EXPECT_EQ(before, DeviceConfig::Load().keepScreenOn);
}

TEST_F(SettingsTest, StaminaIsTalkedOfAsLongAsThePlayerWantsIt)
{
    Reminders reminders;
    ILocalPush::Fill(&reminders);
    IntTimed& stamina = *Player().entranceFeeListStatus->GetIntTimed(EntranceFeeType::Food);
    // Stamina must be below its cap, or there would be no moment of being full to announce.
    stamina.now = 0;
    stamina.lastUpdateTime = ClockManager::serverTime();
    const Ref<UiCtrl> page = gui->ShowPopup(UiId::GameConfigPushPageUi);
    Wait();
    const Ref<Object> row = page->GetObject().FindDeep("_stamina");
    ASSERT_TRUE(row);
    // Two presses cover on and off, whichever the switch starts with; after both, setting and
    // reminder must agree.
    for (int i = 0; i < 2; i++) {
        row->Send("OnClickMainBt");
        EXPECT_EQ(DeviceConfig::instance().useSteminaAlarm, reminders.waiting.contains(LocalPushId::SteminaFull));
    }
}

TEST_F(SettingsTest, WhoDeletesHisAccountBeginsANewGame)
{
    Reminders reminders;
    ILocalPush::Fill(&reminders);
    reminders.waiting = {LocalPushId::SteminaFull, LocalPushId::NewAttention, LocalPushId::DailyMissionId1};
    GeneralOption::Get().chapterIntroState = 3;
    GeneralOption::Get().Save();
    Player().name = "Ember";
    GameStatusData::Save();
    const Ref<UiCtrl> page = gui->ShowPopup(UiId::GameConfigAccountPageUi);
    Wait();
    page->GetObject().Send("OnClickWithdrawFromTheGameBt");
    Wait();
    const Ref<UiCtrl> question = gui->FindCurrPopupUi(UiId::InputBoxUi);
    ASSERT_TRUE(question);
    const std::string& task = question->FindUIWidget("_subMsg")->GetObject().Get<UILabel>()->GetText();
    // The message ends with the text to be typed, so its last seven bytes are copied into the
    // input. This works in whatever language the message is, as long as the ending keeps that
    // length.
    question->FindUIWidget("_input")->GetObject().Get<UIInput>()->SetValue(task.substr(task.size() - 7));
    question->GetObject().Send("OnSummitInput");
    question->GetObject().Send("OnClickOK");
    Wait();
    const Ref<UiCtrl> farewell = gui->FindCurrPopupUi(UiId::MsgBoxUi);
    ASSERT_TRUE(farewell);
    // The save must be gone as soon as the farewell appears, not when it is closed.
    EXPECT_FALSE(GameStatusData::Load());    // he may close the game here
    farewell->Close();
    Wait();
    // This late save still holds the old player, so the restart has to ignore or remove it.
    GameStatusData::Save();    // something still happens on the way to the title
    Restart();
    EXPECT_NE("Ember", Player().name);
    EXPECT_EQ(0, GeneralOption::Get().chapterIntroState);
    EXPECT_TRUE(reminders.waiting.empty());
}
