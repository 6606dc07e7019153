/*
 * Keeps and runs the handlers of a control, each a callable or a component's method found by name.
 */
#include "Engine/Ui/UIEventList.h"

#include <algorithm>

bool UIHandler::IsValid() const { return function || (target && target->GetType().info->FindMethod(method)); }

bool UIHandler::Run() const
{
    if (!IsValid())
        return false;
    if (function)
        function();
    else
        return CallMethod(*target->GetType().info, dynamic_cast<void*>(target.Get()), method, arguments);
    return true;
}

void UIEventList::Add(std::function<void()> function, bool isOnce)
{
    handlers.push_back({std::move(function), {}, {}, {}, isOnce});
}

void UIEventList::Add(Ref<Component> target, std::string_view method, std::vector<Value> arguments)
{
    handlers.push_back({{}, target, std::string(method), std::move(arguments), false});
}

void UIEventList::Set(std::function<void()> function)
{
    Clear();
    Add(std::move(function));
}

void UIEventList::Remove(Ref<Component> target, std::string_view method)
{
    std::erase_if(handlers, [&](const UIHandler& handler) { return handler.target == target && handler.method == method; });
}

// Handlers whose target is gone do not count, so a list full of them is empty.
bool UIEventList::IsEmpty() const { return std::ranges::none_of(handlers, &UIHandler::IsValid); }

void UIEventList::Run()
{
    // Runs over a copy, as handlers may change the list. Those for one time leave it before any
    // runs, so a nested Run does not call them again.
    const std::vector<UIHandler> now = handlers;
    std::erase_if(handlers, &UIHandler::isOnce);
    for (const UIHandler& handler : now)
        handler.Run();
}
