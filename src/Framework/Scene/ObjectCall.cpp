#include "Framework/Scene/ObjectCall.h"

#include "Engine/Scene/World.h"

COMPONENT(ObjectCall)
COMPONENT(ObjectCallParamSetter)

void ObjectCall::Call_(size_t count)
{
    if (!_target || _params.size() < count)
        return;
    if (count)
        _arguments.assign(_params.begin(), _params.begin() + ptrdiff_t(count));
    CallMethod(*_target->GetType().info, dynamic_cast<void*>(_target.Get()), _method, _arguments);
}

void ObjectCall::CallQuietly(size_t count)
{
    try {
        Call_(count);
    } catch (const std::exception&) {
    }
}

void ObjectCallParamSetter::OnUpdate()
{
    const Ref<Object> target = _target.empty() ? Ref<Object>() : world::Find(_target);
    if (!target)
        return;
    const Field* text = _param1Src ? _param1Src->GetType().info->Find("_text") : nullptr;
    const Ref<ObjectCall> call = target->Get<ObjectCall>();
    call->_params.resize(2);
    call->_params[0] = _param0;
    call->_params[1] = text ? GetField(*text, _param1Src.Get()) : Value();
    call->CallArg2();
}
