/*
 * Cuts a path down to what follows the resources root, without the extension; a path outside that
 * root gives an empty string.
 */
#include "Framework/Files/PathUtil.h"

#include <algorithm>

std::string PathUtil::ConvertToResourcesPath(std::string filePath)
{
    constexpr std::string_view root = "Assets/MyResources/";
    std::ranges::replace(filePath, '\\', '/');
    const size_t start = filePath.find(root);
    if (start == filePath.npos)
        return {};
    filePath.erase(0, start + root.size());
    return filePath.substr(0, filePath.rfind('.'));
}
