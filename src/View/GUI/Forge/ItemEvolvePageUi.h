/*
 * Declares the page that turns one piece into another. ShowItem works out the recipe, the click
 * handlers and DoItemEvolve act on it, and the Work that is started calls ShowNewPiece at its end.
 */
#pragma once
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/Forge/ForgePageUi.h"
#include "View/GUI/Forge/ForgeRecipe.h"
#include "View/GUI/Forge/KeepingGemPopUpUiParam.h"
#include "View/GUI/Item/ItemInfoUi.h"

// Turns a finished piece of gear into another: refining, crafting or alchemy, as its recipe says.
class ItemEvolvePageUi : public ForgePageUi {
public:
    void OnClickEvolveBt();
    void OnClickResult(int index);
    void OnClickKeepingSlot();

protected:
    void ShowItem() override;

private:
    // One option of the present piece beside what the first possible result offers for the same
    // index.
    struct OptLine {
        Ref<Object> line;
        Ref<UILabel> name, value, comp;
        void Show(IItem& item, int optIndex, const ItemDef& next) const;
        FIELDS(OptLine, line, name, value, comp)
    };
    void ShowMaterials();
    void OnClickMaterial(const ItemDef& material);
    void ShowResults();
    // Alchemy passes an empty choice, as it keeps no sockets.
    void DoItemEvolve(const KeepingGemPopUpUiResult& kept);
    std::vector<ForgeThrow> MakeThrows() const;
    void ShowNewPiece(ForgeRecipe::Kind kind);    // that came out

    // Replaced whenever ShowItem runs with an item; the other methods rely on it matching
    // _baseItem.
    ForgeRecipe _recipe;
    std::vector<Ref<RecipeItemThumbUiCtrl>> _materialUi;
    Ref<UILabel> _goldCost, _chanceDesc, _powerDesc;
    Ref<UISmartButton> _startBt, _slotProtectBt;
    Ref<Object> _itemSlot;    // what it turns into
    // Position i stands for result i of the recipe, also when clicked.
    std::vector<Ref<ItemEntryUiCtrl>> _results;
    std::vector<OptLine> _opts;
    // Three at most, one for each socket type of the result.
    std::vector<SocketLine> _slots;
    FIELDS_ON(ItemEvolvePageUi, ForgePageUi, _materialUi, _goldCost, _chanceDesc, _powerDesc, _startBt, _slotProtectBt, _itemSlot,
        _results, _opts, _slots)
    METHODS(ItemEvolvePageUi, OnClickEvolveBt, OnClickResult, OnClickKeepingSlot)
};
