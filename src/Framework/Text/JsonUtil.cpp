/*
 * Builds line breaks, tabs and vectors for JSON written by hand, with LF_TAB resting on MultiTAB
 * and ToJsonArray on Format.
 */
#include "Framework/Text/JsonUtil.h"

#include "Framework/Text/Format.h"

// The depth must not be negative, as size_t would make a huge length of it.
std::string JsonUtil::MultiTAB(int tabDepth) { return std::string(size_t(std::min(tabDepth, 9)), '\t'); }

std::string JsonUtil::LF_TAB(int cntOfLF, int tabDepth)
{
    std::string text;
    for (int i = 0; i < cntOfLF; i++)
        text += LF;
    return text + MultiTAB(tabDepth);
}

std::string JsonUtil::ToJsonArray(Vec3 v) { return Format("[{0}, {1}, {2}]", v.x, v.y, v.z); }
