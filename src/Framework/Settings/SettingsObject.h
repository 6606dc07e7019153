#pragma once
#include "Engine/Base/Vec.h"
#include "Framework/Compat/QvUtilData.h"

// Of colours that a file leaves out.
constexpr Color noColor{0, 0, 0, 0};

// A record of values that only designers change, from "Settings/" + the name of its class. Read at the first question and
// kept; values that the file leaves out keep the defaults of the record. While there is no file, all do.
template<class T> struct SettingsObject {
    static const T& Get()
    {
        static std::shared_ptr<const T> settings;
        static const T defaults{};
        if (!settings)
            settings = QvUtil::LoadSettingsByName<T>(TypeName<T>());
        return settings ? *settings : defaults;
    }
    static const T& Instance() { return Get(); }
};

// The entry at an index; the first one for an index outside the list, and an empty one when there is none at all.
template<class T> const T& EntryOrFirst(const std::vector<T>& list, int index)
{
    static const T none{};
    if (list.empty())
        return none;
    return list[index >= 0 && size_t(index) < list.size() ? size_t(index) : 0];
}
