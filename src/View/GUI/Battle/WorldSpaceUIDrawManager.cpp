/*
 * Keeps nameplates and speech balloons over the fighters and holds the projection that the rising
 * texts share. Load makes the instance from a prefab; Init gives plates to the actors already
 * there and subscribes to game messages, which add and remove plates from then on. In each late
 * frame UpdateUis first renews the matrix and then moves plates and balloons through Place. A big
 * boss uses a plate that belongs to the HUD, which is filled here but not moved.
 */
#include "View/GUI/Battle/WorldSpaceUIDrawManager.h"

#include "DB/CharacterDef.h"
#include "Engine/Draw/Camera.h"
#include "Engine/Ui/Collider.h"
#include "Engine/Ui/UICamera.h"
#include "Engine/Ui/UIPanel.h"
#include "Framework/Compat/QvUtilScene.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "Framework/Settings/RoomCameraSettings.h"
#include "Logic/Battle/GameMsg.h"
#include "Logic/Battle/IBattleSimulator.h"
#include "Logic/Common/Layers.h"
#include "Logic/LogicEvents.h"
#include "Logic/Option/DevOption.h"
#include "Ports/IMainFrame.h"
#include "View/Battle/BattleSceneManager.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Battle/ActorBalloonUiCtrl.h"
#include "View/GUI/Battle/BattleMainUi.h"
#include "View/Model/CharacterAgent.h"
#include "View/Model/CharacterModel.h"

COMPONENT(WorldSpaceUIDrawManager)

static const BattleVisualSettings& Looks() { return BattleVisualSettings::Get(); }
static CharacterAgent* GetAgent(const IActor* actor)
{
    // Null for a null actor, and also when its proxy is of another type.
    return actor ? dynamic_cast<CharacterAgent*>(actor->GetProxy()) : nullptr;
}

// ---- Life ----

void WorldSpaceUIDrawManager::Load(BattleMainUi& hud)
{
    const Ref<Object> made = QvUtil::InstantiatePrefab("GUI/Battle/WorldSpaceUiDrawManager", GuiManager::Get()._uiSlot, true);
    made->SetLayerDeep(Layers::UI);
    Instance = made->Get<WorldSpaceUIDrawManager>();
    Instance->Init(hud);
}

void WorldSpaceUIDrawManager::Unload()
{
    if (Instance)
        world::Destroy(Ref<Object>(Instance->GetObject()));
    // Get dereferences Instance without a test, so it may be called only between Load and Unload.
    Instance = nullptr;
}

void WorldSpaceUIDrawManager::Init(BattleMainUi& hud)
{
    _battleMainUi = &hud;
    _nameplateRoot = QvUtil::AddChild(Ref<Object>(GetObject()), "Nameplates");
    // These actors came before the subscription below, so no message will bring their plates. One
    // whose cnbt is not None gets a plate only as a gimmick, with the developer switch on.
    for (IActor* actor : IBattleSimulator_::Get().GetAllIActors())
        if (actor->GetCharDef().cnbt == CNBTTeamFlags::None
            || (DeveloperConfig::Get().battle.showGimmickHPBar && actor->IsGimmick()))
            CreateNameplate(*actor);
    LogicEvents::onGameMsg.Add<&WorldSpaceUIDrawManager::OnGameMsg>(this);
    LogicEvents::onCreateFontMove.Add<&WorldSpaceUIDrawManager::OnCreateFontMove>(this);
}

void WorldSpaceUIDrawManager::OnDestroyed()
{
    // Undoes the two Add calls of Init, which registered this object by pointer; a handler left
    // behind could be called after the object is gone.
    LogicEvents::onGameMsg.Remove<&WorldSpaceUIDrawManager::OnGameMsg>(this);
    LogicEvents::onCreateFontMove.Remove<&WorldSpaceUIDrawManager::OnCreateFontMove>(this);
}

void WorldSpaceUIDrawManager::OnGameMsg(const GameMsg& msg)
{
    if (const auto* created = msg.As<GMActorCreated>()) {
        const IActor& actor = *created->actor;
        if (!created->preCreate
            && (actor.CanTargetBy(TeamType::Ally) || (DeveloperConfig::Get().battle.showGimmickHPBar && actor.IsGimmick())))
            CreateNameplate(*created->actor);
    } else if (const auto* gone = msg.As<GMActorWillDestroy>()) {
        RemoveNameplate(*gone->actor);
        RemoveBalloon(*gone->actor);
    } else if (const auto* died = msg.As<GMActorDied>()) {
        // An actor may send both this and GMActorWillDestroy: removing what is no longer there
        // changes nothing.
        RemoveNameplate(*died->actor);
        RemoveBalloon(*died->actor);
    } else if (msg.As<GMRoomCombatStart>()) {
        ShowNameplates(true);
    }
}

// ---- Nameplates ----

NameplateUi* WorldSpaceUIDrawManager::FindNameplate(const IActor& actor) const
{
    // The boss's plate is not in _plates, so this gives null for a big boss.
    const auto found = std::ranges::find(_plates, &actor, [](const Plate& plate) { return plate.actor.Get(); });
    return found == _plates.end() ? nullptr : found->ui.Get();
}

// Plates that are not seen stand below the screen. Hiding each of them would cost more.
static void TurnOffWithTrick(NameplateUi& ui) { ui.GetObject().SetLocalPosition({0, -1000, 0}); }

void WorldSpaceUIDrawManager::CreateNameplate(IActor& actor)
{
    const CharacterAgent* agent = GetAgent(&actor);
    // Without a model there is nothing to hang a plate on. The last test keeps an actor from
    // getting a second plate if it is announced twice.
    if (!agent || !agent->GetModel() || FindNameplate(actor))
        return;
    Ref<NameplateUi> ui;
    if (actor.IsBigSizeBoss()) {
        ui = _bossNameplateUi = _battleMainUi->GetBossNameplateUi();
        ui->SetActive(true);
    } else {
        const NameplateUi& original = *(actor.GetTeamType() == TeamType::Ally ? _allyNameplateTemplate : _nameplateTemplate);
        ui = world::Clone(original.GetObject(), _nameplateRoot.Get())->Get<NameplateUi>();
        ui->SetActive(true);
        // Waits below the screen until UpdateNameplate places it; otherwise it would stand where
        // the template stands.
        TurnOffWithTrick(*ui);
        _plates.push_back({&actor, ui});
    }
    ui->SetActor(&actor);
    ui->UpdateUI();
    // Outside combat a plate is filled but switched off; GMRoomCombatStart switches it on through
    // ShowNameplates.
    if (IBattleSimulator_::Get().GetState() != BattleState::Combat)
        ui->SetActive(false);
}

void WorldSpaceUIDrawManager::RemoveNameplate(const IActor& actor)
{
    // The boss's plate is the HUD's own, so it is only switched off. Cloned plates are destroyed
    // together with their entries.
    if (_bossNameplateUi && _bossNameplateUi->GetActor() == &actor)
        return _bossNameplateUi->SetActive(false);
    std::erase_if(_plates, [&](const Plate& plate) {
        if (plate.actor.Get() != &actor)
            return false;
        world::Destroy(Ref<Object>(plate.ui->GetObject()));
        return true;
    });
}

void WorldSpaceUIDrawManager::Show(bool show)
{
    // The bool becomes an alpha of 0 or 1. The objects stay active, so they go on being updated
    // while they are not seen.
    if (const Ref<UIPanel> panel = GetObject().Get<UIPanel>())
        panel->SetAlpha(show);
}

// Heroes who arrive switch theirs on; hidden all the same, as long as nobody shows them again.
void WorldSpaceUIDrawManager::ShowNameplates(bool show)
{
    _nameplateRoot->SetActive(show);
    for (const Plate& plate : _plates)
        plate.ui->SetActive(show);
    // Without an actor the boss's plate stays off even when all others are shown.
    if (_bossNameplateUi)
        _bossNameplateUi->SetActive(show && _bossNameplateUi->GetActor());
}

void WorldSpaceUIDrawManager::HideAllCastingBars()
{
    for (const Plate& plate : _plates)
        plate.ui->HideCastbarNow();
}

// ---- Every frame ----

Mat4 WorldSpaceUIDrawManager::CalcWorldToUiSpaceMatrix(const Camera* camera)
{
    if (!camera)
        return {};
    Ref<Camera> uiCamera;
    // If several cameras have this event type, the last one in the list is used.
    for (const Ref<UICamera>& eye : UICamera::All())
        if (eye->eventType == UICamera::EventType::UI2D)
            uiCamera = eye->GetObject().Get<Camera>();
    if (!uiCamera)
        return {};
    // Read from right to left: from the world into the battle camera's view, into clip space, back
    // through the interface camera's projection, and out into the interface's world. The division
    // by w is left to Place.
    return uiCamera->GetWorldToCamera().Inverse() * uiCamera->GetProjection().Inverse() * camera->GetProjection()
        * camera->GetWorldToCamera();
}

void WorldSpaceUIDrawManager::UpdateUis()
{
    const Ref<Camera> camera = IMainFrame::Get().GetWorldCamera();
    if (!camera || DevOption::turnOffBattleUiLogic)
        return;
    // Without a current view the last scale stays in use, 1 at first.
    if (const RoomCameraView* view = BattleSceneManager::GetCurrViewMode())
        _uiScale = view->uiScale;
    _worldToUiSpace = CalcWorldToUiSpaceMatrix(camera.Get());
    _worldToUiSpaceCalculated = true;
    try {
        // The size is read again at each turn, so a plate added by a call inside does not break
        // the loop, as it would a range-based one.
        for (size_t i = 0; i < _plates.size(); i++)
            UpdateNameplate(*_plates[i].ui);
        if (_bossNameplateUi)
            UpdateNameplate(*_bossNameplateUi);
    } catch (const std::exception& e) {
        // An exception ends the plates' updates for this frame, the boss's included, but the
        // balloons below still move.
        QvDebug::Error(std::string("UpdateNameplates() - ") + e.what());
    }
    UpdateBalloons();
}

// The interface is flat: whatever the distance in the world, overlays stay in its plane.
void WorldSpaceUIDrawManager::Place(Object& object, Vec3 worldPosition, float raisedBy) const
{
    // A point of (2, 4, 1, 2) lands at x = 1, y = 2. The position is set in world space and read
    // back as a local one, so raisedBy counts in the parent's units and z can be flattened to 0.
    const Vec4 point = _worldToUiSpace * Vec4{worldPosition.x, worldPosition.y, worldPosition.z, 1};
    if (point.w <= 0)    // behind the camera
        return object.SetLocalPosition({0, -1000, 0});
    object.SetPosition({point.x / point.w, point.y / point.w, 0});
    const Vec3 place = object.GetLocalPosition();
    object.SetLocalPosition({place.x, place.y + raisedBy, 0});
}

void WorldSpaceUIDrawManager::UpdateNameplate(NameplateUi& ui)
{
    const bool isBoss = &ui == _bossNameplateUi.Get();
    if (!isBoss)
        ui.SetUiScale(_uiScale);
    const CharacterAgent* agent = GetAgent(ui.GetActor());
    const Ref<CharacterModel> model = agent ? agent->GetModel() : nullptr;
    // An unseen model sends its plate below the screen; the boss's plate stays in place and just
    // keeps its last contents.
    if (!model || !model->GetVisible()) {
        if (!isBoss)
            TurnOffWithTrick(ui);
        return;
    }
    if (ui.IsActiveAndEnabled())
        ui.UpdateUI();
    // Called for inactive plates too, unlike UpdateUI above.
    ui.CheckReachGoalAndActivate();
    if (!isBoss)
        PlaceNameplate(ui, *agent);
}

void WorldSpaceUIDrawManager::PlaceNameplate(NameplateUi& ui, const CharacterAgent& agent)
{
    const Object& body = agent.GetModel()->GetObject();
    const Ref<Collider> capsule = body.Get<Collider>();
    const float scale = body.GetWorldScale().y, height = capsule ? capsule->height : 0, radius = capsule ? capsule->radius : 0;
    const Vec3 up = IMainFrame::Get().GetWorldCamera()->GetObject().GetRotation() * Vec3{0, 1, 0};
    const auto& looks = Looks().nameplate;
    // With scale 2, height 1.5, radius 0.5 and a scaler of 1, the anchor is 3 above the body's
    // position, then 1 further along the camera's up, so the gap over the head holds when the
    // camera looks down. Without a collider both parts are 0.
    const Vec3 anchor = body.GetPosition() + Vec3{0, scale * height, 0} + up * (scale * radius * looks.worldPosOffsetScaler);
    Place(ui.GetObject(), anchor, looks.uiPosOffset);
}

// ---- Balloons ----

void WorldSpaceUIDrawManager::ShowActorBalloon(IActor& actor, const std::string& text, const std::string& soundId, float seconds)
{
    const auto isOfActor = [&](const Ref<ActorBalloonUiCtrl>& open) {
        return open && open->_agent && open->_agent->GetActor() == &actor;
    };
    CharacterAgent* agent = GetAgent(&actor);
    // One balloon for each actor: a request made while one is open is dropped, not queued.
    if (!agent || std::ranges::any_of(_balloons, isOfActor))
        return;
    const Ref<UiCtrl> ui = GuiManager::Get().LoadChildUi(Ref<UiCtrl>(_battleMainUi), UiId::ActorBalloonUi);
    const Ref<ActorBalloonUiCtrl> balloon = ui ? ui->GetObject().Get<ActorBalloonUiCtrl>() : nullptr;
    if (!balloon)
        return;
    // The callback holds a Ref and tests it, because the balloon may report its end after this
    // manager is gone.
    balloon->SetResultCb([self = Ref<WorldSpaceUIDrawManager>(this)](const UiResult& result) {
        if (!self)
            return;
        std::erase_if(
            self->_balloons, [&](const Ref<ActorBalloonUiCtrl>& open) { return !open || open.Get() == result.uiCtrl.Get(); });
    });
    balloon->GetObject().SetParent(&GetObject());
    balloon->_agent = agent;
    _balloons.push_back(balloon);
    // Placed before Show, so that it does not first appear elsewhere. The agent has to be set by
    // then, since UpdateBalloons skips a balloon without one.
    UpdateBalloons();
    balloon->Show(text, soundId, seconds);
}

void WorldSpaceUIDrawManager::RemoveBalloon(const IActor& actor)
{
    // Entries whose balloon no longer exists are swept out along the way.
    std::erase_if(_balloons, [&](const Ref<ActorBalloonUiCtrl>& balloon) {
        return !balloon || (balloon->_agent && balloon->_agent->GetActor() == &actor);
    });
}

void WorldSpaceUIDrawManager::UpdateBalloons()
{
    constexpr float heightWithoutModel = 0.5f, raisedBy = 100;
    for (const Ref<ActorBalloonUiCtrl>& balloon : _balloons) {
        if (!balloon || !balloon->_agent)
            continue;
        const CharacterAgent& agent = *balloon->_agent;
        float height = heightWithoutModel;
        if (const Ref<CharacterModel> model = agent.GetModel())
            if (const Ref<Collider> capsule = model->GetObject().Get<Collider>())
                height = model->GetObject().GetWorldScale().y * (capsule->height - capsule->radius);
        Place(balloon->GetObject(), agent.GetObject().GetPosition() + Vec3{0, height, 0}, raisedBy);
    }
}
