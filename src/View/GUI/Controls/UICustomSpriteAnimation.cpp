/*
 * Steps through sprite names by unscaled time. Convert packs the names into runs when the
 * component is created; OnFrame then counts frameIndex up and shows the run it falls in. Playing
 * and stopping work through two flags that OnFrame reads.
 */
#include "View/GUI/Controls/UICustomSpriteAnimation.h"

#include "Engine/Scene/Clocks.h"

#include <algorithm>

COMPONENT(UICustomSpriteAnimation)

void UICustomSpriteAnimation::OnCreated()
{
    if (!mSprite)
        mSprite = GetObject().Get<UISprite>();
    Convert();
}

bool UICustomSpriteAnimation::Convert()
{
    // Without new names the runs from before stay as they are.
    if (customAniNames.empty())
        return false;
    _frameCnt = int(customAniNames.size());
    _frameNodes.clear();
    // The names A, A, B become a run A from 0 and a run B from 2, with _frameCnt 3.
    for (int i = 0; i < _frameCnt; i++)
        if (i == 0 || customAniNames[size_t(i)] != _frameNodes.back().spriteName)
            _frameNodes.push_back({i, customAniNames[size_t(i)]});
    customAniNames.clear();
    return true;
}

void UICustomSpriteAnimation::CustomAniPlay()
{
    _customAniEnabel = true;
    mSnap = false;
    CustomResetToBeginning();
}

void UICustomSpriteAnimation::CustomAniStop()
{
    mActive = false;
    _customAniEnabel = false;
}

void UICustomSpriteAnimation::CustomResetToBeginning()
{
    mActive = true;
    if (!mSprite || customAniNames.empty())
        return;
    mSprite->SetSpriteName(customAniNames[0]);
    if (mSnap)
        mSprite->MakePixelPerfect();
}

void UICustomSpriteAnimation::OnFrame()
{
    if (!mActive || !mSprite || _frameNodes.empty())
        return;
    if (!_customAniEnabel)
        return mSprite->SetSpriteName(_frameNodes[0].spriteName);
    if (framesPerSecond < 1)
        return;
    const float step = 1 / float(framesPerSecond);
    // One step a frame is taken and the rest carries over, so the cap limits what a long stall can
    // pile up.
    mDelta += std::min(1.f, clocks.unscaledDelta);
    if (mDelta <= step)
        return;
    mDelta -= step;
    if (++frameIndex >= _frameCnt) {
        frameIndex = 0;
        mActive = mLoop;
    }
    if (mActive)
        mSprite->SetSpriteName(FindNode(frameIndex).spriteName);
}

const UICustomSpriteAnimation::FrameNode& UICustomSpriteAnimation::FindNode(int frame) const
{
    // With runs from 0 and 2, frame 1 finds the run at 2 and goes back to the one at 0.
    const auto next = std::ranges::upper_bound(_frameNodes, frame, {}, &FrameNode::frameNo);
    return next == _frameNodes.begin() ? *next : *std::prev(next);
}
