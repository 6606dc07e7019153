#pragma once
#include "Ports/INimboFriends.h"
#include "Ports/UiParam.h"

// People of another network whom the player could invite.
struct GFInvitePopUpUiParam : UiParam {
    static constexpr UiId screen = UiId::NimboInvitePopUpUi;
    enum Type { Nimbo, Facebook, Etc };
    Type type = Nimbo;
    std::vector<SNSFriendInfo> friends;
};
