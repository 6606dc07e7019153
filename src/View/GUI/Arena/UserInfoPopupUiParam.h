#pragma once
#include "Ports/IArenaDataManager.h"
#include "Ports/Party.h"
#include "Ports/UiParam.h"

struct GuildMember;

// Who another player is: his guild, his place in the arena, his parties.
//   Open(UserInfoPopupUiParam{._userdata = opponent});
//   Open(UserInfoPopupUiParam{.mode = UserInfoPopupUiParam::GuildMember, .member = member, .guildName = guild.name});
struct UserInfoPopupUiParam : UiParam {
    static constexpr UiId screen = UiId::UserInfoPopupUi;
    enum Mode { GuildMember, ArenaUser, ChatUser, GuildwarDefense };
    Mode mode = ArenaUser;
    std::optional<ArenaUserData> _userdata;        // in all modes but GuildMember
    std::shared_ptr<struct GuildMember> member;    // in that mode
    std::string guildName;
    int partyType = CharacterPartyType::ArenaDefense;    // shown first
    bool _forceDisableTierInfo = false;

    // What the buttons do. One without an action does nothing. After a change, popup.Refresh() shows it.
    using Action = std::function<void(UiCtrl& popup)>;
    Action cbClickedWhisperButton;
    Action cbClickedInviteButton, cbClickedMandateButton, cbClickedBossButton, cbClickedKickoutButton,
        cbClickedBlockButton;    // for ChatUser. What only a king may do asks first
    Action cbClickedDelegateButton, cbClickedAppointButton, cbClickedDismissButton,
        cbClickedBanishButton;    // for GuildMember, after a question
};
