#pragma once
#include "DB/BattleVocabulary.h"

// Names and sprites of slots, rarities and steps of promotion.

namespace ItemWearTypeS {
    const std::string& GetTypeString(ItemWearType type);
}

// Icons of currencies, from a few to a heap.
namespace RewardIconNames {
    constexpr std::string_view RewardsGolds[] = {
        "Item_RewardType_Gold_b", "Item_RewardType_Gold_c", "Item_RewardType_Gold_d", "Item_RewardType_Gold_e"};
    constexpr std::string_view RewardsGems[] = {"Item_RewardType_Gem_b", "Item_RewardType_Gem_c", "Item_RewardType_Gem_d"};
    constexpr std::string_view RewardsMileage[] = {
        "Item_RewardType_Mileage_b", "Item_RewardType_Mileage_c", "Item_RewardType_Mileage_d"};
    constexpr std::string_view RewardsGuildCoins[] = {"Item_RewardType_GuildCoin_b", "Item_RewardType_GuildCoin_c"};
    constexpr std::string_view RewardsArenaCoins[] = {"Item_RewardType_ArenaCoin_b", "Item_RewardType_ArenaCoin_c"};
    constexpr std::string_view RewardsPexp[] = {"Item_RewardType_PExp", "Item_RewardType_PExp_b"};
    constexpr std::string_view RewardsAncientCoins[] = {"Item_RewardType_AncientCoin_b"};
    constexpr std::string_view RewardsFriendlyCnt[] = {"Item_RewardType_FriendlyPnt_b"};
}

namespace SpriteNames {
    constexpr std::string_view rarityStars[] = {    // by a hero's rarity
        "Actionbar_1Star", "Actionbar_2Star", "Actionbar_3Star", "Actionbar_4Star", "Actionbar_5Star", "Actionbar_6Star"};
}

// The steps of a hero's promotion: seven phases, each with its first step and up to four diamonds.
namespace HeroPromote {
    constexpr int promoteDiamondCount[] = {0, 0, 1, 2, 0, 1, 2, 3, 0, 1, 2, 3, 4, 0, 1, 2, 3, 4, 0, 1, 2, 3, 4, 0};
    constexpr int promotePhase[] = {0, 1, 1, 1, 2, 2, 2, 2, 3, 3, 3, 3, 3, 4, 4, 4, 4, 4, 5, 5, 5, 5, 5, 6};

    std::string GetName(int promoteLv, bool optimizeWidth);    // "Captain + 2", or "Captain+2" for narrow labels
}

namespace ItemPromote {
    constexpr int promoteDiamondCount[] = {0, 0, 1, 2, 3, 4};    // by a gear's or costume's quality
}
