#pragma once
#include "DB/I18N.h"

// "#5" for a place in a ranking, counted from 0. Below 0 there is none.
inline std::string FormatRank(int rank) { return rank < 0 ? Tr("순위없음") : I18N::NumberWithFormat(Tr("위"), rank + 1); }
