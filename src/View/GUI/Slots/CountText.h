#pragma once
#include <cstdint>
#include <string>

// How many of something a slot holds: "x30", "x15,500", "x150K". Shortened only where nothing is lost.
std::string CountText(int64_t count);
