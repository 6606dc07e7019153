#include "App/Options.h"

#include "Engine/Base/Numbers.h"
#include "Engine/Base/Value.h"

#include <stdexcept>

Options Options::Read(std::span<char*> arguments)
{
    Options options;
    for (size_t i = 0; i < arguments.size(); i++) {
        const std::string_view name = arguments[i];
        const Field* field = name.starts_with("--") ? ClassOf<Options>().Find(name.substr(2)) : nullptr;
        if (!field)
            throw std::invalid_argument("unknown option " + std::string(name));
        const bool isSwitch = field->type()->kind == Kind::Bool;
        if (!isSwitch && ++i == arguments.size())
            throw std::invalid_argument(std::string(name) + " needs a value");
        SetField(*field, &options, isSwitch ? Value(true) : Value(std::string(arguments[i])));
    }
    options.GetSize();
    return options;
}

std::pair<int, int> Options::GetSize() const
{
    const size_t middle = size.find('x');
    const auto width = ParseInt(size.substr(0, middle));
    const auto height = middle == size.npos ? std::nullopt : ParseInt(size.substr(middle + 1));
    const auto isSize = [](const auto& pixels) { return pixels && *pixels >= 1 && *pixels <= 8192; };
    if (!isSize(width) || !isSize(height))
        throw std::invalid_argument("--size must be like 1280x720");
    return {int(*width), int(*height)};
}
