/*
 * Keeps the pages of one screen in a map by name, makes each on first demand and afterwards only
 * switches it on and off. A page can close itself without telling the map, so lookups go through
 * IsOpen and treat a closing page as absent; LoadPanel then makes a new one over the old entry.
 */
#include "View/GUI/Base/CtrlManager.h"

#include "View/GUI/Base/UiLoader.h"

#include <algorithm>
#include <utility>

Ref<UiCtrl> CtrlManager::LoadPanel(std::string_view name, std::string_view prefabPathAndName, UiParamPtr param, Vec3 pos)
{
    // For a page that is still open, path, param and position are ignored.
    if (const Ref<UiCtrl> loaded = GetPanel(name)) {
        loaded->SetActive(true);
        return loaded;
    }
    const Ref<Object> layout = UiLoader::FindLayout(prefabPathAndName);
    if (!layout)
        return {};
    const Ref<UiCtrl> ui = UiLoader::Make(*layout, _slot ? *_slot : _parent->GetObject());
    ui->GetMadeObject()->SetLocalPosition(pos);
    // A parent that was lifted above other screens has to lift its later pages too, or they would
    // lie beneath it.
    if (_parent->GetDepthRaised() > 0)
        ui->RaiseDepth(_parent->GetDepthRaised());
    // Param and anchors are set before Init, so Init can rely on both. The map gets the page only
    // afterwards: until then GetPanel doesn't find it.
    ui->SetUiParam(std::move(param));
    ui->_refreshOnEnabled = true;    // things may have changed while it was hidden
    ui->UpdateAllAnchors();
    ui->Init();
    _panels.insert_or_assign(std::string(name), ui);
    return ui;
}

// Pages may close themselves.
static bool IsOpen(const Ref<UiCtrl>& panel) { return panel && panel->GetUiState() != UiState::WillDestroy; }

Ref<UiCtrl> CtrlManager::GetPanel(std::string_view name) const
{
    const auto found = _panels.find(name);
    return found != _panels.end() && IsOpen(found->second) ? found->second : nullptr;
}

Ref<UiCtrl> CtrlManager::SetPosition(std::string_view name, Vec3 pos)
{
    const Ref<UiCtrl> panel = GetPanel(name);
    if (panel)
        panel->GetObject().SetLocalPosition(pos);
    return panel;
}

std::vector<Ref<UiCtrl>> CtrlManager::GetAllLoadedPanels() const
{
    std::vector<Ref<UiCtrl>> all;
    for (const auto& [name, panel] : _panels)
        if (IsOpen(panel))
            all.push_back(panel);
    return all;
}

std::vector<Ref<UiCtrl>> CtrlManager::GetActivePanels() const
{
    std::vector<Ref<UiCtrl>> active = GetAllLoadedPanels();
    std::erase_if(active, [](const Ref<UiCtrl>& panel) { return !panel->GetObject().IsActiveSelf(); });
    return active;
}

void CtrlManager::Disable(std::string_view name)
{
    if (const Ref<UiCtrl> panel = GetPanel(name))
        panel->SetActive(false);
}

void CtrlManager::DisableAllExcept(std::string_view name)
{
    // Goes over the map itself, so a page that is closing is switched off as well.
    for (const auto& [other, panel] : _panels)
        if (other != name && panel)
            panel->SetActive(false);
}

void CtrlManager::Destroy(std::string_view name)
{
    const Ref<UiCtrl> panel = GetPanel(name);
    // The entry goes first, even for a page that has closed itself. The local reference still
    // serves for Close.
    _panels.erase(std::string(name));
    if (panel)
        panel->Close();
}

void CtrlManager::CloseAll()
{
    // The map is emptied before the first Close, so whatever a closing page does to it can't
    // disturb this loop.
    for (const auto& [name, panel] : std::exchange(_panels, {}))
        if (IsOpen(panel))
            panel->Close();
}

void CtrlManager::RefreshAll()
{
    for (const Ref<UiCtrl>& panel : GetAllLoadedPanels())
        panel->SetNeedRefresh();
}

void CtrlManager::OnF5Key() const
{
    for (const Ref<UiCtrl>& page : GetActivePanels())
        page->OnF5Key();
}

bool CtrlManager::FindButtonForTutorial(ButtonFindParam& param) const
{
    // Pages are asked in the order of their names, and the first that finds the target ends the
    // search.
    return std::ranges::any_of(GetActivePanels(), [&](const Ref<UiCtrl>& page) { return page->FindButtonForTutorial(param); });
}
