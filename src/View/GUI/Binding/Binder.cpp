/*
 * Carries values from a model to the objects that show them. A change raised by the model goes to
 * the view that holds it, which passes the property's name on to its binders. A binder only marks
 * itself there; Update then reads the property, compares it with the cached value and calls
 * OnChange. A view inside another takes its own model by the same path.
 */
#include "View/GUI/Binding/Binder.h"

#include "Engine/Scene/Loop.h"

#include <utility>

COMPONENT(View)

void Binder::OnCreated()
{
    // The search starts at the parent, since a View is a Binder too and would otherwise find
    // itself.
    const Object* parent = GetObject().GetParent();
    if (!_view && parent)
        _view = parent->FindUp<View>();
}

Model* Binder::GetModel() const { return _view ? _view->GetModel() : nullptr; }

// Properties

void PropertyBinder::OnCreated()
{
    Binder::OnCreated();
    if (_propertyName.empty())
        _propertyName = GetObject().name;
    if (!_view)
        return;
    _view->onModelChange.Add<&PropertyBinder::ModelChange>(this);
    // Shows a model that the view already has. Without one this does nothing, and the view's next
    // announcement brings the value.
    ModelChange({});
}

void PropertyBinder::ModelChange(std::string_view changedPropertyName)
{
    // While a change is pending, further ones need no mark: Update reads the value as it is by
    // then.
    if (_changed || !GetModel() || (!changedPropertyName.empty() && changedPropertyName != _propertyName))
        return;
    _changed = true;
    if (std::exchange(_firstChange, false) || _noDelay)
        Update();
}

const Field* PropertyBinder::FindProperty() const
{
    const Model* model = GetModel();
    return model ? model->GetClass().Find(_propertyName) : nullptr;
}

const void* PropertyBinder::GetPlace(const TypeInfo& type) const
{
    const Field* property = FindProperty();
    if (!property || property->type() != &type)
        throw std::invalid_argument("invalid type: " + _propertyName);
    return property->In(GetModel()->GetData());
}

void PropertyBinder::SetPropertyValue(const Value& value)
{
    const Field* property = FindProperty();
    if (!property)
        return;
    // Cached before the model announces the write, so that a comparable value is not shown again
    // by the binder that wrote it.
    _cachedPropertyValue = value;
    GetModel()->SetValue(*property, value);
}

// Records, and lists of them, are shown whenever somebody says that they changed.
static bool IsComparable(const Value& value)
{
    const Value::List* list = value.AsList();
    // A list is judged by its first element, and an empty one can be compared.
    return !value.IsNone() && (!list || list->empty() || IsComparable(list->front()));
}

void PropertyBinder::Update()
{
    if (!std::exchange(_changed, false))
        return;
    const Field* property = FindProperty();
    if (!property)
        return;
    Value value = GetField(*property, GetModel()->GetData());
    const bool isSame = IsComparable(value) && value == _cachedPropertyValue && !_noCompare;
    const bool isNothing = property->type()->kind == Kind::Optional ? value.IsNone() : value == Value(Ref<Tracked>());
    if (isSame || isNothing)    // nothing leaves the last value
        return;
    _cachedPropertyValue = std::move(value);
    loop::Guard(GetTypeName(), [&] { OnChange(); });
}

// Views

void View::SetModel(Ref<Model> model)
{
    // Without this the former model would go on announcing its changes to the binders of the new
    // one.
    if (_model)
        _model->OnChange.Remove<&View::OnModelChanged>(this);
    _model = model;
    if (_model)
        _model->OnChange.Add<&View::OnModelChanged>(this);
    OnModelChanged({});
}

void View::OnModelChanged(std::string_view propertyName)
{
    if (_model)
        onModelChange.Raise(propertyName);
}

void View::OnChange()
{
    const Ref<Model> model = GetPropertyValue().AsHandle().To<Model>();
    if (!model)
        return;
    SetModel(model);
    Perform();
}
