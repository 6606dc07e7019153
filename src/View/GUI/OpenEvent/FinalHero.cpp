/*
 * Puts one soul stone into a reward slot and, where possible, loads its hero's portrait; any other
 * item hides the slot.
 */
#include "View/GUI/OpenEvent/FinalHero.h"

#include "DB/CharacterDB.h"
#include "DB/SoulstoneDB.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Logic/Item/ItemUtil.h"
#include "View/Util/TextureLoader.h"

void openEvent::ShowHero(RewardEntryUiCtrl& icon, const Ref<UITexture>& face, int soulStoneId)
{
    if (!SoulstoneDB::Get().FindDef(soulStoneId))    // it gives something else
        return icon.SetActive(false);
    icon.Setup(Reward(ItemUtil::GetRewardType(soulStoneId), 1, soulStoneId), {.showCount = false});
    const CharacterDef* hero = CharacterDB::Get().FindDef(CharacterUtil::SoulstoneIdToMinRarityCharId(soulStoneId));
    // Without a texture or a hero definition the stone still shows, only the portrait is skipped.
    if (face && hero)
        TextureLoader::Load(*face, "Images/Illust/CharacterSmall/" + hero->portrait);
}
