// What a player does in his guild.
#include "Entity/GuildNoti.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "Ports/IGuildManager.h"
#include "View/GUI/Base/GuiManager.h"
#include "tests/App/Road.h"

#include <gtest/gtest.h>

// Visits the buildings one after the other from the lobby, then has a notice take the guild away
// from him while he stands inside the last one.
TEST(GuildTest, EveryBuildingOfTheCourtyardOpensUntilThePlayerIsSentAway)
{
    Road road;
    DeveloperConfig::Get().misc.contentsUnlock = true;    // he has come far enough
    road.Start();
    road.Tap("Guild");
    road.WaitFor(UiId::GuildLobbyUi, 3);
    static constexpr std::pair<const char*, UiId> buildings[] = {{"guildInfo", UiId::GuildMainUi},
        {"guildTraining", UiId::GuildTrainingMainUi}, {"guildShop", UiId::GuildShopMainUi},
        {"guildHeroRent", UiId::GuildLendHeroMainUi}, {"guildCatapult", UiId::GuildSiegeCraftMainUi},
        {"guildAttention", UiId::GuildAttentionPopupUi}, {"guildTower", UiId::GuildTowerMainUi}};
    for (const auto& [button, screen] : buildings) {
        road.Tap(button);
        road.WaitFor(screen, 3);
        // The tower comes last in the list and is not left again, so the notice finds him on a
        // screen deep in the guild.
        if (screen == UiId::GuildTowerMainUi)
            break;
        road.PressBack();
        road.WaitFor(UiId::GuildLobbyUi, 3);
    }
    GuildNoti push;
    // A guild id that changes to 0 means that he has no guild now.
    push.id = LongChange{0};
    IGuildManager::Get().OnGuildNotice(push);
    road.WaitFor(UiId::HomeMainUi, 3);
    EXPECT_TRUE(GuiManager::Get().GetTopMostPopupUi()) << "he is told why";
    road.GoHome();
    road.Tap("Guild");
    // The same button leads to another screen than before, since the lobby belongs to members.
    road.WaitFor(UiId::GuildMainUi2, 3);
    EXPECT_TRUE(road.GetErrors().empty()) << road.GetErrors().front();
}
