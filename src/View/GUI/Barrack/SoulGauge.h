#pragma once

class UILabel;
class UIProgressBar;

// How many soul stones the player has of those that the next step takes. Full at the highest rarity.
void ShowSoulGauge(UIProgressBar& gauge, UILabel& info, int held, int needed, bool isMaxRarity);
