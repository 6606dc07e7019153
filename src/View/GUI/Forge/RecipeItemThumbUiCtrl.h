#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UITexture.h"

struct ItemDef;

// A material of a recipe, with how many the player has and how many it takes. It can throw pieces into the item that is worked on.
class RecipeItemThumbUiCtrl : public Component {
public:
    std::function<void()> onClick;    // else the material is explained

    void UpdateWith(const ItemDef& itemDef, int itemCnt, int recipeCnt);
    void UpdateForItemBreak(const ItemDef& itemDef, int cntFrom, int cntTo);    // what breaking gives
    void ClearUI();
    void OnClickBt();
    // A picture of it flies to the target and ends there in a flash.
    void StartThrowingAnimation(
        Object& target, float tweenTime1, float tweenTime2, bool isFinal, std::function<void(bool isFinal)> onEnd = {});

private:
    void ShowIcon(const ItemDef& itemDef);
    void Flash(Object& target, float time) const;

    Ref<Object> _flying;    // icon and frame: what is copied
    Ref<UITexture> _icon;
    Ref<UILabel> _cntDesc, _name;
    Ref<Object> _flashTemplate, _plusGo;    // there is not enough of it
    const ItemDef* _itemDef = nullptr;
    int _requiredCnt = 0;
    FIELDS_ON(RecipeItemThumbUiCtrl, Component, _flying, _icon, _cntDesc, _flashTemplate)
    MAYBE(RecipeItemThumbUiCtrl, _name, _plusGo)
    METHODS(RecipeItemThumbUiCtrl, OnClickBt)
};
