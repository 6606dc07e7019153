/*
 * Formats a property by its declared type and writes it into the label.
 */
#include "View/GUI/Binding/UILabelTextBinder.h"

#include "Framework/Text/Format.h"

COMPONENT(UILabelTextBinder)

static std::string FormatValue(std::string_view format, const TypeInfo& type, const Value& value)
{
    switch (type.kind) {
    case Kind::Bool: return Format(format, value.AsBool());
    case Kind::Float: return Format(format, float(value.AsDouble()));
    case Kind::Double: return Format(format, value.AsDouble());
    case Kind::Text: return Format(format, value.AsText());
    case Kind::Enum: return Format(format, EnumNameOrNumber(*type.enumeration(), value.AsInt()));
    // An empty optional does not get this far, since Update drops it; the value is formatted as
    // its element type.
    case Kind::Optional: return FormatValue(format, *type.element(), value);
    default: return Format(format, value.AsInt());
    }
}

void UILabelTextBinder::OnChange()
{
    // The property is there: Update looked it up just before calling this.
    if (const Ref<UILabel> label = GetObject().Get<UILabel>())
        label->SetText(FormatValue(_format.empty() ? defaultFormat : _format, *FindProperty()->type(), GetPropertyValue()));
}
