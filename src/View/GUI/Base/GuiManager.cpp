#include "View/GUI/Base/GuiManager.h"

#include "Engine/Scene/Loop.h"
#include "Engine/Scene/World.h"
#include "Engine/Ui/Layout/Layouts.h"
#include "Engine/Ui/UIPanel.h"
#include "Framework/CRC32.h"
#include "Framework/ExceptionUtil.h"
#include "Framework/MainFrameFacility.h"
#include "Framework/QvDebug.h"
#include "Logic/LogicEvents.h"
#include "View/GUI/Base/UiPrefabPath.h"
#include "View/GUI/Dashboard/IDashboard.h"
#include "View/IMainFrame.h"
#include "View/SceneManagers/ISceneLoadingManager.h"

#include <algorithm>

COMPONENT(GuiManager)

static bool IsEnding() { return loop::IsQuitting() || IMainFrame::isResetContentGoing; }

static Ref<Object> FindOrAddChild(Object& parent, std::string_view name)
{
    const Ref<Object> found = parent.FindChild(name);
    return found ? found : world::Create(name, &parent);
}

void GuiManager::OnCreated()
{
    QvDebug::Assert(!Instance, "There are two screen managers.");
    Instance = this;
    UiCtrl::rootUiCtrl = GetObject().GetOrAdd<UiCtrl>();
    _uiSlot = FindOrAddChild(GetObject(), "UiSlot");
    _sfxSlot = FindOrAddChild(GetObject(), "UiSfxSlot");
    _systemUiSlot = FindOrAddChild(GetObject(), "SystemUiSlot");
    FindOrAddChild(GetObject(), "DisabledUisRoot")->SetActive(false);
    MainFrameLink::onFacilityCreated(MainFrameFacilityFlags::GuiMgr);
}

void GuiManager::OnDestroyed() { Instance = nullptr; }

// ---- Opening ----

Ref<UiCtrl> GuiManager::LoadMainUi(UiId uiId, UiParamPtr param, UiPush push)
{
    return LoadUi_({{}, uiId, UiCtrlType::Main, std::move(param), push});
}

Ref<UiCtrl> GuiManager::ShowPopup(UiId uiId, UiParamPtr param, UiPush push)
{
    return ShowPopup(nullptr, uiId, std::move(param), push);
}

Ref<UiCtrl> GuiManager::ShowPopup(Ref<UiCtrl> parentUi, UiId uiId, UiParamPtr param, UiPush push)
{
    return LoadUi_({parentUi, uiId, UiCtrlType::Popup, std::move(param), push});
}

Ref<UiCtrl> GuiManager::LoadStaticUi(UiId uiId, UiParamPtr param) { return LoadChildUi(nullptr, uiId, std::move(param)); }

Ref<UiCtrl> GuiManager::LoadChildUi(Ref<UiCtrl> parentUi, UiId uiId, UiParamPtr param)
{
    return LoadUi_({parentUi, uiId, UiCtrlType::Child, std::move(param)});
}

Ref<UiCtrl> GuiManager::LoadChildUi(Ref<UiCtrl> parentUi, std::string_view uiName, std::string_view assetPath, UiParamPtr param)
{
    return LoadUi_({parentUi, MakeInstantUiId(uiName), UiCtrlType::Child, std::move(param), UiPush::None, assetPath});
}

UiId GuiManager::MakeInstantUiId(std::string_view uiName) { return UiId(CRC32::GetHash(uiName)); }

// None when there is neither a layout nor a class for the screen.
Ref<UiCtrl> GuiManager::Instantiate(UiCtrl& parentUi, UiId uiId, std::string_view path)
{
    const Ref<Object> layout = layouts::Load(path);
    if (!layout || !layout->FindDown<UiCtrl>(true)) {
        QvDebug::Assert(false, "Invalid prefabPath : " + std::string(path));
        return {};
    }
    const bool isOnRoot = &parentUi == UiCtrl::rootUiCtrl.Get();
    const Ref<Object> slot = isOnRoot ? _uiSlot : FindOrAddChild(parentUi.GetObject(), "__children");
    const Ref<Object> object = world::Clone(*layout, slot.Get());
    object->name = layout->name;
    object->SetLayerDeep(slot->layer);
    object->ResetLocalPlace();
    const Ref<UiCtrl> ui = object->FindDown<UiCtrl>(true);
    ui->uiId = uiId;
    ui->UpdateAllAnchors();
    return ui;
}

Ref<UiCtrl> GuiManager::LoadUi_(Opening opening)
{
    const auto& [parentUi, uiId, type, param, push, assetPath] = opening;
    if (type == UiCtrlType::Main && uiId == GetCurrMainUiId())
        return _currMainUi;
    if (loop::IsQuitting()) {
        QvDebug::Log("Cannot load UI while application quiting.");
        return {};
    }
    QvDebug::Log(LogCat::DebugUI, "Load UI: " + EnumName(uiId));
    const Ref<UiCtrl> parent = parentUi ? parentUi : UiCtrl::rootUiCtrl;
    const Ref<UiCtrl> ui = Instantiate(*parent, uiId, assetPath.empty() ? ResourcesPath::GetUiPrefabPath(uiId) : std::string(assetPath));
    if (!ui)
        return {};
    if (type == UiCtrlType::Main && _currMainUi)
        CloseUi(_currMainUi, {}, false);
    ui->_instId = _nextInstId++;
    ui->_type = type;
    ui->_pushType = push;
    ui->SetUiParam(param);
    if (type == UiCtrlType::Main)
        _currMainUi = ui;
    else if (type == UiCtrlType::Popup)
        _currPopupUis.push_back(ui);
    ui->Init();
    return ui;
}

// ---- Closing ----

void GuiManager::CloseUi(Ref<UiCtrl> ui, UiResultPtr result, bool)
{
    if (!ui || ui->GetUiState() == UiState::WillDestroy)
        return;
    if (ui == _currMainUi)
        _currMainUi = nullptr;
    std::erase(_currPopupUis, ui);
    ui->OnWillDestroy();
    ui->GetObject().SetActive(false);
    world::Destroy(ui->GetObject());
    if (!ui->_resultCb || IsEnding())
        return;
    if (!result) {
        result = ui->uiResult();
        result->btId = ButtonId::Cancel;
    }
    result->uiCtrl = ui;
    ui->_resultCb(result);
}

void GuiManager::CloseAll()
{
    for (const Ref<UiCtrl>& child : std::vector(UiCtrl::rootUiCtrl->GetChildUis()))
        CloseUi(child);
}
