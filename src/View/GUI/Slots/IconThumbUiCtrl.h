/*
 * Declares a slot that draws an icon from a resource path or a reward, each update replacing what
 * the last one showed.
 */
#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "Engine/Ui/UITexture.h"
#include "Entity/Reward.h"
#include "View/GUI/Base/UiCtrl.h"

// Any icon, with a count; heroes have their stars and name.
class IconThumbUiCtrl : public UiCtrl {
public:
    void UpdateWith(std::string_view resPath);
    // The flag hides counts except for experience and predefined General items.
    void UpdateWith(const Reward& reward, bool hideCntTextExceptExpMoney = false);
    void Clear();

private:
    void LoadIcon(std::string_view resPath);

    Ref<UITexture> _icon;
    Ref<UILabel> _cnt, _name;
    Ref<UISprite> _charRarity;
    Ref<Object> _charRarityBack;
    FIELDS_ON(IconThumbUiCtrl, UiCtrl, _icon, _cnt, _charRarity, _charRarityBack)
    MAYBE(IconThumbUiCtrl, _name)
};
