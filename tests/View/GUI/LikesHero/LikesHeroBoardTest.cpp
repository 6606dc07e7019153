/*
 * Tests two screens for readers: a like on a hero's board must not scroll the list, and a long
 * letter must keep a readable font size. The board's comments are prepared twice, for the manager
 * that the screen shows and for the offline book, so that the liked comment exists in both.
 */
#include "DB/CharacterDB.h"
#include "Engine/Ui/UILabel.h"
#include "Entity/Mail.h"
#include "Logic/Option/OfflineBook.h"
#include "Ports/ILikesHeroManager.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/LikesHero/LikesHeroBoardUiParam.h"
#include "View/GUI/Mail/MailParams.h"
#include "tests/View/GUI/Base/OfflineScreens.h"

#include <algorithm>

TEST_F(OfflineScreensTest, ALikeLeavesTheReaderOfABoardWhereHeIs)
{
    ILikesHeroManager& board = ILikesHeroManager::Get();
    Comments comments;
    OfflineBoard written;
    // Ids fall from 30 to 1, so index 15 holds id 15. Each list gets its own copies, and a change
    // in one doesn't show in the other.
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
    // At place 0 a jump back to the top would go unnoticed.
    ASSERT_GT(place, 0);
    list->GetListEntry(15)->Send("OnClickLike");
    Wait();
    EXPECT_EQ(1, comments[15]->recommendNum);
    EXPECT_NEAR(place, list->GetCurrScrollPos(), 1);
}

// Words that are longer than a line are cut for the label. It ends all other lines itself, or long letters become tiny.
TEST_F(OfflineScreensTest, ALongLetterCanBeRead)
{
    std::string body;
    // Adds 22 characters a turn and stops at 506, the first length that isn't below 500.
    while (body.size() < 500)
        body += "Words and more words. ";
    const Mail mail{.type = MailType::Normal, .title = "Hello"};
    const Ref<UiCtrl> letter =
        gui->ShowPopup(UiId::MailContextPopupUi2, MailContextPopupUiParam{.mail = std::make_shared<Mail>(mail), .body = body});
    Wait();
    const std::vector<Ref<UILabel>> labels = letter->GetObject().FindAllDown<UILabel>();
    // The label with the longest text is taken to be the letter's body.
    const auto longest = std::ranges::max_element(labels, {}, [](const Ref<UILabel>& label) { return label->GetText().size(); });
    EXPECT_GE((*longest)->GetFinalFontSize(), 13);
}
