/*
 * Holds the table that turns each kind of target change into the rule for carrying it out: which
 * team to search, what to compare, whether the lowest or highest wins, and whether the caster
 * itself may be chosen. The last column names the kind that replaces it when the caster is
 * confused. GetAttrib is the guarded way into the table, and the search for a target works from
 * the row it returns.
 */
#include "Logic/Battle/Skill/TargetChange.h"

using Team = TCTTeamType;
using Stat = TCTStatType;
using Scope = TCTValueScope;
using Me = TCTExcludingMe;
using Type = TargetChangeType;

// Rows are found by the numeric value of TargetChangeType, so their order must follow that enum; a
// new kind needs its row at the same place. The confusion column mostly swaps the side and keeps
// the criterion, as OppyHPLow becomes SelfHPLow. Buffed has Invalid there, which leaves the choice
// to the caller. SelfClosest passes over the caster, who would win at distance 0, unless nobody
// else is found. OppyFarthest compares only those in range of the skill, while SelfFarthest has no
// such limit.
constexpr TargetChangeTypeAttrib TargetChangeTypeUtil::attribs[count] = {
    {Team::None, Stat::None, Scope::Any, Me::NoCare, Type::SelfAnyExceptMe},                   // None
    {Team::Self, Stat::Me, Scope::Any, Me::NoCare, Type::OppyAny},                             // MySelf
    {Team::None, Stat::Buffed, Scope::Min, Me::NoCare, Type::Invalid},                         // Buffed
    {Team::Oppy, Stat::Member, Scope::Any, Me::NoCare, Type::SelfAnyExceptMe},                 // OppyAny
    {Team::Oppy, Stat::CurrHP, Scope::Min, Me::NoCare, Type::SelfHPLow},                       // OppyHPLow
    {Team::Oppy, Stat::MP, Scope::Min, Me::NoCare, Type::SelfMPLow},                           // OppyMPLow
    {Team::Oppy, Stat::ATK, Scope::Min, Me::NoCare, Type::SelfATKLow},                         // OppyATKLow
    {Team::Oppy, Stat::DEF, Scope::Min, Me::NoCare, Type::SelfDEFLow},                         // OppyDEFLow
    {Team::Oppy, Stat::CurrHP, Scope::Max, Me::NoCare, Type::SelfHPHigh},                      // OppyHPHigh
    {Team::Oppy, Stat::MP, Scope::Max, Me::NoCare, Type::SelfMPHigh},                          // OppyMPHigh
    {Team::Oppy, Stat::ATK, Scope::Max, Me::NoCare, Type::SelfATKHigh},                        // OppyATKHigh
    {Team::Oppy, Stat::DEF, Scope::Max, Me::NoCare, Type::SelfDEFHigh},                        // OppyDEFHigh
    {Team::Oppy, Stat::Siege, Scope::Any, Me::NoCare, Type::SelfSiege},                        // OppySiege
    {Team::Oppy, Stat::Buffed, Scope::Min, Me::NoCare, Type::SelfBuffed},                      // OppyBuffed
    {Team::Oppy, Stat::Distance, Scope::Min, Me::NoCare, Type::SelfClosest},                   // OppyClosest
    {Team::Oppy, Stat::DistanceInRange, Scope::Max, Me::NoCare, Type::SelfFarthest},           // OppyFarthest
    {Team::Oppy, Stat::DeadMember, Scope::Any, Me::NoCare, Type::SelfAnyDied},                 // OppyAnyDied
    {Team::Oppy, Stat::DeadMember, Scope::All, Me::NoCare, Type::SelfAllDied},                 // OppyAllDied
    {Team::Self, Stat::Member, Scope::Any, Me::NoCare, Type::OppyAny},                         // SelfAny
    {Team::Self, Stat::Member, Scope::Any, Me::ExceptMe, Type::OppyAny},                       // SelfAnyExceptMe
    {Team::Self, Stat::CurrHP, Scope::Min, Me::NoCare, Type::OppyHPLow},                       // SelfHPLow
    {Team::Self, Stat::MP, Scope::Min, Me::NoCare, Type::OppyMPLow},                           // SelfMPLow
    {Team::Self, Stat::ATK, Scope::Min, Me::NoCare, Type::OppyATKLow},                         // SelfATKLow
    {Team::Self, Stat::DEF, Scope::Min, Me::NoCare, Type::OppyDEFLow},                         // SelfDEFLow
    {Team::Self, Stat::CurrHP, Scope::Max, Me::NoCare, Type::OppyHPHigh},                      // SelfHPHigh
    {Team::Self, Stat::MP, Scope::Max, Me::NoCare, Type::OppyMPHigh},                          // SelfMPHigh
    {Team::Self, Stat::ATK, Scope::Max, Me::NoCare, Type::OppyATKHigh},                        // SelfATKHigh
    {Team::Self, Stat::DEF, Scope::Max, Me::NoCare, Type::OppyDEFHigh},                        // SelfDEFHigh
    {Team::Self, Stat::Siege, Scope::Any, Me::NoCare, Type::OppySiege},                        // SelfSiege
    {Team::Self, Stat::Buffed, Scope::Min, Me::NoCare, Type::OppyBuffed},                      // SelfBuffed
    {Team::Self, Stat::Distance, Scope::Min, Me::ExceptMeIfOthersExist, Type::OppyClosest},    // SelfClosest
    {Team::Self, Stat::Distance, Scope::Max, Me::NoCare, Type::OppyFarthest},                  // SelfFarthest
    {Team::Self, Stat::DeadMember, Scope::Any, Me::NoCare, Type::OppyAnyDied},                 // SelfAnyDied
    {Team::Self, Stat::DeadMember, Scope::All, Me::NoCare, Type::OppyAllDied},                 // SelfAllDied
};
// If a row were left out, the end of the array would be filled with zeroed entries and the last
// one would no longer be DeadMember. Two rows that have changed places in the middle are not
// noticed here.
static_assert(TargetChangeTypeUtil::attribs[TargetChangeTypeUtil::count - 1].stat == Stat::DeadMember, "a row is missing");

// Values below None or past the last kind get row 0, so the index stays inside the table. The
// reference points into static data and stays valid.
const TargetChangeTypeAttrib& TargetChangeTypeUtil::GetAttrib(TargetChangeType type)
{
    return attribs[type >= Type::None && type < Type::NumOfTypes_ ? int(type) : 0];
}
