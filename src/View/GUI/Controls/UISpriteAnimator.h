#pragma once
#include "Engine/Ui/UISprite.h"

// Plays all pieces of a sprite's atlas whose names begin alike, by name, for ever.
class UISpriteAnimator : public Component {
public:
    float framesPerSecond = 30;    // at most one step a frame of the screen

    const std::string& GetNamePrefix() const { return m_prefix; }
    void SetNamePrefix(std::string_view prefix);
    void RebuildSpriteList();

    void OnFirstFrame() override { RebuildSpriteList(); }
    void OnFrame() override;

private:
    std::string m_prefix;
    Ref<UISprite> m_sprite;    // else the one on the same object
    std::vector<std::string> m_atlasSprites;
    float m_delta = 0;
    size_t m_spriteIndex = 0;
    FIELDS_ON(UISpriteAnimator, Component, framesPerSecond, m_prefix)
    MAYBE(UISpriteAnimator, m_sprite)
};
