/*
 * Works out what a stage record does not hold ready: its texts, fee kind, star conditions and
 * score formats. Name, SubName and Desc are translated once and cached in the record. The others
 * are computed at each call, those with JSON behind them by parsing it again.
 */
#include "DB/StageDef.h"

#include "DB/FetchObject.h"
#include "DB/I18N.h"

// Stages that are entered with tickets of their own.
static constexpr int ticketFeeKind = 10000;

const std::string& StageDef::Name() const { return I18N::TranslateOnce<StageLocalDB>(_nameCache, "스테이지_이름_{0}", id); }
const std::string& StageDef::SubName() const { return I18N::TranslateOnce<StageLocalDB>(_subNameCache, "스테이지_목표_{0}", id); }
const std::string& StageDef::Desc() const { return I18N::TranslateOnce<StageLocalDB>(_descCache, "스테이지_설명_{0}", id); }

// The id of such a stage begins with that of its special lobby: 1203 / 100 gives 12, and the key
// is the one that SpecialLobbyDef::Name uses.
std::string StageDef::BossDungeonName() const { return I18N::TranslateNumbered<StageLocalDB>("특수던전_이름_{0}", id / 100); }

// For Special and Weekly stages the table's _feeKind is ignored, so ask here and not the field.
int StageDef::feeKind() const { return type == StageType::Special || type == StageType::Weekly ? ticketFeeKind : _feeKind; }

std::vector<std::string> StageDef::StarDescs() const
{
    // A key in the table replaces the usual text; an empty one falls back to it.
    const auto translateOr = [](const std::string& key, std::string_view usual) { return Tr(key.empty() ? usual : key); };
    return {translateOr(star0CondTitleKey, "별획득조건_스테이지_완료"),
        translateOr(star1CondTitleKey, "별획득조건_용병_1명_사망"), translateOr(star2CondTitleKey, "별획득조건_모든_용병_생존")};
}

// The arguments belong to the star's condition and are kept as text, whatever they stand for. The
// first star has none.
std::vector<std::string> StageDef::Star1CondArgs() const { return FetchObject<std::vector<std::string>>(star1CondArgsJson); }
std::vector<std::string> StageDef::Star2CondArgs() const { return FetchObject<std::vector<std::string>>(star2CondArgsJson); }

// The text of one format, or a list of several as JSON.
std::vector<std::string> StageDef::scoreFormatArray() const
{
    // The outcome may still be a list, so its first character decides. Text that begins with a
    // bracket is parsed as JSON, and a single format must therefore not begin with one.
    const std::string formats = I18N::BuildFormatStringFromJsonArray<StageLocalDB>(scoreFormatJson);
    if (formats.empty() || formats.starts_with('['))
        return FetchObject<std::vector<std::string>>(formats);
    return {formats};
}
