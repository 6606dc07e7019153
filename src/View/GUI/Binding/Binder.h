#pragma once
#include "Engine/Scene/Object.h"
#include "View/GUI/Binding/Model.h"

// Binders know their view, and a view is a binder itself: that is why they stand together.
class View;

// Ties its object to the model of a view: the one that the layout names, else the nearest above.
class Binder : public Component {
public:
    void OnCreated() override;

protected:
    Model* GetModel() const;    // null while the view has none

    Ref<View> _view;
    FIELDS_ON(Binder, Component)
    MAYBE(Binder, _view)
};

// Shows one property of the model. The first value is shown at once, later ones with the next frame, however often they
// change until then.
class PropertyBinder : public Binder {
public:
    void ModelChange(std::string_view changedPropertyName);    // empty: any
    void OnCreated() override;
    void OnFrame() override { Update(); }

protected:
    virtual void OnChange() = 0;    // shows the value; what it throws is reported
    const Value& GetPropertyValue() const { return _cachedPropertyValue; }
    const Field* FindProperty() const;    // null while there is no model, or when it has no such property
    // The property itself, whatever it is. Throws when it is of another type.
    template<class T> const T& GetProperty() const { return *static_cast<const T*>(GetPlace(*TypeOf<T>())); }
    void SetPropertyValue(const Value& value);    // writes to the model

private:
    void Update();
    const void* GetPlace(const TypeInfo& type) const;

    std::string _propertyName;    // else the name of the object
    bool _noDelay = false;        // shows every change at once
    bool _noCompare = false;      // shows a value again that has not changed
    Value _cachedPropertyValue;
    bool _changed = false, _firstChange = true;
    FIELDS_ON(PropertyBinder, Binder, _propertyName, _noDelay, _noCompare)
    ALIASES(PropertyBinder, "property=_propertyName")
};

// Holds the model for everything below it. One inside another view shows a part of that view's model: the model that the
// property of its name points to.
class View : public PropertyBinder {
public:
    Event<std::string_view> onModelChange;

    Model* GetModel() const { return _model.Get(); }
    void SetModel(Ref<Model> model);

protected:
    void OnChange() override;
    virtual void Perform() {}    // after the model was taken or announced as a whole

private:
    void OnModelChanged(std::string_view propertyName);

    Ref<Model> _model;    // belongs to whoever set it
    FIELDS_ON(View, PropertyBinder)
};
