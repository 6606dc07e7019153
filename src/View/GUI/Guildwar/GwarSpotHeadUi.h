#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UITexture.h"

struct GuildwarSpotData;
struct GuildwarSpotDef;

// Which spot a popup is about: its name and picture, whose it is, and how long nobody may attack it.
class GwarSpotHeadUi : public Component {
public:
    void Setup(std::string_view name, const GuildwarSpotDef& def, const GuildwarSpotData& spot);

private:
    Ref<UILabel> _spotName, _spotCoord, _spotState, _shieldTimeLeft, _occuGuild;
    Ref<UITexture> _spotIllust;
    FIELDS_ON(GwarSpotHeadUi, Component, _spotName, _spotCoord, _spotState, _shieldTimeLeft, _occuGuild, _spotIllust)
};
