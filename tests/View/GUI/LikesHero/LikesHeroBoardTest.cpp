#include "DB/CharacterDB.h"
#include "Logic/Option/OfflineBook.h"
#include "Ports/ILikesHeroManager.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/LikesHero/LikesHeroBoardUiParam.h"
#include "tests/View/GUI/Base/OfflineScreens.h"

TEST_F(OfflineScreensTest, ALikeLeavesTheReaderOfABoardWhereHeIs)
{
    ILikesHeroManager& board = ILikesHeroManager::Get();
    Comments comments;
    OfflineBoard written;
    for (int64_t id = 30; id > 0; id--) {
        const Comment comment{.id = id, .writer = "Otto", .body = "Never falls."};
        comments.push_back(std::make_shared<Comment>(comment));
        written.comments.push_back(std::make_shared<Comment>(comment));
    }
    OfflineBook::Get().boards = {written};
    board.SetCharacterDefine(0, CharacterDB::Get().FindDef(110011));
    board.SetComments(comments);
    const Ref<UiCtrl> screen = gui->LoadMainUi(LikesHeroBoardUiParam());
    Wait();
    const Ref<UIListView> list = screen->GetObject().FindDown<UIListView>();
    list->SetFocusIndex(15);
    Wait();
    const float place = list->GetCurrScrollPos();
    ASSERT_GT(place, 0);
    list->GetListEntry(15)->Send("OnClickLike");
    Wait();
    EXPECT_EQ(1, comments[15]->recommendNum);
    EXPECT_NEAR(place, list->GetCurrScrollPos(), 1);
}
