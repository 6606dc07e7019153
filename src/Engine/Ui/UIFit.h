#pragma once
#include "Engine/Ui/UIFlow.h"
#include "Engine/Ui/UILabel.h"

// A card that is as high as what it shows:  box.card @full 28,88,28,214 +UIFit(pad=14 least=90)
// What stands around it in its layout closes up, so that the whole popup gets lower.
class UIFit : public Component {
public:
    float pad = 14;                             // below the content
    float least = 60;                           // the height that always remains
    std::vector<UIFlow::Follower> followers;    // how everything in the layout follows when that grows downwards

    void OnLateFrame() override;

private:
    void TakeAway(float height);
    float FindContentBottom() const;
    size_t HashTexts() const;

    float _taken = 0;
    size_t _texts = 0;
    FIELDS_ON(UIFit, Component, pad, least, followers)
};
