/*
 * Turns a clip name and a time into a Pose: FindClip picks the keys, ValueAt blends them, and At
 * writes each value into the field of that name, leaving other members at their defaults.
 */
#include "Engine/Model/Pose.h"

#include "Engine/Base/TextMap.h"
#include "Engine/Data/ContentJson.h"

#include <algorithm>

// Each member of a pose by name, as times and values in turn: {"lean": [0, 0, 0.4, 30, 1, 0]}
using PoseClip = TextMap<std::vector<float>>;

static const PoseClip* FindClip(std::string_view name)
{
    static const TextMap<PoseClip> clips = LoadContentJson<TextMap<PoseClip>>("Figures/Poses");
    const PoseClip* clip = clips.Find(name);
    return clip ? clip : clips.Find(name.substr(0, name.find_last_not_of("0123456789") + 1));
}

// Softly from key to key.
static float ValueAt(const std::vector<float>& keys, float time)
{
    size_t next = 0;
    while (next + 1 < keys.size() && keys[next] < time)
        next += 2;
    if (next == 0 || next + 1 >= keys.size())
        return next == 0 ? keys[1] : keys[next - 1];
    // The loop stopped at the first key that is not before time, so the divisor is above 0. With
    // keys 0, 0, 0.4, 30 a time of 0.2 gives t = 0.5 and the value 15.
    const float t = (time - keys[next - 2]) / (keys[next] - keys[next - 2]);
    return keys[next - 1] + (keys[next + 1] - keys[next - 1]) * t * t * (3 - 2 * t);
}

Pose Pose::At(std::string_view name, float time)
{
    Pose pose;
    if (const PoseClip* clip = FindClip(name))
        for (const auto& [member, keys] : *clip)
            if (const Field* field = ClassOf<Pose>().Find(member); field && keys.size() >= 2)
                *static_cast<float*>(field->In(&pose)) = ValueAt(keys, time);
    return pose;
}
