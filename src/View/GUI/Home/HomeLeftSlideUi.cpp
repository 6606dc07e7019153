/*
 * Answers the taps in the lobby's left menu, each handler leading to one screen, popup or portal
 * page. The handlers keep no state of their own and do not depend on each other. Among them only
 * the hero ranking sends a request here and waits for its reply.
 */
#include "View/GUI/Home/HomeLeftSlideUi.h"

#include "Ports/ILikesHeroManager.h"
#include "Ports/IPortal.h"
#include "Protocol/BoardCommands.h"
#include "View/GUI/Friend/FacebookFriendsInvitePopUpUiCtrl.h"
#include "View/GUI/Friend/GameFriendsMainUiCtrl.h"
#include "View/GUI/RankingBoard/RankingBoardParams.h"
#include "View/Util/GameViewUtil.h"

COMPONENT(HomeLeftSlideUi)

void HomeLeftSlideUi::OnClickRankingBoard()
{
    GoTo(UiId::RankingBoardUi, RankingBoardMainUiParam{.tab = RankingTab::ExploreRanking});
}
void HomeLeftSlideUi::OnClickRelationshipChart() { GoTo(UiId::RelationshipChartUi); }
void HomeLeftSlideUi::OnClickHeroRankingBt()
{
    // The rankings are stored before the screen is entered, so that it can find the new ones
    // there. Until the reply comes, the lobby stays as it is.
    NetSend(NetGetCharacterVoteRanking(), [](const GetCharacterVoteRankingResult& result) {
        ILikesHeroManager::Get().SetCharacterRankings(result.rankings);
        GoTo(UiId::LikesHeroMainUi);
    });
}
void HomeLeftSlideUi::OnClickFriends() { GameFriendsMainUiCtrl::Open(); }
void HomeLeftSlideUi::OnClickCouponBt() { Open(UiId::CouponPopupUi); }
void HomeLeftSlideUi::OnClickCommunity() { IPortal::Get().ShowHomePage(); }
void HomeLeftSlideUi::OnClickPortalDeepPage() { IPortal::Get().ShowDeepPage(); }
void HomeLeftSlideUi::OnClickFacebookFriends() { FacebookFriendsInvitePopUpUiCtrl::Open(); }
