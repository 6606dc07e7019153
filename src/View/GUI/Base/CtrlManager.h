#pragma once
#include "View/GUI/Base/UiCtrl.h"

#include <map>

// The pages of one screen. Each is made when it is first asked for, and only shown again from then on. Whenever one shows, its OnRefresh
// comes: it writes what holds now and keeps the place in its lists. Who shows something else in them calls ResetPosition() first.
//
//   CtrlManager _pages{*this};
//   _pages.LoadPanel("SkillPage", "GUI/Barrack/HeroSkillPageUi", HeroPageParam{.hero = hero});
//   _pages.DisableAllExcept("SkillPage");
class CtrlManager {
public:
    explicit CtrlManager(UiCtrl& parent) : _parent(parent) {}
    void SetSlot(Ref<Object> slot) { _slot = slot; }    // where pages are put; null: on the screen itself

    // Returns null, with a line in the log, for a wrong path. For a page that is there already only the name counts.
    Ref<UiCtrl> LoadPanel(std::string_view name, std::string_view prefabPathAndName, UiParamPtr param = {}, Vec3 pos = {});
    template<class T>
    Ref<T> LoadPanel(std::string_view name, std::string_view prefabPathAndName, UiParamPtr param = {}, Vec3 pos = {})
    {
        return dynamic_cast<T*>(LoadPanel(name, prefabPathAndName, std::move(param), pos).Get());
    }
    Ref<UiCtrl> GetPanel(std::string_view name) const;
    Ref<UiCtrl> SetPosition(std::string_view name, Vec3 pos);
    std::vector<Ref<UiCtrl>> GetAllLoadedPanels() const;
    std::vector<Ref<UiCtrl>> GetActivePanels() const;    // by their own switch, whether or not the screen shows

    void Disable(std::string_view name);
    void DisableAllExcept(std::string_view name);
    void Destroy(std::string_view name);
    void CloseAll();
    void DestroyAll() { _panels.clear(); }    // forgets them: they go with the screen
    void RefreshAll();

    // For screens that leave these to the pages that are shown.
    void OnF5Key() const;
    bool FindButtonForTutorial(ButtonFindParam& param) const;

private:
    Ref<UiCtrl> _parent;
    Ref<Object> _slot;
    std::map<std::string, Ref<UiCtrl>, std::less<>> _panels;
};
