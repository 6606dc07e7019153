#pragma once
#include "Framework/Compat/QvUtilData.h"

// A record of values that only designers change, from "Settings/" + the name of its class. Read at the first question and
// kept; values that the file leaves out keep the defaults of the record, and so does a missing file.
template<class T> struct SettingsObject {
    static const T& Instance()
    {
        static const std::shared_ptr<const T> settings = [] {
            auto loaded = QvUtil::LoadSettingsByName<T>(TypeName<T>());
            return loaded ? loaded : std::make_shared<T>();
        }();
        return *settings;
    }
};

// The entry at an index; the first one for an index outside the list, and an empty one when there is none at all.
template<class T> const T& EntryOrFirst(const std::vector<T>& list, int index)
{
    static const T none{};
    if (list.empty())
        return none;
    return list[index >= 0 && size_t(index) < list.size() ? size_t(index) : 0];
}
