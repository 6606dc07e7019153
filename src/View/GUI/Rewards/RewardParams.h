#pragma once
#include "Entity/Character.h"
#include "Entity/Reward.h"
#include "Ports/UiParam.h"

class UIWidget;
struct CharacterDef;
struct RewardGroupDef;

// What the screens are told that show rewards and new heroes.

// Rewards that the player has just received, page by page; new heroes are presented at the end.
//   GuiManager::Get().ShowPopup(RewardPopupUiParam{.rewardArray = result.rewards});
struct RewardPopupUiParam : UiParam {
    static constexpr UiId screen = UiId::RewardPopupUi;
    std::vector<Reward> rewardArray;
    bool effect = true;           // false: a plain list
    std::string title;            // none: the usual one
    bool heroIntoMail = false;    // bought: heroes and tickets went to the mailbox
};

// What something will give, in one row.
struct CommonRewardPopupUiParam : UiParam {
    static constexpr UiId screen = UiId::CommonRewardPopupUi;
    std::vector<Reward> rewardArray;
    bool effect = false;
};

// Explains a reward, a group of them or any text, beside the icon that was touched. See RewardTooltipCtrl::Show.
struct RewardTooltipCtrlParam : UiParam {
    static constexpr UiId screen = UiId::RewardTooltipCtrl;
    std::optional<Reward> reward;
    const RewardGroupDef* rewardGroupDef = nullptr;
    std::string title, desc;    // without a reward and a group
    Ref<UIWidget> iconWidget;
    float spaceWithIcon = 10;
    bool bForceLocation = false;    // in the middle of the screen
};

// Presents a new hero or guardian. A main screen: LoadMainUi(SummonProgressUiParam{.charId = id}, UiPush::PushAll)
struct SummonProgressUiParam : UiParam {
    static constexpr UiId screen = UiId::SummonProgressUi;
    int charId = 0;
    int changedItemId = -1;    // what a second copy was turned into
    bool sceneChangeEffectOnEnd = true;
};

// Presents a hero or guardian after its evolution. Guardians have a layout of their own: UiId::GuardianEvolutionProgressUi.
struct EvolutionProgressUiParam : UiParam {
    static constexpr UiId screen = UiId::EvolutionProgressUi;
    enum class Usage { Evolution, Summon };
    Usage usage = Usage::Evolution;
    const CharacterDef* beforeDef = nullptr;    // what it was, or what was summoned
    std::shared_ptr<ICharacter> hero;           // null for a summon
    std::vector<int> newSkills;
    bool makeSoulStone = false;    // the evolution made a soul stone, too
};

// Shows a hero that the player may not own, at any rarity and level.
struct HeroPreviewPopupUiParam : UiParam {
    static constexpr UiId screen = UiId::HeroPreviewPopupUi;
    int charId = 0;    // of any rarity
};
