/*
 * Keeps a stored setting in memory after its first use. The value type decides at compile time
 * whether it is stored as text or as an integer. Once read or set, the cached value answers, so
 * later changes made to the store by other means are not seen.
 */
#pragma once
#include "Engine/Data/Preferences.h"

#include <optional>

// One stored value by its key, read once and written when it changes.
template<class T> class Preference {
public:
    Preference(std::string_view key, T defaultValue = {}) : _prefKey(key), _defaultValue(std::move(defaultValue)) {}

    const T& GetValue()
    {
        if (!_value)
            _value = Read();
        return *_value;
    }
    void SetValue(T value)
    {
        // Before the first read _value is empty and equals nothing, so a first set is written even
        // if the store already holds that value.
        if (_value == value)
            return;
        _value = std::move(value);
        if constexpr (std::is_same_v<T, std::string>)
            preferences::SetText(_prefKey, *_value);
        else
            preferences::SetInt(_prefKey, int(*_value));
    }

private:
    T Read() const
    {
        if constexpr (std::is_same_v<T, std::string>)
            return preferences::GetText(_prefKey, _defaultValue);
        else if constexpr (std::is_same_v<T, bool>)
            return preferences::GetInt(_prefKey, _defaultValue) == 1;
        else
            return preferences::GetInt(_prefKey, _defaultValue);
    }

    std::string _prefKey;
    T _defaultValue;
    std::optional<T> _value;
};
using PrefBool = Preference<bool>;
using PrefInt = Preference<int>;
using PrefString = Preference<std::string>;
