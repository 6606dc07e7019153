/*
 * Finds room layouts and their views by name, filling gaps in a layout from the one called
 * "Normal".
 */
#include "Framework/Settings/RoomCameraSettings.h"

#include "Framework/Log/ExceptionUtil.h"
#include "Framework/Log/QvDebug.h"

#include <algorithm>

template<class T> static const T* FindByName(const std::vector<T>& list, std::string_view name)
{
    const auto found = std::ranges::find(list, name, &T::name);
    return found == list.end() ? nullptr : &*found;
}

const RoomCameraConfig* RoomCameraSettings::FindCameraConfig(std::string_view camName) const
{
    return FindByName(cameraConfigs, camName);
}

const RoomCameraConfig& RoomCameraSettings::GetCameraConfig(std::string_view camName) const
{
    const RoomCameraConfig* config = FindCameraConfig(camName);
    Require(config, "Cannot find the RoomCameraLayout: '{0}'.", camName);
    return *config;
}

const RoomCameraView* RoomCameraSettings::GetView(std::string_view cameraName, std::string_view viewName) const
{
    // Static because its address is returned. Members not given here keep their defaults, so
    // uiScale is 0 and canControl is false.
    static const RoomCameraView dummy{"dummy", {0, 0.5f, -1}, -45, 25, 8.5f, -100, 100};
    // Fetched before anything else, so a missing "Normal" throws even when the wanted layout has
    // the view itself.
    const RoomCameraConfig& normal = GetCameraConfig("Normal");
    const RoomCameraConfig* config = FindCameraConfig(cameraName);
    if (!config)
        return nullptr;
    if (const RoomCameraView* view = FindByName(config->views, viewName))
        return view;
    // For "Normal" itself this repeats the search that just failed, without harm.
    if (const RoomCameraView* view = FindByName(normal.views, viewName))
        return view;
    QvDebug::Error(Format("Cannot find the RoomCameraView '{0}',", viewName));
    return &dummy;
}
