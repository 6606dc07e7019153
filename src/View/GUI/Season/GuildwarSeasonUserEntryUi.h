#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/Guild/GuildFlagImg.h"

struct GuildwarTeamData;
struct GuildwarTeamInfo;

// A guild that takes part in a round of the guild war, in the colour of its team. Layouts leave out what they have no room for.
class GuildwarSeasonUserEntryUi : public Component {
public:
    void UpdateWith(const GuildwarTeamInfo& team);
    void UpdateWith(int teamIdx, const GuildwarTeamData& team);
    void ResetInfo();    // nobody

private:
    void Show(int nationId, const std::vector<int>& badgeUnits, int tier, int teamIdx);
    void ShowDetailButton(bool canView);
    void ShowTexts(std::string_view guild, std::string_view leader, int tier, int64_t points, int rank);

    Ref<UISprite> _nationalFlag, _gwarFlag;
    Ref<GuildFlagImg> _flagImg;
    Ref<UILabel> _guildname, _leadername, _classname, _pointValue, _teamRankingValue;
    Ref<UISmartButton> _detailViewBt;
    FIELDS_ON(GuildwarSeasonUserEntryUi, Component, _nationalFlag, _gwarFlag, _flagImg, _guildname, _leadername)
    MAYBE(GuildwarSeasonUserEntryUi, _classname, _pointValue, _teamRankingValue, _detailViewBt)
};
