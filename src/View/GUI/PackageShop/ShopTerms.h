#pragma once
#include "View/GUI/GameConfig/AccountTools.h"

// The publisher's terms of sale: what the player may give back, and how a subscription ends.
inline void ShowShopTerms() { account::ShowWebPage("/terms/policy/view/1"); }
