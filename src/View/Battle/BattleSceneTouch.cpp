/*
 * Turns touches on the battlefield into selections, orders and camera turns. A press notes its
 * place and starts the long-touch wait; HandleLongTouch then fires a group order, while a quick
 * release leaves the following click to select, attack or move. A drag from a hero steers to a
 * place or an agent, and in the tactical pause a drag from elsewhere turns the camera.
 * _longTouchState, _dragging, _fingerPos and _pressingPos carry what one callback learns to the
 * next. Orders to the selected hero are stored as tactic data in the pause and otherwise sent as
 * commands.
 */
#include "DB/CharacterDef.h"
#include "DB/I18N.h"
#include "DB/SkillDB.h"
#include "Engine/Scene/Clocks.h"
#include "Engine/Ui/UICamera.h"
#include "Framework/Settings/BattleVisualSettings.h"
#include "Framework/Settings/RoomCameraSettings.h"
#include "Logic/Battle/BattleCommands.h"
#include "Logic/Battle/GameMsg.h"
#include "Logic/Battle/IBattleSimulator.h"
#include "Logic/Battle/Move/NavMeshUtil.h"
#include "Logic/BattleSetup.h"
#include "Logic/BattleStreakStatus.h"
#include "Logic/Common/Layers.h"
#include "Logic/GameCommon.h"
#include "Logic/LogicEvents.h"
#include "Ports/IMainFrame.h"
#include "Ports/ITutorialManager.h"
#include "View/Battle/BattleEndingProcess.h"
#include "View/Battle/BattleInputUtil.h"
#include "View/Battle/BattleSceneManager.h"
#include "View/Battle/CharacterCirclesRenderer.h"
#include "View/Battle/IBattleHud.h"
#include "View/Battle/RoomCameraProcess.h"
#include "View/Battle/SkillActionFocusProcess.h"
#include "View/Battle/TacticModeCameraRotator.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/Popups/InstantErrorUiParam.h"
#include "View/Model/CharacterAgent.h"
#include "View/Model/CharacterModel.h"

using BattleInputUtil::IsTacticBlockedActor, BattleInputUtil::ShowTacticBlockedMsg;

static IBattleSimulator& Battle() { return *IBattleSimulator_::Instance; }
static bool IsOnUi(const Object* object) { return object && object->layer == Layers::UI; }

// Which objects of the world hear of touches.
static void ListenOn(uint32_t layerMask)
{
    // The mask stays until the next call: a hero drag narrows it to the ground, and the end of a
    // press, a click or the end of a drag brings the usual one back.
    const Ref<Camera> camera = IMainFrame::Get().GetWorldCamera();
    if (const Ref<UICamera> touches = camera ? camera->GetObject().Get<UICamera>() : nullptr)
        touches->eventMask = layerMask;
}

// ---- May the player touch anything? ----

bool BattleSceneManager::IsFighting() const
{
    // Also false without a simulator, and while the battle is held or its AI suppressed, so
    // touches give no orders then.
    const IBattleSimulator* battle = IBattleSimulator_::Instance;
    return battle && battle->GetState() == BattleState::Combat && !battle->HasHoldOrAISupressed();
}

// Some views only let the player look on.
bool BattleSceneManager::CanSteer() const { return _tacticalPaused || (_roomCamView && _roomCamView->canControl); }
bool SkillTestSceneManager::CanSteer() const { return true; }

void BattleSceneManager::ExplainView() const
{
    constexpr float seconds = 0.7f;
    // The hint isn't stacked on one that still shows, and it stays out of tutorials and demo
    // battles.
    const bool isSaid = GuiManager::Get().FindCurrPopupUi(UiId::InstantErrorUi2) != nullptr;
    if (!isSaid && !ITutorialManager::Get().HasActiveTutorial() && !IsDemoBattle())
        GuiManager::Get().ShowPopup(UiId::InstantErrorUi2, InstantErrorUiParam{.msg = Tr("조작시점_안내"), .timeout = seconds});
}

void BattleSceneManager::TakeFinger()
{
    // Without a current touch the last known position stays.
    if (const Touch* touch = UICamera::CurrentTouch())
        _fingerPos = touch->position;
}

// ---- Finger down, long, and up ----

static int GetFinger()
{
    const Touch* touch = UICamera::CurrentTouch();
    return touch ? touch->id : 0;
}

void BattleSceneManager::OnPress(Object* object, bool pressed)
{
    TakeFinger();
    // A release is handled before the checks below, so a press is closed even if the battle has
    // ended in between.
    if (!pressed) {
        if (_longTouchState == LongTouchState::None
            || GetFinger() == _pressingFinger)    // another one may touch a skill meanwhile
            EndPress();
        return;
    }
    if (!IsFighting() || !object || IsOnUi(object))
        return;
    if (!CanSteer())
        return ExplainView();
    if (!_skillFocusProcess)
        StartPress(*BattleInputUtil::FindTouched(object, _fingerPos, _tacticalPaused));
}

void BattleSceneManager::StartPress(const Object& object)
{
    const auto hit = BattleInputUtil::HandleClickEvent(object, _fingerPos, _charAgents);
    if (hit.agent) {
        _pressingPos = hit.agent->GetObject().GetPosition();
        _longTouchCallback = nullptr;
        if (hit.agent->GetActor()->GetTeamType() == TeamType::Enemy) {
            _longTouchReason = LongTouchReason::FocusedAttack;
            _pressingEnemyAgent = hit.agent;
        } else {
            SetSelectedAgent(hit.agent, false);
        }
    } else {
        // The point must have a place on the navigation mesh within 1 of it. Otherwise the method
        // leaves here and no long-touch wait begins.
        const auto ground = hit.isGround ? BattleInputUtil::FindGround(_fingerPos) : std::nullopt;
        if (!ground || !NavMeshUtil::SamplePosition(*ground, 1, _pressingPos))
            return;
        _longTouchReason = LongTouchReason::GroupMove;
        if (_selectedAgent)
            _pressingPos.y = _selectedAgent->GetObject().GetPosition().y;
    }
    // The states run from WaitTime to Triggered when the time is up, to SupressClickHandle on
    // release and to None with the click. A short press goes from WaitTime straight back to None.
    _longTouchState = LongTouchState::WaitTime;
    _pressTime = clocks.unscaled;
    _pressingFinger = GetFinger();
    LongTouchGlobalState::triggered = false;
}

void BattleSceneManager::HandleLongTouchStartWithTutorialSystem(Object* object, std::function<void()> onLongTouch)
{
    // This has to come first, because StartPress clears the callback when the press falls on an
    // agent.
    OnPress(object, true);
    _longTouchCallback = std::move(onLongTouch);
}

void BattleSceneManager::HandleLongTouch()
{
    if (_longTouchState != LongTouchState::WaitTime || clocks.unscaled - _pressTime <= BattleVisualSettings::Get().longTouchTime)
        return;
    // Changed before anything is called, so however often this method runs, a press fires once.
    _longTouchState = LongTouchState::Triggered;
    LongTouchGlobalState::triggered = true;
    // Taken out of the field before the call, so it runs once and may itself set a new one.
    if (const auto onLongTouch = std::exchange(_longTouchCallback, nullptr))
        onLongTouch();
    if (!IsFighting())    // the last enemy has fallen below the finger
        return;
    if (_longTouchReason == LongTouchReason::FocusedAttack)
        SetGroupAttackTarget();
    else if (_longTouchReason == LongTouchReason::GroupMove)
        SetGroupMoveGoal();
}

// The click that ends a long touch still comes.
void BattleSceneManager::EndPress()
{
    // Only a long touch that has fired leaves a click to be swallowed. A second release finds
    // SupressClickHandle and leaves it as it is.
    const bool wasLong = _longTouchState == LongTouchState::Triggered;
    if (wasLong || _longTouchState == LongTouchState::WaitTime)
        _longTouchState = wasLong ? LongTouchState::SupressClickHandle : LongTouchState::None;
    _pressingEnemyAgent = nullptr;
    LongTouchGlobalState::triggered = false;
    _longTouchCallback = nullptr;
    ListenOn(LayerMasks::MainCameraEventMask);
}

void BattleSceneManager::EndLongTouch()
{
    _longTouchState = LongTouchState::None;
    LongTouchGlobalState::triggered = false;
    _longTouchCallback = nullptr;
}

// ---- Tap ----

void BattleSceneManager::OnClick(Object* object)
{
    TakeFinger();
    // These lines run even for a click that does nothing more, such as one on the UI.
    _lastBattleSignalTime = clocks.RealSinceStart();
    BattleStreakStatus::ResetStreakCountForLPM();
    SetForceFrameDown(false);
    if (!_selectedAgent || !object || IsOnUi(object))
        return;
    // Asked before IsFighting, so the state is reset even if the battle has ended since the long
    // touch fired.
    if (_longTouchState == LongTouchState::Triggered || _longTouchState == LongTouchState::SupressClickHandle)
        return EndLongTouch();
    if (!IsFighting() || !CanSteer() || _skillFocusProcess)
        return;
    ListenOn(LayerMasks::MainCameraEventMask);
    const auto hit = BattleInputUtil::HandleClickEvent(
        *BattleInputUtil::FindTouched(object, _fingerPos, _tacticalPaused), _fingerPos, _charAgents);
    if (hit.agent) {
        const TeamType team = hit.agent->GetActor()->GetTeamType();
        // A press on an ally has selected it already, without the impact; this call then only adds
        // the effect. The skill test tool lets a click select enemies as well.
        if (GameCommon::IsSkillTestTool() || team == TeamType::Ally)
            SetSelectedAgent(hit.agent, true);
        else if (team == TeamType::Enemy)
            OrderAttack(*hit.agent);
    } else if (hit.isNoMoveGround) {
        // Asked before ordinary ground, so the click shows where nobody may go and gives no order.
        _drawNoMoveTimer = noMoveTimerMax;
    } else if (hit.isGround) {
        OrderMove();
    }
}

void BattleSceneManager::OrderAttack(CharacterAgent& enemy)
{
    IActor &hero = *_selectedAgent->GetActor(), &target = *enemy.GetActor();
    if (IsTacticBlockedActor(hero))
        return ShowTacticBlockedMsg();
    GiveAttackOrder(target);
    _circlesRenderer->StartTargettingImpact(target.GetActorId());
    target.StartSelectionFlash();
}

void BattleSceneManager::GiveAttackOrder(IActor& target)
{
    IActor& hero = *_selectedAgent->GetActor();
    if (_tacticalPaused) {
        Battle().SetTacticAttackTarget(hero, &target);
        // This hero now has a target of its own, so the marker of the shared one goes.
        return _circlesRenderer->ClearGroupAttackMarker();
    }
    CmdSetAttackTarget attack;
    attack.actorId = hero.GetActorId();
    attack.targetId = target.GetActorId();
    attack.stopMoveFirst = attack.byUserInput = true;
    Battle().GiveCommand(attack);
}

// The selected hero goes to the place below the finger.
void BattleSceneManager::OrderMove()
{
    // The goal comes from _fingerPos, after a drag as well as after a click, so callers must take
    // the finger's position first.
    const auto ground = BattleInputUtil::FindGround(_fingerPos);
    Vec3 goal;
    if (!ground || !NavMeshUtil::SamplePosition(*ground, 1, goal))
        return;
    IActor& hero = *_selectedAgent->GetActor();
    goal.y = hero.GetPosition().y;
    if (!_tacticalPaused) {
        BattleSetup::ports.sfx->Play("ClickPoint", goal);
        CmdSetMovePos move;
        move.actorId = hero.GetActorId();
        move.goalType = MoveGoalType::Position;
        move.goalPos = goal;
        move.byUserClick = true;
        return Battle().GiveCommand(move);
    }
    if (IsTacticBlockedActor(hero))
        return ShowTacticBlockedMsg();
    _circlesRenderer->StartTouchImpact(goal);
    Battle().SetTacticGoalPos(hero, goal);
    _circlesRenderer->ClearGroupMoveMarker();
}

// ---- Drag ----

// The skill that the hero would use now; none while it lacks life or mana for it.
static const SkillDef* FindReadySkill(const IActor& hero)
{
    const SkillDef* skill = SkillDB::Get().FindDef(hero.GetSituationalActiveSkillId(0));
    // Only life and mana count: a skill that is blocked for another reason is still returned.
    const bool isReady =
        skill && !Has(hero.GetSkillDisabledReason(*skill, false), SkillBlockReason::LowHP | SkillBlockReason::LowMP);
    return isReady ? skill : nullptr;
}

void BattleSceneManager::OnDragStart(Object* object)
{
    if (!object || IsOnUi(object) || !IsFighting())
        return;
    if (!CanSteer())
        return ExplainView();
    // Cleared before the skill focus is checked, so no goal of an earlier drag survives.
    _dragging = {};
    if (_skillFocusProcess)
        return;
    // The place where the finger went down counts, since by now it may have moved off the hero.
    const Touch* touch = UICamera::CurrentTouch();
    CharacterAgent* hero = BattleInputUtil::HandleDragStartEvent(
        *BattleInputUtil::FindTouched(object, touch ? touch->pressPosition : _fingerPos, _tacticalPaused));
    if (!hero) {
        if (_tacticalPaused && _tacticCamRot)
            _tacticCamRot->DragStart();
        return;
    }
    SetSelectedAgent(hero, false);
    // The goal starts at the hero's own position, so no line is drawn until the finger moves on.
    _dragging = {.isStarted = true, .goalPos = hero->GetObject().GetPosition()};
    ListenOn(LayerMasks::Ground);
    // The renderer lets the actors of this team pulse as fitting goals. Without a ready skill
    // nobody is marked.
    if (const SkillDef* skill = FindReadySkill(*hero->GetActor()))
        _dragging.expectedTeam = skill->isDebuff ? TeamType::Enemy : TeamType::Ally;
}

void BattleSceneManager::OnDrag(Object* object, Vec2)
{
    TakeFinger();
    if (IsOnUi(object))
        return;
    if (_tacticalPaused && _tacticCamRot)
        _tacticCamRot->DragUpdate(false);
    // A moving finger is no long touch, so a running wait is called off.
    EndLongTouch();
    if (!IsFighting() || !BattleSceneManager::CanSteer() || !_selectedAgent)
        return;
    // Each move judges the goal anew: it is valid and has no agent until the ray finds otherwise.
    _dragging.isGoalValid = true;
    _dragging.goalAgent = nullptr;
    if (IsTacticBlockedActor(*_selectedAgent->GetActor()))
        return ShowTacticBlockedMsg();
    const Collider::Found found = BattleInputUtil::RaycastToWorld(_fingerPos);
    const Object* below = found ? &found.collider->GetObject() : nullptr;
    if (!below || below->layer == Layers::NoMove) {
        // The line shrinks back to the hero, and letting go here gives no order.
        _dragging.goalPos = _selectedAgent->GetObject().GetPosition();
        _dragging.isGoalValid = false;
    } else if (below->layer == Layers::Ground) {
        Vec3 place;
        if (!NavMeshUtil::FindSafePosition(found.point, 0.3f, place))
            return;
        _dragging.goalAgent = FindNearDragActor(place);
        if (!_dragging.goalAgent)
            _dragging.goalPos = place;
    } else if (const Ref<CharacterModel> model = below->Get<CharacterModel>()) {
        const IActor* actor = model->_characterAgent ? model->_characterAgent->GetActor() : nullptr;
        if (actor && actor->CanTargetBy(TeamType::Ally))
            _dragging.goalAgent = model->_characterAgent;
    }
}

// The selected hero itself counts, too.
CharacterAgent* BattleSceneManager::FindNearDragActor(Vec3 position) const
{
    CharacterAgent* nearest = nullptr;
    float nearestDistance = std::numeric_limits<float>::max();
    for (const Ref<CharacterAgent>& agent : _charAgents) {
        const IActor* actor = agent ? agent->GetActor() : nullptr;
        if (!actor || !actor->CanTargetBy(TeamType::Ally))
            continue;
        const float distance = (agent->GetObject().GetPosition() - position).Length();
        // Near means closer than both radii together: with 0.5 and 0.7, an actor 1.1 away counts
        // and one 1.3 away doesn't. The nearest wins. The caller must have made sure that an agent
        // is selected.
        if (distance < _selectedAgent->GetActor()->GetNavRadius() + actor->GetNavRadius() && distance < nearestDistance) {
            nearest = agent.Get();
            nearestDistance = distance;
        }
    }
    return nearest;
}

void BattleSceneManager::OnDragEnd(Object* object)
{
    TakeFinger();
    if (IsOnUi(object))
        return;
    ListenOn(LayerMasks::MainCameraEventMask);
    // Clearing the flag ends the drag line, while wasHeroDrag keeps its old value for the decision
    // below.
    const bool wasHeroDrag = std::exchange(_dragging.isStarted, false);
    _dragging.expectedTeam = TeamType::None;
    if (_tacticalPaused && _tacticCamRot)
        _tacticCamRot->DragEnd();
    if (!IsFighting() || !CanSteer() || !_selectedAgent)
        return;
    // In the pause a drag that began off a hero has turned the camera, so it gives no order.
    // Outside the pause it still commands the selected hero.
    const bool isOrder = !_skillFocusProcess && _dragging.isGoalValid && (!_tacticalPaused || wasHeroDrag);
    if (isOrder && _dragging.goalAgent)
        DropOnAgent(*_dragging.goalAgent);
    else if (isOrder)
        OrderMove();
    _dragging.goalAgent = nullptr;
}

// Outside the tactical pause only a skill that suits the goal makes an order of it.
void BattleSceneManager::DropOnAgent(CharacterAgent& goal)
{
    IActor &hero = *_selectedAgent->GetActor(), &target = *goal.GetActor();
    const SkillDef* skill = SkillDB::Get().FindDef(hero.GetSituationalActiveSkillId(0));
    const bool isEnemy = target.GetTeamType() == TeamType::Enemy;
    if (isEnemy)
        _circlesRenderer->StartTargettingImpact(target.GetActorId());
    // In the pause the skill doesn't matter: a drop on an enemy is an attack order, a drop on an
    // ally changes nothing.
    if (_tacticalPaused) {
        if (isEnemy && IsTacticBlockedActor(hero))
            ShowTacticBlockedMsg();
        else if (isEnemy)
            GiveAttackOrder(target);
        return;
    }
    // A debuff suits enemies, another skill the rest. A debuff dropped on an ally compares true
    // with false and ends here.
    if (!skill || bool(skill->isDebuff) != isEnemy)
        return;
    // The attack goes out even if life or mana is lacking; only the event below needs a ready
    // skill.
    if (isEnemy)
        GiveAttackOrder(target);
    if (FindReadySkill(hero))
        LogicEvents::onDragEndActorToTarget(hero);
}

// ---- Selection ----

void BattleSceneManager::SetSelectedAgent(CharacterAgent* agent, bool showSelectionImpact)
{
    const bool isChanged = agent != _selectedAgent.Get();
    // The agent left behind may be in the middle of a pulse, so its colour goes back to the usual
    // one of the pause, or to none outside it.
    if (_selectedAgent && _selectedAgent->GetModel())
        _selectedAgent->GetModel()->SetColorOffset(
            _tacticalPaused ? BattleVisualSettings::Get().tacticalPause.charColorAdd : Vec3{});
    _selectedAgent = agent;
    IActor* actor = agent ? agent->GetActor() : nullptr;
    if (_tacticalPaused) {
        _tacticModeSelCharFlashingTime = 0;
        GetHud().OnSelectCharacterInTacticsMode(actor ? actor->GetSlotIdx() : -1);
    }
    // Sent after _selectedAgent is set, so a listener that asks the scene finds the new one.
    // Choosing the same agent again sends nothing; a null actor means that nobody is selected.
    if (isChanged) {
        GMActorSelectionChanged changed;
        changed.actor = actor;
        LogicEvents::onGameMsg(changed);
    }
    if (!actor || !showSelectionImpact)
        return;
    _circlesRenderer->StartSelectionImpact(actor->GetActorId());
    if (GuiManager::Get().GetCurrMainUiId() == UiId::BattleMainUi)
        actor->StartSelectionFlash();
}
