/*
 * Loads the model of a hero in a costume, places it in the interface and turns it with drags. Show
 * replaces the former model and then applies heading and render queue, both of which can change
 * again later on their own.
 */
#include "View/GUI/Item/CostumeModelUi.h"

#include "DB/CharacterDB.h"
#include "DB/CostumeItemDB.h"
#include "Engine/Scene/Loop.h"
#include "Engine/Scene/World.h"
#include "Engine/Ui/UIPanel.h"
#include "View/Model/CharacterModel.h"
#include "View/Model/DollModel.h"
#include "View/Model/ModelLoader.h"

COMPONENT(CostumeModelUi)

void CostumeModelUi::Show(const CostumeItemDef* costume)
{
    if (_model)
        world::Destroy(Ref<Object>(_model->GetObject()));
    // Cleared before the early returns, so that drags and queue updates find no destroyed model.
    _model = nullptr;
    const CharacterDef* hero = costume ? CharacterDB::Get().FindDef(costume->baseCharId) : nullptr;
    if (!hero)
        return;
    loop::Guard("the model of a costume", [&] { _model = GameViewUtil::LoadModel(hero->model + costume->varResSuffix); });
    if (!_model)
        return;
    Object& object = _model->GetObject();
    object.SetParent(_testTrans.Get(), false);
    object.ResetLocalPlace();
    constexpr float size = 180;    // units of the interface for one of the world
    // A model with an originalScale of 1.2 gets a scale of 216.
    object.SetLocalScale(Vec3{1, 1, 1} * (_model->originalScale * size));
    object.SetLayerDeep(GetObject().layer);
    // A drag of zero gives the new model the current heading, which is kept from one costume to
    // the next.
    OnDrag({});
    UpdateRenderQueue();
}

void CostumeModelUi::UpdateRenderQueue()
{
    constexpr int aboveWidgets = 5;
    if (const UIPanel* panel = _model ? UIPanel::Find(GetObject()) : nullptr)
        _model->GetObject().GetOrAdd<DollModel>().SetRenderQueue(panel->GetRenderQueue() + aboveWidgets);
}

void CostumeModelUi::OnDrag(Vec3 delta)
{
    // With a scaler of 1, a first drag of 30 to the right makes the heading -30 and the rotation
    // 150 degrees. The heading is kept even while there is no model.
    _currHeading -= delta.x * _rotationScaler;
    if (_model)
        _model->GetObject().SetLocalRotation(Quat::Euler({0, 180 + _currHeading, 0}));
}
