/*
 * Shows an arena tier with two sprites, the outer one chosen by group and the inner one by class.
 * Both are hidden below tier 1.
 */
#include "View/Util/TierEmblem.h"

#include "Engine/Ui/UISprite.h"
#include "Logic/Common/ArenaUtil.h"

void ArenaUtil::SetTierEmblemSprites(int tierId, bool isChampion, const Ref<UISprite>& outer, const Ref<UISprite>& inner)
{
    // Indexed by group, so the order matters. The empty first entry is not used, since group 0
    // skips the assignment.
    static constexpr const char* metals[] = {"", "Tier01_Bronze", "Tier02_Silver", "Tier03_Gold", "Tier04_Platinum", "Tier05_Dia",
        "Tier06_Master", "Tier07_Legend", "Tier08_Champion"};
    const TierLook look = isChampion ? TierLook{championGroup} : GetTierLook(tierId);
    outer->SetActive(tierId >= 1);
    inner->SetActive(tierId >= 1 && (look.classNo || look.group == 0));
    if (look.group)
        outer->SetSpriteName(metals[look.group]);
    if (look.classNo)
        inner->SetSpriteName("Tier_Class" + std::to_string(look.classNo));
}
