#include "Engine/Scene/Component.h"

// Marks an object of a template with the key of its text, for whoever looks through templates.
class TextLocalizer : public Component {
public:
    std::string key;
    FIELDS_ON(TextLocalizer, Component, key)
};
COMPONENT(TextLocalizer)
