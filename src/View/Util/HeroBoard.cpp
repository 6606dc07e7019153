/*
 * Requests a hero's board from the server and opens the screen once the reply is here.
 */
#include "View/Util/HeroBoard.h"

#include "DB/CharacterDB.h"
#include "DB/SoulstoneDB.h"
#include "Logic/NetLogic.h"
#include "Protocol/BoardCommands.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/LikesHero/LikesHeroBoardUiParam.h"

void GameViewUtil::ShowLikeHeroBoard(int charId, int64_t charNo)
{
    const CharacterDef& def = CharacterDB::Get().GetDef(charId);
    // The definition is captured by reference, so it must still exist when the reply comes.
    NetSend(NetLHBoardInfo(SoulstoneDB::Get().FindDefIdByCharId(def.id)), [&def, charNo](CharacterBoardResult& result) {
        // The comments go to NetLogic before the screen opens, as its parameter carries only the
        // grade and the points.
        NetLogic::Respond_NetLHGetBoardInfo(charNo, &def, result.bestComments, result.comments);
        GuiManager::Get().LoadMainUi(
            LikesHeroBoardUiParam{.grademark = result.grademark, .everagePnt = result.everagePnt}, UiPush::Push);
    });
}
