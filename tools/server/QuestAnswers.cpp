// The player himself, his friends, tutorials, missions, achievements, attendance, the home's buildings and quests, and the mailbox.
#include "Entity/UnifiedChanged.h"
#include "Protocol/ChatCommands.h"
#include "Protocol/FriendCommands.h"
#include "Protocol/HomeCommands.h"
#include "Protocol/MailCommands.h"
#include "Protocol/PlayerCommands.h"
#include "Protocol/QuestCommands.h"
#include "tools/server/Answers.h"

using answers::Add;

// Makes the requests about the player's own account and home answerable, from his name and friends
// to buildings and mail. None of these commands needs its parameters to be built, so all use the
// short form of Add with blank arguments. The order of the lines would matter only if two shared a
// path, when the later one would stay.
AT_START([] {
    Add(NetTutorialSave(0));
    Add(NetGetTutorialReward(0));
    Add(NetChangePlayerName({}, false));
    Add(NetChangeIcon(0));
    Add(NetGetGameFriendListStatus());
    Add(NetFindFriend({}, 0));
    Add(NetInviteGameFriend({}, {}));
    Add(NetAcceptGameFriendInvite(false, {}));
    Add(NetTerminateFriend({}, {}));
    Add(NetChatBlock(0, false));
    Add(NetChatGetBlockList());
    Add(NetMissionReward({}, false, false));
    Add(NetAchievementReward({}, false));
    Add(NetCompleteOpenEvent(std::vector<int>{}));
    Add(NetCrystalUseReward({}));
    Add(NetCompleteLevelInvestReward({}, {}));
    Add(NetExchangeItem({}));
    Add(NetAttentionCheck());
    Add(NetAttentionCheckAcc(0));
    Add(NetCheckNewAttention(0));
    Add(NetCheckComebackAttention(0));
    // One command type resets three kinds of daily content. The path goes to the constructor, so
    // each turn of the loop makes a prototype for another one.
    for (const auto path : {RestUri2::DailyResetDailyQuest, RestUri2::DailyResetGwarDailyQuest, RestUri2::DailyResetArena})
        Add(NetDailyReset(path));

    Add(NetBuildingActivate(0));
    Add(NetBuildingLvUp(0));
    Add(NetBuildingQuestAcceptor(0));
    Add(NetBuildingQuestCompleter(std::vector<int>{}));
    Add(NetBuildingQuestResolve(std::vector<int>{}));
    Add(NetStatueEquip(0, 0, 0, 0));

    Add(NetMailGetList());
    Add(NetMailRead(0));
    Add(NetMailAccept(std::vector<int64_t>{}));
    Add(NetMailRemove(std::vector<int64_t>{}));
})
