#pragma once
#include "Engine/Draw/Renderer.h"
#include "Engine/Ui/UIWidget.h"

// Makes everything on an object darker and gives it back its colours.
class Darkener {
public:
    void Darken(const Object& target, Color factor, const std::vector<Ref<Object>>& except);
    void Lighten();
    bool HasDarkened() const { return _hasDarkened; }

private:
    bool _hasDarkened = false;
    struct Darkened {
        Ref<UIWidget> widget;
        Color before, now;
    };
    std::vector<Darkened> _widgets;
    std::vector<std::pair<MaterialRef, Color>> _materials;
};
