/*
 * Looks up the size for a text's purpose in a fixed table; a purpose without an entry, such as
 * None, is logged and gets 16.
 */
#include "Engine/Ui/FontSizeMap.h"

#include "Engine/Base/Log.h"

const std::map<FontSizeType, int> FontSizeMap::map = {
    {FontSizeType::NormalText, 24},
    {FontSizeType::ButtonLabel, 24},
    {FontSizeType::MsgBoxTitle, 32},
    {FontSizeType::MsgBoxMsg, 24},
};

int FontSizeMap::GetFontSize(FontSizeType type)
{
    if (const auto found = map.find(type); found != map.end())
        return found->second;
    enginelog::Write(enginelog::Type::Assert, "");
    return defaultSize;
}
