#include "View/GUI/Home/HomeLeftSlideUi.h"

#include "Ports/ILikesHeroManager.h"
#include "Ports/IPortal.h"
#include "Protocol/BoardCommands.h"
#include "View/GUI/Friend/FacebookFriendsInvitePopUpUiCtrl.h"
#include "View/GUI/Friend/GameFriendsMainUiCtrl.h"
#include "View/GUI/RankingBoard/RankingBoardParams.h"
#include "View/Util/GameViewUtil.h"

COMPONENT(HomeLeftSlideUi)

using GameViewUtil::GoToMainUi;

void HomeLeftSlideUi::OnClickRankingBoard()
{
    GoToMainUi(UiId::RankingBoardUi, RankingBoardMainUiParam{.tab = RankingTab::ExploreRanking});
}
void HomeLeftSlideUi::OnClickRelationshipChart() { GoToMainUi(UiId::RelationshipChartUi); }
void HomeLeftSlideUi::OnClickHeroRankingBt()
{
    NetSend(NetGetCharacterVoteRanking(), [](const GetCharacterVoteRankingResult& result) {
        ILikesHeroManager::Get().SetCharacterRankings(result.rankings);
        GoToMainUi(UiId::LikesHeroMainUi);
    });
}
void HomeLeftSlideUi::OnClickFriends() { GameFriendsMainUiCtrl::Open(); }
void HomeLeftSlideUi::OnClickCouponBt() { GameViewUtil::GoToPopup(UiId::CouponPopupUi); }
void HomeLeftSlideUi::OnClickCommunity() { IPortal::Get().ShowHomePage(); }
void HomeLeftSlideUi::OnClickPortalDeepPage() { IPortal::Get().ShowDeepPage(); }
void HomeLeftSlideUi::OnClickFacebookFriends() { FacebookFriendsInvitePopUpUiCtrl::Open(); }
