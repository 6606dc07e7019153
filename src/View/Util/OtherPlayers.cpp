/*
 * Asks the server for another player, in brief or as he stands in battle, and hands him to a
 * callback or straight to a popup or screen. The versions that show something are built on those
 * with a callback. Nothing happens if the reply holds no player, so a caller must not count on
 * onSuccess being run.
 */
#include "View/Util/OtherPlayers.h"

#include "Protocol/ArenaCommands.h"
#include "View/GUI/Arena/ArenaUserInfoUiParam.h"
#include "View/GUI/Arena/UserInfoPopupUiParam.h"
#include "View/GUI/Base/GuiManager.h"

void GameViewUtil::RequestUserInfo(int64_t userId, int partyType, std::function<void(const ArenaUserData&)> onSuccess)
{
    NetSend(NetGetArenaPlayerDetail(userId, partyType), [onSuccess](const GetArenaPlayerDetailResult& result) {
        if (!result.player)
            return;
        ArenaUserData user;
        user.Take(*result.player);
        // `user` lives only during this call: a callback that needs it later must keep a copy.
        onSuccess(user);
    });
}

void GameViewUtil::RequestUserInfoAndShowPopup(int64_t userId, int partyType)
{
    RequestUserInfo(userId, partyType, [partyType](const ArenaUserData& user) {
        GuiManager::Get().ShowPopup(UserInfoPopupUiParam{._userdata = user, .partyType = partyType});
    });
}

void GameViewUtil::RequestUserDetailInfo(
    int64_t userId, int partyType, std::function<void(const std::shared_ptr<ArenaBattlePlayer>&)> onSuccess)
{
    NetSend(NetGetArenaPlayer(userId, partyType), [onSuccess](const GetArenaPlayerResult& result) {
        if (result.player)
            onSuccess(result.player);
    });
}

void GameViewUtil::RequestUserDetailInfoAndShowUi(int64_t userId, int partyType)
{
    RequestUserDetailInfo(userId, partyType, [](const std::shared_ptr<ArenaBattlePlayer>& player) {
        GuiManager::Get().LoadMainUi(ArenaUserInfoUiParam{.player = player}, UiPush::Push);
    });
}
