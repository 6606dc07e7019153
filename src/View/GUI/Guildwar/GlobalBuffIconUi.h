#pragma once
#include "Engine/Ui/UITexture.h"
#include "Logic/Battle/ModeContexts.h"

// Something that helps or hampers one side in a fight for a spot of the guild war: a technology, the war tower or the guild's
// stability. A touch explains it.
class GlobalBuffIconUi : public Component {
public:
    void SetupWithGwarBuff(const GwarBattleBuff& gwarBuff);
    void OnClickBuff();

    // The buffs of one side, in their order, as far as there are icons.
    static void ShowIn(std::span<const Ref<GlobalBuffIconUi>> icons, std::span<const GwarBattleBuff> buffs, bool isAllySide);

private:
    Ref<UITexture> _icon;
    GwarBattleBuff _gwarBuff;
    FIELDS_ON(GlobalBuffIconUi, Component, _icon)
    METHODS(GlobalBuffIconUi, OnClickBuff)
};
