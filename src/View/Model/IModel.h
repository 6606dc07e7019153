#pragma once
#include "Engine/Draw/Renderer.h"
#include "Engine/Scene/Animator.h"

// Where effects hold on to a model; figures have a bone of each name.
ENUM(FXBoneType, int, Center, Head, LeftWeapon, RightWeapon, Hit, Top, LeftHand, RightHand, Neck, Pelvis)

// The states and parameters that every model's animator has.
enum class AnimatorStateId : AnimKey {
    Invalid = 0,
    CombatStand = AnimHash("Base Layer.CombatStand"),
    Idle = AnimHash("Base Layer.Idle"),
    Run = AnimHash("Base Layer.Run"),
    Dying = AnimHash("Base Layer.Dying"),
    Attack0 = AnimHash("Base Layer.Attack0"),
    Attack1 = AnimHash("Base Layer.Attack1"),
    Attack2 = AnimHash("Base Layer.Attack2"),
    Attack3 = AnimHash("Base Layer.Attack3"),
    Cast0 = AnimHash("Base Layer.Cast0"),
    Cast1 = AnimHash("Base Layer.Cast1"),
    Cast2 = AnimHash("Base Layer.Cast2"),
    Cast3 = AnimHash("Base Layer.Cast3"),
    Stun = AnimHash("Base Layer.Stun"),
    LobbyAction0 = AnimHash("Base Layer.LobbyAction0"),
    LobbyAction1 = AnimHash("Base Layer.LobbyAction1"),
    Special0 = AnimHash("Base Layer.Special0"),
    Special1 = AnimHash("Base Layer.Special1"),
    Special2 = AnimHash("Base Layer.Special2"),
    Special3 = AnimHash("Base Layer.Special3"),
    Victory = AnimHash("Base Layer.Victory")
};
enum class AnimatorParamId : AnimKey {
    None = 0,
    Index = AnimHash("Index"),    // which variant the next trigger means
    DoPrecast = AnimHash("DoPrecast"),
    DoAttack = AnimHash("DoAttack"),
    DoCast = AnimHash("DoCast"),
    DoCastLoop = AnimHash("DoCastLoop"),
    DoIdle = AnimHash("DoIdle"),
    DoRun = AnimHash("DoRun"),
    DoStun = AnimHash("DoStun"),
    DoDie = AnimHash("DoDie"),
    DoSpecial = AnimHash("DoSpecial"),
    DoLobbyAction = AnimHash("DoLobbyAction"),
    DoVictory = AnimHash("DoVictory"),
    PrevAnimId = AnimHash("PrevAnimId"),    // an AnimId: what went before the last trigger
    ParamA = AnimHash("ParamA")             // the scenario's
};

// Whatever a viewer can show: a hero, a monster, a building of the home realm.
class IModel : public Component {
public:
    Ref<Animator> animator;
    int _modelCamIdx = 0;    // into ViewSettings::modelCamAttribs

    virtual void ChangeLayer(int /*layer*/, bool /*offLightProbe*/) {}
    virtual float GetModelHeight() const { return 0; }
    virtual Vec3 GetPivot() const { return {}; }
    virtual Ref<Object> GetFxBone(FXBoneType) const { return {}; }
    virtual void EnableAllRenderers(bool /*show*/) {}
    virtual Vec3 GetRenderCenter() const { return {}; }

protected:
    std::vector<Ref<Renderer>> _renderers;    // what colours, lights and layers act on; entries may be none
    Ref<Object> _pivot;
    FIELDS_ON(IModel, Component, _modelCamIdx, _renderers, _pivot)
};
