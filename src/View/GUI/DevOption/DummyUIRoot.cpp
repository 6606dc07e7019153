#include "Engine/Scene/Object.h"
#include "Engine/Ui/UIRoot.h"

// Keeps its object where the interface root is, and as large: what stands below it is measured in units of the interface.
class DummyUIRoot : public Component {
public:
    void OnFrame() override
    {
        const Ref<UIRoot> root = UIRoot::First();
        if (!root)
            return;
        GetObject().SetPosition(root->GetObject().GetPosition());
        GetObject().SetRotation(root->GetObject().GetRotation());
        GetObject().SetLocalScale(root->GetObject().GetWorldScale());
    }

private:
    FIELDS_ON(DummyUIRoot, Component)
};
COMPONENT(DummyUIRoot)
