/*
 * Loads the raid result screen with a battle's total damage and checks that two labels run up from
 * +0 to the whole figure, with its separators, though no reply ever comes.
 */
#include "Engine/Ui/UILabel.h"
#include "Logic/Battle/BattleContext.h"
#include "View/GUI/Raid/RaidResultMainUiParam.h"
#include "tests/View/GUI/Base/OfflineScreens.h"

#include <algorithm>

// Without a server nobody knows any ranks.
TEST_F(OfflineScreensTest, TheRaidsResultShowsTheDamageAlsoWithoutAReply)
{
    const auto ctx = std::make_shared<BattleContext>();
    ctx->totalDmg = 5'000'000'321;
    gui->LoadMainUi(RaidResultMainUiParam{.battleCtx = ctx}, UiPush::None);
    const auto count = [&](std::string_view text) {
        return std::ranges::count(gui->GetCurrMainUi()->GetObject().FindAllDown<UILabel>(), text, &UILabel::GetText);
    };
    // Both labels are read before Wait, while the figure still stands at its start.
    EXPECT_EQ(count("+0"), 2);
    Wait(0.2);
    EXPECT_EQ(count("+5,000,000,321"), 2);
}
