#pragma once
#include "Framework/Settings/ClientSettings.h"
#include "Ports/IScreens.h"

// The publisher's terms of sale: what the player may give back, and how a subscription ends.
inline void ShowShopTerms() { IScreens::Get().ShowWebview(ClientSettings::Instance()._agreementUrl + "/terms/policy/view/1"); }
