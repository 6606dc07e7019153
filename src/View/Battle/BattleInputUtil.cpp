/*
 * Turns a touched object and a finger position into what the player means by them. For a click the
 * layer decides first: no-move ground is reported as such, other objects are asked for the fighter
 * whose model they carry, and on the ground the nearest fighter around the touched place is looked
 * for. Clicks and drags share one test of who may be touched. The rays start from the main camera
 * and find nothing when there is none.
 */
#include "View/Battle/BattleInputUtil.h"

#include "DB/CharacterDef.h"
#include "DB/I18N.h"
#include "Engine/Draw/Camera.h"
#include "Logic/Battle/IActor.h"
#include "Logic/Common/Layers.h"
#include "View/GUI/Base/Talk.h"
#include "View/Model/CharacterAgent.h"
#include "View/Model/CharacterModel.h"

static bool IsPartyHero(const IActor& actor) { return actor.GetTeamType() == TeamType::Ally && actor.GetSlotIdx() != -1; }

// Companions of the party fight as they like.
static bool IsTouchable(const IActor* actor)
{
    // Whoever can be targeted by the allies' side passes, except allies in slot -1.
    return actor && actor->CanTargetBy(TeamType::Ally) && (actor->GetTeamType() != TeamType::Ally || IsPartyHero(*actor));
}

static CharacterAgent* FindTouchedAgent(const Object& touched)
{
    const Ref<CharacterModel> model = touched.Get<CharacterModel>();
    CharacterAgent* agent = model ? model->_characterAgent.Get() : nullptr;
    return agent && IsTouchable(agent->GetActor()) ? agent : nullptr;
}

static CharacterAgent* FindNearest(Vec3 place, std::span<const Ref<CharacterAgent>> agents)
{
    CharacterAgent* nearest = nullptr;
    float nearestDistance = std::numeric_limits<float>::max();
    for (const Ref<CharacterAgent>& agent : agents) {
        const IActor* actor = agent ? agent->GetActor() : nullptr;
        if (!IsTouchable(actor))
            continue;
        const float distance = (agent->GetObject().GetPosition() - place).Length();
        // Each fighter is measured by his own radius. With radius 1 at distance 0.8 and radius 0.4
        // at distance 0.5, the first is taken: the second is nearer but out of his own reach.
        if (distance <= actor->GetCharDef().radius && distance < nearestDistance) {
            nearest = agent.Get();
            nearestDistance = distance;
        }
    }
    return nearest;
}

BattleInputUtil::Hit BattleInputUtil::HandleClickEvent(
    const Object& touched, Vec2 finger, std::span<const Ref<CharacterAgent>> agents)
{
    if (touched.layer == Layers::NoMove)
        return {.isNoMoveGround = true};
    // If no touchable fighter belongs to the object, the hit stays empty: no agent and neither
    // kind of ground.
    if (touched.layer != Layers::Ground)
        return {.agent = FindTouchedAgent(touched)};
    const auto place = FindGround(finger);
    CharacterAgent* agent = place ? FindNearest(*place, agents) : nullptr;
    // Agent and ground exclude each other, so a caller can't take one touch for both an attack and
    // a move.
    return {.agent = agent, .isGround = !agent};
}

CharacterAgent* BattleInputUtil::HandleDragStartEvent(const Object& touched)
{
    CharacterAgent* agent = FindTouchedAgent(touched);
    return agent && IsPartyHero(*agent->GetActor()) ? agent : nullptr;
}

// ---- Rays ----

std::optional<Vec3> BattleInputUtil::FindGround(Vec2 finger)
{
    const Ref<Camera> camera = Camera::Main();
    const Collider::Found found = camera ? Collider::Pick(camera->ScreenToRay(finger), LayerMasks::Ground) : Collider::Found{};
    return found ? std::optional(found.point) : std::nullopt;
}

Collider::Found BattleInputUtil::RaycastToWorld(Vec2 finger)
{
    const Ref<Camera> camera = Camera::Main();
    if (!camera)
        return {};
    const Camera::Ray ray = camera->ScreenToRay(finger);
    const uint32_t mask = LayerMasks::Ground | LayerMasks::Characters | LayerMasks::NoMove | LayerMasks::SkillActionFocus;
    const Object* ignored = nullptr;
    // The first hit that passes is the answer, so the order of PickAll decides.
    for (const Collider::Found& found : Collider::PickAll(ray, mask)) {
        const Object& object = found.collider->GetObject();
        if (&object == ignored)
            continue;
        // The plane's up axis against the ray: straight down onto a level plane gives -1, which is
        // from above and counts.
        const bool isFromBelow = Dot(ray.direction, object.GetRotation() * Vec3{0, 1, 0}) > 0;
        if (ignored || object.layer != Layers::NoMove || !isFromBelow)
            return found;
        // One plane seen from below is skipped, with further hits on the same object. After that
        // the next other object is the answer, whatever its layer.
        ignored = &object;
    }
    return {};
}

Object* BattleInputUtil::FindTouched(Object* touched, Vec2 finger, bool isTacticalPaused)
{
    if (!touched || !isTacticalPaused || touched->layer == Layers::UI)
        return touched;
    const Collider::Found found = RaycastToWorld(finger);
    // The ray replaces the touched object just for a skill focus; any other find leaves it as it
    // was.
    return found && found.collider->GetObject().layer == Layers::SkillActionFocus ? &found.collider->GetObject() : touched;
}

// ---- Heroes that take no orders ----

bool BattleInputUtil::IsTacticBlockedActor(const IActor& actor)
{
    return actor.HasCC(CCType::Taunt) || actor.HasCC(CCType::Confusion);
}

void BattleInputUtil::ShowTacticBlockedMsg() { talk::Toast(Tr("CC에_의한_전술모드_조작불가_설명"), 0.5f); }
