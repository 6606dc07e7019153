#pragma once
#include "Engine/Scene/Component.h"
#include "Engine/Ui/Layout/LayoutLine.h"

#include <map>
#include <optional>

// What words stand for in all layouts: kinds, styles and named values from GUI/styles.ui and GUI/Styles, and the layouts
// themselves, which may be nested by their names.
//
//   muted = a9b8d4                     a value
//   button: UISmartButton 160x56       a kind; a field of that class is one without being told
//   button.main: sprite=button_main    a style of one kind
//   .title: size=26                    a style for any
class LayoutBook {
public:
    static LayoutBook& Get();
    void Forget() { *this = {}; }

    const LayoutLine* FindKind(std::string_view kind);
    const LayoutLine* FindStyle(std::string_view kind, std::string_view style);
    // The kind that a field of that class is, by its own class or the nearest base.
    std::optional<std::string> KindOf(const ClassInfo& info);
    const std::string& ValueOf(const std::string& name);    // the name itself when it stands for nothing

    // Where the layout of that name stands: "RewardEntryUi", or the class "RewardEntryUiCtrl". Empty without one.
    std::string FindPath(std::string_view name);
    // The first line of a layout, by its path. None when there is no such file; throws LayoutError for a broken one.
    const LayoutLine* FindLayout(const std::string& path);
    std::vector<std::string> GetPaths() const;    // of all layouts
    int64_t GetNewestTime() const;                // when any layout or style was written last

    static bool IsStyleFile(std::string_view path);    // with its ending or without

    // The component that a layout is made for: called like it, or with "Ctrl" behind.
    static const ComponentType* ClassFor(std::string_view layout);

private:
    void Load();
    void ReadFile(const std::string& path);

    bool _isLoaded = false;
    std::map<std::string, LayoutLine, std::less<>> _lines;    // "button", "button.main", ".title"
    std::map<std::string, std::string, std::less<>> _values, _kindsByClass;
    std::map<std::string, std::string, std::less<>> _paths;    // of all layouts by name
    std::map<std::string, LayoutLine, std::less<>> _layouts;
};
