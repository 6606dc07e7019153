#pragma once
#include "View/Effect/Sfx.h"

class UIWidget;

ENUM(FirstFrameHideOption, int, None, HideSelf, HideHierarchy)

// On a widget of an effect: shows the text of a slot, and takes width and height from the effect's clip.
class SfxNode : public Component, public SfxParamSlotListener {
public:
    void OnSfxParamSlotAssigned(int slotIdx, const SfxParamSlot& slot) override;
    void UpgradeVersion();    // with its effect

    void OnCreated() override;
    void OnEnabled() override;
    void OnFirstFrame() override;
    void OnFrame() override;

protected:
    virtual void TryReplaceResource();
    const SfxParamSlot& GetSlot() const;

private:
    void RestoreOnSecondFrame();
    void ShowHidden();
    void FollowSize(UIWidget& widget);

    int _paramSlotIdx = -1;       // none
    int _resourceSlotIdx = -1;    // of an old format
    bool _needTranslate = false;
    float _widgetWidth = 0, _widgetHeight = 0;    // clips move them
    FirstFrameHideOption _firstFrameHideOption{};

    Ref<Sfx> _cachedSfx;
    bool _started = false;
    float _prevWidgetWidth = 0, _prevWidgetHeight = 0;
    std::vector<Ref<UIWidget>> _hidden;    // for the frame
    uint32_t _hiddenFrame = 0;
    FIELDS_ON(
        SfxNode, Component, _paramSlotIdx, _resourceSlotIdx, _needTranslate, _widgetWidth, _widgetHeight, _firstFrameHideOption)
};

// The same for a label that also takes colours and size from the slot.
class SfxLabelNode : public SfxNode {
    void TryReplaceResource() override;
    FIELDS_ON(SfxLabelNode, SfxNode)
};

// Marks the object below which a layer of an effect lies.
class SfxLayerRoot : public Component {
    FIELDS_ON(SfxLayerRoot, Component)
};
