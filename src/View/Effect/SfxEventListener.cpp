/*
 * Passes what a model's clips call on to the sound manager, the particles, the command lines or
 * another object.
 */
#include "View/Effect/SfxEventListener.h"

#include "Engine/Scene/World.h"
#include "Framework/Files/CryptUtil.h"
#include "View/Effect/SfxCmdLineHandler.h"
#include "View/Effect/SfxParticleNode.h"
#include "View/Sound/SoundManager.h"

COMPONENT(SfxEventListener)
COMPONENT(SfxDummyContainer)

void SfxEventListener::PlaySound(const std::string& path) { SoundManager::Get().PlaySoundClip(audioclips::Load(path)); }

void SfxEventListener::PlayBGM(const std::string& soundId) { SoundManager::Get().PlayBgm(soundId); }

void SfxEventListener::PlayParticleByGameObjectName(const std::string& objectName)
{
    const Ref<Object> found = GetObject().FindChild(objectName);
    if (const Ref<Particles> system = found ? found->Get<Particles>() : nullptr)
        system->Play();
}

void SfxEventListener::PlayParticle(const std::string& path) { SfxParticleNode::AddCopy(path, GetObject()); }

// No effect goes along, so commands that search inside one, such as show, end as an error in the
// log.
void SfxEventListener::CommandLine(const std::string& cmdLine) { SfxCmdLineHandler::Execute({}, cmdLine); }

void SfxEventListener::Callback(const std::string& msg)
{
    // Base64 has no brace among its characters, so the first one tells the two forms apart.
    const Value text(msg.starts_with('{') ? msg : CryptUtil::FromBase64(msg));
    // Without a receiver the message is dropped.
    if (const Ref<Object> receiver = world::Find(_msgGo))
        receiver->Send(_msgFunc, {&text, 1});
}
