/*
 * Shows a character's portrait: a plate with name, level, job and power, and a model on a
 * backdrop. ShowModel binds the backdrop and finds the viewer inside it, which ShowPowerUpEffect
 * later uses to reach the loaded model. Guardians get a backdrop and halo of their own, and
 * neither zoom nor showcase.
 */
#include "View/GUI/Barrack/PortraitPanelUi.h"

#include "DB/CharacterDB.h"
#include "DB/I18N.h"
#include "Logic/Battle/BattleNames.h"
#include "Logic/Common/DisplayNames.h"
#include "Logic/Common/Layers.h"
#include "Logic/Common/NameTables.h"
#include "View/Effect/SfxManager.h"
#include "View/GUI/Slots/HeroThumbUi.h"
#include "View/Model/BackdropManager.h"
#include "View/Model/CharacterModel.h"
#include "View/Model/HeroViewWithViewportDrag.h"
#include "View/Util/DisplayTexts.h"

void PortraitPanelUi::ShowPlate(const CharacterDef& def, const Plate& plate)
{
    _title->SetText(plate.name);
    _title->SetColor(HeroThumbUi::GetPromoteCharNameColor(plate.grade));
    // Birth grade and job are optional parts of the layout, so either label may be missing.
    if (_birthGrade) {
        _birthGrade->SetActive(def.birthGrade > 0);    // monsters have none
        _birthGrade->SetText("(" + UiUtil::GetGradeString(def.birthGrade) + ")");
        _birthGrade->SetColor(UiUtil::GetBirthGradeColor(def.birthGrade));
    }
    // A negative level leaves the label as it is.
    if (plate.lv1b >= 0)
        _lvDesc->SetText(Format("Lv.{0}", plate.lv1b));
    // Without a job only the battle type is named, with no separator before it.
    if (_jobLb)
        _jobLb->SetText(def.job == JobType::None
                ? BattleTypeS::GetTypeString(def.battle)
                : Format("{0} · {1}", JobNames::GetJobName(int(def.job)), BattleTypeS::GetTypeString(def.battle)));
    // The clamp keeps the index within the stars for 0 to 5; a rarity of 7 would show those of 5.
    _rarityStar->SetSpriteName(SpriteNames::rarityStars[std::clamp(def.rarity, 0, 5)]);
    _rarityStar->MakePixelPerfect();
    _battleType->SetSpriteName(BattleTypeS::GetBattleTypeSpriteName(def.battle));
    _battleType->SetColor(JobTypeS::GetTypeColor(def.job));
    ShowPower(plate.power);
}

void PortraitPanelUi::ShowPower(int power) { _totalPower->SetText(I18N::Number(power)); }

std::string PortraitPanelUi::GetBackdropId(const CharacterDef& def)
{
    return def.charType == CharacterType::Guardian ? "GuardianPortraitBackdrop" : "PortraitBackdrop";
}

void PortraitPanelUi::ShowModel(
    const CharacterDef& def, const std::string& backdropId, const CostumeItemDef* costumeDef, float scale)
{
    const Ref<Sfx> backdrop = BackdropManager::BindSfx(*this, backdropId);
    // Looked up again on each call, as the viewer belongs to the backdrop that has just been
    // bound.
    _heroView = backdrop ? backdrop->GetObject().FindDown<HeroViewWithViewport>(true) : nullptr;
    if (!_heroView)
        return;
    _lastShown = this;
    const bool isGuardian = def.charType == CharacterType::Guardian;
    _heroView->AllowZoom(!isGuardian);
    _heroView->AllowShowcase(!isGuardian);
    _heroView->SetCharId(def.id, costumeDef, scale);
    // The viewport is set only if the layout gives both of its corners.
    if (_viewportTopLeft && _viewportBottomRight)
        _heroView->SetViewport(_viewportTopLeft, _viewportBottomRight);
    const Ref<HeroViewWithViewportDrag> drag = GetObject().FindDown<HeroViewWithViewportDrag>(true);
    if (!drag)
        return Log::e("ViewDrag is null");
    drag->heroView = _heroView;
    // A zero vector means that the layout asks for no place of its own, so the viewer's stays; the
    // same goes for the collider below.
    if (vModelRootPos != Vec3{})
        _heroView->SetModelPlace(vModelRootPos);
    if (vBackColliderPos != Vec3{})
        drag->GetObject().SetLocalPosition(vBackColliderPos);
}

void PortraitPanelUi::ShowPowerUpEffect(CharacterType charType)
{
    // No effect is shown until the viewer has a loaded model to place it on.
    const Ref<CharacterModel> model = _heroView ? _heroView->GetLoadedModel() : nullptr;
    if (!model)
        return;
    const bool isGuardian = charType == CharacterType::Guardian;
    if (const Ref<Sfx> halo = SfxManager::Get().LoadSfxById(isGuardian ? "SfxGuardianPowerUpHalo" : "SfxHeroPowerUpHalo")) {
        halo->GetObject().SetLayerDeep(Layers::HeroView);
        halo->GetObject().SetPosition(model->GetObject().GetPosition());
    }
    // A repeated call still adds a halo, but doesn't flash or start the victory pose again while
    // that is playing or about to.
    if (model->IsAnimPlayingOrTriggerLoaded(AnimatorStateId::Victory, AnimatorParamId::DoVictory))
        return;
    model->StartFlash(ModelFlashType::PortraitImpact);
    // Guardians only flash; the pose is for the other characters.
    if (!isGuardian)
        model->TriggerAnimatorState(AnimatorParamId::DoVictory, 0);
}
