/*
 * Shows the guildwar ranking from a cache, with the player's own guild in a separate entry, and
 * opens the popup about rewards. The ranking may have to be requested first, so OnInit hides the
 * own entry and Show fills the page once the data is there. Panel and popup don't remove
 * themselves: they call back to whoever opened them.
 */
#include "View/GUI/Guild/GuildLeaguePanelUi.h"

#include "DB/I18N.h"
#include "Framework/Settings/ListSettings.h"
#include "Framework/Text/PlayerText.h"
#include "Logic/Guildwar/GuildwarUtil.h"
#include "Logic/Rival/RankingCaches.h"

COMPONENT(GuildLeagueEntryUiCtrl)
COMPONENT(GuildLeagueRewardPopupUi)
COMPONENT(GuildLeaguePanelUi)

void GuildLeagueEntryUiCtrl::Setup(const GWarGuildRankingData& entry, const Color& frameColor)
{
    _bgFrame->SetColor(frameColor);
    // Places count from 0 here, so 0 reads "1"; -1 means the guild has none.
    _rank->SetText(entry.rank == -1 ? "-" : std::to_string(entry.rank + 1));
    _flag->Setup(entry.badgeUnits);
    _name->SetText(PlayerText::ToPlain(entry.name));
    _score->SetText(I18N::Number(entry.score));
}

void GuildLeaguePanelUi::OnInit()
{
    _myEntry->SetActive(false);
    GuildwarWorldWideGuildRankingCache::Get().GetCacheOrRequest(
        Opening(), [this](const std::shared_ptr<const GetGwarGuildRankingResult>& league) { Show(league); });
}

void GuildLeaguePanelUi::Show(std::shared_ptr<const GetGwarGuildRankingResult> league)
{
    const auto& colors = ListSettings::Get().uiAttrib;
    _myEntry->SetActive(bool(league->myRanking));
    // A guild without a ranking of its own leaves the entry hidden, and there is nothing to read
    // then.
    if (league->myRanking)
        _myEntry->Setup(*league->myRanking, colors.listRowColorA);
    // The list calls these functions later, while scrolling or on a touch. They hold the shared
    // pointer by value, which keeps the ranking alive after Show returns.
    _mainListView->Init(
        int(league->guildRankings.size()),
        [league, colors](Object& entry, int index) {
            layouts::FindPart<GuildLeagueEntryUiCtrl>(entry)->Setup(
                league->guildRankings[size_t(index)], index % 2 ? colors.listRowColorB : colors.listRowColorA);
        },
        {},
        [league](
            Object&, int index) { GuildwarUtil::ShowGuildwarGuildMemberPage(league->guildRankings[size_t(index)].guildUId); });
}

void GuildLeaguePanelUi::OnClickReward()
{
    const auto popup = _ctrlManager.LoadPanel<GuildLeagueRewardPopupUi>("Reward", "GUI/Guild/GuildLeagueRewardPopupUi");
    popup->cbClickedCancelButton = [this] { _ctrlManager.Destroy("Reward"); };
    popup->Init({});
}

void GuildLeagueRewardPopupUi::OnClickClose()
{
    // Called through a copy, because the callback destroys this popup and with it the field the
    // function is stored in.
    if (const auto close = cbClickedCancelButton)
        close();
}

void GuildLeaguePanelUi::OnClickClose()
{
    // Copied for the same reason as in the popup: the owner's callback may destroy this panel.
    if (const auto close = cbClickedCloseButton)
        close();
}

EscapeKey GuildLeaguePanelUi::OnEscapeKey()
{
    // The base class goes first, so an open popup gets the key before the page. The key counts as
    // taken either way and goes no further.
    if (UiCtrl::OnEscapeKey() == EscapeKey::Pass)    // the rewards aren't open
        OnClickClose();
    return EscapeKey::Taken;
}
