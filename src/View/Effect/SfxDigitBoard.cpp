/*
 * Shows a whole number as a row of sprites. Changes to the number or its pictures go through
 * Rebuild, which looks up a sprite for each name and measures the row; OnFill then draws from that
 * list. While the board counts, OnFrame moves m_windingNumber towards m_number and rebuilds. The
 * sign is kept apart, so counting deals with magnitudes only.
 */
#include "View/Effect/SfxDigitBoard.h"

#include "Engine/Scene/Clocks.h"

COMPONENT(SfxDigitBoard)

void SfxDigitBoard::OnCreated()
{
    UIWidget::OnCreated();
    _atlas = atlases::Load(_atlasName);
    // The loaded number may be negative; Take splits off its sign.
    Take(m_number);
    // Starting at the goal keeps a board that goes on from its former number from counting up to
    // its first one.
    if (!m_startFromZero)
        m_windingNumber = double(m_number);
    Rebuild();
}

// ---- The number ----

void SfxDigitBoard::Take(int64_t num)
{
    m_isMinus = num < 0;
    m_number = std::abs(num);
    // Each new number waits for the delay again.
    m_localTime = 0;
}

void SfxDigitBoard::CountTo(int64_t num)
{
    Take(num);
    if (m_startFromZero)
        m_windingNumber = 0;
    Rebuild();
}

void SfxDigitBoard::SetNumber(int64_t num)
{
    Take(num);
    // With the count already at its goal OnFrame has nothing to do, yet the mode stays on for a
    // later CountTo.
    m_windingNumber = double(m_number);
    Rebuild();
}

void SfxDigitBoard::SetNumberWindingWithSpeed(int64_t num, float unitsPerSecond)
{
    m_isWindingMode = true;
    m_windingSpeed = unitsPerSecond;
    CountTo(num);
}

void SfxDigitBoard::SetNumberWinding(int64_t num, float seconds)
{
    // Must be worked out before CountTo changes the count. From 100 to 400 in 2 seconds gives 150
    // units a second, or 200 when it starts from zero. The delay comes on top.
    const double way = std::abs(double(std::abs(num)) - (m_startFromZero ? 0 : m_windingNumber));
    SetNumberWindingWithSpeed(num, float(way / std::max(seconds, 0.001f)));
}

void SfxDigitBoard::SetNumberWindingSmart(int64_t num, float secondsPerUnit, float maxSeconds)
{
    // With 0.1 seconds per unit and at most 3, the number 20 takes 2 seconds and 50 takes 3.
    SetNumberWinding(num, std::min(maxSeconds, float(std::abs(num)) * secondsPerUnit));
}

void SfxDigitBoard::SetWindingMode(bool isOn)
{
    m_isWindingMode = isOn;
    if (m_startFromZero)
        m_windingNumber = 0;
    Rebuild();
}

void SfxDigitBoard::OnFrame()
{
    if (!m_isWindingMode || m_windingNumber == double(m_number))
        return;
    m_localTime += clocks.gameDelta;
    if (m_localTime < m_windingDelayTime)
        return;
    const double step = double(m_windingSpeed) * clocks.gameDelta, goal = double(m_number);
    // Clamping lands exactly on the goal, which the comparison at the top relies on to stop.
    m_windingNumber = m_windingNumber < goal ? std::min(m_windingNumber + step, goal) : std::max(m_windingNumber - step, goal);
    Rebuild();
}

// ---- Its pictures ----

void SfxDigitBoard::SetAtlas(std::string name)
{
    _atlasName = std::move(name);
    _atlas = atlases::Load(_atlasName);
    Rebuild();
}

void SfxDigitBoard::SetDigitSpriteNamePrefix(std::string prefix)
{
    m_digitSpriteNamePrefix = std::move(prefix);
    Rebuild();
}

void SfxDigitBoard::SetCaptionSpriteName(std::string name)
{
    m_captionSpriteName = std::move(name);
    Rebuild();
}

void SfxDigitBoard::SetGap(float gap)
{
    m_gap = gap;
    Rebuild();
}

std::vector<std::string> SfxDigitBoard::GetSpriteNames() const
{
    std::vector<std::string> names;
    if (!m_captionSpriteName.empty() && m_captionSpriteName != "None")
        names.push_back(m_captionSpriteName);
    if (m_isMinus)
        names.push_back(m_digitSpriteNamePrefix + "-");
    for (const char digit : std::to_string(GetShown()))
        names.push_back(m_digitSpriteNamePrefix + digit);
    return names;
}

void SfxDigitBoard::Rebuild()
{
    m_sprites.clear();
    // Names without a sprite leave a null, which measuring and drawing pass over.
    for (const std::string& name : GetSpriteNames())
        m_sprites.push_back(_atlas ? _atlas->Find(name) : nullptr);
    int width = 0, height = 0;
    for (const SpriteData* sprite : m_sprites)
        if (sprite) {
            width += sprite->width;
            height = std::max(height, sprite->height);
        }
    SetSize(width, height);
    MarkAsChanged();
}

static Rect GetUv(const SpriteData& sprite, const Texture& texture)
{
    // Sprites are measured from the top of the texture, v from its bottom. In a texture of 128 by
    // 128, a sprite of 32 by 32 at x 64, y 0 gives {0.5, 0.75, 0.25, 0.25}.
    const float unitX = 1.f / float(texture.GetWidth()), unitY = 1.f / float(texture.GetHeight());
    return {float(sprite.x) * unitX, 1 - float(sprite.y + sprite.height) * unitY, float(sprite.width) * unitX,
        float(sprite.height) * unitY};
}

// One unit high, from its object downwards: the effect scales it.
void SfxDigitBoard::OnFill(UIGeometry& geometry)
{
    // The height is the divisor below.
    if (_height == 0)
        return;
    float x = 0;
    for (const SpriteData* sprite : m_sprites) {
        if (!sprite)
            continue;
        const float width = float(sprite->width) / float(_height);
        // A sprite in the list was found in _atlas, so _atlas can't be null here.
        const TextureRef texture = sprite->texture ? sprite->texture : _atlas->texture;
        x += x == 0 ? 0 : width * m_gap;
        geometry.UseTexture(texture);
        geometry.AddQuad(x, -1, x + width, 0, GetUv(*sprite, *texture), ForTexture(GetDrawColor(), texture));
        x += width;
    }
}
