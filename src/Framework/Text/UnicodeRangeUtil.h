#pragma once
#include "Engine/Base/Registry.h"

// Scripts and blocks of letters, as filters for names and banned words.
ENUM(UnicodeRangeFilterType, unsigned, Num = 1, EngLow = 2, EngHigh = 4, Kor0 = 8, Kor1 = 16, Kor2 = 32, CJK0 = 64, CJK1 = 128,
    CJK2 = 256, CJK3 = 512, CJK4 = 1024, CJK5 = 2048, JPN0 = 4096, JPN1 = 8192, JPN2 = 16384, Latin0 = 32768, Latin1 = 65536,
    Latin2 = 131072, Latin3 = 262144, Latin4 = 524288, Cyrillic0 = 1048576, Cyrillic1 = 2097152, Cyrillic2 = 4194304,
    Thai0 = 8388608, Eng = 6, NumEng = 7, KorAllowed = 8, KorBanned = 48, Kor = 56, KorJpnChi = 32760, KorJpnChiAllowed = 32712,
    LatinAllowed = 1015808, CyrillicAllowed = 3145728, ThaiAllowed = 8388608)
FLAGS(UnicodeRangeFilterType)

namespace UnicodeRangeUtil {
    // Of one UTF-16 unit: letters that need two are in no range.
    bool Contains(UnicodeRangeFilterType mask, char16_t c);
}
