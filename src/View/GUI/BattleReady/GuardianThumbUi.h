/*
 * Declares a button whose whole content is replaced by one call of Setup, which also keeps a share
 * of the guardian for GetGuardian to hand out.
 */
#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "Engine/Ui/UITexture.h"
#include "Entity/Character.h"
#include "View/GUI/Controls/UISmartButton.h"

// A round button with a guardian, or an empty place for one.
class GuardianThumbUi : public Component {
public:
    void Setup(std::string buttonId, std::shared_ptr<ICharacter> guardian, std::function<void()> onClick);
    // Setup doesn't touch the lock, so it keeps its state when the guardian changes.
    void ShowLock(bool isLocked) { _lockGo->SetActive(isLocked); }
    // Null before the first Setup and for an empty place.
    const std::shared_ptr<ICharacter>& GetGuardian() const { return _chr; }

private:
    Ref<UISmartButton> _button;
    Ref<UITexture> _icon;
    Ref<UISprite> _rarityStars, _emptySp;
    Ref<UILabel> _lv;
    Ref<Object> _innerRoot, _lockGo;
    std::shared_ptr<ICharacter> _chr;
    FIELDS_ON(GuardianThumbUi, Component, _button, _icon, _rarityStars, _emptySp, _lv, _innerRoot, _lockGo)
};
