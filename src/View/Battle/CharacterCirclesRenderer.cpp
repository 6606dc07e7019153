/*
 * Draws the shadows, rings, markers and beams on the battle's ground by refilling two meshes every
 * frame, one for circles and one for beams. OnLateFrame steps the timers, empties the meshes and
 * lets FillMeshes read the scene and the simulator; the Add methods turn what it finds into quads.
 * Calls such as StartTouchImpact just set a mark's timer to 1, and later frames let it fall to 0.
 * That runs on unscaled time, so marks also play in the tactical pause. Quads are blended in the
 * order they are added, so the order of the Add calls matters.
 */
#include "View/Battle/CharacterCirclesRenderer.h"

#include "DB/CharacterDef.h"
#include "Engine/Draw/Atlas.h"
#include "Engine/Scene/Clocks.h"
#include "Engine/Scene/World.h"
#include "Framework/Compat/QvUtilScene.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Math/MathUtil.h"
#include "Logic/Battle/BattleContext.h"
#include "Logic/Battle/IBattleSimulator.h"
#include "Logic/GameCommon.h"
#include "View/Battle/BattleSceneManager.h"
#include "View/Battle/IBattleDialog.h"
#include "View/Model/CharacterAgent.h"

COMPONENT(CharacterCirclesRenderer)

// Above the ground, and above the rings.
static constexpr Vec3 justAbove{0, 0.02f, 0}, wellAbove{0, 0.2f, 0};

// ---- Life ----

void CharacterCirclesRenderer::OnCreated()
{
    QvDebug::Assert(!Instance, "There is a CharacterCirclesRenderer already.");
    Instance = this;
    _looks = &BattleVisualSettings::Get().footCircle;
    IBattleDialog::onActorDialogEvent.Add<&CharacterCirclesRenderer::OnActorDialogEvent>(this);
    MakeTextures();
}

void CharacterCirclesRenderer::OnDestroyed()
{
    // Has to match the Add in OnCreated, or the event would go on calling a component that is
    // gone.
    IBattleDialog::onActorDialogEvent.Remove<&CharacterCirclesRenderer::OnActorDialogEvent>(this);
}

static void AddRenderer(Object& object, const MeshRef& mesh, MaterialRef material)
{
    MeshRenderer& renderer = object.Add<MeshRenderer>();
    renderer.usesLightProbes = false;
    renderer.SetMaterial(std::move(material));
    renderer.SetMesh(mesh);
}

// The rings stand side by side in a picture of their own, so that one mesh can show them all.
void CharacterCirclesRenderer::MakeTextures()
{
    // The second half of each pair is a reference, so the loop below writes straight into the _uv
    // fields.
    const std::pair<const std::string&, Rect&> sprites[] = {{_looks->bigCircleSpName, _uvBigCircle},
        {_looks->smallCircleSpName, _uvSmallCircle}, {_looks->plainCircleSpName, _uvPlainCircle},
        {_looks->shadowSpName, _uvShadowCircle}, {_looks->thickCircleSpName, _uvThickCircle}};
    constexpr int size = 256, gap = 2;
    // Five pictures of 256 and a gap of 2 after each make 5 * 258 = 1290 across. The gap keeps a
    // neighbour's edge from bleeding in when the texture is filtered.
    Picture sheet((size + gap) * int(std::size(sprites)), size);
    const std::shared_ptr<Atlas> atlas = atlases::Load(_looks->circleAtlas);
    int x = 0;
    for (const auto& [name, uv] : sprites) {
        const SpriteRecipe* recipe = atlas->FindRecipe(name);
        sheet.Paint((recipe ? *recipe : SpriteRecipe::StandIn(name)).Draw().Resized(size, size), x, 0);
        // The third picture starts at x = 516, so its rectangle begins at 516 / 1290 = 0.4 and is
        // 256 / 1290, about 0.198, wide.
        uv = {float(x) / float(sheet.width), 0, float(size) / float(sheet.width), 1};
        x += size + gap;
    }
    auto circleMaterial = std::make_shared<Material>(shaders::Find("QV Unlit/Alpha Blended"));
    circleMaterial->mainTexture = std::make_shared<Texture>(std::move(sheet));
    AddRenderer(GetObject(), _circles, circleMaterial);

    const Ref<Object> beams = QvUtil::AddChild(Ref<Object>(GetObject()), "BeamRenderer");
    // A copy, so that the new texture doesn't change the loaded material for others who use it.
    auto beamMaterial = std::make_shared<Material>(*materials::Load(_looks->beamMaterial));
    if (const SpriteRecipe* line = atlas->FindRecipe(_looks->dragLineSpName)) {
        beamMaterial->mainTexture = std::make_shared<Texture>(line->Draw());
        // AddBeam gives texture places below 0 and above 1, which need a picture that repeats.
        beamMaterial->mainTexture->repeats = true;
    }
    AddRenderer(*beams, _beams, beamMaterial);
}

void CharacterCirclesRenderer::OnActorDialogEvent(IActor*, bool isBegin)
{
    // The lower of this and _renderLevel counts, so the end of a talk doesn't bring back what
    // _renderLevel hides.
    _renderLevelByActorTalk = isBegin ? Level::Shadow : Level::All;
}

// ---- Marks ----

void CharacterCirclesRenderer::StartTouchImpact(Vec3 pos) { _touch = {1, pos + wellAbove}; }
void CharacterCirclesRenderer::StartGroupMoveImpact(Vec3 pos) { _groupMove = {1, pos + wellAbove}; }
void CharacterCirclesRenderer::StartGroupAttackImpact(Vec3 pos) { _groupAttack = {1, pos}; }
void CharacterCirclesRenderer::ResetTacticMakers()
{
    ClearGroupMoveMarker();
    ClearGroupAttackMarker();
}

void CharacterCirclesRenderer::StepTimers()
{
    // From 1 to 0 takes 0.2 s at 5 per second and a third of a second at 3. A timer stops at 0,
    // which means that the effect is over.
    constexpr float perSecond = 5, perSecondForGroups = 3;
    for (float* timer : {&_selection.timer, &_targetting.timer, &_touch.timer})
        *timer = std::max(0.0f, *timer - clocks.unscaledDelta * perSecond);
    for (float* timer : {&_groupMove.timer, &_groupAttack.timer})
        *timer = std::max(0.0f, *timer - clocks.unscaledDelta * perSecondForGroups);
}

// ---- Every frame ----

void CharacterCirclesRenderer::OnLateFrame()
{
    StepTimers();
    constexpr double period = 1000;    // keeps the numbers small; whole turns of spin and pulse are not needed
    _time = float(std::fmod(clocks.unscaled, period));
    _spin = 0.6f * _time;
    // Two pulses a second, each between 0 and 1.
    _pulse = 0.5f + 0.5f * std::sin(4 * MathUtil::PI * _time);
    // The meshes are emptied and marked as changed even if nothing is to be seen, or the rings of
    // the last frame would stay.
    for (const MeshRef& mesh : {_circles, _beams})
        mesh->vertices.clear();
    const BattleSceneManager* scene = BattleSceneManager::Find();
    const bool isNothingSeen = std::min(_renderLevel, _renderLevelByActorTalk) == Level::Nothing;
    if (scene && IBattleSimulator_::Instance && !isNothingSeen)
        FillMeshes(*scene);
    for (const MeshRef& mesh : {_circles, _beams})
        mesh->MarkAsChanged();
}

void CharacterCirclesRenderer::FillMeshes(const BattleSceneManager& scene)
{
    // Group markers belong to the pause, so filling the meshes outside it drops them.
    if (!scene.IsTacticalPaused())
        ResetTacticMakers();
    for (const Ref<CharacterAgent>& agent : scene.GetCharAgents())
        if (const IActor* actor = agent ? agent->GetActor() : nullptr; actor && !actor->IsHidden())
            AddActor(scene, *agent, *actor);
    // The ring shrinks and fades together: radius 2 and full alpha at 1, radius 1.25 and half the
    // alpha at 0.5. A running timer also means that pos has been set.
    if (_touch.timer > 0)
        AddCircle(
            *_touch.pos, Lerp(0.5f, 2.0f, _touch.timer), _looks->partySelectedColor.WithAlpha(_touch.timer), 0, _uvPlainCircle);
    if (scene.IsTacticalPaused()) {
        AddGroupMarker(_groupAttack, _looks->conAttackColor);
        AddGroupMarker(_groupMove, _looks->groupMoveColor);
    }
    if (scene.GetDragging().isStarted && scene.GetSelectedAgent())
        AddDragLine(scene);
}

static bool IsInParty(const IActor& actor) { return actor.GetTeamType() == TeamType::Ally && actor.GetSlotIdx() >= 0; }
static bool IsEnemy(const IActor& actor) { return actor.GetTeamType() == TeamType::Enemy; }
static bool IsSelected(const BattleSceneManager& scene, const IActor& actor)
{
    return scene.GetSelectedAgent() && scene.GetSelectedAgent()->GetActor() == &actor;
}

// An enemy has a ring only while it matters to the player.
static bool HasMainRing(const BattleSceneManager& scene, const IActor& actor)
{
    // Actors who aren't enemies pass here, and so do enemies in the pause or in the skill test
    // tool. Other enemies need a finger on them or the selected hero's attack.
    if (!IsEnemy(actor) || scene.IsTacticalPaused() || GameCommon::appType == AppType::SkillTestTool)
        return true;
    const CharacterAgent *pressed = scene.GetPressingEnemyAgent(), *selected = scene.GetSelectedAgent();
    return (pressed && pressed->GetActor() == &actor)
        || (selected && selected->GetActor() && selected->GetActor()->GetAttackTarget() == &actor);
}

void CharacterCirclesRenderer::AddActor(const BattleSceneManager& scene, const CharacterAgent& agent, const IActor& actor)
{
    const Vec3 pos = agent.GetObject().GetPosition() + justAbove;
    // The shadow goes in first, so that the rings are blended over it. It is also what remains
    // while actors talk, and for those who can't be targeted.
    if (actor.IsShadowEnabled())
        AddCircle(pos, _looks->shadowRadiusMul * actor.GetCharDef().radius, {}, 0, _uvShadowCircle);
    if (std::min(_renderLevel, _renderLevelByActorTalk) == Level::Shadow || !actor.CanTargetBy(TeamType::Ally))
        return;
    const TeamType wanted = scene.GetDragging().expectedTeam;
    if (wanted != TeamType::None && actor.GetTeamType() == wanted && (IsInParty(actor) || IsEnemy(actor)))
        AddCircle(pos, Lerp(0.8f, 1.0f, _pulse), IsEnemy(actor) ? _looks->enemyColor : _looks->partyColor, 0, _uvPlainCircle);
    if (!HasMainRing(scene, actor))
        return;

    const Ring ring = GetMainRing(scene, actor);
    AddCircle(pos, ring.radius, ring.color, _spin, IsSelected(scene, actor) ? _uvBigCircle : _uvSmallCircle);
    AddImpact(_selection, actor, pos, ring.color);
    AddImpact(_targetting, actor, pos, ring.color);
    if (scene.IsTacticalPaused() && IsInParty(actor))
        AddTacticalOrders(actor, pos, ring);
}

CharacterCirclesRenderer::Ring CharacterCirclesRenderer::GetMainRing(const BattleSceneManager& scene, const IActor& actor) const
{
    const bool isBig = IsSelected(scene, actor);
    const float radius = (isBig ? _looks->bigCircleRadiusMul : _looks->smallCircleRadiusMul) * actor.GetCharDef().radius;
    const float opaqueRate = isBig ? _looks->bigCircleOpaqueSizeRate : _looks->smallCircleOpaqueSizeRate;
    Color color = GetMainColor(scene, actor);
    if (GameCommon::appType == AppType::SkillTestTool)
        color.a = 0.3f;
    // The second radius is where the beams begin, so that they start at the visible ring and not
    // at the edge of its picture.
    return {radius, opaqueRate * radius, color};
}

Color CharacterCirclesRenderer::GetMainColor(const BattleSceneManager& scene, const IActor& actor) const
{
    constexpr Color clear{0, 0, 0, 0};
    const bool isNumberedBoss = scene.GetBattleCtx()->raidCtx && !scene.IsTacticalPaused() && actor.GetActorNo() > 0;
    // Asked before the selection, so a dead actor stays clear even when selected. In a raid,
    // actors with a number above 0 are clear too, but only outside the pause.
    if (actor.GetActorState() == ActorState::Dead || isNumberedBoss)
        return clear;
    if (IsSelected(scene, actor))
        return _looks->partySelectedColor;
    if (IsEnemy(actor))
        return _looks->enemyColor;
    if (actor.GetTeamType() == TeamType::Ally)
        return IsInParty(actor) ? _looks->partyColor : _looks->nonPartyColor;
    return {};
}

// A ring that closes in on the actor.
void CharacterCirclesRenderer::AddImpact(const ActorImpact& impact, const IActor& actor, Vec3 pos, Color color)
{
    if (impact.timer <= 0 || impact.actorId != actor.GetActorId())
        return;
    const float radius = _looks->bigCircleRadiusMul * actor.GetCharDef().radius;
    // At timer 1 the ring has three times the radius and no alpha, at 0.5 twice the radius and
    // half the alpha, near 0 the radius itself and the full colour. It turns against the main
    // ring.
    AddCircle(
        pos, Lerp(radius, 3 * radius, impact.timer), color.WithAlpha(Lerp(color.a, 0, impact.timer)), -_spin, _uvSmallCircle);
}

void CharacterCirclesRenderer::AddTacticalOrders(const IActor& actor, Vec3 pos, const Ring& ring)
{
    IActor* target = nullptr;
    Vec3 goal;
    // A goal of all zeros counts as no goal, and a null target as no target.
    IBattleSimulator_::Get().GetTacticData(actor, target, goal);
    Vec3 from = pos;
    float fromRadius = ring.opaqueRadius;
    if (goal != Vec3{}) {
        const float goalRadius = Lerp(0.35f, 0.5f, _pulse);
        const Color color = ring.color.WithAlpha(1);
        const float toRadius = _looks->smallCircleOpaqueSizeRate * goalRadius;
        AddCircle(goal + wellAbove, goalRadius, color, 0, _uvPlainCircle);
        AddBeam(pos, goal + wellAbove, color, ring.opaqueRadius, toRadius);
        // With both orders the path bends: one beam leads from the hero to the goal, the next from
        // there to the target. Without a goal the second starts at the hero.
        from = goal + wellAbove;
        fromRadius = toRadius;
    }
    if (target)
        AddBeam(from, target->GetPosition(), _looks->enemyColor, fromRadius,
            _looks->smallCircleOpaqueSizeRate * _looks->smallCircleRadiusMul * target->GetCharDef().radius);
}

void CharacterCirclesRenderer::AddGroupMarker(const Marker& marker, Color color)
{
    if (!marker.pos)
        return;
    // The closing ring belongs to the first moments only. The one below it pulses on until the
    // marker is cleared.
    if (marker.timer > 0)
        AddCircle(*marker.pos, Lerp(0.5f, 2.0f, marker.timer), color.WithAlpha(marker.timer), 0, _uvThickCircle);
    AddCircle(*marker.pos, Lerp(0.9f, 1.0f, _pulse), color.WithAlpha(1), 0, _uvThickCircle);
}

void CharacterCirclesRenderer::AddDragLine(const BattleSceneManager& scene)
{
    constexpr float pointRadius = 0.4f, opaqueRate = 0.98f;
    const CharacterAgent& hero = *scene.GetSelectedAgent();
    const CharacterAgent* goalAgent = scene.GetDragging().goalAgent.Get();
    const IActor* goalActor = goalAgent ? goalAgent->GetActor() : nullptr;
    // An agent as goal wins over goalPos, so the line follows it when it moves. An agent without
    // an actor counts as none.
    const Vec3 goal = goalActor ? goalAgent->GetObject().GetPosition() : scene.GetDragging().goalPos;
    const float radius = goalActor ? goalActor->GetRadius() : pointRadius;
    const Color color =
        !goalActor || goalActor->GetTeamType() == TeamType::Ally ? _looks->partySelectedColor : _looks->enemyColor;
    AddCircle(goal + justAbove, radius, color, -_spin, _uvPlainCircle);
    if (hero.GetActor())
        AddBeam(
            hero.GetObject().GetPosition(), goal, color, opaqueRate * hero.GetActor()->GetCharDef().radius, opaqueRate * radius);
}

// ---- Meshes ----

static void AddQuad(Mesh& mesh, const Vec3 (&corners)[4], const Rect& uv, Color color)
{
    const uint32_t packed = PackColor(color);
    // The corners must come in this order: the start of both directions, the end of v, the end of
    // both, the end of u. Any other order would twist the picture.
    const Vec2 places[] = {{uv.x, uv.y}, {uv.x, uv.y + uv.height}, {uv.x + uv.width, uv.y + uv.height}, {uv.x + uv.width, uv.y}};
    for (size_t i = 0; i < 4; i++)
        mesh.vertices.push_back({corners[i], places[i], packed, {0, 1, 0}});
}

void CharacterCirclesRenderer::AddCircle(Vec3 pos, float radius, Color color, float turn, const Rect& uv)
{
    // The radius is already in sin and cos. At turn 0 and radius 2, corner(1, 1) lies 2 along x
    // and 2 along z from pos, so the picture is 4 wide.
    const float sin = std::sin(turn) * radius, cos = std::cos(turn) * radius;
    const auto corner = [&](float x, float z) { return pos + Vec3{x * cos - z * sin, 0, x * sin + z * cos}; };
    AddQuad(*_circles, {corner(1, 1), corner(1, -1), corner(-1, -1), corner(-1, 1)}, uv, color);
}

// The texture repeats along the way and wanders toward its end.
void CharacterCirclesRenderer::AddBeam(Vec3 from, Vec3 to, Color color, float fromRadius, float toRadius)
{
    // Two equal points give no direction to normalize.
    if (from == to)
        return;
    // The tiny repeat length stands in for 0, by which the texture places below would otherwise be
    // divided.
    const float length = (to - from).Length(), repeatLen = _looks->beamRepeatLen == 0 ? 0.001f : _looks->beamRepeatLen;
    const Vec3 way = (to - from).Normalized(), side = Cross(way, {0, 1, 0}) * (_looks->beamWidth / 2);
    const Vec3 start = from + way * fromRadius, end = from + way * std::max(0.0f, length - toRadius);
    // Here v counts repeats: a length of 5 with radii 1 and 0.5 leaves 3.5, which is 7 repeats of
    // 0.5. With a positive speed the start of v falls as time goes on, and so the picture moves
    // toward the end.
    const Rect uv{
        0, (fromRadius - _time * _looks->beamPanningSpeed) / repeatLen, 1, (length - fromRadius - toRadius) / repeatLen};
    AddQuad(*_beams, {start + side, end + side, end - side, start - side}, uv, color);
}
