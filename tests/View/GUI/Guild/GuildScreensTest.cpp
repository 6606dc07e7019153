/*
 * Runs the guild screens and commands against a guild kept by the offline game. The fixture starts
 * with the player as leader; tests that need a player without a guild call LeaveAndWait first.
 * Screens are opened with Open, which also runs some frames, and boxes are answered with PressOk.
 * Most tests act through a panel's own click handlers and then read IGuildManager, while the
 * player, the items and the guild are shared state that both sides change. Restart shows what has
 * really been saved.
 */
#include "DB/MiscDB.h"
#include "DB/PlayerLevelDB.h"
#include "Entity/Quest.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "Logic/Guild/GuildUtil.h"
#include "Logic/Guild/SampleGuilds.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IGuildManager.h"
#include "Ports/IItemManager.h"
#include "Protocol/GuildCommands.h"
#include "Protocol/GuildDailyCommands.h"
#include "Protocol/GuildHeroCommands.h"
#include "View/GUI/Guild/GuildConstructionPanelUi.h"
#include "View/GUI/Guild/GuildDonationPopupUi.h"
#include "View/GUI/Guild/GuildFormUi.h"
#include "View/GUI/Guild/GuildInfoPanelUi.h"
#include "View/GUI/Guild/GuildJoinPanelUi.h"
#include "View/GUI/Guild/GuildLeaguePanelUi.h"
#include "View/GUI/Guild/GuildLendMainUi.h"
#include "View/GUI/Guild/GuildMemberClassification.h"
#include "View/GUI/Guild/GuildNationEditParam.h"
#include "View/GUI/Guild/GuildSiegeCraftMainUi.h"
#include "View/GUI/Guild/GuildTowerSelectPopupUi.h"
#include "View/GUI/Guild/GuildTrainingPopups.h"
#include "View/GUI/Popups/MsgBoxUi.h"
#include "tests/View/GUI/Base/OfflineScreens.h"

#include <algorithm>

namespace {
    // A new game without a server, whose player leads a guild.
    class GuildScreens : public OfflineScreensTest {
    protected:
        void SetUp() override
        {
            OfflineScreensTest::SetUp();
            Player().lv = 30;
        }
        // The flag is global and outlives a test. Here it is reset even if an ASSERT ended the
        // test early, so the next one starts with the waiting time in force.
        ~GuildScreens() override { DeveloperConfig::Get().misc.dontCheckGuildJoinCool = false; }

        static IGuildManager& Guild() { return IGuildManager::Get(); }
        // Returns a copy, so a number taken before a gift does not move with it. The type must be
        // among the guild's towers, as the search result is used unchecked.
        static GuildTower Tower(int type) { return *std::ranges::find(Guild().status().towers, type, &GuildTower::type); }
        static void LeaveAndWait()
        {
            NetSend(NetGuildExit());
            DeveloperConfig::Get().misc.dontCheckGuildJoinCool = true;    // as if a day had passed
        }
        // The default of five frames is a quarter of a second, enough for boxes and panels to
        // appear or go.
        void Frames(int count = 5)
        {
            for (int i = 0; i < count; i++)
                Frame(0.05);
        }
        // Closes the box in front with OK.
        void PressOk()
        {
            Frames();
            gui->GetTopMostPopupUi()->Close(UiResult{ButtonId::Ok});
            Frames();
        }
        // Tells a message box from other popups, since PressOk would close whatever is on top.
        bool HasBox() { return gui->GetTopMostPopupUi() && gui->GetTopMostPopupUi()->GetObject().Get<MsgBoxUi>(); }

        template<class Screen> Ref<Screen> Open(UiId id)
        {
            const Ref<UiCtrl> main = gui->LoadMainUi(id);
            Frames();
            return main->GetObject().FindDown<Screen>(true);
        }
    };
}

// Neither a laugh nor a line of stars has blanks.
TEST_F(GuildScreens, ANoticeWithoutBlanksCanBeRead)
{
    // Text instead of a single char, because two of these letters take three bytes each in UTF-8.
    for (const std::string letter : {"ㅋ", "W", "★"}) {
        std::string notice;
        for (int i = 0; i < 100; i++)
            notice += letter;
        NetSend(NetGuildChangeNotice(notice));
        for (const UiId screen : {UiId::GuildMainUi, UiId::GuildLobbyUi}) {
            // Stays 0 if the notice is on no label, so a missing notice fails just like one that
            // was shrunk too far.
            int size = 0;
            for (const Ref<UILabel>& label : gui->LoadMainUi(screen)->GetObject().FindAllDown<UILabel>())
                if (label->GetText().starts_with(letter + letter))
                    size = label->GetFinalFontSize();
            EXPECT_GE(size, 14) << letter << " " << EnumName(screen);
        }
    }
}

TEST_F(GuildScreens, OnlyOpenGuildsTakeAPlayerAtOnce)
{
    LeaveAndWait();
    ASSERT_FALSE(Guild().isJoined());
    const auto search = Open<GuildJoinPanelUi>(UiId::GuildMainUi2);
    const auto list = search->GetObject().FindDown<UIListView>();
    // Selects a row, asks to join and confirms the box that follows, whether it tells of a refusal
    // or of a request.
    const auto join = [&](int row) {
        list->onClickListEntry(search->GetObject(), row);
        search->OnClickJoinButton();
        PressOk();
    };
    join(3);    // a private one
    EXPECT_FALSE(Guild().isJoined());
    join(2);    // its leader is to decide
    EXPECT_FALSE(Guild().isJoined());

    // Opened anew, so that the automatic search does not depend on the row chosen before.
    const auto open = Open<GuildJoinPanelUi>(UiId::GuildMainUi2);
    open->AutoJoinGuild();
    PressOk();
    EXPECT_EQ(Guild().guildName(), "Ironbough");
    EXPECT_EQ(Guild().self()->job, GuildJobType::NORMAL);
    EXPECT_EQ(Guild().self()->name, Player().name);
    EXPECT_FALSE(gui->FindUi(UiId::GuildMainUi2));
}

TEST_F(GuildScreens, WhoLeavesAGuildStaysWithoutForADay)
{
    // Leaves without LeaveAndWait, so the waiting time counts. The restart in between shows that
    // it is saved with the game and cannot be skipped that way.
    NetSend(NetGuildExit());
    Restart();
    const auto search = Open<GuildJoinPanelUi>(UiId::GuildMainUi2);
    search->AutoJoinGuild();
    PressOk();
    EXPECT_FALSE(Guild().isJoined());
}

TEST_F(GuildScreens, AGuildIsFoundedWithAProperNameAndLevel)
{
    LeaveAndWait();
    const Ref<UiCtrl> main = gui->LoadMainUi(UiId::GuildMainUi2);
    const auto tabs = main->GetObject().FindDown<TabCtrl>();
    tabs->Show(1);
    Frames();
    const auto form = main->GetObject().FindDown<GuildCreatePanelUi>(true);
    // Looks the field up at each call by its object name inside the form.
    const auto input = [&](std::string_view name) { return form->GetObject().FindDeep(name)->Get<UIInput>(); };
    // Types both values, presses the button and reports whether the guild exists. That is read
    // before the box is closed, and a box is not required, as PressOk without one would have
    // nothing to close.
    const auto found = [&](const std::string& name, const std::string& level) {
        input("_guildName")->SetValue(name);
        input("_levelLimit")->SetValue(level);
        form->OnClickCreateGuild();
        Frames();
        const bool isFounded = Guild().isJoined();
        if (HasBox())
            PressOk();
        return isFounded;
    };
    // The level table is taken to be in ascending order, so its last entry is the highest level.
    const int highest = PlayerLevelDB::Get().GetAllDefs().back()->id;
    EXPECT_FALSE(found("", "1"));
    EXPECT_FALSE(found("SixteenLettersAA", "1")) << "15 Latin letters fit";
    EXPECT_FALSE(found("열한글자나되는왕국이름", "1")) << "10 syllables fit";
    EXPECT_FALSE(found("Oak", "0"));
    EXPECT_FALSE(found("Oak", "ten"));
    EXPECT_FALSE(found("Oak", std::to_string(highest + 1)));
    // Name and level are good now, so the nation alone is what is missing.
    EXPECT_FALSE(found("Oak", "1")) << "it belongs to no nation";
    constexpr int japan = 3;
    form->OnClickNationEdit();
    Frames();
    // Closes the nation dialog with the result that a choice would give, without clicking through
    // its list.
    gui->GetTopMostPopupUi()->Close(GuildNationEditResult{{ButtonId::Ok}, japan});
    EXPECT_TRUE(found("Oak", std::to_string(highest)));
    EXPECT_EQ(Guild().status().name, "Oak");
    EXPECT_EQ(Guild().status().nationId, japan);
    // The form takes the level from which players are admitted, but the setting keeps one less: 60
    // typed is stored as 59.
    EXPECT_EQ(Guild().setting().lvLimit, highest - 1);
    EXPECT_EQ(Guild().self()->job, GuildJobType::LEADER);
    EXPECT_FALSE(gui->FindUi(UiId::GuildMainUi2));
}

TEST_F(GuildScreens, ATowerTakesFiveGiftsADay)
{
    constexpr int growth = GuildTowerType::Growth, gold = 0, crystals = 1;
    const MiscDB& misc = MiscDB::Get();
    // Taken before the first gift, as the checks below compare with these.
    const int before = Tower(growth).donatePnt, coins = Player().ancientCoin;
    const Ref<UiCtrl> page = gui->LoadChildUi({}, "donation", "GUI/Guild/GuildDonationPopupUi");
    const auto popup = page->GetObject().Get<GuildDonationPopupUi>();
    bool isClosed = false;
    // The page is loaded on its own here, so closing just sets the flag and the same popup can
    // serve for the second gift.
    popup->cbClickedCloseButton = [&] { isClosed = true; };
    popup->Init(growth);
    // One step is one unit of gold. The question that follows the donation is confirmed at once.
    const auto give = [&](int units) {
        for (int i = 0; i < units; i++)
            popup->OnClickStep(gold, 1);
        popup->OnClickDonate();
        PressOk();
    };
    // Below zero there is nothing, so the amount stays 0 and the button must not even ask.
    popup->OnClickStep(crystals, -1);
    popup->OnClickDonate();
    EXPECT_FALSE(HasBox()) << "nothing was given";

    give(3);
    EXPECT_TRUE(isClosed);
    EXPECT_EQ(Guild().GetCurrentDonationQuantity(PredefinedItemId::Gold), 3 * misc.goldValue());
    // A new level takes 200 points from the counter: with 100 before and 50 for each gift, 100 +
    // 150 - 200 leaves 50.
    EXPECT_EQ(Tower(growth).donatePnt, before + 3 * misc.towerExpByGold() - 200) << "the tower has grown a level";
    EXPECT_EQ(Player().ancientCoin, coins + 3 * misc.ancientCoinByGold());
    give(9);
    // Three were given already, so of these nine just two more count and the total stops at five.
    EXPECT_EQ(Guild().GetCurrentDonationQuantity(PredefinedItemId::Gold), 5 * misc.goldValue());
}

TEST_F(GuildScreens, TheBackKeyClosesThePageInFrontOnly)
{
    Open<GuildConstructionPanelUi>(UiId::GuildTowerMainUi)->OnClickLevels();
    Frames();
    // The level list lies over the tower screen, so the key takes the list away.
    gui->HandleEscapeKey();
    Frames();
    EXPECT_FALSE(gui->GetCurrMainUi()->GetObject().FindDown<GuildTowerSelectPopupUi>(true));
    Open<GuildInfoPanelUi>(UiId::GuildMainUi)->OnClickLeague();
    Frames();
    gui->GetCurrMainUi()->GetObject().FindDown<GuildLeaguePanelUi>()->OnClickReward();
    Frames();
    gui->HandleEscapeKey();
    Frames();
    // The reward page was in front, so the first press closes that one and the league stays. The
    // second closes the league and still does not leave the guild screen.
    EXPECT_TRUE(gui->GetCurrMainUi()->GetObject().FindDown<GuildLeaguePanelUi>());
    gui->HandleEscapeKey();
    Frames();
    EXPECT_FALSE(gui->GetCurrMainUi()->GetObject().FindDown<GuildLeaguePanelUi>(true));
    EXPECT_EQ(UiId::GuildMainUi, gui->GetCurrMainUiId());
}

TEST_F(GuildScreens, TheTreasureOfTheTowersOpensOnceItIsFull)
{
    // Fetches the entry anew each time, so it also sees one that was replaced after the reward.
    const auto treasure = [] { return Guild().GetGuildTowerAchievementInfo().front(); };
    // The box is full at every tenth gift. The sample guild stands at a 4, so five gifts of gold
    // make it 9 and one of crystals makes it 10; any other start would break the two checks below.
    ASSERT_EQ(treasure()->goals[0].done % 10, 4);
    const auto give = [](int itemId, int amount) {
        NetSend(NetDonateGuildTower(101, GuildTowerType::Growth, {{.itemId = itemId, .stack = amount}}));
    };
    give(PredefinedItemId::Gold, 5 * MiscDB::Get().goldValue());    // as often as he may
    EXPECT_EQ(treasure()->state, QuestState::GOING);
    give(PredefinedItemId::Gem, MiscDB::Get().crystalValue());
    EXPECT_EQ(treasure()->state, QuestState::RESOLVED);
    const int gold = Player().gold;
    const Ref<UiCtrl> page = gui->LoadChildUi({}, "donation", "GUI/Guild/GuildDonationPopupUi");
    const auto popup = page->GetObject().Get<GuildDonationPopupUi>();
    popup->Init(GuildTowerType::Growth);
    popup->OnClick_TreasureBox();
    EXPECT_GT(Player().gold, gold);
    // The reward is taken and the next round of ten has begun.
    EXPECT_EQ(treasure()->state, QuestState::GOING);
}

TEST_F(GuildScreens, LentHeroesComeBackWithTheirPay)
{
    const auto screen = Open<GuildLendHeroSettingPanelUi>(UiId::GuildLendHeroMainUi);
    // Returns a copy of the slots, so it is called again after each step. A slot whose charNo is 0
    // is free.
    const auto rents = [] { return Guild().own().rents; };
    // Must be worked out now, since calling the hero back empties the slot that it is computed
    // from.
    const int64_t pay = GuildUtil::GetLendIncome(rents()[0]).GetSum();
    ASSERT_GT(pay, 0);
    // Calls the list's callback directly, as a touch on that hero would. The same touch lends a
    // free hero and asks for a lent one back.
    const auto touch = [&](int64_t charNo) {
        screen->GetObject().FindDown<HeroVertListPanelUi>()->cbClickedHeroListEntry(
            ICharacterManager::Get().FindCharacter(charNo));
        Frames();
    };
    const auto heroes = ICharacterManager::Get().GetCharacterList();
    for (int i = 0; i < 3; i++)    // a baron has three places, and one is taken
        touch(heroes[size_t(i)]->charNo);
    // Slot 0 was taken, so heroes 0 and 1 went into slots 1 and 2, and hero 2 found no place.
    EXPECT_EQ(rents()[2].charNo, heroes[1]->charNo);
    EXPECT_EQ(rents()[3].charNo, 0);

    const int gold = Player().gold;
    touch(rents()[0].charNo);
    PressOk();
    EXPECT_EQ(rents()[0].charNo, 0);
    EXPECT_EQ(Player().gold, gold + pay);
    // Another popup is still in front after the payment and has to go before the next button.
    gui->GetTopMostPopupUi()->Close();
    screen->OnClick_GetTotal();
    EXPECT_TRUE(std::ranges::all_of(rents(), [](const RentCharacter& slot) { return slot.charNo == 0; }));
}

TEST_F(GuildScreens, AHeroTrainsInOnePlaceOnly)
{
    const auto slot = [](size_t i) { return Guild().GetTrainingCenterInfo().slotInfo[i]->characterId; };
    // Opens the selection for a place, picks the hero in that row and starts the training.
    const auto choose = [&](int place, int row) {
        const auto popup = gui->ShowPopup(GTrainingSelectHeroParam{.slotIdx = place});
        Frames();
        const auto list = popup->GetObject().FindDown<UIListView>();
        list->onClickListEntry(list->GetObject(), row);
        popup->GetObject().Get<GuildTrainingSelectHeroPopupUi>()->OnClick_Training();
        Frames();
        // The popup may have closed itself by now, and then the reference is empty; after a
        // refusal it is still there and is closed here.
        if (popup)
            popup->Close();
    };
    // The selection shows the heroes in this order, so a row number is also an index here.
    const auto heroes = ICharacterManager::Get().GetCharactersSorted();
    choose(0, 2);
    EXPECT_EQ(slot(0), heroes[2]->charNo);
    choose(1, 2);
    // Hero 2 already trains in place 0, so place 1 stays empty. A new choice for place 0 does
    // replace him.
    EXPECT_EQ(slot(1), 0);
    choose(0, 4);
    EXPECT_EQ(slot(0), heroes[4]->charNo);
}

TEST_F(GuildScreens, TheWorkshopTurnsMaterialsIntoACatapult)
{
    const auto workshop = Open<GuildSiegeCraftMainUi>(UiId::GuildSiegeCraftMainUi);
    // Which catapult is built depends on the level of the technology tower, so its id is asked for
    // instead of fixed.
    const int catapult = GuildUtil::GetSiegeSheetID_Catapult(GuildUtil::GetTowerLevel(GuildTowerType::Tech));
    workshop->OnClickCount(1);
    workshop->OnClick_Craft();
    workshop->OnClick_Craft();    // it is at work
    // Sixty frames are three seconds, long enough for the work to finish.
    Frames(60);
    EXPECT_EQ(IItemManager::Get().GetStackItemQuantity(catapult), 2);
    gui->GetTopMostPopupUi()->Close();
    for (int i = 0; i < 10; i++)
        workshop->OnClickCount(1);
    workshop->OnClick_Craft();
    EXPECT_EQ(IItemManager::Get().GetStackItemQuantity(catapult), 2) << "the wood is not enough for ten";
}

TEST_F(GuildScreens, EqualMembersKeepTheirOrderInBothDirections)
{
    GuildMemberClassification::Members members;
    // Ann and Cid are equal in level and attendance, which makes the order among equals visible.
    // The small b shows whether names are compared without regard to case.
    for (const auto& [name, lv, attendance] : {std::tuple("Ann", 3, 5), {"bob", 7, 1}, {"Cid", 3, 5}, {"Dee", 1, 0}}) {
        members.push_back(std::make_shared<GuildMember>());
        members.back()->name = name;
        members.back()->lv = lv;
        members.back()->contents = {0, 0, attendance, 0};
    }
    // Sets field and direction as the two menus would, and reduces the result to initials.
    const auto order = [&](GuildMemberClassification& view, int option, bool isAscending) {
        view.OnChangedItemSortTypeMenu(option);
        view.OnChangedItemSortDirMenu(isAscending ? 0 : 1);
        std::string letters;
        for (const auto& member : view.Sort(members))
            letters += member->name[0];
        return letters;
    };
    auto info = GuildMemberClassification::Create(GuildMemberClassification::DefaultInfo);
    auto deeds = GuildMemberClassification::Create(GuildMemberClassification::ParticipationInfo);
    // By name, falling. If case counted, the small letter would come first and give "bDCA".
    EXPECT_EQ(order(info, 0, false), "DCbA");
    EXPECT_EQ(order(info, 1, true), "DACb");
    // Ann stays before Cid although the direction is turned. Sorting upwards and reversing would
    // give "bCAD".
    EXPECT_EQ(order(info, 1, false), "bACD");
    // Attendance is the third count of a member: 5, 5, 1 and 0.
    EXPECT_EQ(order(deeds, 3, false), "ACbD");
    members[0]->contents.clear();
    EXPECT_EQ(order(deeds, 3, false), "AbCD") << "the first decides whether there are counts";
    // The level does not need the counts, so this order still works without them.
    EXPECT_EQ(order(deeds, 1, false), "bACD");
}

TEST_F(GuildScreens, ThePlayerIsStillInHisGuildAfterARestart)
{
    LeaveAndWait();
    // The search finds "Moonwell" by a part of its name in small letters.
    NetSend(NetGuildJoin(SampleGuilds::Find("moon", 0, 0).at(0).id));
    NetSend(NetGuildAttention());
    const int64_t trainee = ICharacterManager::Get().GetCharacterList()[0]->charNo;
    NetSend(NetRegHeroTraining(0, trainee));
    // Remembered before the restart, which must neither lose the attendance nor count it again.
    const int attended = Guild().status().attentionCnt;
    Restart();
    EXPECT_EQ(Guild().guildName(), "Moonwell");
    EXPECT_EQ(Guild().self()->name, Player().name);
    // He joined as an ordinary member and the guild has its own leader; the restart must not make
    // him leader as in a new game.
    EXPECT_EQ(Guild().self()->job, GuildJobType::NORMAL);
    EXPECT_EQ(Guild().leader()->job, GuildJobType::LEADER);
    EXPECT_EQ(Guild().status().attentionCnt, attended);
    EXPECT_EQ(Guild().GetTrainingCenterInfo().slotInfo[0]->characterId, trainee);
}

TEST_F(GuildScreens, WhoGivesHisCrownAwayLeavesTheSettings)
{
    constexpr int settings = 4;
    // The tabs stay open while the job changes, so they have to react to the news and not just
    // when they are built.
    const auto tabs = Open<TabCtrl>(UiId::GuildMainUi);
    tabs->Show(settings);
    const auto heir = Guild().members().at(1);
    NetSend(NetGuildChangeJob(heir->uid, heir->name, GuildJobType::LEADER));
    Frames();
    EXPECT_EQ(tabs->GetCurrIdx(), 0);
    // Going back to the first tab is not enough: the button must vanish too, or he could return to
    // the settings.
    EXPECT_FALSE(tabs->buttons[settings].button->GetObject().IsActive());
}
