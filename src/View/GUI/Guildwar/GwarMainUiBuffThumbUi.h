#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UITexture.h"
#include "Entity/Guildwar.h"

struct GwarStabilityDef;
struct GwarTechDef;

// Something that helps or hampers the player's guild everywhere: its stability, or what a beast left to it.
class GwarMainUiBuffThumbUi : public Component {
public:
    void Setup(const GwarStabilityDef& stability);
    void Setup(const GuildwarSpotBuff& monsterBuff);
    void ShowTooltip();

private:
    void ShowStabilityBuffTooltip() const;
    void ShowMonsterBuffTooltip() const;
    void OpenTooltip(std::string title, std::string desc) const;

    Ref<UITexture> _icon;
    Ref<UILabel> _text;
    const GwarStabilityDef* _stabilityDef = nullptr;    // else a beast's gift:
    const GwarTechDef* _techDef = nullptr;
    GuildwarSpotBuff _singleBuff;
    FIELDS_ON(GwarMainUiBuffThumbUi, Component, _icon, _text)
    METHODS(GwarMainUiBuffThumbUi, ShowTooltip)
};
