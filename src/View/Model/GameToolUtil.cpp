/*
 * Wraps a model in a new object that carries an agent. The object copies the body's local place
 * before the body goes below it, and the agent is set up last.
 */
#include "View/Model/GameToolUtil.h"

#include "Engine/Scene/World.h"
#include "View/Model/CharacterModel.h"

CharacterAgent& GameToolUtil::AttachCharacterAgent(CharacterModel& model)
{
    Object& body = model.GetObject();
    const Ref<Object> made = world::Create(body.name + "Agent");
    made->SetLocalPosition(body.GetLocalPosition());
    made->SetLocalScale(body.GetLocalScale());
    made->SetLocalRotation(body.GetLocalRotation());
    body.SetParent(made.Get());
    auto& agent = made->Add<CharacterAgent>();
    agent.InitForView(model);
    return agent;
}
