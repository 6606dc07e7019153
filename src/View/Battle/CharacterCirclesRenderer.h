/*
 * Keeps the state of the marks on the ground between the calls that start them and the frames that
 * show them. Starting a selection or targeting impact only stores a full timer with an actor's id,
 * and clearing a group marker only empties its position. There is a single slot for each kind of
 * impact or marker, so a new one takes the place of one still running.
 */
#pragma once
#include "Engine/Draw/Renderer.h"
#include "Framework/Settings/BattleVisualSettings.h"

class BattleSceneManager;
class CharacterAgent;
class IActor;

// Rings and shadows below the fighters, the marks of orders, and the beams that join a hero to where it is sent. All rings are
// one mesh and all beams another, written anew in every frame.
class CharacterCirclesRenderer : public Component {
public:
    static constexpr int componentOrder = 100;    // after everybody has moved
    // Get() dereferences this without a test, so code that may run before the component exists has
    // to look at Instance first.
    static inline Ref<CharacterCirclesRenderer> Instance;
    static CharacterCirclesRenderer& Get() { return *Instance; }

    enum class Level { Nothing, Shadow, All };
    Level _renderLevel = Level::All;

    // Timer and id are written together: selecting the same actor again restarts the impact at 1,
    // and selecting another drops the earlier one.
    void StartSelectionImpact(int actorId) { _selection = {1, actorId}; }
    void StartTargettingImpact(int actorId) { _targetting = {1, actorId}; }
    void StartTouchImpact(Vec3 pos);
    void StartGroupMoveImpact(Vec3 pos);
    void StartGroupAttackImpact(Vec3 pos);
    // Only the position goes and the timer keeps its value, so pos tells whether there is a
    // marker, not timer.
    void ClearGroupMoveMarker() { _groupMove.pos.reset(); }
    void ClearGroupAttackMarker() { _groupAttack.pos.reset(); }
    void ResetTacticMakers();

    void OnCreated() override;
    void OnLateFrame() override;
    void OnDestroyed() override;

private:
    struct ActorImpact {
        float timer = 0;    // from 1 to 0
        int actorId = -1;
    };
    struct Marker {
        float timer = 0;
        std::optional<Vec3> pos;
    };
    struct Ring {
        float radius = 0, opaqueRadius = 0;    // beams begin at the second
        Color color;
    };

    void MakeTextures();
    void OnActorDialogEvent(IActor* talkingActor, bool isBegin);
    void StepTimers();
    void FillMeshes(const BattleSceneManager& scene);
    void AddActor(const BattleSceneManager& scene, const CharacterAgent& agent, const IActor& actor);
    Ring GetMainRing(const BattleSceneManager& scene, const IActor& actor) const;
    Color GetMainColor(const BattleSceneManager& scene, const IActor& actor) const;
    void AddImpact(const ActorImpact& impact, const IActor& actor, Vec3 pos, Color color);
    void AddTacticalOrders(const IActor& actor, Vec3 pos, const Ring& ring);
    void AddGroupMarker(const Marker& marker, Color color);
    void AddDragLine(const BattleSceneManager& scene);

    void AddCircle(Vec3 pos, float radius, Color color, float turn, const Rect& uv);
    void AddBeam(Vec3 from, Vec3 to, Color color, float fromRadius, float toRadius);

    // Not owned, and null until it is set.
    const BattleVisualSettings::FootCircle* _looks = nullptr;
    Level _renderLevelByActorTalk = Level::All;
    MeshRef _circles = std::make_shared<Mesh>(), _beams = std::make_shared<Mesh>();
    Rect _uvBigCircle, _uvSmallCircle, _uvPlainCircle, _uvShadowCircle, _uvThickCircle;
    ActorImpact _selection, _targetting;
    Marker _touch, _groupMove, _groupAttack;
    float _time = 0, _pulse = 0, _spin = 0;    // of this frame
};
