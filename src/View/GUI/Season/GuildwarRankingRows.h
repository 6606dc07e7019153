#pragma once
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Guild/GuildFlagImg.h"

struct GuildwarRankingTeamInfo;

// A guild in the rankings of the guild-war league.
class GuildwarSeasonRankingGuildEntryUi : public UIListEntry {
public:
    void UpdateWith(const GuildwarRankingTeamInfo& ranker);

private:
    Ref<UISprite> _nationalFlag, _leagueIcon, _leagueClass;
    Ref<GuildFlagImg2> _flagImg2;
    Ref<UILabel> _guildname, _leadername, _rankingValue, _rankingValueDiff, _pointValue;
    Ref<UILabel> _nationName;                               // for the ranking of the nations
    Ref<UILabel> _firstValue, _secondValue, _thirdValue;    // how often it came in on each place
    FIELDS_ON(GuildwarSeasonRankingGuildEntryUi, UIListEntry, _nationalFlag, _leagueIcon, _leagueClass, _flagImg2, _guildname,
        _leadername, _rankingValue, _rankingValueDiff, _pointValue)
    MAYBE(GuildwarSeasonRankingGuildEntryUi, _nationName, _firstValue, _secondValue, _thirdValue)
};
