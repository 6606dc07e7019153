/*
 * Draws the ranking by total hero power, with the same kind of entry for the player's own row as
 * for the list. Show builds the player's row from local data and takes his rank alone from the
 * result.
 */
#include "View/GUI/RankingBoard/RankingBoardHeroPowerPageUi.h"

#include "DB/I18N.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Text/PlayerText.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IGuildManager.h"
#include "Ports/IPlayerManager.h"

COMPONENT(HeroPowerRankingEntry)
COMPONENT(RankingBoardHeroPowerPageUi)

void HeroPowerRankingEntry::Setup(const TotalPowerRankingData& data)
{
    // Ranks count from zero and a negative one means unranked: 0 reads "1", -1 reads "-". Levels
    // count from zero as well.
    _ranking->SetText(data.rank < 0 ? "-" : I18N::Number(data.rank + 1));
    _level->SetText(std::to_string(data.lv + 1));
    _name->SetText(PlayerText::ToPlain(data.name));
    _guildName->SetText(PlayerText::ToPlain(data.guildName));
    _power->SetText(I18N::Number(data.power));
    _portrait->Setup(data.portrait, data.badge, data.nobility, UserThumbUi::hidden, true);
}

void RankingBoardHeroPowerPageUi::Show(const GetTotalPowerRankingResult& result)
{
    const PlayerStatus& player = IPlayerManager::Get().GetPlayerData();
    TotalPowerRankingData mine{.rank = result.myRank,
        .name = player.name,
        .portrait = player.portrait,
        .badge = player.badge,
        .guildName = IGuildManager::Get().guildName(),
        .lv = player.lv,
        .nobility = IGuildManager::Get().GetMyNobility()};
    // The player's power is summed here over his present heroes, not read from the result; without
    // heroes it stays 0.
    for (const auto& hero : ICharacterManager::Get().GetCharacterList())
        mine.power += CharacterUtil::GetTotalPower(*hero);
    _myRankingListEntry->Setup(mine);
    _rankingListView->Rows<HeroPowerRankingEntry>(
        result.rankings, [](HeroPowerRankingEntry& row, const TotalPowerRankingData& data) { row.Setup(data); });
}
