#pragma once
#include "Engine/Ui/UISprite.h"

// Plays a list of sprite names, one for each frame of the animation, in real time. Only the frames at which the name changes
// are kept.
class UICustomSpriteAnimation : public Component {
public:
    struct FrameNode {
        int frameNo = 0;    // from here on
        std::string spriteName;
        FIELDS(FrameNode, frameNo, spriteName)
    };

    int framesPerSecond = 30;                   // at most one step a frame of the screen
    std::vector<std::string> customAniNames;    // as a layout gives them; empty once converted

    bool Convert();          // false without names
    void CustomAniPlay();    // goes on where it stopped
    void CustomAniStop();    // keeps what is shown
    void CustomResetToBeginning();

    void OnCreated() override;
    void OnFrame() override;

private:
    const FrameNode& FindNode(int frame) const;

    int frameIndex = 0;
    bool mSnap = true;    // the sprite takes its picture's size when the animation is reset
    bool mLoop = true;
    Ref<UISprite> mSprite;    // else the one on the same object
    float mDelta = 0;
    bool mActive = true;
    int _frameCnt = 0;
    std::vector<FrameNode> _frameNodes;
    bool _customAniEnabel = true;    // else the first frame is held
    FIELDS_ON(UICustomSpriteAnimation, Component, framesPerSecond, customAniNames, mSnap, mLoop, _frameCnt, _frameNodes,
        _customAniEnabel)
    MAYBE(UICustomSpriteAnimation, mSprite)
    METHODS(UICustomSpriteAnimation, CustomAniPlay, CustomAniStop)
};
