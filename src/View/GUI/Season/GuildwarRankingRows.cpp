/*
 * Fills one row of the guild ranking from a ranker's record: nation, names, score, rank and its
 * change, places won, league and badge. Missing data is replaced by a hidden flag, an empty text
 * or a zero, so that a reused row does not keep what it showed before.
 */
#include "View/GUI/Season/GuildwarRankingRows.h"

#include "DB/I18N.h"
#include "DB/LeagueNationDB.h"
#include "Framework/Text/PlayerText.h"
#include "Logic/Common/GameConst.h"
#include "Logic/Guildwar/GuildwarUtil.h"
#include "Ports/IGuildwarSeasonManager.h"
#include "View/GUI/Season/LeagueTier.h"
#include "View/Util/DisplayTexts.h"
#include "View/Util/RankText.h"

COMPONENT(GuildwarSeasonRankingGuildEntryUi)

void GuildwarSeasonRankingGuildEntryUi::UpdateWith(const GuildwarRankingTeamInfo& ranker)
{
    // An unknown nation code hides the flag and empties the name.
    const bool hasNation = LeagueNationDB::Get().FindDef(ranker.nationCode) != nullptr;
    _nationalFlag->SetActive(hasNation);
    if (hasNation)
        _nationalFlag->SetSpriteName(UiUtil::GetNationFlagName(ranker.nationCode));
    if (_nationName)
        _nationName->SetText(hasNation ? UiUtil::GetNationName(ranker.nationCode) : "");
    _guildname->SetText(PlayerText::ToPlain(ranker.guildName));
    _leadername->SetText(PlayerText::ToPlain(ranker.guildLeader));
    _pointValue->SetText(Tr("점", I18N::Number(ranker.score)));
    _rankingValue->SetText(FormatRank(ranker.guildRankingValue));
    _rankingValueDiff->SetText(GuildwarUtil::GetRankDiff(ranker.guildRankingValue, ranker.guildPrevRankingValue));
    const std::array<Ref<UILabel>, 3> places{_firstValue, _secondValue, _thirdValue};
    // Records may be fewer than the labels: with two of them, the third label shows 0. A label the
    // layout does not have is skipped.
    for (size_t i = 0; i < places.size(); i++)
        if (places[i])
            places[i]->SetText(Tr("회", i < ranker.matchRecords.size() ? ranker.matchRecords[i] : 0));
    // A class number below 1 is shown as the tier TierMaxValue gives.
    leagueTier::ShowIcons(*_leagueIcon, *_leagueClass, ranker.classNumber < 1 ? GameConst::TierMaxValue() : ranker.classNumber);
    _flagImg2->Setup(ranker.badgeUnits);
}
