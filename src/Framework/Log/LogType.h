#pragma once
#include "Engine/Base/Log.h"

using LogType = enginelog::Type;    // what a line tells: Error, Assert, Warning, Log or Exception
