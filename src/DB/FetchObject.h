#pragma once
#include "Engine/Base/Json.h"
#include "Entity/Reward.h"

// What a record's JSON text says; without a text the default of T.
template<class T> T FetchObject(std::string_view json) { return json.empty() ? T{} : FromJson<T>(json); }
inline std::vector<Reward> FetchRewards(std::string_view json) { return FetchObject<std::vector<Reward>>(json); }
