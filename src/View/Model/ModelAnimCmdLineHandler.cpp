/*
 * Splits one text command into five words and plays the effect that it names. With Current as
 * third word the model plays it; otherwise the whole line goes on to SfxCmdLineHandler. Another
 * command, a missing fifth word or the absence of a battle simulator makes it do nothing.
 */
#include "View/Model/ModelAnimCmdLineHandler.h"

#include "Engine/Base/Numbers.h"
#include "Engine/Draw/Words.h"
#include "Framework/Text/QvUtilText.h"
#include "Logic/Battle/IBattleSimulator.h"
#include "View/Effect/SfxCmdLineHandler.h"
#include "View/Model/CharacterModel.h"

// A number beyond the last one that the command knows, or no number, counts as 0.
template<class E> static E ReadUpTo(std::string_view word, E last)
{
    const auto value = ParseDouble(word);
    // The range is checked before the fraction is cut: with a last value of 5, "4.7" gives 4 but
    // "5.5" gives 0.
    return value && *value >= 0 && *value <= int(last) ? E(int(*value)) : E{};
}

void ModelAnimCmdLineHandler::Execute(CharacterModel& model, const std::string& cmdLine)
{
    std::string_view rest = cmdLine;
    std::string_view words[5];
    for (std::string_view& word : words)
        word = TakeUntil(rest, ' ');
    const auto is = [](std::string_view word, std::string_view name) {
        return std::ranges::equal(
            word, name, {}, [](char c) { return std::tolower(uint8_t(c)); }, [](char c) { return std::tolower(uint8_t(c)); });
    };
    if (!is(words[0], "loadSfx") || words[4].empty() || !IBattleSimulator_::Instance)
        return;
    if (is(words[2], "Current"))
        model.PlaySfx(
            std::string(words[1]), ReadUpTo(words[3], AttachmentSite::Top), ReadUpTo(words[4], SfxAttachType::FollowPosAndRot));
    else
        SfxCmdLineHandler::Execute({}, cmdLine);
}
