#include "View/GUI/Controls/UISpriteAnimator.h"

#include "Engine/Scene/Clocks.h"

COMPONENT(UISpriteAnimator)

void UISpriteAnimator::SetNamePrefix(std::string_view prefix)
{
    if (prefix == m_prefix)
        return;
    m_prefix = prefix;
    RebuildSpriteList();
}

void UISpriteAnimator::RebuildSpriteList()
{
    if (!m_sprite)
        m_sprite = GetObject().Get<UISprite>();
    m_atlasSprites = m_sprite ? m_sprite->GetAtlas()->List(m_prefix) : std::vector<std::string>();
}

void UISpriteAnimator::OnFrame()
{
    if (!m_sprite || m_atlasSprites.size() < 2)
        return;
    const float step = framesPerSecond > 0 ? 1 / framesPerSecond : 0;
    m_delta += clocks.gameDelta;
    if (m_delta <= step)
        return;
    m_delta = step > 0 ? m_delta - step : 0;
    m_spriteIndex = (m_spriteIndex + 1) % m_atlasSprites.size();
    m_sprite->SetSpriteName(m_atlasSprites[m_spriteIndex]);
}
