/*
 * Looks up room sizes and model measures by name, with fixed defaults for names that are not
 * listed.
 */
#include "Logic/Battle/BattleSettings.h"

Vec2 BattleSettings::GetRoomSize(std::string_view cameraName) const
{
    constexpr Vec2 usual{12, 9};
    const Vec2* const size = roomSizes.Find(cameraName);
    return size ? *size : usual;
}

const ModelMetrics& BattleSettings::GetModelMetrics(std::string_view model) const
{
    // Static, because a reference to it is returned.
    static const ModelMetrics usual;
    const ModelMetrics* const metrics = models.Find(model);
    return metrics ? *metrics : usual;
}
