#pragma once
#include "Engine/Base/Value.h"
#include "Engine/Scene/Component.h"

// Calls a method that the layout names, with up to three arguments. Only methods that a class offers by name can be called.
class ObjectCall : public Component {
public:
    Ref<Component> _target;
    std::string _method;
    std::vector<Value> _params;

    void CallArg0() { Call(0); }
    void CallArg1() { Call(1); }
    void CallArg2() { CallQuietly(2); }
    void CallArg3() { CallQuietly(3); }

private:
    void Call(size_t count);
    void CallQuietly(size_t count);    // what the method throws is dropped

    std::vector<Value> _arguments;    // of the last call
    FIELDS_ON(ObjectCall, Component, _target, _method)
    METHODS(ObjectCall, CallArg0, CallArg1, CallArg2, CallArg3)
};

// Hands a fixed text and the text of a label to the ObjectCall of another object.
class ObjectCallParamSetter : public Component {
public:
    void OnUpdate();

private:
    Ref<Component> _param1Src;    // a label
    std::string _param0, _target;
    FIELDS_ON(ObjectCallParamSetter, Component, _param1Src, _param0, _target)
    METHODS(ObjectCallParamSetter, OnUpdate)
};
