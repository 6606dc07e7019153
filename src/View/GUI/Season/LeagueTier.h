#pragma once
#include <string>

class UISprite;

// How screens show a tier of the guild-war league. Below 1 a guild has none.
namespace leagueTier {
    void ShowIcons(UISprite& icon, UISprite& grade, int tier);    // grey ones for none
    std::string GetName(int tier);                                // "Unrated" for none
}
