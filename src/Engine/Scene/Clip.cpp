/*
 * Reads clips from JSON and finds the position in a clip for a time that may have run past its
 * ends. An unknown key or wrap, or an event with the wrong number of parts, throws a JsonError, so
 * no half-read clip is handed out.
 */
#include "Engine/Scene/Clip.h"

#include <algorithm>
#include <cmath>

float Clip::PositionAt(float time) const
{
    if (!Repeats() || length <= 0)
        return std::clamp(time, 0.0f, std::max(length, 0.0f));
    // With a length of 2, a time of 2.5 is half a second into turn 1: Loop gives 0.5, PingPong
    // runs back and gives 1.5. The floor also brings negative times into the clip: -0.5 gives 1.5
    // when looping.
    const float turns = std::floor(time / length), rest = time - turns * length;
    const bool isBackward = wrap == WrapMode::PingPong && std::fmod(turns, 2.0f) != 0;
    return isBackward ? length - rest : rest;
}

static WrapMode ReadWrap(std::string_view json)
{
    auto name = FromJson<std::string>(json);
    // The text writes "once" where the enum has Once.
    if (!name.empty())
        name[0] = char(std::toupper(name[0]));
    const auto wrap = EnumValue<WrapMode>(name);
    if (!wrap)
        throw JsonError("no such wrap: " + name);
    return *wrap;
}

static Value ReadArgument(std::string_view json)
{
    if (json.starts_with('"'))
        return FromJson<std::string>(json);
    if (json.starts_with('t') || json.starts_with('f'))
        return FromJson<bool>(json);
    // A number without a point or exponent becomes an integer, so 3 and 3.0 reach the method as
    // different kinds.
    if (json.find_first_of(".eE") == json.npos)
        return FromJson<int64_t>(json);
    return FromJson<double>(json);
}

static ClipEvent ReadEvent(const JsonPart& text)
{
    const std::vector<JsonPart> parts = SplitJson(text.text, text.line);
    if (parts.size() < 2 || parts.size() > 3)
        throw JsonError("an event is [time, method] or [time, method, argument]");
    return {FromJson<float>(parts[0].text), FromJson<std::string>(parts[1].text),
        parts.size() == 3 ? ReadArgument(parts[2].text) : Value()};
}

ClipRef ReadClip(const JsonPart& text)
{
    auto clip = std::make_shared<Clip>();
    clip->name = text.key;
    for (const JsonPart& part : SplitJson(text.text, text.line)) {
        if (part.key == "length")
            clip->length = FromJson<float>(part.text);
        else if (part.key == "wrap")
            clip->wrap = ReadWrap(part.text);
        else if (part.key == "curves")
            for (const JsonPart& curve : SplitJson(part.text, part.line))
                clip->curves.push_back({curve.key, Curve::Through(FromJson<std::vector<float>>(curve.text))});
        else if (part.key == "events")
            for (const JsonPart& event : SplitJson(part.text, part.line))
                clip->events.push_back(ReadEvent(event));
        else
            throw JsonError("a clip has no " + part.key);
    }
    // CallEvents relies on this order. Events at the same time stay as they were written.
    std::ranges::stable_sort(clip->events, {}, &ClipEvent::time);
    return clip;
}
