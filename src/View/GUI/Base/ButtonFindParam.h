#pragma once
#include "Engine/Base/Registry.h"
#include "Engine/Base/Vec.h"
#include "Engine/Ui/Collider.h"

class UIWidget;

// How a target is named. All screens know buttons and widgets; some know more.
ENUM(ButtonFindType, int, TutorialArea = -1, ButtonId, CharNameKey, ChapterNo, StageId, ActionBar, ItemId, UIWidget, ExploreHero0,
    ExploreHero1, ExploreHero2, ExploreHero3)

// What a tutorial wants to point at, and where a screen has found it.
struct ButtonFindParam {
    ButtonFindType findType{};
    std::string id;
    bool doFocus = false;    // the screen may scroll to it

    Vec3 worldPos;    // its middle, on the interface
    Ref<Collider> collider2D;
    Vec2 size;    // units

    void SetResult(const Object& found);
    void SetResult(Vec3 position);
    void SetResult(const UIWidget& widget);
};
