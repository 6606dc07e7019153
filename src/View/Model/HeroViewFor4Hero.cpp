/*
 * Fills up to five places with heroes and lets them move. SetCharId replaces the model of one
 * slot, OnFrame places the camera and runs the idle timer for each model, and HandleClick finds
 * the slot by the model that was hit.
 */
#include "View/Model/HeroViewFor4Hero.h"

#include "Engine/Draw/Camera.h"
#include "Engine/Ui/UICamera.h"
#include "Logic/Common/Layers.h"
#include "View/Model/CharacterModel.h"

COMPONENT(HeroViewFor4Hero)

void HeroViewFor4Hero::OnCreated()
{
    HeroViewCommon::OnCreated();
    UICamera::onClick.Add<&HeroViewFor4Hero::HandleClick>(this);
}

void HeroViewFor4Hero::OnDestroyed()
{
    for (const Slot& slot : _slots)
        DestroyModel(slot.model);
}

void HeroViewFor4Hero::SetCharId(int idx, int charId, const CostumeItemDef* costumeDef, float scale)
{
    // The index must fit both the slots and the places that the backdrop really has.
    if (idx < 0 || idx >= slots || size_t(idx) >= _pivotArray.size())
        return;
    Slot& slot = _slots[size_t(idx)];
    // The scale isn't compared, so a new scale alone changes nothing.
    if (charId == slot.charId && costumeDef == slot.costumeDef)
        return;
    DestroyModel(slot.model);
    slot.charId = charId;
    slot.costumeDef = costumeDef;
    slot.model = charId == -1 ? nullptr : LoadModel(charId, _pivotArray[size_t(idx)], costumeDef, scale);
    if (slot.model)
        Tint(*slot.model);
}

// They share one timer, so that the more they are, the more often somebody moves.
void HeroViewFor4Hero::OnFrame()
{
    const Vec3 place = _camera->GetObject().GetLocalPosition();
    // The x is built up from 0 in each frame; added to the current x, the step aside would grow
    // without end.
    _camera->GetObject().SetLocalPosition(Vec3{0, place.y, place.z} + GetStepAside(place.z));
    for (const Slot& slot : _slots)
        if (slot.model)
            DoLobbyActionOccasionally(*slot.model);
}

// Hears of every click on the screen.
void HeroViewFor4Hero::HandleClick(Object* object)
{
    const Ref<CharacterModel> model = object && object->layer == Layers::HeroView ? object->Get<CharacterModel>() : nullptr;
    // A null model would match the first empty slot, so the model is tested as well.
    const auto slot = std::ranges::find(_slots, model, &Slot::model);
    if (!model || slot == _slots.end())
        return;
    model->PlayAnimNow(slot->isVictoryNext ? AnimatorStateId::Victory : AnimatorStateId::LobbyAction0);
    // Each slot alternates by itself, beginning with the lobby action.
    slot->isVictoryNext = !slot->isVictoryNext;
}
