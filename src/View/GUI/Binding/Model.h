#pragma once
#include "Engine/Base/Delegate.h"
#include "Engine/Base/Value.h"

// What a screen shows and does, apart from the screen. A layout binds its elements to the fields and methods that a model
// names; whoever changes a field through Set tells them.
//
//   class PurseModel : public ModelOf<PurseModel> {
//   public:
//       PurseModel() : ModelOf("Purse") {}
//       void Earn(int gold) { Set(Gold, Gold + gold); }
//       int Gold = 0;
//       FIELDS(PurseModel, Gold)
//       METHODS(PurseModel, Earn)
//   };
class Model : public Tracked {
public:
    std::string Name;
    Event<std::string_view> OnChange;    // the name of the property; empty: any may have changed

    explicit Model(std::string_view name) : Name(name) {}
    void Changed(std::string_view propertyName) { OnChange.Raise(propertyName); }

    virtual const ClassInfo& GetClass() const = 0;
    void* GetData() { return dynamic_cast<void*>(this); }    // where its fields are counted from
    void SetValue(const Field& property, const Value& value);
    // False when it has no such method, or one that wants more arguments.
    bool Call(std::string_view method, std::span<const Value> arguments)
    {
        return CallMethod(GetClass(), GetData(), method, arguments);
    }

protected:
    template<class T> void Set(T& property, std::type_identity_t<T> value)
    {
        property = std::move(value);
        Changed(NameOf(&property));
    }

private:
    std::string_view NameOf(const void* property);
};

template<class T> class ModelOf : public Model {
public:
    using Model::Model;
    const ClassInfo& GetClass() const override { return ClassOf<T>(); }
};
