#pragma once
#include "Engine/Base/Vec.h"
#include "Framework/Compat/QvUtilData.h"
#include "Framework/Log/QvDebug.h"

// Line breaks and tabs for JSON written by hand, and lists of records from text resources.
namespace JsonUtil {
    constexpr char LF[] = "\r\n", TAB[] = "\t";
    std::string MultiTAB(int tabDepth);    // at most 9
    std::string LF_TAB(int cntOfLF, int tabDepth);
    std::string ToJsonArray(Vec3 v);    // "[1, 2.5, 3]"
}

// A resource whose member "records" holds the list.
template<class T> struct RbJsonObject {
    T records{};
    FIELDS(RbJsonObject, records)
};

template<class T> struct RbJsonLoader {
    static T Load(std::string_view path, bool forcedNonBundle = false) { return QvUtil::LoadJsonFile<T>(path, forcedNonBundle); }
    // Adds the records to the list; none when there is no such text.
    static void Load(std::string_view path, std::vector<T>& dataList, bool forcedNonBundle = false)
    {
        const auto text = QvUtil::FindTextFile(path, forcedNonBundle);
        QvDebug::Assert(text.has_value(), "Path : " + std::string(path));
        if (text)
            LoadFromTextAsset(*text, dataList);
    }
    static void LoadFromTextAsset(std::string_view textAsset, std::vector<T>& dataList)
    {
        for (T& record : FromJson<RbJsonObject<std::vector<T>>>(textAsset).records)
            dataList.push_back(std::move(record));
    }
};
