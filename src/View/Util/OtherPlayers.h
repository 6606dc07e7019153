#pragma once
#include "Ports/IArenaDataManager.h"

#include <functional>

struct ArenaBattlePlayer;

// Players whom one meets in rankings, in the arena and in chats. Party types are those of CharacterPartyType.
namespace GameViewUtil {
    // As lists show him, and the popup that does
    void RequestUserInfo(int64_t userId, int partyType, std::function<void(const ArenaUserData&)> onSuccess);
    void RequestUserInfoAndShowPopup(int64_t userId, int partyType);
    // As he stands in battle, and the screen with his heroes
    void RequestUserDetailInfo(
        int64_t userId, int partyType, std::function<void(const std::shared_ptr<ArenaBattlePlayer>&)> onSuccess);
    void RequestUserDetailInfoAndShowUi(int64_t userId, int partyType);
}
