/*
 * Carries out what an effect's clip calls: it loads child effects, plays sounds, particles and
 * other clips, and reaches loaders, the scenario or an actor. Most handlers look up their target
 * first and pass over a missing one. Loading a child, playing a sound and adding a particle copy
 * are also reported through TellAnimEvent. Command lines go on to SfxCmdLineHandler together with
 * the effect.
 */
#include "Engine/Base/Numbers.h"
#include "Engine/Draw/Particles.h"
#include "Engine/Scene/Animation.h"
#include "Engine/Scene/Layers.h"
#include "Framework/Compat/QvUtilScene.h"
#include "Framework/Log/ExceptionUtil.h"
#include "Framework/Log/QvDebug.h"
#include "Logic/Battle/IActor.h"
#include "Logic/Battle/IBattleSimulator.h"
#include "Logic/TS/IScenarioSystem.h"
#include "View/Effect/SfxCmdLineHandler.h"
#include "View/Effect/SfxLoader.h"
#include "View/Effect/SfxManager.h"
#include "View/Effect/SfxParticleLoader.h"
#include "View/Effect/SfxParticleNode.h"
#include "View/Effect/SfxUtil.h"
#include "View/Model/CharacterModel.h"
#include "View/Sound/SoundManager.h"

// What an effect's clip may call.

void Sfx::AnimEvent_CommandLine(const std::string& cmdLine) { SfxCmdLineHandler::Execute(*this, cmdLine); }

void Sfx::OnCameraPathEvent(const std::string& cmdLine)
{
    QvDebug::Log("OnCameraPathEvent:" + cmdLine);
    AnimEvent_CommandLine(cmdLine);
}

void Sfx::AnimEvent_LoadSfx(const std::string& path)
{
    const Ref<Sfx> child = SfxManager::Get().LoadSfxByResPath(path);
    if (!child)
        return;
    child->isChild = true;
    // The child's own layer picks the root, not that of this effect, so an effect in the world can
    // bring up one in the interface.
    const bool is2D = child->GetObject().layer == layers::Find("UI");    // whatever layer of the interface it names
    // It hangs on a common root and not below this effect; AddChildContainer is what ties the two
    // together.
    child->GetObject().SetParent(SfxManager::Get().GetSfxRoot(is2D).Get());
    AddChildContainer(*child);
    TellAnimEvent(SfxAnimEventType::LoadSfx);
}

void Sfx::AnimEvent_CallSfxLoader(const std::string& loaderName)
{
    const Ref<Object> target = SfxUtil::FindTargetTransform(*this, loaderName);
    // A miss is logged here, while AnimEvent_CallGameObject passes over it in silence.
    if (!target)
        return QvDebug::Log(
            LogCat::SfxUtil, "Sfx(" + GetObject().name + ") - AnimEvent_CallSfxLoader(" + loaderName + ") was failed.");
    if (const Ref<SfxLoader> loader = target->Get<SfxLoader>())
        loader->Execute();
}

void Sfx::AnimEvent_CallGameObject(const std::string& loaderName)
{
    const Ref<Object> target = SfxUtil::FindTargetTransform(*this, loaderName);
    if (!target)
        return;
    // An object that has both loaders runs only its SfxLoader.
    if (const Ref<SfxLoader> loader = target->Get<SfxLoader>())
        loader->Execute();
    else if (const Ref<SfxParticleLoader> particles = target->Get<SfxParticleLoader>())
        particles->Execute();
}

void Sfx::AnimEvent_PlaySound(const std::string& path)
{
    SoundManager::Get().PlaySoundClip(audioclips::Load(path));
    TellAnimEvent(SfxAnimEventType::PlaySound);
}

void Sfx::AnimEvent_PlayBGM(const std::string& soundId) { SoundManager::Get().PlayBgm(soundId); }

void Sfx::AnimEvent_PlayParticleByGameObjectName(const std::string& objectName)
{
    const Ref<Object> found = GetObject().FindChild(objectName);
    // Restarts a system that is already inside the effect; unlike AnimEvent_PlayParticle it adds
    // no copy and reports nothing.
    if (const Ref<Particles> system = found ? found->Get<Particles>() : nullptr)
        system->Play();
}

void Sfx::AnimEvent_PlayParticle(const std::string& path)
{
    SfxParticleNode::AddCopy(path, GetObject());
    TellAnimEvent(SfxAnimEventType::PlayParticle);
}

void Sfx::AnimEvent_PlayAnim(const std::string& clipName)
{
    ClipState* state = m_anim ? m_anim->FindState(clipName) : nullptr;
    if (!state)
        return;
    // Rewound first, so that a clip which is halfway through starts over. Sampling then applies
    // its first pose at once.
    state->time = 0;
    m_anim->Play(clipName);
    m_anim->Sample();
}

void Sfx::AnimEvent_CallTrigger(const std::string& name)
{
    // Without a battle, or in one without a scenario, the trigger is dropped.
    if (IScenarioSystem* scenario = IBattleSimulator_::Instance ? IBattleSimulator_::Get().GetScenario() : nullptr)
        scenario->CallTrigger(name);
}

// "Name 2": in a battle an actor, elsewhere a model.
void Sfx::AnimEvent_ActorSpecialAction(const std::string& cmdLine)
{
    // With no space in the line, find gives npos and the name is the whole line, so the sizes
    // match and nothing happens.
    const std::string name = cmdLine.substr(0, cmdLine.find(' '));
    if (name.size() == cmdLine.size())
        return;
    const std::string rest = cmdLine.substr(name.size() + 1);
    // Only the word up to the next space counts: "Name 2 x" leaves "2 x" and gives 2. "Name x"
    // throws.
    const auto index = ParseInt(rest.substr(0, rest.find(' ')));
    if (!index)
        ExceptionUtil::Throw("{0} is not a number.", rest);
    // A running battle takes the call even when it has no such actor; the models are not searched
    // then.
    if (IBattleSimulator* battle = IBattleSimulator_::Instance) {
        if (IActor* actor = battle->FindIActorByName(name))
            actor->DoSpecialAction(int(*index), {});
    } else if (const Ref<CharacterModel> model = QvUtil::FindTypeInScene<CharacterModel>(name)) {
        model->OnChangeActionState(ActorState::SpecialAction, int(*index));
    }
}
