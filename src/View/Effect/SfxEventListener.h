#pragma once
#include "Engine/Base/Value.h"
#include "Engine/Scene/Object.h"

// On things that move by clips and are no effects, such as models: what their clips may call. Assets are named by their paths.
class SfxEventListener : public Component {
public:
    void PlaySound(const std::string& path);
    void PlayVoice(const std::string& path) { PlaySound(path); }
    void PlayBGM(const std::string& soundId);
    void PlayParticleByGameObjectName(const std::string& objectName);
    void PlayParticle(const std::string& path);
    void CommandLine(const std::string& cmdLine);
    void Callback(const std::string& msg);    // JSON, or the same in Base64, for the method of another object

private:
    std::string _msgGo, _msgFunc;    // that object and its method
    FIELDS_ON(SfxEventListener, Component, _msgGo, _msgFunc)
    METHODS(SfxEventListener, PlaySound, PlayVoice, PlayBGM, PlayParticleByGameObjectName, PlayParticle, CommandLine, Callback)
};

// On things that play the clips of effects and are none: takes their sounds in silence.
class SfxDummyContainer : public Component {
public:
    void AnimEvent_PlaySound(const std::string&) {}

private:
    FIELDS_ON(SfxDummyContainer, Component)
    METHODS(SfxDummyContainer, AnimEvent_PlaySound)
};
