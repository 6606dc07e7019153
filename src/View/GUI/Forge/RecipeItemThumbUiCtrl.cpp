/*
 * Shows a material with its count and animates it flying into a target. UpdateWith also remembers
 * the definition and the required count, which OnClickBt uses later. A throw copies _flying, moves
 * the copy by a tween and, on arrival, destroys it, flashes the target and calls onEnd.
 */
#include "View/GUI/Forge/RecipeItemThumbUiCtrl.h"

#include "DB/I18N.h"
#include "DB/ItemDef.h"
#include "Engine/Scene/Tween.h"
#include "Engine/Scene/World.h"
#include "Engine/Ui/UIPanel.h"
#include "Framework/Files/ResourcesPath.h"
#include "Logic/Common/LootingCntHint.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Item/ItemPopupUiParam.h"
#include "View/Util/TextureLoader.h"

COMPONENT(RecipeItemThumbUiCtrl)

// ---- What it shows ----

void RecipeItemThumbUiCtrl::ShowIcon(const ItemDef& itemDef)
{
    TextureLoader::Load(*_icon, ResourcesPath::itemIconRootDir + itemDef.icon);
    if (_name)
        _name->SetText(itemDef.Name());
}

void RecipeItemThumbUiCtrl::UpdateWith(const ItemDef& itemDef, int itemCnt, int recipeCnt)
{
    // Only the address is kept for later clicks, so the definition must outlive this use.
    _itemDef = &itemDef;
    _requiredCnt = recipeCnt;
    ShowIcon(itemDef);
    // Exactly enough counts as enough: 3 of 5 gives [e2605a]3/5, and 5 of 5 gives [56c28a]5/5.
    _cntDesc->SetText(Format("[{0}]{1}/{2}", itemCnt < recipeCnt ? "e2605a" : "56c28a", itemCnt, recipeCnt));
    if (_plusGo)
        _plusGo->SetActive(itemCnt < recipeCnt);
}

void RecipeItemThumbUiCtrl::UpdateForItemBreak(const ItemDef& itemDef, int cntFrom, int cntTo)
{
    ShowIcon(itemDef);
    _cntDesc->SetText(Format("{0}~{1}", cntFrom, cntTo));
}

void RecipeItemThumbUiCtrl::ClearUI()
{
    _icon->SetTexture(TextureRef());
    _cntDesc->SetText("");
    if (_name)
        _name->SetText("");
}

void RecipeItemThumbUiCtrl::OnClickBt()
{
    // Stored before the branch, so the hint is set for a custom click handler as well as for the
    // popup.
    LootingCntHint::SetRequiredCnt(_requiredCnt);
    if (onClick)
        onClick();
    else if (_itemDef)
        GuiManager::Get().ShowPopup(ItemPopupUiParam{.itemDef = _itemDef});
}

// ---- Throwing ----

void RecipeItemThumbUiCtrl::StartThrowingAnimation(
    Object& target, float tweenTime1, float tweenTime2, bool isFinal, std::function<void(bool isFinal)> onEnd)
{
    const UIPanel* panel = UIPanel::Find(GetObject());
    // Without a panel nothing flies and onEnd is not called, so a caller must not count on it.
    if (!panel)
        return;
    const Ref<Object> piece = world::Clone(*_flying, &panel->GetObject());
    // The copy hangs under the panel instead of the original's parent, so its position has to be
    // set anew.
    piece->SetPosition(_flying->GetPosition());
    for (const Ref<UIWidget>& widget : piece->FindAllDown<UIWidget>())
        widget->SetDepth(widget->GetDepth() + 100);    // above everything on its way
    const Vec3 from = piece->GetPosition(), to = target.GetPosition();
    tweens::Number(piece.Get(), 0, 1,
        [piece, from, to](float way) {
            piece->SetPosition(from + (to - from) * way);
            // Shrinks on the way: three quarters of the size at the halfway point, half at the
            // end.
            piece->SetLocalScale(Vec3{1, 1, 1} * (1 - way / 2));
        },
        {.duration = tweenTime1,
            .ease = Ease::SineIn,
            .onComplete = [this, self = GetLife(), piece, goal = Ref<Object>(&target), tweenTime2, isFinal, onEnd] {
                // The piece goes first, even if this component or the target has died in the
                // meantime. In that case there is no flash and onEnd is not called. The life check
                // has to precede Flash, which uses members.
                world::Destroy(piece);
                if (!self.IsAlive() || !goal)
                    return;
                Flash(*goal, tweenTime2);
                if (onEnd)
                    onEnd(isFinal);
            }});
}

void RecipeItemThumbUiCtrl::Flash(Object& target, float time) const
{
    const Ref<Object> flash = world::Clone(*_flashTemplate, &target);
    // As a child of the target the flash moves along with it; the reset drops the offset copied
    // from the template.
    flash->ResetLocalPlace();
    flash->SetActive(true);
    const Ref<UIWidget> widget = flash->Get<UIWidget>();
    widget->SetDepth(widget->GetDepth() + 10);
    // Fades from opaque to clear and then removes the copy, so flashes do not pile up on the
    // target.
    tweens::Number(flash.Get(), 1, 0, [widget](float alpha) { widget->SetAlpha(alpha); },
        {.duration = time, .ease = Ease::SineOut, .onComplete = [flash] { world::Destroy(flash); }});
}
