/*
 * Puts the pages of the developers' options into one class, with a builder for each page and
 * helpers that add groups of entries to a column. InitPerfTestPage fills the left column itself
 * and starts the right one with AddSceneToggles and AddModelToggles.
 */
#pragma once
#include "Engine/Ui/UIPanel.h"
#include "Framework/Time/LazyUpdates.h"
#include "View/GUI/DevOption/DevOptionPage.h"

class CharacterModel;

// All pages of the developers' options: its parameter says which.
class DevOptionCommonPageUi : public DevOptionBasePageUi {
public:
    void OnLazyUpdate(LazyUpdateType type) override;

private:
    void InitScrollView(UIScrollView& left, UIScrollView& right) override;
    void InitMiscPage(UIScrollView& left, UIScrollView& right);
    void AddOverlaySwitches(UIScrollView& column);
    void AddNetworkFaults(UIScrollView& column);
    void InitPerfTestPage(UIScrollView& left, UIScrollView& right);
    void AddSceneToggles(UIScrollView& column);
    void AddModelToggles(UIScrollView& column);
    void InitPanelsPage(UIScrollView& left, UIScrollView& right);
    void RefreshPanels(UIScrollView& column);
    void ShowDrawCalls();
    void InitBundlesPage(UIScrollView& left, UIScrollView& right);
    void UpdateBundles();
    void InitBattlePage(UIScrollView& left, UIScrollView& right);
    void ToggleTerrainShaders();

    // Place in the list of five in ToggleTerrainShaders. It moves on before use, so the first
    // press applies entry 1.
    int _terrainShaderIdx = 0;
    std::vector<std::pair<Ref<UIPanel>, Ref<DevOptionMenuEntryUi_CheckBox>>> _allPanels;    // with what tells of each
    Ref<UIScrollView> _panelsColumn;
    std::vector<std::string> _prevBundleList;
};
