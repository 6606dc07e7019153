/*
 * Fills the page that switches off parts of a battle scene, so that their cost can be compared.
 * The left column writes straight into the DevOption settings, while the right one acts on the
 * running scene. The buttons look up their targets when pressed and do nothing if there are none,
 * so the page can also be open without a battle. The flags for models, animators and character
 * shaders are shared by all pages of this class, but the index of the terrain shader belongs to
 * the page object.
 */
#include "Engine/Draw/Bloom.h"
#include "Engine/Draw/Material.h"
#include "Engine/Draw/SceneLight.h"
#include "Engine/Scene/Animator.h"
#include "Engine/Scene/World.h"
#include "Logic/Battle/Simul/BattleSimulator.h"
#include "Logic/Option/DevOption.h"
#include "View/Battle/BattleSceneManager.h"
#include "View/Battle/CharacterCirclesRenderer.h"
#include "View/Camera/CameraController.h"
#include "View/Camera/CameraUtil.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Battle/WorldSpaceUIDrawManager.h"
#include "View/GUI/DevOption/DevOptionCommonPageUi.h"
#include "View/Model/CharacterAgent.h"
#include "View/Model/CharacterModel.h"

// What parts of a fight's picture cost: each can be switched off.

static bool enableModels = true, enableAnimators = true, enableCharShaders = true;

// Calls the action for the character models of the current scene. Without a scene there are no
// calls; empty agents and agents without a model are passed over.
template<class F> static void ForEachCharModel(F&& action)
{
    if (const BattleSceneManager* const scene = BattleSceneManager::Find())
        for (const Ref<CharacterAgent>& agent : scene->GetCharAgents())
            if (const Ref<CharacterModel> model = agent ? agent->GetModel() : nullptr)
                action(*model);
}

static void ToggleObject(const Ref<Object>& object)
{
    if (object)
        object->SetActive(!object->IsActive());
}

// Null without a battle and also when the instance is of another class, since dynamic_cast yields
// null in both cases. Callers must test it.
static GameLogicInternal::BattleSimulator* FindBattle()
{
    return dynamic_cast<GameLogicInternal::BattleSimulator*>(IBattleSimulator_::Instance);
}

static Ref<Camera> FindWorldCamera() { return CameraUtil::FindMainCamera(); }

void DevOptionCommonPageUi::InitPerfTestPage(UIScrollView& left, UIScrollView& right)
{
    // The pairs hold references to the settings themselves, so a further switch needs only a
    // further pair.
    const std::pair<const char*, bool&> switches[] = {{"TurnOffDmgFont", DevOption::turnOffBattleDmgFont},
        {"TurnOffDmgFontSfxPool", DevOption::turnOffBattleDmgFontPool}, {"TurnOffBattleSfx", DevOption::turnOffBattleSfx},
        {"TurnOffSound", DevOption::turnOffBattleSound}, {"BattleUiLogic TurnOff", DevOption::turnOffBattleUiLogic},
        {"Use Dummy SFX", DevOption::useDummySfx}};
    // The capture refers to the DevOption field, not to the pair. That matters because the array
    // is gone once this function returns, while the handler runs later.
    for (const auto& [caption, setting] : switches)
        AddMenu_CheckBox(left, caption, setting, [&stored = setting](bool isOn) { stored = isOn; });
    AddSceneToggles(right);
    AddModelToggles(right);
    // Each direct child of a root named Place gets its own box. The list is taken at this refresh,
    // so parts that come later show up only after another one.
    for (const Object* root : world::Roots())
        if (root->name == "Place")
            for (const Ref<Object> part : root->GetChildren())
                AddMenu_CheckBox(right, "Toggle [" + part->name + "]", part->IsActive(), [part](bool isOn) {
                    // The part was found when the page was built and may be gone by the time of
                    // the click.
                    if (part)
                        part->SetActive(isOn);
                });
}

void DevOptionCommonPageUi::AddSceneToggles(UIScrollView& column)
{
    AddMenu_CheckBox(column, "Enable Fog", sceneLight.hasFog, [](bool isOn) { sceneLight.hasFog = isOn; });
    AddMenu_OneButton(column, "Toggle Bloom", [] {
        const Ref<Camera> camera = FindWorldCamera();
        if (const Ref<Bloom> bloom = camera ? camera->GetObject().Get<Bloom>() : nullptr)
            bloom->SetEnabled(!bloom->IsEnabled());
    });
    AddMenu_OneButton(column, "Toggle MainUi", [] {
        if (const Ref<UiCtrl> screen = GuiManager::Get().GetCurrMainUi())
            ToggleObject(screen->GetObject());
    });
    AddMenu_OneButton(column, "Toggle BattleHold", [] {
        // The battle's own flags tell whether this hold is on, so the button keeps no state that
        // could disagree with them. Holding and resuming both pass the DevTool flag alone.
        GameLogicInternal::BattleSimulator* const battle = FindBattle();
        if (battle && Has(battle->GetHoldFlags(), BattleHoldFlags::DevTool))
            battle->ResumeBattle(BattleHoldFlags::DevTool);
        else if (battle)
            battle->HoldBattle(BattleHoldFlags::DevTool);
    });
    AddMenu_OneButton(column, "Toggle BattleUpdate", [] {
        if (GameLogicInternal::BattleSimulator* const battle = FindBattle())
            battle->_enableUpdate = !battle->_enableUpdate;
    });
    AddMenu_OneButton(column, "Toggle CircleRenderer", [] {
        // Get is called only once Instance is known to be set; the same goes for the drawer below.
        if (CharacterCirclesRenderer::Instance)
            ToggleObject(CharacterCirclesRenderer::Get().GetObject());
    });
    AddMenu_OneButton(column, "Toggle WorldSpaceUiDrawer", [] {
        if (WorldSpaceUIDrawManager::Instance)
            ToggleObject(WorldSpaceUIDrawManager::Get().GetObject());
    });
    AddMenu_OneButton(column, "Toggle CameraController", [] {
        const Ref<Camera> camera = FindWorldCamera();
        // The controller is searched upwards from the camera. Only the component is switched,
        // because switching off an object above the camera would take the camera along.
        if (const Ref<CameraController> rig = camera ? camera->GetObject().FindUp<CameraController>() : nullptr)
            rig->SetEnabled(!rig->IsEnabled());
    });
}

void DevOptionCommonPageUi::AddModelToggles(UIScrollView& column)
{
    AddMenu_OneButton(column, "Toggle Character Models", [] {
        // The flag flips once and is then given to every model, so models that differed before end
        // up alike. The animators below are handled the same way.
        enableModels = !enableModels;
        ForEachCharModel([](CharacterModel& model) { model.SetVisible(enableModels); });
    });
    AddMenu_OneButton(column, "Toggle Char Animators", [] {
        enableAnimators = !enableAnimators;
        ForEachCharModel([](CharacterModel& model) {
            if (const Ref<Animator> animator = model.GetObject().FindDown<Animator>(true))
                animator->SetEnabled(enableAnimators);
        });
    });
    AddMenu_OneButton(column, "Toggle Char Shaders", [] {
        constexpr const char *ordinary = "QV Model/CH_MatCap_Diffuse_Rim", *plain = "QV Unlit/Additive";
        // The flag flips first and then names the target. At the first press it turns false, so
        // materials with the ordinary shader get the plain one; the next press goes the other way.
        // Materials with any other shader are left alone. A material shared by several renderers
        // is changed once, since its shader's name no longer matches afterwards.
        enableCharShaders = !enableCharShaders;
        ForEachCharModel([&](CharacterModel& model) {
            for (const Ref<Renderer>& renderer : model.GetObject().FindAllDown<Renderer>(true))
                if (const MaterialRef material = renderer->GetMaterial();
                    material && shaders::NameOf(material->shader) == (enableCharShaders ? plain : ordinary))
                    material->shader = shaders::Find(enableCharShaders ? ordinary : plain);
        });
    });
    // Needs the page, which holds the index of the current variant.
    AddMenu_OneButton(column, "Toggle Terrain Shaders", [this] { ToggleTerrainShaders(); });
}

void DevOptionCommonPageUi::ToggleTerrainShaders()
{
    // The first name must stay the beginning of all the others: the test below uses it to find a
    // material again after it has been given another variant.
    static constexpr const char* terrainShaders[] = {"QV Model/BG_Uber_Mat", "QV Model/BG_Uber_Mat_NoFog",
        "QV Model/BG_Uber_Mat_3Splat", "QV Model/BG_Uber_Mat_2Splat", "QV Model/BG_Uber_Mat_2Splat_NoFog"};
    // Moves on before use and wraps around: from 0 to 1 at the first press, and from 4 to (4 + 1)
    // % 5 = 0 at the fifth.
    _terrainShaderIdx = (_terrainShaderIdx + 1) % int(std::size(terrainShaders));
    // All matching materials below Place get the same variant, whichever one they had.
    for (const Object* root : world::Roots())
        if (root->name == "Place")
            for (const Ref<Renderer>& renderer : root->FindAllDown<Renderer>())
                if (const MaterialRef material = renderer->GetMaterial();
                    material && shaders::NameOf(material->shader).starts_with(terrainShaders[0]))
                    material->shader = shaders::Find(terrainShaders[_terrainShaderIdx]);
}
