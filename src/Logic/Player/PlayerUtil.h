#pragma once

// What follows from the player's status.
namespace PlayerUtil {
    // What is there by now of Food, BloodCrystal or EvilCrystal (see EntranceFeeType).
    int CalcCurrentSteminaForFeeType(int feeType);
}
