/*
 * Fills the reward entries of help pages from local tables, once, on the first frame of each
 * component. Both components pick their rewards from a DB and hand them to Fill, which leaves an
 * entry alone unless it implements IRewardEntryUi.
 */
#include "DB/ArenaRankingRewardDB.h"
#include "DB/LeagueTierDB.h"
#include "Engine/Scene/Object.h"
#include "Framework/Time/ClockManager.h"
#include "View/GUI/Help/IRewardEntryUi.h"

#include <algorithm>

// Parts of help pages that show what can be won at present.

static void Fill(const Ref<Component>& entry, const Reward& reward, bool showCount)
{
    if (auto* const ui = dynamic_cast<IRewardEntryUi*>(entry.Get()))
        ui->Setup(reward, showCount, false, false);
}

// The rewards of the highest arena rank.
class HelpUiUtil_ArenaRankingRewardsFill : public Component {
public:
    void OnFirstFrame() override
    {
        const auto& bands = ArenaRankingRewardDB::Get().GetAllDefs();
        // The lowest sortKey counts as the highest rank. On an empty table min_element gives
        // end(), which becomes an empty reward list.
        const auto first = std::ranges::min_element(bands, {}, &ArenaRankingRewardDef::sortKey);
        const std::vector<Reward> rewards = first == bands.end() ? std::vector<Reward>() : (*first)->rewards();
        // Spare entries are hidden: with 5 entries and 3 rewards, entries 3 and 4 go dark. Rewards
        // beyond the last entry are left out.
        for (size_t i = 0; i < _entryUis.size(); i++) {
            _entryUis[i]->SetActive(i < rewards.size());
            if (i < rewards.size())
                Fill(_entryUis[i], rewards[i], false);
        }
    }

private:
    std::vector<Ref<Component>> _entryUis;
    FIELDS_ON(HelpUiUtil_ArenaRankingRewardsFill, Component, _entryUis)
};
COMPONENT(HelpUiUtil_ArenaRankingRewardsFill)

// The first reward of this month's guild-war season.
class HelpUiUtil_GuildwarSeasonRewardsFill : public Component {
public:
    void OnFirstFrame() override
    {
        const auto& tiers = LeagueTierDB::Get().GetAllDefs();
        if (tiers.empty())
            return;
        const std::vector<Reward> rewards = tiers.front()->GetRewardsByMonth(ClockManager::Get().clientDateTime().GetMonth());
        // Without a reward for this month the entry stays as laid out.
        if (!rewards.empty())
            Fill(_entryUi, rewards.front(), true);
    }

private:
    Ref<Component> _entryUi;
    FIELDS_ON(HelpUiUtil_GuildwarSeasonRewardsFill, Component, _entryUi)
};
COMPONENT(HelpUiUtil_GuildwarSeasonRewardsFill)
