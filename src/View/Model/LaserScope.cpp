/*
 * Draws a two-point beam whose width and texture pattern change over time. The base class ends it
 * at _target or, without one, a fixed length straight ahead; a routine started in OnEnabled keeps
 * altering the flow speed and least width that OnFrame reads. The derived class runs that frame
 * first, then takes its target from the model's actor and hides the line when there is nobody to
 * aim at.
 */
#include "View/Model/LaserScope.h"

#include "Engine/Scene/Clocks.h"
#include "Engine/Scene/Routine.h"
#include "View/Model/CharacterAgent.h"
#include "View/Model/CharacterModel.h"

#include <random>

COMPONENT(LaserScope)
COMPONENT(ModelLaserScope)

static constexpr float patternPerUnit = 0.1f, reachWithoutTarget = 10;

void LaserScope::OnEnabled()
{
    _lineRenderer = GetObject().Get<Line>();
    _lineRenderer->SetCount(2);
    routines::Start(this, Drift());    // it was dropped when the beam was switched off
}

static float RandomBetween(float from, float to)
{
    static std::minstd_rand source;
    return std::uniform_real_distribution(from, to)(source);
}

Routine LaserScope::Drift()
{
    for (;;) {
        // Nine tenths of the old value and one tenth of the new: from 1, a draw of 1.5 gives 1.05.
        // The speed thus drifts without jumps.
        _aniDir = _aniDir * 0.9f + RandomBetween(0.5f, 1.5f) * 0.1f;
        co_await NextFrame();
        minWidth = minWidth * 0.8f + RandomBetween(0.1f, 1.f) * 0.2f;
        co_await Seconds(RandomBetween(0.f, 2.f));
    }
}

// Up and down between 0 and 1.
static float PingPong(float t) { return 1 - std::abs(std::fmod(t, 2.f) - 1); }

void LaserScope::OnFrame()
{
    static const PropertyId tint = PropertyOf("_TintColor"), noisePlace = PropertyOf("_NoiseTex_ST");
    const Vec3 own = GetObject().GetPosition();
    const float distance = _target ? (_target->GetPosition() - own).Length() : reachWithoutTarget;
    const float flow = float(clocks.game) * _aniDir * scrollSpeed, pattern = _target ? patternPerUnit * distance : 1;

    const MaterialRef material = _lineRenderer->GetMaterial();
    material->SetColor(tint, _color);
    material->textureOffset.x -= clocks.gameDelta * _aniDir * scrollSpeed;
    material->textureScale.x = pattern;
    material->SetVector(noisePlace, {pattern * noiseSize, noiseSize, flow, 0});
    // minWidth is a floor under the pulse before scaling: with 0.2 and a maxWidth of 0.5, the
    // width runs from 0.1 to 0.5.
    _lineRenderer->startWidth = _lineRenderer->endWidth =
        std::max(minWidth, PingPong(float(clocks.game) * pulseSpeed)) * maxWidth;
    _lineRenderer->SetPoint(0, own);
    _lineRenderer->SetPoint(1, _target ? _target->GetPosition() : own + GetObject().GetForward() * reachWithoutTarget);
}

void ModelLaserScope::OnFrame()
{
    LaserScope::OnFrame();
    const Ref<CharacterModel> model = GetObject().FindUp<CharacterModel>();
    const IActor* actor = model && model->_characterAgent ? model->_characterAgent->GetActor() : nullptr;
    const IActor* target = actor ? actor->GetCurrChangeTarget() : nullptr;
    const bool isAiming = target && target->GetProxy() && model->GetVisible();
    _lineRenderer->SetEnabled(isAiming);
    if (!isAiming)
        return;
    // The base call has put this point at the object's own place, so it can be moved to the Hit
    // site only afterwards.
    _lineRenderer->SetPoint(0, model->GetAttachSiteTransform(AttachmentSite::Hit)->GetPosition());
    SetTarget(target->GetProxy()->GetAttachSiteTransform(AttachmentSite::Hit));
}
