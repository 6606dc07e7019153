/*
 * Finds a method by its name at run time on the target's object and hands it the first `count`
 * parameters. The setter writes both parameters of another object's ObjectCall and then fires it
 * through CallArg2, so whatever stood there before is replaced.
 */
#include "Framework/Scene/ObjectCall.h"

#include "Engine/Scene/World.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Text/Format.h"

COMPONENT(ObjectCall)
COMPONENT(ObjectCallParamSetter)

void ObjectCall::Call(size_t count)
{
    // Too few parameters end the call silently, with no error in the log.
    if (!_target || _params.size() < count)
        return;
    if (count)
        _arguments.assign(_params.begin(), _params.begin() + ptrdiff_t(count));
    // The layout names the object; whichever of its components has the method is meant.
    for (Component* component : _target->GetObject().GetComponents())
        if (CallMethod(*component->GetType().info, dynamic_cast<void*>(component), _method, _arguments))
            return;
    QvDebug::Error(
        Format("ObjectCall: {0} has no method {1} that takes {2} arguments.", _target->GetObject().name, _method, count));
}

void ObjectCall::CallQuietly(size_t count)
{
    // A missing method is still logged by Call; only what is thrown stops here.
    try {
        Call(count);
    } catch (const std::exception&) {
    }
}

void ObjectCallParamSetter::OnUpdate()
{
    const Ref<Object> target = _target.empty() ? Ref<Object>() : world::Find(_target);
    if (!target)
        return;
    // Found by field name, so any component with a `_text` serves; otherwise the second argument
    // is an empty Value.
    const Field* text = _param1Src ? _param1Src->GetType().info->Find("_text") : nullptr;
    const Ref<ObjectCall> call = target->Get<ObjectCall>();
    call->_params.resize(2);
    call->_params[0] = _param0;
    call->_params[1] = text ? GetField(*text, _param1Src.Get()) : Value();
    call->CallArg2();
}
