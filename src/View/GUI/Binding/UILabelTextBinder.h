#pragma once
#include "Engine/Ui/UILabel.h"
#include "View/GUI/Binding/Binder.h"

// Writes a property into the label on its object.
class UILabelTextBinder : public PropertyBinder {
public:
    static constexpr std::string_view defaultFormat = "{0}";

private:
    void OnChange() override;

    std::string _format;    // "{0:N0}"; empty: the default
    FIELDS_ON(UILabelTextBinder, PropertyBinder, _format)
    ALIASES(UILabelTextBinder, "format=_format")
};
