// The guild war. What the others do there stands in GuildwarDay.cpp.
#include "Entity/UnifiedChanged.h"
#include "Framework/Math/Random.h"
#include "Ports/IGuildwarManager.h"
#include "Protocol/GuildwarActionCommands.h"
#include "Protocol/GuildwarCommands.h"
#include "tools/server/Answers.h"

using answers::Add;

// Registers what the player can ask and do in the war. Most commands are copied from a prototype;
// the status, tech and nomination requests have makers of their own, because they depend on the
// war as it is or react to the result in another way. They all reach the war through the one
// manager that War() returns.
static IGuildwarManager& War() { return IGuildwarManager::Get(); }

// Each war begins alike. One that is on is told as it stands now.
static std::string GetWar(std::string_view param)
{
    using enum NetGetGuildwarStatus::UsageType;
    Random::Seed(20);
    const auto command =
        std::make_shared<NetGetGuildwarStatus>(-1, FromJson<GetGuildwarStatusParam>(param).enter ? GuildwarPlay : LobbyUI);
    command->DoRequest();
    // With no status in the result, map and status come from the manager, so the reply is filled
    // either way.
    if (!command->result.guildwarStatus) {
        command->result.mapId = War().mapId();
        command->result.guildwarStatus = War().GetGuildwarStatus();
    }
    return ToJson(command->result);
}

AT_START([] {
    answers::All()[std::string(RestUri2::GetGuildwarStatus)] = GetWar;
    Add(NetGetGuildwarSpotStatus(0, 0));
    Add(NetGetSpotEnemyInfo(0));
    Add(NetGetGuildwarSeasonStatus(0, 0, 0));
    Add(NetGetGwarGuildRanking(GWarRankType::GLOBAL_GUILD, 0, 0));
    Add(NetGetMyGwarGuildRanking(0));
    Add(NetGwarLog(0, 0));

    Add(NetGuildwarMove(0, 0, 0, false, false));
    Add(NetGwarOperation(0, 0));
    Add(NetExitGuildwar());
    Add(NetEnterGuildwarSpotBattle(0, 0, false, 0, false, {}));
    Add(NetPlayingGwarSpotBattle(0, 0, 0, 0, 0, {}));
    Add(NetExitGuildwarSpotBattle(0, 0, 0, 0, 0, {}, {}, false, false, nullptr));
    Add(NetGwarInstallWeapon(0, 0, 0, 0));
    Add(NetInstallGwarWeapon(0, 0, 0, 0));
    // Whether the tech has a level of 0 or more is asked at the time of the request and not at
    // program start, as the constructor takes the answer.
    Add<GwarTechLearnParam>(RestUri2::GwarTechLearn,
        [](const GwarTechLearnParam& param) { return NetGwarTechLearn(param.addTechId, War().GetTechLv(param.addTechId) >= 0); });
    // Add makes the command with the very type that this maker returns, so the override in Placing
    // survives the copy and hands the change to the war manager.
    Add<SetNominationGuildwarSpotParam>(RestUri2::SetNominationGuildwarSpot, [](const SetNominationGuildwarSpotParam&) {
        struct Placing : NetSetNomivationGWarSpot {    // players hand the change over themselves
            Placing() : NetSetNomivationGWarSpot(0, 0, 0, {}) {}
            void HandleResult() override
            {
                if (result.guildwarChange)
                    War().OnRecvGuildwarChange(*result.guildwarChange, false);
            }
        };
        return Placing();
    });
    Add(NetGwarIncFriendlinessPnt(0, {}));
    Add(NetGwarIncMyFriendlyPoint());
    Add(NetGwarCompleteDiplomacyQuest({}, {}, false));
    Add(NetGuildwarSeasonReward());
    Add(NetCompleteGWarDailyQuest(std::vector<int>{}));
})
