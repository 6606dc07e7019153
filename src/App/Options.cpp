/*
 * Turns the command line into an Options value and reads its texts on request. Read matches each
 * argument to a field by name through the class's field list, so an option needs no code of its
 * own unless its value has a special form. Mistakes of every kind end in std::invalid_argument,
 * whose message is meant for the user. GetSize and GetClicks parse their text anew at each call.
 */
#include "App/Options.h"

#include "DB/LangType.h"
#include "Engine/Base/Numbers.h"
#include "Engine/Base/Value.h"

#include <algorithm>
#include <sstream>
#include <stdexcept>

// Expects the arguments without the program's name, which would be refused as an unknown option.
Options Options::Read(std::span<char*> arguments)
{
    Options options;
    for (size_t i = 0; i < arguments.size(); i++) {
        const std::string_view name = arguments[i];
        const Field* field = name.starts_with("--") ? ClassOf<Options>().Find(name.substr(2)) : nullptr;
        if (!field)
            throw std::invalid_argument("unknown option " + std::string(name));
        const bool isSwitch = field->type()->kind == Kind::Bool;
        // Steps on to the value, but only for options that take one. In "--headless --frames 60"
        // the first stays alone and the second takes "60"; "--frames" at the very end is refused.
        if (!isSwitch && ++i == arguments.size())
            throw std::invalid_argument(std::string(name) + " needs a value");
        if (field->type()->kind == Kind::Int32 && !ParseInt(arguments[i]))
            throw std::invalid_argument(std::string(name) + " needs a number");
        SetField(*field, &options, isSwitch ? Value(true) : Value(std::string(arguments[i])));
    }
    if (!options.phone.empty() && options.phone != "android" && options.phone != "iphone")
        throw std::invalid_argument("--phone must be android or iphone");
    if (!options.language.empty() && !EnumValue<LangType>(options.language))
        throw std::invalid_argument("--language must be like ENG or KOR");
    // The results are dropped: these calls are here to throw now, rather than in the middle of a
    // run.
    options.GetSize();
    options.GetClicks();
    return options;
}

std::pair<int, int> Options::GetSize() const
{
    const size_t middle = size.find('x');
    const int64_t width = ParseInt(size.substr(0, middle)).value_or(0);
    // "1280x720" splits at 4 into 1280 and 720. "1280" alone has no x and gets height 0, which the
    // range check refuses just like text that is no number.
    const int64_t height = middle == size.npos ? 0 : ParseInt(size.substr(middle + 1)).value_or(0);
    if (std::min(width, height) < 1 || std::max(width, height) > 8192)
        throw std::invalid_argument("--size must be like 1280x720");
    return {int(width), int(height)};
}

// A named scene wins. Otherwise a request for sample content begins in Demo, and a plain run in
// Splash.
std::string Options::GetScene() const
{
    if (!scene.empty())
        return scene;
    return show.empty() && gallery.empty() ? "Splash" : "Demo";
}

// White space parts the places: "640,360 100,50" gives two, and an empty text gives none. "640,
// 360" is refused, because its second piece has no comma.
std::vector<Vec2> Options::GetClicks() const
{
    std::vector<Vec2> clicks;
    std::istringstream places(click);
    for (std::string place; places >> place;) {
        const size_t middle = place.find(',');
        const auto x = ParseInt(place.substr(0, middle));
        const auto y = middle == place.npos ? std::nullopt : ParseInt(place.substr(middle + 1));
        if (!x || !y)
            throw std::invalid_argument("--click must be like \"640,360 100,50\"");
        clicks.push_back({float(*x), float(*y)});
    }
    return clicks;
}
