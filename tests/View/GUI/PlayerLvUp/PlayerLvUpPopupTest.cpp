/*
 * Tests that the popup for a rise of several levels tells what the levels in between open. The old
 * level itself no longer counts: from 2 to 5 the text of level 3 is shown, from 3 to 5 it isn't.
 */
#include "DB/I18N.h"
#include "DB/PlayerLevelDB.h"
#include "Engine/Ui/UILabel.h"
#include "View/GUI/PlayerLvUp/PlayerLvUpPopupUiParam.h"
#include "tests/View/GUI/Base/Screens.h"

class PlayerLvUpPopupTest : public ScreensTest {
protected:
    // Levels as players count them.
    bool Says(int before, int after, const std::string& text)
    {
        // The popup counts levels from 0, so 2 to 5 is passed as 1 to 4.
        const Ref<UiCtrl> popup = gui->ShowPopup(PlayerLvUpPopupUiParam(before - 1, after - 1));
        return std::ranges::any_of(popup->GetObject().FindAllDown<UILabel>(),
            [&](const Ref<UILabel>& label) { return label->GetObject().IsActive() && label->GetText() == text; });
    }
};

TEST_F(PlayerLvUpPopupTest, SeveralLevelsAtOnceTellOfWhatOneOfThemOpens)
{
    I18N::ChangeLanguage(LangType::KOR);
    const std::string arena = PlayerLevelDB::Get().GetDef(3).Desc3(), heroes = PlayerLevelDB::Get().GetDef(5).Desc2();
    // An empty text could match an empty label and would prove nothing.
    ASSERT_NE("", arena);
    EXPECT_TRUE(Says(2, 5, arena));
    EXPECT_TRUE(Says(2, 5, heroes));
    EXPECT_FALSE(Says(3, 5, arena));
}
