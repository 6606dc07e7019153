/*
 * Declares the page that raises gear by levels: ShowItem fills cost, levels and sockets from the
 * base item, and both buttons lead to EnhanceStart.
 */
#pragma once
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/Forge/ForgePageUi.h"
#include "View/GUI/Item/ItemInfoUi.h"

struct GearItemDef;

// Raises a piece of gear by one level, or by as many as the player can pay for.
class ItemEnhancePageUi : public ForgePageUi {
public:
    void OnClickEnhanceBt() { EnhanceStart(false); }
    void OnClickMaxEnhanceBt();

protected:
    void ShowItem() override;

private:
    // One option of the item; its place in _stats is the option's index, with the main option at
    // 0.
    struct StatLine {
        Ref<Object> line, arrow;
        Ref<UILabel> name, curr, next, gain;
        FIELDS(StatLine, line, arrow, name, curr, next, gain)
    };
    void ShowCost(const GearItemDef& gear);
    void ShowLevels(const GearItemDef& gear);
    void EnhanceStart(bool maxEnhance);
    // Expects the number held before the stones were spent, as the slot counts down from it.
    std::vector<ForgeThrow> MakeThrows(const ItemDef& material, int held, int needed) const;

    Ref<RecipeItemThumbUiCtrl> _mtrlItemUi;
    Ref<UILabel> _currLvLb, _nextLvLb, _goldCost;
    Ref<UISmartButton> _enhanceBt, _maxEnhanceBt;
    std::vector<StatLine> _stats;
    // Three at most, because ShowItem uses the position to index its three socket types.
    std::vector<SocketLine> _slots;
    FIELDS_ON(
        ItemEnhancePageUi, ForgePageUi, _mtrlItemUi, _currLvLb, _nextLvLb, _goldCost, _enhanceBt, _maxEnhanceBt, _stats, _slots)
    METHODS(ItemEnhancePageUi, OnClickEnhanceBt, OnClickMaxEnhanceBt)
};
