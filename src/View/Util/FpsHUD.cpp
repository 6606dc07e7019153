/*
 * Shows the frame rate as a label on a dark ground, on a panel hung under the UI root and not
 * under this component's own object. The first frame builds the panel, each later reading of
 * FrameRate changes the text, and the end of the component takes the panel down.
 */
#include "View/Util/FpsHUD.h"

#include "Engine/Scene/Clocks.h"
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UIPanel.h"
#include "Engine/Ui/UIRoot.h"
#include "Engine/Ui/UISprite.h"
#include "Framework/Compat/QvUtilScene.h"
#include "Framework/Text/Format.h"

#include <algorithm>

COMPONENT(FpsHUD)

void FpsHUD::OnFirstFrame()
{
    // Without a UI root nothing is built and _label stays empty, so the later methods test it.
    const Ref<UIRoot> root = UIRoot::First();
    if (!root)
        return;
    const Vec2 screen = UIRoot::GetDesignSize();
    const Ref<UIPanel> panel = QvUtil::AddChild<UIPanel>(root->GetObject(), "FpsHUD");
    panel->SetDepth(40'000);    // above every screen
    const Ref<UISprite> ground = QvUtil::AddChild<UISprite>(panel->GetObject());
    ground->SetSpriteName("dim");
    ground->SetColor({0, 0.5f, 0, 0.8f});
    ground->SetSize(100, 30);
    // Half the size, 50 and 15, is added inwards from the corner: on a 1280x720 screen the centre
    // lies at (-590, 345).
    ground->GetObject().SetLocalPosition({50 - screen.x / 2, screen.y / 2 - 15, 0});
    _label = QvUtil::AddChild<UILabel>(panel->GetObject());
    _label->SetDepth(1);
    _label->SetText(_text);
    _label->SetSize(100, 30);
    _label->SetEffect(LabelEffect::Outline);
    _label->GetObject().SetLocalPosition({50 - screen.x / 2, screen.y / 2 - 15, 0});
}

void FpsHUD::OnFrame()
{
    const auto rate = _rate.Count(_updateInternal, _decimal);
    if (!rate)
        return;
    _text = *rate + " FPS";
    if (_label)
        _label->SetText(_text);
}

void FpsHUD::OnDestroyed()
{
    // The label's parent is the panel, so the ground goes with it.
    if (_label)
        world::Destroy(Ref<Object>(_label->GetObject().GetParent()));
}
