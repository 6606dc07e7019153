/*
 * Slot contents of the owning effect are written onto a label here, and sizes moved by a clip are
 * passed on to the widget. OnCreated finds the effect and subscribes, OnFirstFrame does the first
 * write, and later assignments write again through TryReplaceResource, which SfxLabelNode
 * overrides. Separately, OnEnabled can switch widgets off, and OnFrame brings them back in a later
 * frame.
 */
#include "View/Effect/SfxNode.h"

#include "DB/I18N.h"
#include "DB/LocalizeDB.h"
#include "Engine/Scene/Clocks.h"
#include "Engine/Ui/UILabel.h"
#include "Framework/Math/CRC32.h"
#include "View/Effect/SfxUtil.h"

#include <utility>

COMPONENT(SfxNode)
COMPONENT(SfxLabelNode)
COMPONENT(SfxLayerRoot)

void SfxNode::OnCreated()
{
    _cachedSfx = SfxUtil::GetOwnerSfx(GetObject());
    if (_paramSlotIdx >= 0 && _cachedSfx)
        _cachedSfx->AddParamSlotListener(Ref<SfxParamSlotListener>(this, GetLife()));
}

void SfxNode::OnFirstFrame()
{
    _started = true;
    TryReplaceResource();
}

void SfxNode::OnSfxParamSlotAssigned(int, const SfxParamSlot&)
{
    // Slots filled before the first frame are not lost, as OnFirstFrame reads the slot itself.
    if (_started)
        TryReplaceResource();
}

void SfxNode::UpgradeVersion()
{
    // An old index of 2 moves to _paramSlotIdx and leaves -1 behind, so a second call changes
    // nothing.
    if (_resourceSlotIdx != -1)
        _paramSlotIdx = std::exchange(_resourceSlotIdx, -1);
}

const SfxParamSlot& SfxNode::GetSlot() const
{
    static const SfxParamSlot none;
    return _cachedSfx ? _cachedSfx->GetParamSlot(_paramSlotIdx) : none;
}

// ---- The first frame is not shown: the effect has not been placed yet ----

void SfxNode::OnEnabled()
{
    // Widgets still hidden from an earlier enabling must come back first: the filter below drops
    // disabled ones, and they would stay dark for good.
    ShowHidden();
    if (_firstFrameHideOption == FirstFrameHideOption::HideHierarchy)
        _hidden = GetObject().FindAllDown<UIWidget>();
    else if (_firstFrameHideOption == FirstFrameHideOption::HideSelf)
        _hidden = {GetObject().Get<UIWidget>()};
    // Widgets that were already off are not noted, so ShowHidden does not switch them on.
    std::erase_if(_hidden, [](const Ref<UIWidget>& widget) { return !widget || !widget->IsEnabled(); });
    for (const Ref<UIWidget>& widget : _hidden)
        widget->SetEnabled(false);
    _hiddenFrame = clocks.frame;
}

void SfxNode::RestoreOnSecondFrame()
{
    if (clocks.frame > _hiddenFrame)
        ShowHidden();
}

void SfxNode::ShowHidden()
{
    for (const Ref<UIWidget>& widget : std::exchange(_hidden, {}))
        if (widget)
            widget->SetEnabled(true);
}

void SfxNode::OnFrame()
{
    if (const Ref<UIWidget> widget = GetObject().Get<UIWidget>())
        FollowSize(*widget);
    RestoreOnSecondFrame();
}

void SfxNode::FollowSize(UIWidget& widget)
{
    // Only a change is written, so a size that stays 0 leaves the widget's own; 10.9 is cut to 10.
    if (std::exchange(_prevWidgetWidth, _widgetWidth) != _widgetWidth)
        widget.SetWidth(int(_widgetWidth));
    if (std::exchange(_prevWidgetHeight, _widgetHeight) != _widgetHeight)
        widget.SetHeight(int(_widgetHeight));
}

// ---- What the slot holds ----

template<class LocalDB> static const LocalizeDef* FindText(const std::string& key)
{
    return LocalDB::Get().FindDef(CRC32::GetHash(key));
}

static std::string TranslateName(const std::string& key)
{
    // The first table that knows the key wins, and a key known to none is shown as it is.
    if (FindText<CharNameLocalDB>(key))
        return Tr<CharNameLocalDB>(key);
    if (FindText<DirectionLocalDB>(key))
        return Tr<DirectionLocalDB>(key);
    return FindText<UiLocalDB>(key) ? Tr(key) : key;
}

void SfxNode::TryReplaceResource()
{
    const SfxParamSlot& slot = GetSlot();
    const Ref<UILabel> label = GetObject().Get<UILabel>();
    const auto* text = slot.Get<std::string>();
    if (label && text && !slot.callback)    // a callback fills the label itself
        label->SetText(_needTranslate ? TranslateName(*text) : *text);
}

static void Apply(const SfxLabelProperty& look, UILabel& label)
{
    // A top colour counts only together with FlagColor: flags 3 give a gradient, 1 a flat colour,
    // and 2 just clears the gradient.
    const bool hasColor = look.flags & SfxLabelProperty::FlagColor;
    if (hasColor && (look.flags & SfxLabelProperty::FlagColorTop))
        label.SetGradient(look.GetColorTop(), look.GetColor());
    else
        label.ClearGradient();
    if (hasColor && !(look.flags & SfxLabelProperty::FlagColorTop))
        label.SetColor(look.GetColor());
    if (look.flags & SfxLabelProperty::FlagColorEffect)
        label.SetEffectColor(look.GetColorEffect());
    if (look.flags & SfxLabelProperty::FlagFontSize)
        label.SetFontSize(look.GetFontSize());
    label.SetText(look.text);
}

void SfxLabelNode::TryReplaceResource()
{
    const Ref<UILabel> label = GetObject().Get<UILabel>();
    if (!label)
        return;
    if (const auto* look = GetSlot().Get<SfxLabelProperty>())
        Apply(*look, *label);
    else if (const auto* text = GetSlot().Get<std::string>())
        label->SetText(*text);
}
