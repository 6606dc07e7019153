/*
 * Walks the way from a chosen stage to its battle without a server: ready popup, party screen,
 * stored party, scene change. The fixture takes the place of the scene loader, so the start of a
 * battle ends in two recorded fields instead of a new scene. A test opens a screen through gui,
 * lets Wait run what that started, and then reads either the widgets or the party kept by
 * IPartyManager. What a screen shows and what is stored are checked separately, because banned and
 * rented heroes make them differ.
 */
#include "DB/I18N.h"
#include "DB/StageDB.h"
#include "Entity/GuildRentCharacter.h"
#include "Framework/Fills.h"
#include "Logic/Battle/BattleContext.h"
#include "Logic/Battle/ModeContexts.h"
#include "Logic/Stage/StageUtil.h"
#include "Ports/ICharacterManager.h"
#include "Ports/ILostTowerManager.h"
#include "Ports/IPartyManager.h"
#include "Ports/ISceneLoadingManager.h"
#include "Ports/IWorldManager.h"
#include "Protocol/BattleCommands.h"
#include "View/GUI/BattleReady/BattleReadyParams.h"
#include "View/GUI/BattleReady/BattleReadyPopupUi.h"
#include "View/GUI/BattleReady/DungeonPanel.h"
#include "View/GUI/BattleReady/OpenReadyPopup.h"
#include "View/GUI/BattleReady/PartySettingMainUi.h"
#include "View/GUI/BattleReady/StagePanel.h"
#include "tests/View/GUI/Base/OfflineScreens.h"

namespace {
    // A new game without a server, with its screens.
    class PartyScreen : public OfflineScreensTest, public Fills<ISceneLoadingManager> {
    protected:
        // Notes the request and returns without loading. A parameter that is not a
        // BattleSceneParam, or a null one, makes the cast yield null and stageId -1, while 0 means
        // that no scene has been asked for yet.
        void LoadScene(std::string_view name, Param param, ScenePush, Callback) override
        {
            loaded = name;
            const auto* battle = dynamic_cast<BattleSceneParam*>(param.get());
            stageId = battle ? int(battle->battleCtx->stageId) : -1;
        }

        // Null while no main screen is open, so a test asserts the result before using it.
        template<class T> Ref<T> Current() { return gui->GetCurrMainUi() ? gui->GetCurrMainUi()->GetObject().Get<T>() : nullptr; }
        // Returned by value: a party taken before a touch still shows the old line-up afterwards
        // and can be compared with the new one.
        static Party Stored() { return *IPartyManager::Get().GetParty(CharacterPartyType::Default); }
        // Calls the callback of the hero list directly, without a pointer position. The same call
        // takes a hero out of the party or puts him back, depending on whether he is in it.
        void Touch(const Ref<PartySettingMainUi>& screen, int64_t charNo)
        {
            screen->GetObject().FindDown<HeroVertListPanelUi>()->cbClickedHeroListEntry(
                ICharacterManager::Get().FindCharacter(charNo));
            Wait();
        }

        std::string loaded;
        int stageId = 0;
    };
}

TEST_F(PartyScreen, LeadsFromTheStageIntoItsBattle)
{
    OpenReadyPopup(IWorldManager::InitialTutorialStageId);
    Wait();
    gui->FindCurrPopupUi(UiId::BattleReadyPopupUi)->GetObject().Get<BattleReadyPopupUi>()->OnClickBattleStart();
    Wait();
    const auto party = Current<PartySettingMainUi>();
    ASSERT_TRUE(party);
    // The click on the popup's start button has to close the popup as well as bring up the party
    // screen.
    EXPECT_FALSE(gui->IsPopUpUiActivate());
    party->OnClickBattleStart();
    party->OnClickBattleStart();    // an impatient finger pays once
    Wait();
    EXPECT_EQ("BattleScene", loaded);
    EXPECT_EQ(int(IWorldManager::InitialTutorialStageId), stageId);
    // The same Ref was set a few lines above. It turns false once the screen is gone, so this
    // shows that the party screen does not outlive the start of the battle.
    EXPECT_FALSE(party);
}

TEST_F(PartyScreen, WeeklyDungeonsOpenOnTheStageThatWasChosen)
{
    // The popup is closed at the end of each round, so the next stage starts without it. The name
    // is searched among the labels of the stage panel alone, since a match elsewhere in the popup
    // would prove nothing about the chosen stage.
    for (const int stageId : {510102, 510203, 510301}) {
        const Ref<UiCtrl> popup = gui->ShowPopup(WDBattleReadyPopupUiParam{.stageId = stageId});
        Wait();
        const auto labels = popup->GetObject().FindDown<StagePanel>()->GetObject().FindAllDown<UILabel>();
        const std::string name = StageDB::Get().GetDef(stageId).Name();
        EXPECT_TRUE(std::ranges::any_of(labels, [&](const Ref<UILabel>& label) { return label->GetText() == name; })) << name;
        popup->Close();
    }
}

TEST_F(PartyScreen, LockedStagesSayWhy)
{
    // A new game has not reached stage 10201. The popup must open all the same, and the lock shows
    // in its disabled start button.
    OpenReadyPopup(StageId(10201));
    Wait();
    EXPECT_FALSE(gui->FindCurrPopupUi(UiId::BattleReadyPopupUi)
                     ->FindUIWidget("_battleReadyBt")
                     ->GetObject()
                     .Get<UISmartButton>()
                     ->IsButtonEnabled());
}

TEST_F(PartyScreen, HeroesLeaveAndComeBackInTheirOrder)
{
    const auto screen = gui->LoadMainUi(PartySettingUiParam{.battleCtx = std::make_shared<BattleContext>(StageId(10101))})
                            ->GetObject()
                            .Get<PartySettingMainUi>();
    Wait();
    // A copy from before the touches. The first touch takes the count from 4 to 3, the second back
    // to 4, and the hero must return to place 0 and not to the end.
    const Party before = Stored();
    ASSERT_EQ(4, before.GetValidCharCnt());
    Touch(screen, before.charNos[0]);
    EXPECT_EQ(3, Stored().GetValidCharCnt());
    EXPECT_FALSE(Stored().Contains(before.charNos[0]));
    Touch(screen, before.charNos[0]);
    EXPECT_EQ(4, Stored().GetValidCharCnt());
    EXPECT_EQ(before.charNos[0], Stored().charNos[0]);    // the defender goes in front again
}

// A ticket was spent on the way: the screen must not go on with what it was opened with.
TEST_F(PartyScreen, ARevivedHeroFightsInTheTowerAgain)
{
    const int64_t charNo = Stored().charNos[0];
    // Gives the manager a fresh status that knows this one hero, and returns a copy of its list. A
    // later call therefore leaves the infos that the screen was opened with unchanged.
    const auto tell = [charNo](int hp) {
        auto status = std::make_shared<LostTowerStatus>();
        status->useCharInfo.emplace_back().charNo = charNo;
        status->useCharInfo.back().hp = hp;
        ILostTowerManager::Get().SetLostTowerStatus(status);
        return status->useCharInfo;
    };
    // With 0 hp the hero counts as fallen, so FindFallen puts him on the banned list that the
    // screen receives.
    const auto infos = tell(0);
    const auto ctx = std::make_shared<BattleContext>(StageId(10101));
    ctx->lostTowerCtx = std::make_shared<LostTowerBattleCtx>();
    ctx->lostTowerCtx->Initialize1(*ILostTowerManager::Get().GetLostTowerStatus(), StageDifficultyType::Easy);
    const auto screen = gui->LoadMainUi(PartySettingUiParam{.targetPartyType = CharacterPartyType::LostTower,
        .battleCtx = ctx,
        .bannedCharNos = partyediting::FindFallen(infos),
        .bannedReason = CharacterBannedReason::LostTowerRule,
        .hpMpInfoes = infos});
    Wait();
    // Clicks the row that shows the hero and tells whether he is in the tower party afterwards.
    // Rows may have no character, hence the null check. If no row shows him, nothing is clicked.
    const auto touchHero = [&] {
        for (const Ref<HeroVertListEntryUi>& row : screen->GetObject().FindAllDown<HeroVertListEntryUi>())
            if (row->thumb->chr() && row->thumb->chr()->charNo == charNo)
                row->thumb->OnClickThumbUi();
        Wait();
        return IPartyManager::Get().GetParty(CharacterPartyType::LostTower)->Contains(charNo);
    };
    EXPECT_FALSE(touchHero());
    // The screen still holds the old infos and ban from its parameter. The next touch can succeed
    // only if the new status in the manager overrides them.
    tell(10000);
    Wait();
    EXPECT_TRUE(touchHero());
    // The context was first initialized with the hero at 0 hp. Given the line-up, with 0 for the
    // empty places, it must hand out the 10000 of the later status.
    ctx->lostTowerCtx->Initialize2({charNo, 0, 0, 0});
    EXPECT_EQ(10000, ctx->lostTowerCtx->allyExternalBuffs[0]->hpPer);    // he fights, too
}

TEST_F(PartyScreen, RentedHeroesFightInTheirPlacesButAreStoredNowhere)
{
    const auto own = Stored().charNos;
    for (const int64_t charNo : {2000, 1000})
        ICharacterManager::Get().AddRentCharacter({.charNo = charNo, .charId = 110010});
    // The rented heroes stand between the two own ones, so a loss of order would show. The stored
    // party closes up to own[0], own[1], while the current party keeps the four places as given.
    const partyediting::Members shown{own[0], 2000, 1000, own[1]};
    IPartyManager& parties = IPartyManager::Get();
    // Comes first because GetCurrParty answers for the current type, and the last check needs that
    // to be GuildWar.
    parties.SetCurrPartyType(CharacterPartyType::GuildWar);
    parties.AddParty(CharacterPartyType::GuildWar, {.charNos = shown});
    EXPECT_EQ((partyediting::Members{own[0], own[1]}), parties.GetParty(CharacterPartyType::GuildWar)->charNos);
    EXPECT_EQ(shown, parties.GetCurrParty().charNos);
}

TEST_F(PartyScreen, NoMoreSweepsAreOfferedThanEntriesAreLeft)
{
    constexpr int boss = 11101, lobby = 111;
    for (const int won : {11001, boss})
        NetSend(NetExitBattle(VictoryType::Win, StageId(won), 4, nullptr));
    // Counted after the two wins have been sent, so the entries they used up are already taken
    // off.
    const int left = StageUtil::CountEntriesLeft(StageDB::Get().GetDef(boss));
    // There must be more tickets than entries. Otherwise the number on the button could just as
    // well come from the tickets, and the test would not show which limit holds.
    ASSERT_GT(StageUtil::GetBossTicketCnt(), left);
    const Ref<UiCtrl> popup = gui->ShowPopup(BossBattleReadyPopupUiParam(lobby));
    Wait();
    popup->GetObject().FindDown<DungeonPanel>()->OnClickSweepCmdUiToggleBt();
    Wait();
    // The label has to carry the number of entries left, whatever number the name of the button
    // contains.
    EXPECT_EQ(popup->GetObject().FindDeep("_sweep10Bt")->FindDown<UILabel>()->GetText(), std::string(Tr("소탕_{0}회", left)));
}
