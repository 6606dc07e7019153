#pragma once
#include <string>

namespace PathUtil {
    // "Assets/MyResources/UI/Icon.png" is "UI/Icon".
    std::string ConvertToResourcesPath(std::string filePath);
}
