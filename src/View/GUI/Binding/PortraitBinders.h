#pragma once
#include "View/GUI/Binding/Binder.h"
#include "View/GUI/Binding/IUserThumbUi.h"

// They show a whole number of the model on the player's thumbnail beside them.
class PortraitBinder : public PropertyBinder {
public:
    void OnCreated() override;

protected:
    Ref<IUserThumbUi> _userThumbUi;

private:
    FIELDS_ON(PortraitBinder, PropertyBinder)
};

// The frame of a rank of nobility.
class PortraitFrameBinder final : public PortraitBinder {
    void OnChange() override;
    FIELDS_ON(PortraitFrameBinder, PortraitBinder)
};

class PortraitIconBinder final : public PortraitBinder {
    void OnChange() override;
    FIELDS_ON(PortraitIconBinder, PortraitBinder)
};
