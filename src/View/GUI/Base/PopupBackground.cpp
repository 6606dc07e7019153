/*
 * Builds a dark, touchable sprite under a popup and passes clicks on it to that popup's
 * OnClickBeside.
 */
#include "View/GUI/Base/PopupBackground.h"

#include "Engine/Scene/World.h"
#include "Engine/Ui/Collider.h"
#include "Engine/Ui/UIRoot.h"
#include "Engine/Ui/UISprite.h"
#include "View/GUI/Base/UiCtrl.h"

COMPONENT(PopupBackground)

void PopupBackground::AddTo(UiCtrl& popup)
{
    const Ref<UIRoot> root = UIRoot::First();
    Object& object = *world::Create("Background", &popup.GetObject());
    object.SetSiblingIndex(0);
    UISprite& dark = object.Add<UISprite>();
    dark.SetSpriteName("dim");
    dark.SetDepth(-1);
    // Twice the root's size, so that it still covers the screen when the popup stands off the
    // middle.
    dark.SetSize(root ? root->manualWidth * 2 : 2560, root ? root->manualHeight * 2 : 2560);
    object.Add<Collider>().is2D = true;
    dark.ResizeCollider();
    object.Add<PopupBackground>();
}

void PopupBackground::OnClick() { GetObject().FindUp<UiCtrl>()->OnClickBeside(); }
