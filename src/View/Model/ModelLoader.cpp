/*
 * Loads a template by its path, checks it and clones it into the scene, for characters and for
 * buildings. Characters also get their local position and rotation reset, their layer corrected
 * and their scale applied. CreateCharacterAgent builds on this: it makes an object below the
 * parent, adds the agent and hands it the model, or none if the actor is hidden or names no model.
 */
#include "View/Model/ModelLoader.h"

#include "DB/CharacterDef.h"
#include "Engine/Data/Assets.h"
#include "Engine/Scene/World.h"
#include "Framework/Log/ExceptionUtil.h"
#include "Framework/Log/QvDebug.h"
#include "Logic/Common/Layers.h"
#include "View/Model/BackgroundModel.h"
#include "View/Model/CharacterAgent.h"
#include "View/Model/CharacterModel.h"

static constexpr char modelRootDir[] = "Models/Character/", buildingDir[] = "Models/Background/00_Stronghold01/";

template<class Model> static Ref<Model> Load(const std::string& path, const char* className)
{
    const Ref<Object> file = assets::LoadTemplate(path);
    Require(file, "Invalid Resource Path: {0}", path);
    // Checked on the template before cloning, so a file without the component leaves no copy in
    // the scene.
    Require(file->Get<Model>(), "{0} component is missing: {1}", className, path);
    return world::Clone(*file)->Get<Model>();
}

static void CheckLayer(Object& model, const std::string& name)
{
    if (model.layer == Layers::Characters)
        return;
    QvDebug::Error("캐릭터 모델(" + name + ")의 레이어가 'Characters'가 아닙니다. 수정해 주십시오.");
    model.SetLayerDeep(Layers::Characters);
}

Ref<CharacterModel> GameViewUtil::LoadModel(const std::string& modelName, float scale)
{
    const Ref<CharacterModel> model = Load<CharacterModel>(modelRootDir + modelName, "CharacterModel");
    Object& object = model->GetObject();
    object.SetLocalPosition({});
    object.SetLocalRotation({});
    CheckLayer(object, modelName);
    // Read before the factor is applied, so it keeps the file's own value: 1.2 in the file and a
    // scale of 2 give an originalScale of 1.2 and a local scale of 2.4.
    model->originalScale = object.GetLocalScale().x;
    object.SetLocalScale(object.GetLocalScale() * scale);
    return model;
}

Ref<BackgroundModel> GameViewUtil::LoadBackgroundModel(const std::string& name)
{
    return Load<BackgroundModel>(buildingDir + name, "BackgroundModel");
}

Ref<CharacterAgent> GameViewUtil::CreateCharacterAgent(Object& parent, IActor& actor, const std::string& name)
{
    const Ref<Object> object = world::Create(name.empty() ? "CharacterAgent" : name, &parent);
    const Ref<CharacterAgent> agent = object->Add<CharacterAgent>();
    const std::string model = actor.GetModelNameKey();
    const bool isShown = !model.empty() && !Has(actor.GetCharDef().flags, CharacterFlags::IsHidden);
    agent->Init(actor, isShown ? LoadModel(model, actor.GetCharDef().scale) : nullptr);
    return agent;
}
