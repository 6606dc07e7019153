#pragma once
#include "Engine/Base/Registry.h"
#include "Entity/CharacterBoard.h"

struct GetGuildStatusResult;
struct GetMailBoxStatusResult;
struct PlayerStatus;
struct ServerStatus;

// Which events a reply raises.
enum class ModifiedFlags : int {
    None,
    Player = 2,
    Characters = 4,
    Parties = 8,
    Items = 16,
    InvenSize = 32,
    Guild = 64,
    StageList = 128
};
FLAGS(ModifiedFlags)

// Turns what the server answers into state: hands it to the keepers of the player's state, always in the same order, and
// tells the screens. `cmd` is the path of the answered command.
namespace NetLogic {
    inline std::string currCmd;      // whose changes are applied now, or were last
    inline int activeChannel = 0;    // the chat channel that the player is in

    void DoProcessDefaultResult(std::string_view cmd, const DefaultResult& result);
    void DoProcessUnifiedChanged(std::string_view cmd, const std::shared_ptr<UnifiedChanged>& changed);
    void SendModifiedEvents(const DefaultResult& result, ModifiedFlags flags = ModifiedFlags::None);

    void DoProcessPlayerStatus(std::string_view cmd, const std::shared_ptr<PlayerStatus>& status);
    void DoProcessOfflinePlayer();    // without a server: the same. Items are all there from the saved game
    void DoProcessServerStatus(std::string_view cmd, const std::shared_ptr<ServerStatus>& status);

    // Their changes of the player's state were applied before.
    void DoProcessGetGuildStatusResult(std::string_view cmd, const GetGuildStatusResult& result);
    void DoProcessGetMailBoxStatusResult(std::string_view cmd, const GetMailBoxStatusResult& result);

    void Respond_NetLHGetBoardInfo(
        int64_t charNo, const CharacterDef* def, const Comments& bestComments, const Comments& comments);
    void Respond_NetLHFindComment(const Comments& bestComments, const Comments& comments);
    void Respond_NetLHGetHeroInfo(const std::shared_ptr<ArenaBattlePlayer>& player);
}
