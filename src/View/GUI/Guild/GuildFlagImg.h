#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "Engine/Ui/UITexture.h"

// A guild's badge is four numbers: the shape, the sign upon it, and the colour of each.
namespace guildbadge {
    bool IsWhole(const std::vector<int>& badgeUnits);    // all four lead to something
    void ShowShape(UITexture& texture, int flagId);
    Color GetColor(int index);    // white for one that there isn't
}

// The badge alone.
class GuildFlagImg2 : public Component {
public:
    void Setup(const std::vector<int>& badgeUnits);    // none or a spoilt one: nothing to see

private:
    Ref<UITexture> _flagBorder, _emblem;
    FIELDS_ON(GuildFlagImg2, Component, _flagBorder, _emblem)
};

// The badge with the guild's league, its level and its tier in the war.
class GuildFlagImg : public GuildFlagImg2 {
public:
    static constexpr int none = -1;
    void Setup(const std::vector<int>& badgeUnits, int leagueLv, int rank, int classNumber);

private:
    Ref<UILabel> _leagueLv, _rank;
    Ref<UISprite> _tierIcon, _tierClass;
    FIELDS_ON(GuildFlagImg, GuildFlagImg2, _leagueLv, _rank, _tierIcon, _tierClass)
};
