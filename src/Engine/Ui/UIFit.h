#pragma once
#include "Engine/Ui/Layout/LayoutElement.h"

// What a layout calls "fit" is as high as what it shows: texts, lists and whatever is not hidden. All that belongs to it is arranged
// anew when that changes, so that a popup closes up around a short text.
class UIFit : public Component {
public:
    struct Part {
        LayoutPlace place;
        int parent = -1;    // among the parts
    };
    std::shared_ptr<const std::vector<Part>> parts;    // the one that fits first, each before what is in it
    std::vector<Ref<Object>> objects;                  // of the parts; some have none
    float hold = 0.5f;    // what stays where it is: 0 the upper edge, 0.5 the middle, 1 the lower edge

    void OnLateFrame() override;

private:
    void MakeTree();
    void Arrange();
    size_t HashContent() const;

    std::shared_ptr<LayoutElement> _top;
    std::vector<LayoutElement*> _elements;    // below the one that fits, with objects
    size_t _content = 0;
    FIELDS_ON(UIFit, Component, parts, objects, hold)
};
