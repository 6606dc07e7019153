/*
 * Three separate trials of movement: a puppet that blends between motions, a character that walks
 * to a touched point, and a bolt of lightning drawn as a line. The puppet is driven by clicks
 * alone. The walker listens to UICamera::onClick while enabled, starts a tween, and goes back to
 * idle when the tween ends. The bolt builds its points anew in each frame, from its own place to
 * the target's.
 */
#include "Engine/Draw/Camera.h"
#include "Engine/Draw/Line.h"
#include "Engine/Scene/Animation.h"
#include "Engine/Scene/Clocks.h"
#include "Engine/Scene/Tween.h"
#include "Engine/Ui/UICamera.h"
#include "Engine/Window/Window.h"
#include "Framework/Compat/QvUtilScene.h"
#include "Framework/Log/QvDebug.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/Model/CharacterModel.h"
#include "View/Model/GameToolUtil.h"

#include <random>

// A puppet that goes over from one motion into another.
class AnimationBlendingTest : public UiCtrl {
public:
    void OnInit() override
    {
        _animation = QvUtil::InstantiatePrefab("Models/Test/Puppet")->Get<Animation>();
        _animation->Play("standing_free");
    }
    void OnClickIdle() { _animation->CrossFade("standing_free", 1); }
    void OnClickRun() { _animation->CrossFade("run", 1); }
    void OnClickAttack()
    {
        constexpr float time = 0.2f;
        // Fades into the first blow at once; the two queued motions wait their turn, so the order
        // of these calls is the order on screen.
        _animation->CrossFade("attack a", time);
        _animation->CrossFadeQueued("attack b", time);
        _animation->CrossFadeQueued("standing_free", time);
    }

private:
    Ref<Animation> _animation;
    FIELDS_ON(AnimationBlendingTest, UiCtrl)
    METHODS(AnimationBlendingTest, OnClickIdle, OnClickRun, OnClickAttack)
};
COMPONENT(AnimationBlendingTest)

// A character that walks to wherever somebody touches the ground.
class NavMeshMoveTestScript : public Component {
public:
    void OnFirstFrame() override { _charAgent = GameToolUtil::AttachCharacterAgent(*_model); }
    // Paired with the Remove in OnDisabled, so that a disabled walker takes no clicks and isn't
    // registered twice.
    void OnEnabled() override { UICamera::onClick.Add<&NavMeshMoveTestScript::OnClickGround>(this); }
    void OnDisabled() override { UICamera::onClick.Remove<&NavMeshMoveTestScript::OnClickGround>(this); }
    void OnMoveComplete(Ref<CharacterAgent> charAgent)
    {
        charAgent->OnChangeActionState(ActorState::Idle, 0);
        QvDebug::Log("OnMoveComplete()");
    }

private:
    void OnClickGround(Object*)
    {
        constexpr float speed = 4;    // units in a second
        Object& walker = _charAgent->GetObject();
        // Both points are flattened, so the way has no height and the walker keeps its own when
        // the way is added to its position.
        const Vec3 way = UICamera::CurrentTouch()->worldPoint.Flat() - walker.GetPosition().Flat();
        // A touch on the very spot gives a way without direction, from which no rotation can be
        // made.
        if (way == Vec3{})
            return;
        walker.SetRotation(Quat::LookRotation(way));
        _charAgent->OnChangeActionState(ActorState::Move, 0);
        // The duration follows from the distance, which keeps the pace even: 6 units take 1.5
        // seconds. The tween runs in a straight line.
        tweens::Member(Ref<Object>(walker), "pos", walker.GetPosition() + way,
            {.duration = way.Length() / speed, .onComplete = [this] { OnMoveComplete(_charAgent); }});
    }

    Ref<CharacterModel> _model;
    Ref<CharacterAgent> _charAgent;
    FIELDS_ON(NavMeshMoveTestScript, Component, _model)
};
COMPONENT(NavMeshMoveTestScript)

// A bolt of lightning that finds a new way to its target in each frame.
class TestEffect : public Component {
public:
    // The bolt reaches for the new target from the next OnFrame on.
    void ZapTarget(Ref<Object> newTarget)
    {
        target = newTarget;
        zapTimer = timeOfZap;
    }

    void OnFirstFrame() override
    {
        _line = GetObject().Get<Line>();
        // Applies to the window as a whole, not just to this effect.
        window::SetVerticalSync(2);
    }
    void OnFrame() override
    {
        // Needs a target, from the scene or from ZapTarget.
        _line->SetLinePoints(FindWay(GetObject().GetPosition(), target->GetPosition()));
        const MaterialRef material = _line->GetMaterial();
        static const PropertyId noise = PropertyOf("_NoiseTex_ST");
        // The main texture's offset grows step by step, while the noise offset below is worked out
        // from the total time with the opposite sign. With the default speed, two seconds move the
        // one by 1 and put the other at -1.
        material->textureOffset.x += clocks.gameDelta * aniDir * scrollSpeed;
        material->SetVector(noise, {1, 1, -float(clocks.game) * aniDir * scrollSpeed, 0});
    }

private:
    std::vector<Vec3> FindWay(Vec3 from, Vec3 to)
    {
        constexpr float near = 3;
        constexpr size_t longest = 1000;
        // arcVariation is the shortest step as a share of arcLength and must not exceed 1, since
        // the distribution needs its lower bound first. At the default of 1 all steps are equally
        // long.
        std::uniform_real_distribution<float> side(-1, 1), length(arcLength * arcVariation, arcLength);
        std::vector<Vec3> way{from};
        // Stops within 3 units of the target. The cap on points ends a walk that strays too far to
        // arrive. If the start is already that near, the bolt is a single straight line.
        while (way.size() <= longest && (to - way.back()).Length() > near) {
            const Vec3 astray{side(_random), side(_random), side(_random)};
            // Normalized again after the stray is added, so inaccuracy bends the path without
            // changing the length of a step.
            const Vec3 direction = ((to - way.back()).Normalized() + astray * inaccuracy).Normalized();
            way.push_back(way.back() + direction * length(_random));
        }
        // Closes the gap that the loop leaves, so the line ends exactly on the target.
        way.push_back(to);
        return way;
    }

    Ref<Object> target;
    float arcLength = 1, arcVariation = 1, inaccuracy = 0.5f;
    float timeOfZap = 0.25f, zapTimer = 0;    // seconds
    float scrollSpeed = 0.5f, aniDir = 1;
    Ref<Line> _line;
    // Starts from the default seed, so the sequence is the same in each run. As a member it goes
    // on from frame to frame, which gives the bolt a new shape.
    std::minstd_rand _random;
    FIELDS_ON(TestEffect, Component, target, arcLength, arcVariation, inaccuracy, timeOfZap, scrollSpeed, aniDir)
    METHODS(TestEffect, ZapTarget)
};
COMPONENT(TestEffect)
