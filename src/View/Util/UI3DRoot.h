#pragma once
#include "Engine/Scene/Component.h"

class Object;
class UIPanel;

// The root of interface things that stand in the 3D world, below a camera of their own.
class UI3DRoot : public Component {
public:
    static inline Ref<UI3DRoot> Instance;

    void OnCreated() override { Instance = this; }
    void OnDestroyed() override { Instance = nullptr; }
};

namespace UI3DRootUtil {
    Ref<UI3DRoot> FindUI3DRoot();
    bool CreateUI3DTree();    // false when there is one
    // Puts the whole tree that `trans` belongs to below the root, on its layer. None, with an error line, when it can't.
    Ref<UIPanel> PutBelow(UIPanel& panel, Object& top);    // what is there already gets a panel of its own
    Ref<UIPanel> CreateUI(Ref<Object> trans, int layer);
}
