#pragma once
#include <string>

// What follows from the player's status.
namespace PlayerUtil {
    // What is there by now of Food, BloodCrystal or EvilCrystal (see EntranceFeeType).
    int CalcCurrentSteminaForFeeType(int feeType);

    // The picture of a player's portrait: below 100 one of the list, 100 the game master's, above that a hero's.
    const std::string& GetPlayerPortraitSpName(int portraitId);
}
